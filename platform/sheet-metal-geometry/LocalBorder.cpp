#include "sheet-metal-geometry/LocalBorder.h"
#include "geometry/Boxes.h"
#include "geometry/ConnectedParts.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include <BOPAlgo_ShellSplitter.hxx>
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_ConnexityBlock.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS_Solid.hxx>
#include <unordered_set>

LocalBorder LocalBorder::Of(const ZELDomain& solid, const ZELMathBox& place)
{
  const std::vector<ZELCell*> cells = solid.GetIndex().GetNear(place, 2);
  const std::unordered_set<const ZELCell*> around(cells.begin(), cells.end());
  LocalBorder border{place, {}, {}};
  for (int position = 1; position <= solid.GetNumberOfCells(); ++position) {
    short inwards = 1;
    const ZELCell_var face = solid.GetCell(position, inwards);
    TopTools_ListOfShape& faces = around.contains(face.Get()) ? border.near : border.far;
    faces.Append(face->GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD));
  }
  return border;
}

LocalBorder LocalBorder::Of(const TopoDS_Shape& smallSolids)
{
  LocalBorder border;
  for (TopExp_Explorer face(smallSolids, TopAbs_FACE); face.More(); face.Next()) border.near.Append(face.Current());
  return border;
}

void LocalBorder::Widen(const ZELMathBox& box)
{
  place.Add(box);
  TopTools_ListOfShape others;
  for (const TopoDS_Shape& face : far) (LooseBox(face).IsMeeting(place) ? near : others).Append(face);
  far = others;
}

TopoDS_Shape LocalBorder::MakeSolids() const
{
  TopTools_ListOfShape faces = far;
  for (const TopoDS_Shape& face : near) faces.Append(face);
  BOPTools_ListOfConnexityBlock blocks;
  BOPTools_AlgoTools::MakeConnexityBlocks(faces, TopAbs_EDGE, TopAbs_FACE, blocks);
  TopoDS_Compound solids = CompoundOf({});
  const auto append = [&](const TopoDS_Shape& shell) {
    TopoDS_Solid solid;
    BRep_Builder().MakeSolid(solid);
    BRep_Builder().Add(solid, shell);
    BRep_Builder().Add(solids, solid);
  };
  for (const BOPTools_ConnexityBlock& block : blocks) {
    if (block.IsRegular()) {
      append(JoinCells({block.Shapes().begin(), block.Shapes().end()}));
      continue;
    }
    BOPAlgo_ShellSplitter splitter;                        // solids may touch each other in an edge
    for (const TopoDS_Shape& face : block.Shapes()) splitter.AddStartElement(face);
    splitter.Perform();
    for (const TopoDS_Shape& shell : splitter.Shells()) append(shell);
  }
  return solids;
}
