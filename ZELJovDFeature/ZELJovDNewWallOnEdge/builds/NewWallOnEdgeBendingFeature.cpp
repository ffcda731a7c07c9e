// What the application reads of single bends of a wall on edges. A face of any result leads back to the bend in the feature's skin.
#include "ZELJovDNewWallOnEdge/edges/WallKFactor.h"
#include "ZELJovDNewWallOnEdge/feature/BendEndsAround.h"
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "foundation/src/SkinFaces.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

// Gives the K factor of one picked bend. The face is traced back to the feature's folded skin,
// where its angle is measured, and the rest is left to the common calculation.
class ZELEJovNewWallOnEdgeReadValues : public virtual ZELISmFeatureReadValues
{
public:
  HRESULT GetKFactor(double& kFactor, const ZELISpecObject_var& context, ZELIn<ZELFace> picked) override
  {
    const ZELISpecObject_var feature(this);
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!picked || !context || !wall) return E_FAIL;
    const ZELISpecObject_var shape = ZELMfResult::ShapeOf(feature, ZELMfView::Folded);
    const ZELFace_var bend = ZELJovFindInSkin(shape, context, picked);
    const ZELSmRevolFace round(bend);
    // A face that leads to no bend, such as one of a flat wall, has no K factor.
    if (!bend || !round.IsCylindrical()) return E_FAIL;
    double thickness = 0, radius;
    wall->GetThickness(thickness);
    // The open angle is what the bend leaves of a half turn: one that turns by 30 degrees gives
    // 150, and one by 90 gives 90.
    const double openAngle = (ZELPI - round.GetAngle()) * ZELRadianToDegree;
    return GetKFactorOfBend(wall, ZELSmModelTools::GetBodyFromSpec(shape), bend, thickness, openAngle, radius, kFactor);
  }
};
ZEL_DIRECT(ZELISmFeatureReadValues, ZELEJovNewWallOnEdgeReadValues, "ZELJov_NewWallOnEdge")

class ZELEJovNewWallOnEdgeBendingFeatureImpl : public ZELSmBendingFeatureImpl
{
  using Wall = ZELIJovNewWallOnEdge;

public:
  // The comma sets the mode first and then yields the success that is returned.
  HRESULT GetDefaultCuttingMode(short& mode) override { return mode = IsProfile() ? 5 : 0, S_OK; }
  HRESULT GetDefaultRelimitMode(short& mode) override { return mode = IsProfile() ? 2 : 0, S_OK; }

  // Where several edges have bends, all begin alike. One bend has its ends in the order of its axis. Those along a profile's chain of edges
  // end freely only at the ends of the chain.
  HRESULT GetExtremitiesOfFace(ZELIn<ZELCell> bend, ZELListValZELISpecObject_var& ends, unsigned char& ordered) override
  {
    ordered = 1;
    ends.RemoveAll();
    const ZELIJovNewWallOnEdge_var wall(this);
    ZELListValZELISpecObject_var own, edges;
    ZELISpecObject_var edge;
    if (!wall) return E_FAIL;
    // A wall without such ends is no error: the list stays empty.
    if (FAILED(wall->GetBendExtremities(own))) return S_OK;
    if (FAILED(wall->GetEdge(edge))) return E_FAIL;
    wall->GetEdgeList(edges);
    const ZELISpecObject_var feature = wall, shape = ZELMfResult::ShapeOf(feature, ZELMfView::Folded);
    // Only a profile needs the skin. For other walls it stays null, and with it the face that is
    // looked up next.
    const ZELBody_var skin = IsProfile() ? ZELSmModelTools::GetBodyFromSpec(shape) : nullptr;
    const ZELFace_var ofProfile = skin ? FindBend(shape, ZELMfResult::ResultOf(feature, ZELMfView::Folded), skin, bend) : nullptr;
    if (edges.Size() < 2) {
      // The ends are stored in the order of the edge, so they are turned round when the axis runs
      // the other way.
      if (IsAxisReversed(wall, edge, skin, ofProfile)) std::reverse(own.begin(), own.end());
      ends = own;
    }
    else if (!IsProfile()) ends.Append(own[1]);
    else if (!bend) ends = own;
    else if (ofProfile && !BendEndsAround::Find(wall, ZELMfResult::InputOf(feature, ZELMfView::Folded))) {
      const int number = FindEdgeUnder(wall, skin, ofProfile);
      const auto chain = ZELJovNewWallOnEdgeBuildTools(wall.Get()).FindChain();
      // The place in the chain counts from 1 and is 0 when there is no chain or no edge under the
      // bend. For a chain of edges 3, 1 and 2, the bend on edge 3 gets the first end, that on edge
      // 2 the second, and that on edge 1 none.
      const int place = chain && number ? chain->edges.Locate(edges[number]) : 0;
      if (place == 1) ends.Append(own[1]);
      if (place == edges.Size() && own.Size() > 1) ends.Append(own[2]);
    }
    return S_OK;
  }

  HRESULT GetExtremitiesOfBodies(ZELIn<ZELCell> bend, ZELIn<ZELBody> first, ZELIn<ZELBody> second, ZELListValZELISpecObject_var& ends) override
  {
    unsigned char ordered;
    ends.RemoveAll();
    if (!first || !second) return E_FAIL;
    // For a profile this is a success with an empty list.
    return IsProfile() ? S_OK : GetExtremitiesOfFace(bend, ends, ordered);
  }

