/*
 * Builds the skin of a bend between two planar walls and cuts the walls where it meets them.
 * FindJoint works out the geometry anew for the run and for each question, so questions about
 * orientation, directions or the corner need no run. RunOperator draws the contours at both ends,
 * records the input near them, cuts each wall and joins the pieces. The splitting edges and cut
 * supports that it stores are what the later getters hand out. The constructors at the end only
 * choose modes and radii.
 */
#include "sheet-metal-geometry/BendFillet.h"
#include "geometry/Boxes.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/BendJoint.h"
#include "sheet-metal-geometry/BendSkin.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetWrappers.h"

ZELSmFilletOperator::ZELSmFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const Support& first,
                                         const Support& second, double radius1, double radius2) :
  ZELSmBendTopoOperator(factory, topData), supports{first, second}, radii{radius1, radius2} {}

HRESULT ZELSmFilletOperator::SetExtremities(const ZELListPtrZELSmExtremity& ends)
{
  // There must be exactly two, and neither may be null, because the run dereferences both. A
  // refused list leaves the earlier one in place.
  if (ends.Size() != 2 || ends.Locate(nullptr)) return E_FAIL;
  extremities = ends;
  return S_OK;
}

BendJoint ZELSmFilletOperator::FindJoint() const
{
  // The constructors without walls leave both skins null, so an operator made that way ends here
  // when it is run or asked about its joint.
  if (!supports[0].skin || !supports[1].skin) ThrowSheetError("NoPlanarWall");
  return BendJoint::Find(supports[0].skin, supports[1].skin, radii[0], radii[1]);
}

