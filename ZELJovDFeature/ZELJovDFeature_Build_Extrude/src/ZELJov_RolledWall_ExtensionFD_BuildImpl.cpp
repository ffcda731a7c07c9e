/*
 * Builds the folded shape of a rolled wall from its profile. BuildMasterShape checks the profile,
 * lets ComputeMasterShape sweep it into `_ShapeBody` with its history in `_Journal`, and records
 * the profile as an input once that has worked. BuildMasterResult asks for the sheet in the folded
 * view.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_ExtensionFD_BuildImpl.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Map_Topo_Tools.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Transfos_Data_Tools.h"
#include "ZELJovDFeature_Model_Extrude/src/RolledWallErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "knowledge/ZELPwuParm.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

ZEL_FORWARDING(ZELIBuild, ZELJov_RolledWall_ExtensionFD_BuildImpl, "ZELJov_RolledWall_ExtFD")

constexpr char kFailure[] = "ZELJovD_RolledWall_Error_ERR_0101";               // when nothing says more

HRESULT ZELJov_RolledWall_ExtensionFD_BuildImpl::BuildMasterShape()
{
  const ZELIJov_Extrude_var wall = _Feature;
  const ZELISHMBaseComponent_var component = _Feature;
  if (!wall || !component) return E_FAIL;
  ZELISpecObject_var profile;
  wall->GetProfile(profile);
  // The lines below use the profile without another test, so they count on ZELJovFailBuild not
  // coming back.
  if (!profile) ZELJovFailBuild(_Feature, "ZELJovD_RolledWall_Error_ERR_0300", kRolledWallErrors);
  // The comparison with S_OK also turns down S_FALSE, which FAILED would let pass.
  if (wall->IsSketchAuthorized(profile, false) != S_OK || FAILED(ComputeMasterShape(profile)))
    ZELJovFailBuild(_Feature, kFailure, kRolledWallErrors);
  _FirstInputs.Append(profile);
  return component->GetShape(_CurrentSpec, ZELMfView::Folded);
}

HRESULT ZELJov_RolledWall_ExtensionFD_BuildImpl::ComputeMasterShape(const ZELISpecObject_var& profile)
{
  const std::optional<RolledSheet> sheet = RolledSheet::Of(_Feature);
  if (!sheet) return E_FAIL;
  // The inner radius has to be larger than the resolution. The message names the thickness and the
  // radius of the profile, the two values a user can change.
  if (sheet->innerRadius <= _Factory->GetResolution()) {
    const double radius = sheet->profile.GetRadius();
    return ZELJovFail(_Feature, "ZELJovD_RolledWall_Error_SmallRadius", kRolledWallErrors,
                      {ZELPwuNumberText(sheet->thickness), ZELPwuNumberText(radius)});
  }

  ZELTopData topData(_Configuration, _Journal.get());
  ZELBody_var drawn, prepared;
  ZELSmModelTools::GetBodyFromSpec(profile, drawn);
  const ZELJov_RolledWall_Transfos_Data_Tools tools(_Feature);
  if (const HRESULT status = tools.DisconnectProfile(drawn, topData, prepared); FAILED(status)) return status;
  // Only a new body goes into the working body. When the profile comes back as it was, the body
  // belongs to the sketch and must not be taken over.
  const ZELJovWorkingBody cut(prepared == drawn ? nullptr : prepared);
  // Cutting and sweeping write to the same journal through `topData`, so the names lead from the
  // drawn edges across the cut to the swept shape.
  const HRESULT status = ZELIJov_Extrude_var(_Feature)->CreateSkeletonBodyFromSpecifications(_Factory, prepared, &topData, _ShapeBody);
  if (FAILED(status) || !_ShapeBody) return E_FAIL;
  // The journal is adjusted after the sweep because this step needs the finished shape.
  ZELJov_RolledWall_Map_Topo_Tools::RattrapageJournalOfShape_Basic(_ShapeBody, sheet->profile, *_Journal);
  return S_OK;
}

HRESULT ZELJov_RolledWall_ExtensionFD_BuildImpl::BuildMasterResult()
{
  return BuildSheet(ZELMfView::Folded);
}