  // On the first side lies what the bend stands on.
  HRESULT RetrieveBendingCells(ZELIn<ZELCell> picked, ZELListPtrZELCell& first, ZELListPtrZELCell& second) override
  {
    first.RemoveAll();
    second.RemoveAll();
    const ZELISpecObject_var feature(this), shape = ZELMfResult::ShapeOf(feature, ZELMfView::Folded);
    const ZELISpecObject_var input = ZELMfResult::InputOf(feature, ZELMfView::Folded), result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
    ZELBody_var skin, part;
    ZELSmModelTools::GetBodyFromSpec(shape, skin);
    ZELSmModelTools::GetBodyFromSpec(input, part);
    const ZELFace_var bend = skin ? FindBend(shape, result, skin, picked) : nullptr;
    if (!bend || !part) return E_FAIL;

    ZELListPtrZELCell supports, neighbours;
    // The lines that cut the part are borders of the bend where it begins. The faces of the part
    // beside them are what it stands on.
    const ZELListPtrZELCell borders = CellsOf(bend, 1);
    for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(skin))
      if (borders.Locate(edge)) ZELSHMEdge(edge).GetFaces(part, ZELSmFirstSkin | ZELSmSecondSkin, supports);
    // These faces belong to the part before the feature, so they are followed into the result,
    // where they may have been split.
    GetResultCellsSon(supports, input, result, first);
    // The loop runs over a copy, because the linked faces are added to the same list.
    for (ZELCell* const face : ZELListPtrZELCell(first)) ZELSmExtractTools::GetLinkedFaces(ZELFace_var(face), first);

    bend->GetAdjacentCells(skin, neighbours);              // a strip that lengthens the part comes before the wall
    // If the part gave no face, the first neighbour takes the first side and the others the
    // second. If it did, all neighbours go to the second.
    for (int position = 1; position <= neighbours.Size(); ++position)
      ZELJovAppendSides(shape, neighbours[position], result, first.Size() == 0 && position == 1 ? first : second);
    return first.Size() || second.Size() ? S_OK : E_FAIL;
  }

private:
  // A type that cannot be read counts as no profile.
  bool IsProfile()
  {
    const ZELIJovNewWallOnEdge_var wall(this);
    Wall::ZELSmNewWallOnEdgeType type = Wall::Automatic;
    return wall && SUCCEEDED(wall->GetType(type)) && type == Wall::Profile;
  }

  // Whether the axis of a bend on the only edge points to its second end. Where a profile bends the sheet back, it points the other way.
  static bool IsAxisReversed(const ZELIJovNewWallOnEdge_var& wall, const ZELISpecObject_var& edge, const ZELBody_var& skin,
                             const ZELFace_var& ofProfile)
  {
    ZELISpecObject_var profile;
    ZELJovNewWallOnEdgeDataMembers values;
    values.Read(wall, edge);
    // Only the sign matters. With outwards along x and upwards along z the cross product points to
    // -y, so an edge of 10 along +y gives -10, before the position has its say.
    double sense = (values.outwards ^ values.upwards) * (values.end - values.start) * values.position;
    if (!ofProfile || FAILED(wall->GetWallProfile(profile))) return sense > 0;
    const auto foot = ZELJovNewWallOnEdgeBuildTools(wall.Get()).FindFoot(edge, profile);
    if (!foot) return false;
    // With a profile the sign depends on which side of its foot the middle of the edge lies, and
    // on whether the profile sets out upwards or downwards.
    sense = (values.outwards ^ values.upwards) * (Middle(values.start, values.end) - foot->onEdge) * (foot->onwards * values.upwards);
    // Half the thickness tells the two skins apart. With a radius of 5 and a thickness of 2 the
    // limit is 4: an inner radius of 5 lies above it, one of 3 below. Bending back turns the
    // answer round.
    const bool bendsBack = GetInnerRadius(skin, ofProfile, values.thickness) > ZELSmRevolFace(ofProfile).GetMinusRadius() - values.thickness / 2;
    return (sense > 0) != bendsBack;
  }

  // The face may be one of the skin or of the result. Without one it is the feature's first bend.
  static ZELFace_var FindBend(const ZELISpecObject_var& shape, const ZELISpecObject_var& result, const ZELBody_var& skin, ZELIn<ZELCell> picked)
  {
    // A face of the skin is taken as it is, and one of the result is traced back to it, which may
    // give null.
    if (picked) return skin->IsCellIn(picked) ? ZELFace_var(picked.Get()) : ZELJovFindInSkin(shape, result, picked);
    ZELListPtrZELCell faces = CellsOf(skin, 2);
    // The first cylindrical face in the order of the skin's cells is taken. A skin without one
    // gives null.
    const auto bend = std::ranges::find_if(faces, [](ZELCell* face) { return ZELSmRevolFace(ZELFace_var(face)).IsCylindrical(); });
    return bend == faces.end() ? nullptr : ZELFace_var(*bend);
  }
};
ZEL_DIRECT(ZELISmBendingFeature, ZELEJovNewWallOnEdgeBendingFeatureImpl, "ZELJov_NewWallOnEdge")
