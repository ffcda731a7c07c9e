// The bend that joins the generated wall to the part.
#include "ZELJovDFeature_Build_WallOnEdge/src/ZELJov_WallOnEdge_BuildToolsImpl.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecObject.h"
#include "foundation/src/CreationLog.h"
#include "foundation/src/SheetEdge.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include <cmath>

namespace {

bool Follows(const ZELIPwuParm_var& parameter, const ZELISpecObject_var& other)
{
  // Looks for the other parameter among the arguments of each relation. A position of 0 means that
  // it is not there.
  const ZELListValZELISpecObject_var relations = parameter->GetRelations(2);
  return std::ranges::any_of(relations, [&](const ZELIPwuRelation_var& relation) { return relation->GetArguments().Locate(other) > 0; });
}

}

// One that is tied to the part's bend radius follows it also to 0, which nobody can type.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::UpdateClearance() const
{
  ZELISpecObject_var offset;
  wallOnEdge->GetOffsetParm(offset);
  const ZELIPwuRelation_var tie = offset ? ZELIPwuParm_var(offset)->GetDrivingRelation() : nullptr;
  // A relation that is switched off or not internal is left alone, and so is an offset without
  // any.
  if (!tie || !tie->IsActive() || !ZELSmPwuRelation(tie).IsInternalRelation()) return S_OK;
  // The value goes from the first argument to the offset in its stored form, so no unit has to be
  // converted.
  return ZELIParmAsStored_var(offset)->SetStoredValue(ZELIParmAsStored_var(tie->GetArguments()[1])->GetStoredValue());
}

// Brings the generated bend in line with the wall's option: it is removed when none is wanted,
// made when it is missing and otherwise used again. The radius is linked anew in each case with a
// bend, because the clearance may have been switched since.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::PrepareBend() const
{
  bool withBend;
  wallOnEdge->GetWithBend(withBend);
  ZELISpecObject_var bend;
  wallOnEdge->GetBend(bend);
  if (!withBend) {
    if (bend) LifeCycleObject_var(bend)->remove(1);
    return S_OK;
  }
  if (!bend)
    if (const HRESULT status = CreateGeneratedBend(bend); FAILED(status)) return status;
  return LinkRadius(bend);
}

// The new bend is placed after the generated wall and then initialised in the part. Keep comes
// last, so that a bend for which one of these steps has failed is not kept.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::CreateGeneratedBend(ZELISpecObject_var& bend) const
{
  const ZELIJov_Factory_var features = feature->GetFeatContainer();
  if (const HRESULT status = features->CreateBend(bend); FAILED(status)) return status;
  CreationLog made;
  made.Add(bend);
  ZELISpecObject_var wall;
  wallOnEdge->GetWall(wall);
  if (const HRESULT status = generator->InsertInGeneratedFeatures(bend, wall); FAILED(status)) return status;
  const ZELISpecObject_var part = ZELIMechanicalFeature_var(feature)->GetPart();
  if (const HRESULT status = features->InitCylindricalBend(part, bend); FAILED(status)) return status;
  made.Keep();
  return S_OK;
}

HRESULT ZELJov_WallOnEdge_BuildToolsImpl::PlaceBend() const
{
  ZELISpecObject_var generated, support, wall;
  wallOnEdge->GetBend(generated);
  const ZELIJovBend_var bend = generated;
  if (!bend) return S_OK;
  // Both checks come before the first change to the bend, so a wall that cannot be bent leaves its
  // supports and its angle as they were.
  for (const auto check : {&ZELJov_WallOnEdge_BuildToolsImpl::CheckBendBegin, &ZELJov_WallOnEdge_BuildToolsImpl::CheckTouchingSheet})
    if (const HRESULT status = (this->*check)(); FAILED(status)) return status;
  if (const HRESULT status = FindSupport(bend, support); FAILED(status)) return status;
  wallOnEdge->GetWall(wall);
  if (const HRESULT status = bend->SetFirstSupport(support); FAILED(status)) return status;
  if (const HRESULT status = bend->SetSecondSupport(wall); FAILED(status)) return status;
  double angle;
  wallOnEdge->GetAngle(angle);
  if (const HRESULT status = bend->SetOpenAngle(angle); FAILED(status)) return status;
  if (const HRESULT status = bend->ComputeOrientations(); FAILED(status)) return status;

  // Where two sharp bends leave nothing of the wall between them, the second one would fit on both sides of its own wall.
  int material;
  // Has to follow ComputeOrientations, so that this orientation is the one that remains. Material
  // side 1 gives -1.
  wallOnEdge->GetMaterialDir(material);
  bend->SetSecondOrientation(-material);
  return generator->UpdateInsertedFeature(generated);
}

