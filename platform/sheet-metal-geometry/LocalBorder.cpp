#include "sheet-metal-geometry/LocalBorder.h"
#include "geometry/ConnectedParts.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include <BOPAlgo_ShellSplitter.hxx>
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_ConnexityBlock.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopTools_MapOfShape.hxx>
#include <TopoDS_Shell.hxx>
#include <TopoDS_Solid.hxx>

namespace {

constexpr int kManyFaces = 200;                            // fewer are put together as quickly without looking what is near

// As the kernel orients it in a solid.
TopoDS_Shape FaceOf(const ZELDomain& solid, const ZELCell& face)
{
  short inwards = 1;
  solid.GetOrientation(ZELCell_var(&face), inwards);
  return face.GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD);
}

// The faces that hang together through edges, and the edges where others have to follow.
struct Patch
{
  explicit Patch(const TopTools_ListOfShape& faces)
  {
    TopTools_IndexedDataMapOfShapeListOfShape facesAt;
    TopExp::MapShapesAndAncestors(CompoundOf(faces), TopAbs_EDGE, TopAbs_FACE, facesAt);
    for (int index = 1; index <= facesAt.Extent(); ++index) {
      if (facesAt(index).Extent() == 1) openEdges.Add(facesAt.FindKey(index));
      isRegular = isRegular && facesAt(index).Extent() < 3;
    }
    std::vector<TopoDS_Shape> reached;
    TopTools_MapOfShape known;
    const auto reach = [&](const TopoDS_Shape& face) {
      if (known.Add(face)) reached.push_back(face);
    };
    if (!faces.IsEmpty()) reach(faces.First());
    for (std::size_t position = 0; position < reached.size(); ++position)
      for (TopExp_Explorer edge(TopoDS_Shape(reached[position]), TopAbs_EDGE); edge.More(); edge.Next())
        for (const TopoDS_Shape& neighbour : facesAt.FindFromKey(edge.Current())) reach(neighbour);
    isConnected = known.Extent() == faces.Extent();
  }

  TopTools_MapOfShape openEdges;
  bool isRegular = true, isConnected = false;
};

TopoDS_Shell ClosedShellOf(const TopTools_ListOfShape& faces)
{
  TopoDS_Shell shell;
  BRep_Builder().MakeShell(shell);
  for (const TopoDS_Shape& face : faces) BRep_Builder().Add(shell, face);
  shell.Closed(true);
  return shell;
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

TopTools_ListOfShape FarFaces::GetAll() const
{
  TopTools_ListOfShape faces;
  for (const auto& [domain, taken] : solids)
    for (int position = 1; position <= domain->GetNumberOfCells(); ++position) {
      short inwards = 1;
      const ZELCell_var face = domain->GetCell(position, inwards);
      if (!taken->contains(face.Get())) faces.Append(face->GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD));
    }
  return faces;
}

// Each of these faces hung together with those that were taken. So they do with what has come in their place, when it has the same edges.
bool FarFaces::IsClosedBy(const TopTools_ListOfShape& connected) const
{
  const Patch patch(connected);
  if (connected.IsEmpty() || !patch.isRegular || !patch.isConnected) return false;
  int edgeCount = 0;
  for (const auto& [domain, taken] : solids) {
    if (taken->empty()) return false;
    TopTools_ListOfShape before;
    for (const ZELCell* const face : *taken) before.Append(face->GetShape());
    const TopTools_MapOfShape edges = Patch(before).openEdges;
    if (!patch.openEdges.Contains(edges)) return false;
    edgeCount += edges.Extent();
  }
  return edgeCount == patch.openEdges.Extent();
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
  TopTools_ListOfShape faces = far.GetAll();
  for (const TopoDS_Shape& face : near) faces.Append(face);
  if (faces.Extent() > kManyFaces && far.IsClosedBy(near)) return CompoundOf({SolidOf(ClosedShellOf(faces))});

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
    for (const TopoDS_Shape& shell : splitter.Shells()) BRep_Builder().Add(solids, SolidOf(shell));
  }
  return solids;
}
