/*
 * Collects what a wall on edge says about an edge, hands out the frames built from it, and finds
 * the edge number that belongs to a point or to a face of the folded shape. UpdateData sizes one
 * data object per listed edge and lets Read fill it, after which GetEdgeData lends it out by its
 * number from 1. The Create methods take a frame from the base class and keep a copy, which Dump
 * prints later. The two search functions need no data objects: they ask the feature itself, and
 * the search from a face ends in the search from a point.
 */
#include "ZELJovDNewWallOnEdge/edges/ZELJovNewWallOnEdgeDataMembers.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "runtime/ZELSettings.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <cstdio>

ZELJovNewWallOnEdgeDataMembers::~ZELJovNewWallOnEdgeDataMembers()
{
  // Printing at the end of the object's life shows also the frames that were asked for after Read.
  // Objects that a vector replaces or drops print as well.
  if (ZELGetEnv("ZELJovNewWallOnEdgeDebug")) Dump();
}

void ZELJovNewWallOnEdgeDataMembers::Read(const ZELIJovNewWallOnEdge_var& feature, const ZELISpecObject_var& edge)
{
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType definition = ZELIJovNewWallOnEdge::Automatic;
  feature->GetType(definition);
  type = definition;
  feature->GetLengthCotation(lengthCotation);
  feature->GetLength(length);
  feature->GetHeightLimitPosition(heightLimitPosition);
  feature->GetThickness(thickness);
  feature->GetWithBend(withBend);
  feature->GetBendRadius(bendRadius);
  // Both get 1 first, so a getter that leaves its argument alone yields 1 and not the value of an
  // earlier Read.
  position = materialSide = 1;
  feature->GetPosition(position);
  feature->GetMaterialDir(materialSide);
  feature->GetClearanceType(clearanceType);
  clearance = feature->GetClearance();
  feature->GetEffectiveAngle(angle, edge);
  feature->GetEffectiveClearance(effectiveClearance, edge);
  feature->GetEffectiveClearanceType(effectiveClearanceType, edge);
  feature->GetWidthOffset(widthOffset1, 1);
  feature->GetWidthOffset(widthOffset2, 2);

  feature->GetStartAndEndPointsOfEdge(edge, start, end);
  ZELIRSur_var support1, support2;
  ZELFace_var face1, face2;
  feature->GetCharacteristicFacesOfEdge(edge, support1, face1, upwards, support2, face2, outwards);

  if (const ZELGeoFactory_var factory = GetFeatureGeoFactory(feature.Get())) resolution = factory->GetResolution();
  ZELISpecObject_var plane, limit;
  // Hands over how far the effective angle, read above, departs from the feature's own: 100
  // against 90 gives 10. Other types skip this even if they have a plane.
  if (feature->IsAutomaticType() && SUCCEEDED(feature->GetPlaneSupport(plane))) LieOnPlane(angle - feature->GetAngle());
  // Emptying the limit while testing it matters: a height limit left in the variable would
  // otherwise count as width limit 1 when the next getter writes nothing.
  const auto exists = [&] { return std::exchange(limit, nullptr) ? 1 : 0; };
  feature->GetHeightLimit(limit);
  hasHeightLimit = exists();
  feature->GetWidthLimit(limit, 1);
  hasWidthLimit1 = exists();
  feature->GetWidthLimit(limit, 2);
  hasWidthLimit2 = exists();
}

