/*
 * Looks for cylindrical faces in the wall's own shape and describes each as a bend, with the faces
 * beside it, its K factor and the number of its edge. Neighbours are read in the shape, contact
 * with the part is found in the input, and the process finally gets faces of the result. The skin
 * found for one bend carries over to the next, and contacts once looked up are remembered for the
 * whole run.
 */
#include "ZELJovDNewWallOnEdge/tools/ZELJovNewWallOnEdgeBuildTools.h"
#include "document/ZELSpecAlias.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "technology/BendProcess.h"
#include <map>

// A wall on edges has a process for each of its bends, named after the edge. One that was made for a single edge has one process for all.
class ZELEJovNewWallOnEdgeTechFactory : public ZELEStmTechnologicalBendingFactory
{
public:
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& created) override;

  HRESULT CreateBendProcess(const ZELListPtrZELCell& faces, const ZELListPtrZELCell& first, const ZELListPtrZELCell& second, double kFactor,
                            ZELListPtrZELIStmTechnologicalProcess& created, ZELUnicodeString name)
  {
    return AddBendProcess(ZELISpecObject_var(this), {faces, first, second, kFactor, name}, created);
  }

private:
  // Before and after the feature, and its own skin.
  struct State
  {
    ZELISpecObject_var holder;
    ZELBody_var body;

    explicit State(const ZELISpecObject_var& object) : holder(object) { ZELSmModelTools::GetBodyFromSpec(holder, body); }
  };
  struct States
  {
    State input, shape, output;
    ZELListPtrZELCell supports;                            // the faces of the part on which the bends lie
    // A null entry means that the search was made and found nothing, so it is not repeated.
    std::map<const ZELCell*, ZELFace_var> attached;        // the one beside a face of the shape, or null
  };

  HRESULT Describe(States&, ZELIn<ZELFace> bend, bool isProfile, ZELSmFaceType& skin, BendProcess&);
  static ZELFace_var GetFaceOfPart(States&, ZELIn<ZELCell> besideFaceOfShape);
  HRESULT GetEdgeNumber(const States&, ZELIn<ZELFace> ofShape, ZELUnicodeString& name);
};

ZEL_DIRECT(ZELIStmTechnologicalFactory, ZELEJovNewWallOnEdgeTechFactory, "ZELJov_NewWallOnEdge")

HRESULT ZELEJovNewWallOnEdgeTechFactory::CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& created)
{
  const ZELISpecObject_var feature(this);
  const ZELIJovNewWallOnEdge_var wall = feature;
  int withBend = 0;
  if (!wall || FAILED(wall->GetWithBend(withBend)) || !withBend) return E_FAIL;
  const ZELISpecObject_var input = ZELMfResult::InputOf(feature, ZELMfView::Folded);
  States states{State(input), State(ZELMfResult::ShapeOf(feature, ZELMfView::Folded)), State(ZELMfResult::ResultOf(feature, ZELMfView::Folded)), {}, {}};
  // Any of the three bodies can be absent when an update has failed, and the faces cannot be
  // followed from one to the other without all of them.
  if (!states.input.body || !states.shape.body || !states.output.body) return FailWithoutProcess(feature);
  const bool isMultiEdge = wall->IsMultiEdge();
  ZELJovNewWallOnEdgeBuildTools tools(wall.Get());
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type;
  tools.GetNewWallOnEdgeType(type);
  // A profile is asked edge by edge, and the supports add up in one list; other walls give theirs
  // in a single call.
  if (type == ZELIJovNewWallOnEdge::Profile) {
    ZELListValZELISpecObject_var edges;
    wall->GetEdgeList(edges);
    for (ZELISpecObject_var& edge : edges)
      if (FAILED(tools.GetShellSupportForProfileBased(edge, states.supports))) return E_FAIL;
  }
  else if (FAILED(tools.GetShellSupportOnResultIn(states.supports, isMultiEdge))) return E_FAIL;

  ZELListPtrZELCell faces = CellsOf(states.shape.body, 2);
  ZELSmFaceType skin = ZELSmSideFace;                      // of the bends; those of a profile that do not touch the part take it from others
  // Stops searching at the first face that touches a skin of the part. This runs before any bend
  // is described, so that even a first bend without contact has a skin to be looked up with.
  for (ZELCell* const face : faces)
    if (const ZELFace_var support = skin ? nullptr : GetFaceOfPart(states, face)) skin = SheetSkins::GetKind(support);
  if (!skin) return E_FAIL;

  // Collects the bends of a wall made for a single edge. The first gives supports and K factor,
  // later ones only their faces: three bends become one process with three faces and the supports
  // of the first. If there is no bend at all, the list stays empty and AddBendProcess reports the
  // failure.
  BendProcess all;
  for (ZELCell* const cell : faces) {
    const ZELFace_var face(cell);
    if (!ZELSHMBaseSurface(face->GetSurface()).IsCylindrical()) continue;
    BendProcess bend;
    if (const HRESULT status = Describe(states, face, type == ZELIJovNewWallOnEdge::Profile, skin, bend); FAILED(status)) return status;
    if (isMultiEdge) {
      const HRESULT status = CreateBendProcess(bend.faces, bend.firstSupports, bend.secondSupports, bend.kFactor, created, bend.name);
      if (FAILED(status)) return status;
    }
    else if (all.faces.Size()) all.faces.Append(bend.faces);
    else all = bend;
  }
  return isMultiEdge ? S_OK : CreateBendProcess(all.faces, all.firstSupports, all.secondSupports, all.kFactor, created, {});
}