template <class Question> HRESULT ZELSmFilletOperator::WithJoint(Question&& ask) const
{
  try {
    // The question is asked inside the try block, so that an error it throws itself becomes a
    // status just like one from FindJoint. If there is no joint, the question is never asked and
    // the caller's outputs stay as they were.
    ask(FindJoint());
    return S_OK;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

// A wall that stays in the part may have hundreds of other borders: only what lies near the bend is recorded.
void ZELSmFilletOperator::RecordInput(const BendJoint& joint, const ZELMathBox& place, HistoryRecorder& recorder) const
{
  // A wall that is cut goes into the result with its faces, so these are recorded without a limit.
  // For one that stays, the box decides.
  for (const int wall : {0, 1})
    if (supports[wall].mode == ZELDynCutsSupport) recorder.Input(CompoundOf(joint.GetWall(wall).GetFaces()));
    else
      for (int position = 1; position <= supports[wall].skin->GetNumberOfDomains(); ++position)
        recorder.Input(*supports[wall].skin->GetDomain(position), place);
}

int ZELSmFilletOperator::RunOperator()
{
  BendJoint joint = FindJoint();
  ZELSmMinExtremity minimal;
  // One minimal extremity serves both ends. The list holds only pointers to it, so it has to live
  // as long as this method runs. Positions in the list count from 1.
  ZELListPtrZELSmExtremity ends = extremities.Size() ? extremities : ZELListPtrZELSmExtremity{&minimal, &minimal};
  joint.FindEnds(*ends[1], *ends[2], surroundings);

  HistoryRecorder recorder(GetFactory(), GetJournal());
  BendSkin skin(joint.GetPatch(), joint.GetStrips(), recorder);
  // This adds one for the joint, however many notches it closes; holes in the walls are added
  // below.
  if (joint.ClosesNotch()) ++closedHoles;
  std::array<std::vector<SkinCut::Edge>, 2> contours;
  // The box must hold the bend and the contours of both walls before any input is recorded. That
  // is why all contours are drawn in a loop of their own, ahead of the cuts.
  ZELMathBox place = LooseBox(skin.GetBend());
  for (const int wall : {0, 1}) {
    contours[wall] = joint.DrawContour(wall, BendJoint::High);
    // Both ends go into one list, because a wall is cut by them together.
    std::ranges::copy(joint.DrawContour(wall, BendJoint::Low), std::back_inserter(contours[wall]));
    for (const SkinCut::Edge& edge : contours[wall]) place.Add(LooseBox(edge.shape));
  }
  place.Inflate(GetResolution());
  RecordInput(joint, place, recorder);
  for (const int wall : {0, 1}) {
    std::vector<SkinCut::Edge>& edges = contours[wall];
    TopTools_ListOfShape faces, inPart;
    // Even a wall that is to be cut can have faces that belong to the surrounding part. They are
    // kept apart: they give only wires, and do not enter the kept support.
    for (const TopoDS_Shape& face : joint.GetWall(wall).GetFaces())
      (surroundings.inPart.Locate(GetFactory()->GetCell(face).Get()) ? inPart : faces).Append(face);
    // This has to come before the contact edges are added below: faces in the part are cut by the
    // end contours alone.
    if (!inPart.IsEmpty()) skin.AddWires(SkinCut(inPart, edges, skin.GetBend(), GetResolution()));
    for (const TopoDS_Shape& contact : skin.GetContacts(wall)) edges.push_back({contact});
    SkinCut cut(faces, edges, skin.GetBend(), GetResolution());
    // The kept faces are stored in both modes, so that GetResultSupports can give both walls even
    // when the result holds only wires.
    keptSupports[wall] = CompoundOf(cut.GetKept());
    skin.AddParents(cut);
    // A wall that stays contributes the wires that will cut it later. Only the other mode puts
    // faces into the result and counts the holes that the bend closed.
    if (supports[wall].mode == ZELDynKeepsSupport) skin.AddWires(cut);
    else {
      skin.AddFaces(cut);
      closedHoles += cut.GetClosedHoles();
    }
  }
  SetResult(skin.Join(), recorder);

  for (const BendSkin::CuttingEdge& cutting : skin.GetCuttingEdges()) {
    // The two lists grow together: the side at a position belongs to the edge at the same
    // position.
    splittingEdges.Append(GetFactory()->GetCell(cutting.edge).Get());
    keepSides.Append(cutting.keepSide);
  }
  return 1;
}

HRESULT ZELSmFilletOperator::GetSplittingElements(ZELListPtrZELGeometry& edges, ZELRawCollint& sides) const
{
  // The entries are appended, so whatever the caller's lists held before stays in front. Before a
  // run there is nothing to add and the status is a failure.
  edges.Append(splittingEdges);
  sides.Append(keepSides);
  return GetResult() ? S_OK : E_FAIL;
}

HRESULT ZELSmFilletOperator::GetResultSupports(ZELBody_var& first, ZELBody_var& second) const
{
  // Both are cleared first, so that a failure does not leave an old body behind. Each later call
  // creates two new ones.
  first = second = nullptr;
  if (!GetResult()) return E_FAIL;
  first = GetFactory()->CreateBody(keptSupports[0]);
  second = GetFactory()->CreateBody(keptSupports[1]);
  return S_OK;
}

HRESULT ZELSmFilletOperator::GetMinSupportIntersection(ZELMathPoint& start, ZELMathPoint& end) const
{
  return WithJoint([&](const BendJoint& joint) {
    // Only the heights that both walls share count: for walls from 0 to 100 and from 20 to 150 the
    // line goes from 20 to 100.
    const BendWall::Span common = joint.GetCommonHeights();
    const BendPatch corner = joint.GetCorner();
    start = corner.PointAt(0, common.low);
    end = corner.PointAt(0, common.high);
  });
}

HRESULT ZELSmFilletOperator::CheckOrientation() const
{
  return WithJoint([](const BendJoint& joint) {
    // Thrown rather than returned, so that WithJoint turns it into a status with its reason, as it
    // does when there is no joint.
    if (!joint.IsAtEndOfWalls()) ThrowSheetError("WrongSide");
  });
}

HRESULT ZELSmFilletOperator::GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2,
                                                  ZELMathVector& normal2) const
{
  return WithJoint([&](const BendJoint& joint) {
    const BendWall::Span common = joint.GetCommonHeights();
    // The middle of the shared heights lies within the extent of both walls; for 20 to 100 it is
    // 60. The points are taken there on the two opposite edges of the bend.
    const double middle = (common.low + common.high) / 2;
    point1 = joint.GetPatch().PointAt(0, middle);
    point2 = joint.GetPatch().PointAt(1, middle);
    normal1 = joint.GetWall(0).GetPlane().Axis().Direction();
    normal2 = joint.GetWall(1).GetPlane().Axis().Direction();
  });
}

bool ZELSmFilletOperator::IsValidSupportCell(ZELIn<ZELCell> face)
{
  // The surface is the caller's to delete, which the pointer does on return. A face that gives
  // none is not valid.
  const std::unique_ptr<ZELSHMBaseSurface> surface(ZELSHMBaseFace(ZELFace_var(face.Get())).GetSurface());
  return surface && surface->IsPlanar();
}

// Without walls this can only answer IsValidSupportCell; all that needs a joint fails.
ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, double radius) :
  ZELSmCylindricalFilletOperator(factory, topData, nullptr, nullptr, radius) {}

// Without modes both walls stay in the part, so the result holds the bend face and wires, but no
// wall faces.
ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                               ZELIn<ZELBody> first, ZELIn<ZELBody> second, double radius) :
  ZELSmCylindricalFilletOperator(factory, topData, first, second, ZELDynKeepsSupport, ZELDynKeepsSupport, radius) {}

// The same radius is passed for both ends, which makes the bend a cylinder.
ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                               ZELIn<ZELBody> first, ZELIn<ZELBody> second, ZELDynSegmentationMode firstMode,
                                                               ZELDynSegmentationMode secondMode, double radius) :
  ZELSmFilletOperator(factory, topData, {first, firstMode}, {second, secondMode}, radius, radius) {}

ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, double radius1,
                                                       double radius2) :
  ZELSmConicalFilletOperator(factory, topData, nullptr, nullptr, radius1, radius2) {}

ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                       ZELIn<ZELBody> second, double radius1, double radius2) :
  ZELSmConicalFilletOperator(factory, topData, first, second, ZELDynKeepsSupport, ZELDynKeepsSupport, radius1, radius2) {}

// The order of the radii matters: the first belongs to the end to which the bend's axis points, as
// the first extremity does. Exchanging them turns the cone around.
ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                       ZELIn<ZELBody> second, ZELDynSegmentationMode firstMode,
                                                       ZELDynSegmentationMode secondMode, double radius1, double radius2) :
  ZELSmFilletOperator(factory, topData, {first, firstMode}, {second, secondMode}, radius1, radius2) {}