// This and the next three methods store what they hand out. Dump reads the stored copies, so a
// frame that was not asked for is printed as it was constructed.
HRESULT ZELJovNewWallOnEdgeDataMembers::CreateLimitPlaneFromSelectedEdge(ZELMathAxis& axis)
{
  axis = footPlane = GetFootPlane();
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeDataMembers::CreatePlaneForHeightLimit(ZELMathAxis& axis)
{
  axis = heightPlane = GetHeightPlane();
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeDataMembers::CreatePlaneForWidthLimit(ZELMathAxis& axis, int side)
{
  // Side 1 fills the first member and another number the second, while GetWidthPlane gets the
  // number unchanged.
  axis = (side == 1 ? widthPlane1 : widthPlane2) = GetWidthPlane(side);
  return S_OK;
}

HRESULT ZELJovNewWallOnEdgeDataMembers::CreateWallShapePlaneFromEdge(ZELMathAxis& axis)
{
  const HRESULT status = GetWallPlane(axis);
  // Kept whatever the status is, so after a failure wallPlane equals what the caller's axis then
  // holds.
  wallPlane = axis;
  return status;
}

void ZELJovNewWallOnEdgeDataMembers::Dump() const
{
  const auto print = [](const char* label, std::initializer_list<double> values) {
    std::printf("\t- %s:", label);
    for (const double value : values) std::printf(" %lf", value);
    std::printf(" \n");
  };
  const auto printVector = [&](const char* label, const auto& vector) { print(label, {vector.x, vector.y, vector.z}); };
  const auto printAxis = [&](const char* label, const ZELMathAxis& axis) {
    std::printf("\t- Dump of %s axis: \n", label);
    printVector("Origin", axis.GetOrigin());
    printVector("first direction", axis.GetFirstDirection());
    printVector("second direction", axis.GetSecondDirection());
    printVector("third direction", axis.GetThirdDirection());
  };
  std::printf("Start of New Wall On Edge Data dump \n");
  // The first pair is spelled out because the element type of the list is deduced from it; the
  // braces after it have none of their own. Integers and doubles need separate loops for their
  // formats.
  for (const auto& [label, value] : {std::pair("wall on edge type", type), {"height limit cotation type", lengthCotation},
                                     {"height limit position type", heightLimitPosition}, {"with bend attribut", withBend},
                                     {"invert position attribut", position}, {"invert material side attribut", materialSide},
                                     {"clearance type attribut", clearanceType}, {"absolute clearance type attribut", effectiveClearanceType},
                                     {"An height limit is specified ?", hasHeightLimit}, {"A widthlimit1 is specified ?", hasWidthLimit1},
                                     {"A widthlimit2 is specified ?", hasWidthLimit2}, {"level", level}})
    std::printf("\t- %s: %d \n", label, value);
  for (const auto& [label, value] : {std::pair("height limit value", length), {"thickness value", thickness}, {"radius value", bendRadius},
                                     {"angle value", angle}, {"clearance value", clearance}, {"absolute clearance value", effectiveClearance},
                                     {"width limit1 value", widthOffset1}, {"width limit2 value", widthOffset2}, {"resolution value", resolution}})
    print(label, {value});
  printVector("start point", start);
  printVector("end point", end);
  printVector("top/bottom direction", upwards);
  printVector("lateral direction", outwards);
  printAxis("wall shape plane", wallPlane);
  printAxis("limit plane from selected edge", footPlane);
  printAxis("limit plane for height limit", heightPlane);
  printAxis("limit plane for width limit 1", widthPlane1);
  printAxis("limit plane for width limit 2", widthPlane2);
  std::printf("End of New Wall On Edge Data dump \n");
}

ZELJovNewWallOnEdgeDataMembers* ZELJovNewWallOnEdgeGlobalDataMembers::GetEdgeData(int edge)
{
  // With three edges, 1 to 3 give the elements 0 to 2, while 0 and 4 give null. Before the first
  // update there is one element with default values, so 1 already works.
  return edge >= 1 && edge <= static_cast<int>(edges.size()) ? &edges[edge - 1] : nullptr;
}

HRESULT ZELJovNewWallOnEdgeGlobalDataMembers::UpdateData(const ZELIJovNewWallOnEdge_var& feature)
{
  // A refused feature leaves the data of the last update in place.
  if (!feature || !ZELISpecObject_var(feature)) return E_FAIL;
  ZELListValZELISpecObject_var references;
  feature->GetEdgeList(references);
  // Starting from fresh objects keeps values of an earlier update out. An empty reference keeps
  // its default object, so the numbers still match the feature's list.
  edges.assign(references.Size(), {});
  for (int position = 1; position <= references.Size(); ++position)
    if (references[position]) edges[position - 1].Read(feature, references[position]);
  return S_OK;
}

int FindNearestEdge(const ZELIJovNewWallOnEdge_var& feature, const ZELMathPoint& point)
{
  ZELListValZELISpecObject_var edges;
  feature->GetEdgeList(edges);
  int nearest = 0;
  double distance = ZELMathInfinite;
  for (int position = 1; position <= edges.Size(); ++position) {
    ZELMathPoint start, end;
    // A skipped edge still counts in the numbering.
    if (FAILED(feature->GetStartAndEndPointsOfEdge(edges[position], start, end))) continue;
    // The distance to the line alone cannot tell edges on one line apart, so that to the middle is
    // added. For edges from 0 to 10 and from 20 to 30 and a point at 22, one above the line, the
    // sums are about 18.0 and 4.2, and the second wins.
    const double beside = Middle(start, end).DistanceTo(point) + ZELMathLine(start, end).DistanceTo(point);
    // On a tie the edge that comes first in the list stays.
    if (beside >= distance) continue;
    distance = beside;
    nearest = position;
  }
  return nearest;
}

int FindEdgeUnder(const ZELIJovNewWallOnEdge_var& feature, const ZELBody_var& shape, ZELIn<ZELCell> face)
{
  // The two lists run in step: crossed holds at a position the line over which the face at that
  // position was entered, and null for the first face.
  ZELListPtrZELCell feet, reached{face.Get()}, crossed{nullptr};               // the way from the face to the part, and the lines between
  for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(shape)) feet.Append(edge);
  // If the search meets no foot, this point of the face itself decides.
  ZELMathPoint place = PointOf(face);
  // The list grows while it is walked, which makes this a breadth-first search: faces fewer steps
  // away are tested first.
  for (int position = 1; position <= reached.Size(); ++position) {
    ZELListPtrZELCell neighbours;
    ZELListPtrZELCell borders = CellsOf(reached[position], 1);
    const auto foot = std::ranges::find_if(borders, [&](ZELCell* border) { return feet.Locate(border) != 0; });
    if (foot != borders.end()) {
      // What lengthens the part around a corner is one face: there the bend tells.
      const bool isStrip = crossed[position] && ZELSHMBaseSurface(ZELFace_var(reached[position])->GetSurface()).IsPlanar();
      (isStrip ? crossed[position] : *foot)->GetPoint(place);
      break;
    }
    reached[position]->GetAdjacentCells(shape, neighbours);
    for (ZELCell* const neighbour : neighbours) {
      ZELListPtrZELCell common;
      // Without this test two neighbours would add each other for ever.
      if (reached.Locate(neighbour)) continue;
      reached[position]->GetCommonCells(neighbour, 0, 1, common);
      reached.Append(neighbour);
      crossed.Append(common.Size() ? common[1] : nullptr);
    }
  }
  return FindNearestEdge(feature, place);
}