// The bend lies between two faces of the shape, or between the part and one of them.
HRESULT ZELEJovNewWallOnEdgeTechFactory::Describe(States& states, ZELIn<ZELFace> bend, bool isProfile, ZELSmFaceType& skin, BendProcess& process)
{
  // A single neighbour means that the bend itself may start at the part. With two, one of them may
  // be a strip between part and bend, as far as the wall is no profile.
  ZELListPtrZELCell neighbours;
  bend->GetAdjacentCells(states.shape.body, neighbours);
  neighbours.RemoveDuplicates();
  ZELFace_var attached;                                    // the neighbour that lengthens the part
  ZELFace_var support = neighbours.Size() == 1 ? GetFaceOfPart(states, bend) : nullptr;
  if (neighbours.Size() == 2 && !isProfile)
    for (int place = 2; place > 0; --place)
      if (const ZELFace_var found = GetFaceOfPart(states, neighbours[place])) support = found, attached = ZELFace_var(neighbours[place]);
  // Has to come before the lookups below, which search the result on this skin.
  if (support) skin = SheetSkins::GetKind(support);
  else if (neighbours.Size() <= 2 && !isProfile) return E_FAIL;                // a profile may end with a bend

  const auto inResult = [&](const State& from, ZELIn<ZELFace> face) {
    return face ? ZELSmTopoTools::FindShapeFaceInResultOUT(from.holder, states.output.holder, face, skin) : ZELFace_var();
  };
  const auto append = [](ZELListPtrZELCell& list, const ZELFace_var& face) { if (face) list.Append(face.Get()); };
  append(process.faces, inResult(states.shape, bend));
  // A bend that is not found in the result cannot be listed. This also makes sure of faces[1] for
  // the K factor.
  if (process.faces.Size() == 0) return E_FAIL;
  if (support) {
    // With a strip S on part face P and a wall W, the supports are S and W. Without a strip, or
    // when it is not found in the result, P takes its place.
    const ZELFace_var strip = inResult(states.shape, attached);
    append(process.firstSupports, strip ? strip : inResult(states.input, support));
  }
  // Without support from the part, the first neighbour found becomes the first support and the
  // next one the second. With more than two neighbours both lists stay empty, as it is not clear
  // which face belongs to which side.
  if (neighbours.Size() <= 2)
    for (ZELCell* const neighbour : neighbours)
      if (neighbour != attached.Get())
        append(support || process.firstSupports.Size() ? process.secondSupports : process.firstSupports, inResult(states.shape, ZELFace_var(neighbour)));

  const HRESULT known = ZELISmFeatureReadValues_var(this)->GetKFactor(process.kFactor, states.output.holder, ZELFace_var(process.faces[1]));
  // The strip is preferred for the number, since it is the strip that stands on the edge when
  // there is one.
  return FAILED(known) ? known : GetEdgeNumber(states, attached ? attached.Get() : bend.Get(), process.name);
}

