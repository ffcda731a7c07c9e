#include "sheet-metal-geometry/LocalBorder.h"
#include "geometry/ConnectedParts.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "geometry/PointerTable.h"
#include <BOPAlgo_ShellSplitter.hxx>
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_ConnexityBlock.hxx>
#include <BRepBndLib.hxx>
#include <Bnd_OBB.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS_Shell.hxx>
#include <TopoDS_Solid.hxx>

namespace {

constexpr int kFewestFaces = 3;                            // of a solid: a round plate has as many
constexpr double kThinnest = 0.0011;                       // metal: the resolution, and what rounding adds to it
constexpr int kManyFaces = 200;                            // fewer are put together as quickly without looking what is near

// As the kernel orients it in a solid.
TopoDS_Shape FaceOf(const ZELDomain& solid, const ZELCell& face)
{
  short inwards = 1;
  solid.GetOrientation(ZELCell_var(&face), inwards);
  return face.GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD);
}

// How near faces hang together through their edges, now and before.
class Seams
{
public:
  void AddBefore(const TopoDS_Shape& face, short solid)
  {
    VisitEdges(face, [&](const TopoDS_Edge& border) {
      Edge& edge = edges[border.TShape().get()];
      isRegular = isRegular && (edge.before++ == 0 || edge.solid == solid);
      edge.solid = solid;
    });
  }

  void Add(const TopoDS_Shape& face)
  {
    const int number = static_cast<int>(groups.size());
    groups.push_back(number);
    VisitEdges(face, [&](const TopoDS_Edge& border) {
      Edge& edge = edges[border.TShape().get()];
      if (edge.now++ == 0) edge.face = number;
      else groups[GroupOf(number)] = GroupOf(edge.face);
    });
  }

  bool IsOneGroup() const
  {
    return !groups.empty() && std::ranges::all_of(groups, [&](int face) { return GroupOf(face) == GroupOf(0); });
  }

  // Where faces further away begin there was one face, and is one again. At all other edges there are two, or none any more.
  bool AreClosed() const
  {
    return isRegular && std::ranges::all_of(edges.GetEntries(), [](const auto& entry) {
      const Edge& uses = entry.value;
      return uses.now <= 2 && uses.before <= 2 && (uses.now == 1) == (uses.before == 1);
    });
  }

private:
  struct Edge
  {
    int face = 0;
    short solid = 0;
    signed char before = 0, now = 0;
  };

  int GroupOf(int face) const
  {
    while (groups[face] != face) face = groups[face];
    return face;
  }

  PointerTable<Edge> edges;                                // by the kernel's
  std::vector<int> groups;                                 // a face of the same group for each, itself for one of them
  bool isRegular = true;                                   // no edge is in several solids
};

// Not between faces that lie on each other within the resolution. They may stand askew.
bool HasMetal(const TopTools_ListOfShape& faces)
{
  if (faces.Extent() < kFewestFaces) return false;
  Bnd_OBB box;
  BRepBndLib::AddOBB(CompoundOf(faces), box, false, true, false);
  return 2 * std::min({box.XHSize(), box.YHSize(), box.ZHSize()}) > kThinnest;
}

TopoDS_Solid SolidOf(const TopoDS_Shape& shell)
{
  TopoDS_Solid solid;
  BRep_Builder().MakeSolid(solid);
  BRep_Builder().Add(solid, shell);
  return solid;
}

}

void FarFaces::Append(const FarFaces& others)
{
  solids.insert(solids.end(), others.solids.begin(), others.solids.end());
}

void FarFaces::Append(const ZELDomain& solid)
{
  solids.push_back({ZELDomain_var(&solid), std::make_shared<std::unordered_set<const ZELCell*>>()});
}

TopTools_ListOfShape FarFaces::Take(const ZELMathBox& box)
{
  TopTools_ListOfShape faces;
  for (auto& [domain, taken] : solids) {
    auto all = std::make_shared<std::unordered_set<const ZELCell*>>(*taken);
    for (const ZELCell* const face : domain->GetIndex().GetNear(box, 2))
      if (all->insert(face).second) faces.Append(FaceOf(*domain, *face));
    taken = all;
  }
  return faces;
}