// Answers only for a wall that leans by more than 90 degrees, has no clearance and has a bend with
// a known radius. The turn is the rest up to a half circle, in radians: an angle of 120 leaves 60
// degrees, about 1.047.
std::optional<ZELJov_WallOnEdge_BuildToolsImpl::Leaning> ZELJov_WallOnEdge_BuildToolsImpl::FindLeaning() const
{
  Leaning wall;
  double angle;
  bool hasClearance;
  wallOnEdge->GetClearance(hasClearance);
  wallOnEdge->GetAngle(angle);
  if (hasClearance || angle <= 90 || !GetBendRadius(wall.radius)) return std::nullopt;
  wallOnEdge->GetPosition(wall.position);
  wallOnEdge->GetMaterialDir(wall.material);
  ZELSmModelTools::GetPartThickness(feature, wall.thickness);
  wall.turn = ZELPI - angle * ZELDegreeToRadian;
  return wall;
}

// Below the part, with its sheet on the upper side, such a wall has its outer corner behind the edge.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::CheckBendBegin() const
{
  const std::optional<Leaning> wall = FindLeaning();
  if (!wall || wall->position != ZELIJov_WallOnEdge::OtherSide || wall->material != ZELIJov_WallOnEdge::OutsideEdge) return S_OK;
  // The bend takes up radius plus thickness, times the tangent of half the turn. With a turn of 60
  // degrees, radius 3 and thickness 2 that is 5 * 0.577 = 2.89, so a depth of 4 leaves 1.11 behind
  // the edge.
  const double setback = std::tan(wall->turn / 2), behind = wall->GetDepth() - (wall->radius + wall->thickness) * setback;
  // Less than the resolution counts as nothing, so a corner exactly at the edge passes.
  if (behind < factory->GetResolution(0)) return S_OK;
  // The second number is the radius at which, for this depth, nothing would be left behind: 4 /
  // 0.577 - 2 = 4.93 in the same example.
  return Fail("ZELJovD_WallOnEdge_Error_ERR_0017", {behind, wall->GetDepth() / setback - wall->thickness});
}

// At which ends of the edge the bend may go on beside the wall. The direction leads to the first end of the bend of a wall on the picked side.
std::array<bool, 2> ZELJov_WallOnEdge_BuildToolsImpl::FindLongEnds(const ZELMathDirection& along, const ZELMathVector& toFirst) const
{
  ZELISpecObject_var bend;
  int position = 1;
  wallOnEdge->GetBend(bend);
  wallOnEdge->GetPosition(position);
  ZELListPtrZELSmExtremity ends;
  ZELIJovBendSurf_var(ZELJovBendSurfaceOf(bend))->GetSmExtremities(ends);
  // The ends come as plain pointers and are released here, also when the function is left early.
  const std::vector<std::unique_ptr<ZELSmExtremity>> owned(ends.begin(), ends.end());
  std::array<bool, 2> isLong = {};
  // The array has two places, so the bend must not have more than two ends. An end counts as long
  // unless its line is the shorter one.
  std::ranges::transform(owned, isLong.begin(), [](const auto& end) { return end->GetLine() != ZELSmExtremity::Line::Shorter; });
  // The answer is in the order of the edge, start before end. If the way to the first end of the
  // bend runs along the edge, that end lies at the edge's end and the flags change places: {true,
  // false} becomes {false, true}. A negative position reverses the test.
  if (toFirst * along * position > 0) std::swap(isLong[0], isLong[1]);
  return isLong;
}