// Finds the part's skin beside a face of the shape by the edges they share. Only faces among the
// supports count, and the first one found is kept.
ZELFace_var ZELEJovNewWallOnEdgeTechFactory::GetFaceOfPart(States& states, ZELIn<ZELCell> besideFaceOfShape)
{
  // Enters null at once for a new face; the reference below then fills this same entry.
  const auto [known, isNew] = states.attached.try_emplace(besideFaceOfShape.Get());
  ZELFace_var& attached = known->second;
  if (!isNew) return attached;
  const ZELListPtrZELCell edges = CellsOf(besideFaceOfShape, 1);
  const ZELSHMBody part(states.input.body);
  for (ZELCell* const edge : edges) {
    ZELListPtrZELCell skins, sides;
    part.GetSkinAndSideFaces(edge, skins, sides);
    for (ZELCell* const skin : skins)
      if (states.supports.Locate(skin)) return attached = ZELFace_var(skin);
  }
  return attached;
}

// Measures to the edge as a segment, not as an endless line. For an edge from (0,0,0) to (10,0,0)
// and the point (14,3,0), the share 1.4 is cut to 1, so the distance is 5 to the end and not 3.
static double GetDistance(const ZELIJovNewWallOnEdge_var& wall, const ZELISpecObject_var& edge, const ZELMathPoint& point)
{
  ZELMathPoint start, end;
  wall->GetStartAndEndPointsOfEdge(edge, start, end);
  const ZELMathVector along = end - start;
  return point.DistanceTo(start + along * std::clamp((point - start) * along / (along * along), 0., 1.));
}

// The number of the edge on which the face stands: its names come from the narrow face of the part at this edge. Of a side that another wall
// has parted, the nearer piece counts.
HRESULT ZELEJovNewWallOnEdgeTechFactory::GetEdgeNumber(const States& states, ZELIn<ZELFace> ofShape, ZELUnicodeString& name)
{
  const ZELIJovNewWallOnEdge_var wall(this);
  ZELJovNewWallOnEdgeBuildTools tools(wall.Get());
  ZELMfScope *part = nullptr, *shape = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(states.input.holder, part)) || FAILED(ZELMfGNServices::GetScope(states.shape.holder, shape))) return E_FAIL;
  ZELListValZELISpecObject_var edges;
  wall->GetEdgeList(edges);
  ZELISpecObject_var chosen;
  double nearest = ZELMathInfinite;
  for (const ZELISpecObject_var& edge : edges) {
    ZELFace_var support, side;
    const double distance = GetDistance(wall, edge, PointOf(ofShape));
    ZELListPtrZELMfName names;
    // An edge without a narrow face cannot have made the bend's names; it is passed over and the
    // others are still tried.
    if (FAILED(tools.GetSupportOfEdge(edge, support, side)) || !side) continue;
    part->GetNames(side, names);
    for (ZELMfName* const ofSide : names) {
      ZELListPtrZELMfName made;
      // Follows a name of the narrow face into the shape, to reach the faces that were made from
      // it.
      ZELMfGNServices::UnGroup(ofSide, shape, 0, made);
      for (ZELMfName* const each : made) {
        ZELListPtrZELCell cells;
        shape->GetCells(each, cells);
        // Several edges can lead to the same face when they share one narrow side. The smaller
        // distance decides, and at equal distance the earlier edge stays.
        if (distance < nearest && cells.Locate(ofShape)) {
          chosen = edge;
          nearest = distance;
        }
      }
    }
  }
  name = std::to_string(ZELMfGetDiezele(chosen));
  return S_OK;
}
