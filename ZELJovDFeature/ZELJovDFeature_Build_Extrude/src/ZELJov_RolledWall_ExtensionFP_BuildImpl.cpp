/*
 * Unrolls the folded shape of a rolled wall into its flat one, then thickens it. The first stage
 * runs a cylindrical map over the folded body, keeps the image in _ShapeBody and corrects the
 * journal; the map joins the part's map graph only for a wall that does not stand on a sheet. The
 * second stage leaves the thickening to BuildSheet, with the reporting of transformations switched
 * on beforehand.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_ExtensionFP_BuildImpl.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Map_Topo_Tools.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_RolledWall_Transfos_Data_Tools.h"
#include "ZELJovDFeature_Model_Extrude/src/RolledWallErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

ZEL_FORWARDING(ZELIBuild, ZELJov_RolledWall_ExtensionFP_BuildImpl, "ZELJov_RolledWall_ExtFP")

HRESULT ZELJov_RolledWall_ExtensionFP_BuildImpl::BuildSlaveShape()
{
  const ZELISHMBaseComponent_var component = _Feature;
  ZELISpecObject_var shape;
  ZELBody_var folded;
  if (!component || FAILED(component->GetShape(shape, ZELMfView::Folded))) return E_FAIL;
  if (FAILED(ZELSmModelTools::GetBodyFromSpec(shape, folded)) || !folded) return E_FAIL;

  ZELIMapTransformation_var map;
  if (FAILED(ZELJov_RolledWall_Transfos_Data_Tools(_Feature).CreateCylindricMap(map)))
    ZELJovFailBuild(_Feature, "ZELJovD_RolledWall_Error_ERR_001", kRolledWallErrors);
  map->SetInput(folded);
  if (const HRESULT status = map->Run(ZELTopData(_Configuration, _Journal.get())); FAILED(status)) return status;
  _ShapeBody = map->GetImage(folded);
  // Has to follow Run, which is given this journal to report in: the subdivisions rewritten here
  // are looked up there.
  ZELJov_RolledWall_Map_Topo_Tools::RattrapageJournalOfShape_CaseCircle(*_Journal);

  ZELIMapGraph_var sheet;
  // For a wall that stands on a sheet, the graph stays null, so no plane is set below either. The
  // faces are added to the map in both cases.
  if (!ZELJovStandsOnSheet(_Feature) && SUCCEEDED(_MapFactory->GetGraph(sheet))) sheet->Add(map);
  const ZELListPtrZELCell faces = CellsOf(_ShapeBody, 2);
  for (ZELCell* const face : faces) map->AddCell(face);
  if (const ZELPlane_var plane = ZELFace_var(faces[1])->GetSurface(); sheet && plane) sheet->SetPlane(plane->GetMathPlane());

  _FirstInputs.Append(shape);
  return component->GetShape(_CurrentSpec, ZELMfView::Flat);
}

HRESULT ZELJov_RolledWall_ExtensionFP_BuildImpl::BuildSlaveResult()
{
  SetReportTransformation(true);
  return BuildSheet(ZELMfView::Flat);
}
