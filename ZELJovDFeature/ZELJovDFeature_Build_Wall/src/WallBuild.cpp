/*
 * Turns the shape of a wall into its sheet, for the folded and the flat state alike. A tangent
 * wall goes through the trim with the part's body, any other is thickened by itself; BuildSheet
 * then sets the result and the inputs that it is reported on. FindSupport tells which edges and
 * which face of the part the shape lies on.
 */
#include "ZELJovDFeature_Build_Wall/src/WallBuild.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovDFeature_Model_Wall/src/WallErrors.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/StackedSheets.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/Generative.h"
#include "sheet-metal/ModelTools.h"

HRESULT WallBuild::BuildSheet(const char* view, const ZELISpecObject_var& input, int materialDirection, bool reportMaps)
{
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(input);
  // The flag reportMaps also tells the trim that the state is flat, which decides the kind of
  // warnings that it gives.
  const HRESULT status = isTangent ? trim.Run(_Feature, body, _ShapeBody, materialDirection, reportMaps,
                                              ZELTopData(_Configuration, _Journal.get()), _ResultBody)
                                   : ThickenAlone(body, materialDirection);
  if (FAILED(status)) return status;
  // A tangent wall has been checked inside trim.Run. The others are checked here when folded, if
  // there is a part to collide with and no bend follows.
  if (!isTangent && body && !reportMaps && !WillBeBent())
    WarnOfCollisions(_Feature, FindStackedSheets(_ResultBody, body, _Thickness), *_Journal);
  if (const ZELISHMBaseComponent_var component = _Feature) component->GetResultOUT(_CurrentSpec, view);
  if (body) _FirstInputs.Append(input);
  return S_OK;
}

// A wall on an edge generates the wall and then its bend, which warns of the same.
bool WallBuild::WillBeBent() const
{
  // Stays null for a wall that nothing generates, and the answer is then false.
  ZELISpecObject_var generator;
  if (const ZELISHM_InsideGenerative_var generated = _Feature) generated->GetGenerativeFeature(generator);
  bool withBend = false;
  if (const ZELIJov_WallOnEdge_var wallOnEdge = generator) wallOnEdge->GetWithBend(withBend);
  return withBend;
}

HRESULT WallBuild::ThickenAlone(const ZELBody_var& input, int materialDirection)
{
  int position;
  ZELIJov_Wall_var(_Feature)->GetPosition(position);
  // Carries the sign of the direction. With thickness 2 and direction -1 the sheet runs from 0 to
  // -2, or from 1 to -1 when the profile is in the middle.
  const double whole = materialDirection * _Thickness;
  const double first = position == ZELIJov_Wall::InMiddle ? -whole / 2 : 0;
  return BuildSheetBeside(input, first, first + whole);
}

// An edge counts as lying when it touches at least one tangent face, on either skin of the part.
// The result can be null although lyingEdges is filled, if each of those edges touches several
// tangent faces.
ZELFace_var WallBuild::FindSupport(const ZELBody_var& shape, const ZELBody_var& part, ZELListPtrZELCell& lyingEdges) const
{
  lyingEdges.RemoveAll();
  ZELListPtrZELFace tangentFaces;
  if (!part || FAILED(ZELIJov_Wall_var(_Feature)->GetTangentFaces(tangentFaces))) return nullptr;
  ZELFace_var support;
  for (ZELCell* const edge : CellsOf(shape, 1)) {
    ZELListPtrZELCell touching, skins;
    ZELSHMEdge(edge).GetFaces(part, ZELSmFirstSkin | ZELSmSecondSkin, touching);
    for (ZELCell* const face : touching)
      if (tangentFaces.Locate(ZELFace_var(face).Get())) skins.Append(face);
    if (skins.Size()) lyingEdges.Append(edge);
    // The first edge with exactly one tangent face decides; later edges only add to the list.
    if (!support && skins.Size() == 1) support = ZELFace_var(skins[1]);
  }
  return support;
}

void WallBuild::ThrowUpdateError(const char* defaultKey)
{
  // The error names the elements of tangency first, then the profile. For a feature that is no
  // wall the list stays empty.
  ZELListValZELISpecObject_var inputs;
  if (const ZELIJov_Wall_var wall = _Feature) {
    ZELISpecObject_var profile;
    wall->GetListTangentTo(inputs);
    wall->GetProfile(profile);
    inputs.Append(profile);
  }
  ZELJovFailBuild(_Feature, defaultKey, kWallErrors, inputs);
}
