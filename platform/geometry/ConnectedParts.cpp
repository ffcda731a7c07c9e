#include "geometry/ConnectedParts.h"
#include <BOPTools_AlgoTools.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Iterator.hxx>
#include <TopoDS_Shell.hxx>
#include <TopoDS_Wire.hxx>

namespace {

std::vector<TopoDS_Shape> Find(const TopoDS_Shape& shape, TopAbs_ShapeEnum type, TopAbs_ShapeEnum outside = TopAbs_SHAPE)
{
  std::vector<TopoDS_Shape> found;
  for (TopExp_Explorer part(shape, type, outside); part.More(); part.Next()) found.push_back(part.Current());
  return found;
}

std::vector<TopoDS_Shape> Group(const std::vector<TopoDS_Shape>& cells, TopAbs_ShapeEnum cellType, TopAbs_ShapeEnum border)
{
  if (cells.empty()) return {};
  if (cells.size() == 1) return {JoinCells(cells)};

  TopoDS_Compound all;
  BRep_Builder().MakeCompound(all);
  for (const TopoDS_Shape& cell : cells) BRep_Builder().Add(all, cell);
  TopTools_ListOfShape blocks;
  BOPTools_AlgoTools::MakeConnexityBlocks(all, border, cellType, blocks);

  std::vector<TopoDS_Shape> groups;
  for (const TopoDS_Shape& block : blocks) {
    TopoDS_Shape group = JoinCells(Find(block, cellType));
    if (cellType == TopAbs_EDGE) BOPTools_AlgoTools::OrientEdgesOnWire(group);
    else BOPTools_AlgoTools::OrientFacesOnShell(group);
    groups.push_back(group);
  }
  return groups;
}

}

std::vector<TopoDS_Shape> ConnectedParts(const TopoDS_Shape& shape)
{
  std::vector<TopoDS_Shape> parts;
  for (const std::vector<TopoDS_Shape>& found : {
         Find(shape, TopAbs_SOLID),
         Find(shape, TopAbs_SHELL, TopAbs_SOLID),
         Group(Find(shape, TopAbs_FACE, TopAbs_SHELL), TopAbs_FACE, TopAbs_EDGE),
         Find(shape, TopAbs_WIRE, TopAbs_FACE),
         Group(Find(shape, TopAbs_EDGE, TopAbs_WIRE), TopAbs_EDGE, TopAbs_VERTEX),
         Find(shape, TopAbs_VERTEX, TopAbs_EDGE)}) {
    parts.insert(parts.end(), found.begin(), found.end());
  }
  return parts;
}

TopoDS_Shape JoinCells(const std::vector<TopoDS_Shape>& cells)
{
  if (cells.front().ShapeType() == TopAbs_VERTEX) return cells.front();

  const BRep_Builder builder;
  TopoDS_Shape joined;
  if (cells.front().ShapeType() == TopAbs_EDGE) builder.MakeWire(static_cast<TopoDS_Wire&>(joined));
  else builder.MakeShell(static_cast<TopoDS_Shell&>(joined));
  for (const TopoDS_Shape& cell : cells) builder.Add(joined, cell);
  joined.Closed(BRep_Tool::IsClosed(joined));
  return joined;
}