// Compares the wall's profile with the sheet beside the edge. Sheet that covers it wholly leaves
// no room for the bend and is an error; partial cover only gives a warning, and the build goes on.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::CheckTouchingSheet() const
{
  ZELISpecObject_var wall, profile;
  wallOnEdge->GetWall(wall);
  ZELIJov_Wall_var(wall)->GetProfile(profile);
  ZELIRSur_var skin, side;
  ZELFace_var skinFace, sideFace;
  ZELMathDirection up, out;
  ZELMathPoint start, end;
  wallOnEdge->GetEdgeSupportFaces(feature, edge, skin, skinFace, up, side, sideFace, out);
  wallOnEdge->GetEdgeExtremities(edge, start, end);
  // The body on which the feature is built is taken, not its own result, so that the generated
  // wall does not count as touching itself.
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(ZELMfResult::InputOf(feature, ZELMfView::Folded));
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  // The first argument leads from the start of the edge to its end, so the flags fit the two
  // points passed before them.
  const SheetEdge::Covered covered = SheetEdge::IsCoveredBehind(part, sideFace, start, end, drawn, FindLongEnds(end - start, out ^ up));
  if (covered == SheetEdge::Covered::Wholly) return Fail("ZELJovD_WallOnEdge_Error_ERR_0018");
  if (covered == SheetEdge::Covered::Partly) ZELMfWarn(feature, ZELMsgCatalog::BuildMessage(kWallOnEdgeErrors, "Touching_Warning"));
  return S_OK;
}

// The feature to which the edge belongs or, when a bend cannot stand on it, the face beside the edge. An earlier bend makes edges too,
// where it cuts its walls.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::FindSupport(const ZELIJovBend_var& bend, ZELISpecObject_var& support) const
{
  // The owner is accepted only if it is no bend itself and the bend finds faces on it.
  wallOnEdge->GetBRepOwnerFeature(edge, support);
  if (!ZELIJovBend_var(support) && bend->GetSupportFaces(support, 1)) return S_OK;

  ZELIRSur_var skin, side;
  ZELFace_var skinFace, sideFace;
  ZELMathDirection up, out;
  wallOnEdge->GetEdgeSupportFaces(feature, edge, skin, skinFace, up, side, sideFace, out);
  const ZELIFeaturize_var picked = skin;
  // The second way makes a feature of the skin's face. It stays empty when the face cannot be
  // picked.
  support = picked ? picked->Featurize(MfPermanentBody) : nullptr;
  if (support && bend->GetResultFaces(support)) return S_OK;
  // This feature was made only for the try, so it must not stay behind in the document when the
  // bend finds no faces on it.
  if (support) LifeCycleObject_var(support)->remove(1);
  return Fail("ZELJovD_WallOnEdge_Error_ERR_0013");
}

// The bend fills a clearance exactly. Without one it follows the part's radius, or has a radius of its own.
HRESULT ZELJov_WallOnEdge_BuildToolsImpl::LinkRadius(const ZELIJovBend_var& bend) const
{
  const ZELIJovCylindricalBendSurf_var surface = ZELJovBendSurfaceOf(bend);
  // A bend without a cylindrical surface has no radius to link, which is no failure.
  if (!surface) return S_OK;
  ZELISpecObject_var radius, offset;
  surface->GetRadiusParm(radius);
  wallOnEdge->GetOffsetParm(offset);
  bool hasClearance;
  wallOnEdge->GetClearance(hasClearance);
  if (hasClearance) return surface->CreateRadiusFormula(offset);
  // The radius can still depend on the offset from a time when the wall had a clearance. That case
  // needs SetRadius, so the old relation is looked for first.
  return Follows(radius, offset) ? surface->SetRadius() : surface->SetRadiusParm();
}

// The radius may be used only after the answer true; without a cylindrical surface it is not
// written at all.
bool ZELJov_WallOnEdge_BuildToolsImpl::GetBendRadius(double& radius) const
{
  ZELISpecObject_var bend;
  wallOnEdge->GetBend(bend);
  const ZELIJovCylindricalBendSurf_var surface = ZELJovBendSurfaceOf(bend);
  return surface && SUCCEEDED(surface->GetRadius(radius));
}