template <class Visit> void FarFaces::VisitAll(const Visit& visit) const
{
  for (const auto& [domain, taken] : solids)
    for (int position = 1; position <= domain->GetNumberOfCells(); ++position) {
      short inwards = 1;
      const ZELCell_var face = domain->GetCell(position, inwards);
      if (!taken->contains(face.Get())) visit(face->GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD));
    }
}

TopTools_ListOfShape FarFaces::GetAll() const
{
  TopTools_ListOfShape faces;
  VisitAll([&](const TopoDS_Shape& face) { faces.Append(face); });
  return faces;
}

int FarFaces::Count() const
{
  int count = 0;
  for (const auto& [domain, taken] : solids) count += domain->GetNumberOfCells() - static_cast<int>(taken->size());
  return count;
}

// Each of these faces hung together with those that were taken. So they do with what has come in their place, when it has the same edges.
bool FarFaces::IsClosedBy(const TopTools_ListOfShape& connected) const
{
  Seams seams;
  for (std::size_t solid = 0; solid < solids.size(); ++solid) {
    if (solids[solid].taken->empty()) return false;
    for (const ZELCell* const face : *solids[solid].taken) seams.AddBefore(face->GetShape(), solid);
  }
  for (const TopoDS_Shape& face : connected) seams.Add(face);
  return seams.IsOneGroup() && seams.AreClosed();
}

LocalBorder LocalBorder::Of(const ZELDomain& solid, const ZELMathBox& place)
{
  LocalBorder border;
  border.far.Append(solid);
  border.Widen(place);
  return border;
}

LocalBorder LocalBorder::Of(const TopoDS_Shape& smallSolids)
{
  LocalBorder border;
  for (TopExp_Explorer face(smallSolids, TopAbs_FACE); face.More(); face.Next()) border.near.Append(face.Current());
  return border;
}

TopTools_ListOfShape LocalBorder::Widen(const ZELMathBox& box)
{
  place.Add(box);
  const TopTools_ListOfShape added = far.Take(place);
  for (const TopoDS_Shape& face : added) near.Append(face);
  return added;
}

TopoDS_Shape LocalBorder::MakeSolids() const
{
  if (far.Count() + near.Extent() > kManyFaces && far.IsClosedBy(near)) {
    TopoDS_Shell shell;
    const BRep_Builder builder;
    builder.MakeShell(shell);
    far.VisitAll([&](const TopoDS_Shape& face) { builder.Add(shell, face); });
    for (const TopoDS_Shape& face : near) builder.Add(shell, face);
    shell.Closed(true);
    return CompoundOf({SolidOf(shell)});
  }

  TopTools_ListOfShape faces = far.GetAll();
  for (const TopoDS_Shape& face : near) faces.Append(face);
  BOPTools_ListOfConnexityBlock blocks;
  BOPTools_AlgoTools::MakeConnexityBlocks(faces, TopAbs_EDGE, TopAbs_FACE, blocks);
  TopoDS_Compound solids = CompoundOf({});
  for (const BOPTools_ConnexityBlock& block : blocks) {
    if (block.IsRegular()) {
      BRep_Builder().Add(solids, SolidOf(JoinCells({block.Shapes().begin(), block.Shapes().end()})));
      continue;
    }
    BOPAlgo_ShellSplitter splitter;                        // solids may touch each other in an edge
    for (const TopoDS_Shape& face : block.Shapes()) splitter.AddStartElement(face);
    splitter.Perform();
    TopTools_MapOfShape used;
    for (const TopoDS_Shape& shell : splitter.Shells()) {
      BRep_Builder().Add(solids, SolidOf(shell));
      for (TopoDS_Iterator face(shell); face.More(); face.Next()) used.Add(face.Value());
    }
    TopTools_ListOfShape left;
    for (const TopoDS_Shape& face : block.Shapes())
      if (!used.Contains(face)) left.Append(face);
    if (HasMetal(left)) throw Standard_Failure("a solid has lost its border where it touches another one");
  }
  return solids;
}
