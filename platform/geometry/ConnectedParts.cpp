/*
 * Splits a shape into parts that hang together. Compounds are unpacked and their contents sorted
 * by type; then loose faces that share edges are joined to shells, and loose edges that share
 * vertices to wires, while solids, finished shells and wires, and vertices pass through as they
 * are.
 */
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
#include <array>

namespace {

using PartsByType = std::array<std::vector<TopoDS_Shape>, TopAbs_SHAPE>;

// Goes into compounds only: a solid may have thousands of cells.
void Collect(const TopoDS_Shape& shape, PartsByType& parts)
{
  // The types are ordered from compound down to vertex, so everything beyond a compsolid is kept
  // whole, and its type serves as the index.
  if (shape.ShapeType() > TopAbs_COMPSOLID) parts[shape.ShapeType()].push_back(shape);
  else
    for (TopoDS_Iterator part(shape); part.More(); part.Next()) Collect(part.Value(), parts);
}

std::vector<TopoDS_Shape> CellsOf(const TopoDS_Shape& block, TopAbs_ShapeEnum type)
{
  std::vector<TopoDS_Shape> cells;
  for (TopExp_Explorer cell(block, type); cell.More(); cell.Next()) cells.push_back(cell.Current());
  return cells;
}

std::vector<TopoDS_Shape> Group(const std::vector<TopoDS_Shape>& cells, TopAbs_ShapeEnum cellType, TopAbs_ShapeEnum border)
{
  if (cells.empty()) return {};
  // A single cell is wrapped too, so a lone face also comes out as a shell.
  if (cells.size() == 1) return {JoinCells(cells)};

  TopoDS_Compound all;
  BRep_Builder().MakeCompound(all);
  for (const TopoDS_Shape& cell : cells) BRep_Builder().Add(all, cell);
  TopTools_ListOfShape blocks;
  BOPTools_AlgoTools::MakeConnexityBlocks(all, border, cellType, blocks);

  std::vector<TopoDS_Shape> groups;
  for (const TopoDS_Shape& block : blocks) {
    TopoDS_Shape group = JoinCells(CellsOf(block, cellType));
    // The cells come with whatever sense they had, so neighbours are turned to agree.
    if (cellType == TopAbs_EDGE) BOPTools_AlgoTools::OrientEdgesOnWire(group);
    else BOPTools_AlgoTools::OrientFacesOnShell(group);
    groups.push_back(group);
  }
  return groups;
}

}

std::vector<TopoDS_Shape> ConnectedParts(const TopoDS_Shape& shape)
{
  PartsByType found;
  Collect(shape, found);
  found[TopAbs_FACE] = Group(found[TopAbs_FACE], TopAbs_FACE, TopAbs_EDGE);
  found[TopAbs_EDGE] = Group(found[TopAbs_EDGE], TopAbs_EDGE, TopAbs_VERTEX);
  std::vector<TopoDS_Shape> parts;
  for (const std::vector<TopoDS_Shape>& ofType : found) parts.insert(parts.end(), ofType.begin(), ofType.end());
  return parts;
}

TopoDS_Shape JoinCells(const std::vector<TopoDS_Shape>& cells)
{
  // The first cell decides for all: the list must not be empty and must hold one type.
  if (cells.front().ShapeType() == TopAbs_VERTEX) return cells.front();

  const BRep_Builder builder;
  TopoDS_Shape joined;
  if (cells.front().ShapeType() == TopAbs_EDGE) builder.MakeWire(static_cast<TopoDS_Wire&>(joined));
  else builder.MakeShell(static_cast<TopoDS_Shell&>(joined));
  for (const TopoDS_Shape& cell : cells) builder.Add(joined, cell);
  // Adding cells does not work out this flag, so it is set from the joined borders at the end.
  joined.Closed(BRep_Tool::IsClosed(joined));
  return joined;
}
