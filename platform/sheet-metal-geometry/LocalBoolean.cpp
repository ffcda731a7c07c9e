#include "sheet-metal-geometry/LocalBoolean.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "sheet-metal-geometry/FaceHit.h"
#include <BOPAlgo_ShellSplitter.hxx>
#include <BOPTools_AlgoTools3D.hxx>
#include <BRepClass3d_SolidClassifier.hxx>
#include <ElCLib.hxx>
#include <IntTools_Context.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Solid.hxx>
#include <unordered_set>

namespace {

gp_Pnt PointIn(const TopoDS_Shape& face)
{
  gp_Pnt point;
  gp_Pnt2d parameters;
  BOPTools_AlgoTools3D::PointInFace(TopoDS::Face(face), point, parameters, new IntTools_Context);
  return point;
}

// Whether a point near the place lies in the solids. A line from there to a contact of the solids stays near it, so that no other face can
// lie between.
bool IsInside(const gp_Pnt& point, const std::vector<LocalBorder>& solids, const std::vector<gp_Pnt>& contacts)
{
  TopTools_ListOfShape near;
  for (const LocalBorder& solid : solids)
    for (const TopoDS_Shape& face : solid.near) near.Append(face);
  for (const gp_Pnt& contact : contacts) {
    const double distance = point.Distance(contact);
    if (distance < Precision::Confusion()) continue;
    const gp_Lin line(point, gp_Vec(point, contact));
    const std::optional<FaceHit> hit = FindFirstHit(line, near, distance + Precision::Confusion());
    if (!hit) continue;
    const double outwards = NormalAt(TopoDS::Face(hit->face), ElCLib::Value(hit->distance, line)) * ZELMathVector(line.Direction());
    if (std::abs(outwards) > 0.01) return outwards > 0;    // a line along the face tells nothing
  }
  return std::ranges::any_of(solids, [&](const LocalBorder& solid) {
    const BRepClass3d_SolidClassifier place(solid.MakeSolids(), point, Precision::Confusion());
    return place.State() == TopAbs_IN;
  });
}

}

LocalBorder LocalBorder::Of(const ZELDomain& solid, const ZELMathBox& place)
{
  const std::vector<ZELCell*> cells = solid.GetIndex().GetNear(place, 2);
  const std::unordered_set<const ZELCell*> around(cells.begin(), cells.end());
  LocalBorder border;
  for (int position = 1; position <= solid.GetNumberOfCells(); ++position) {
    short inwards = 1;
    const ZELCell_var face = solid.GetCell(position, inwards);
    (around.contains(face.Get()) ? border.near : border.far).Append(face->GetShape().Oriented(inwards > 0 ? TopAbs_REVERSED : TopAbs_FORWARD));
  }
  return border;
}

LocalBorder LocalBorder::Of(const TopoDS_Shape& smallSolids)
{
  LocalBorder border;
  for (TopExp_Explorer face(smallSolids, TopAbs_FACE); face.More(); face.Next()) border.near.Append(face.Current());
  return border;
}

TopoDS_Shape LocalBorder::MakeSolids() const
{
  BOPAlgo_ShellSplitter splitter;                          // solids may touch each other in an edge
  for (const auto* const faces : {&far, &near})
    for (const TopoDS_Shape& face : *faces) splitter.AddStartElement(face);
  splitter.Perform();
  TopoDS_Compound solids = CompoundOf({});
  for (const TopoDS_Shape& shell : splitter.Shells()) {
    TopoDS_Solid solid;
    BRep_Builder().MakeSolid(solid);
    BRep_Builder().Add(solid, shell);
    BRep_Builder().Add(solids, solid);
  }
  return solids;
}

LocalBoolean::LocalBoolean(Operation operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool, double resolution)
{
  std::vector<LocalBorder> borders = solids;
  borders.push_back(tool);
  TopTools_ListOfShape arguments;                          // the cells of one are not compared with each other
  for (const LocalBorder& border : borders) {
    arguments.Append(CompoundOf(border.near));
    TopExp::MapShapes(arguments.Last(), intersected);
  }
  RunBoolean(algorithm, arguments, resolution);
  for (const TopoDS_Shape& argument : arguments) KeepBorderTo(argument);

  struct Piece
  {
    TopoDS_Shape face;
    bool ofTool;
  };
  std::vector<Piece> pieces;
  TopTools_DataMapOfShapeInteger sides;                    // of the tool's pieces
  for (const LocalBorder& border : borders)
    for (const TopoDS_Shape& face : border.near)
      for (const TopoDS_Shape& piece : PiecesOf(face, algorithm)) pieces.push_back({TurnedAs(face, piece), &border == &borders.back()});
  for (const Piece& piece : pieces)
    if (piece.ofTool) sides.Bind(piece.face, piece.face.Orientation());

  // Where the solids touch the tool, both have a border: on the same side or on opposite ones.
  std::vector<gp_Pnt> contacts;
  TopTools_MapOfShape touching;
  for (const Piece& piece : pieces) {
    const int* const side = piece.ofTool ? nullptr : sides.Seek(piece.face);
    if (!side) continue;
    touching.Add(piece.face);
    contacts.push_back(PointIn(piece.face));
    if ((*side == piece.face.Orientation()) == (operation == Join)) result.near.Append(piece.face);
  }
  const std::vector<LocalBorder> tools{tool};
  for (const Piece& piece : pieces) {
    if (touching.Contains(piece.face)) continue;
    const bool isInside = IsInside(PointIn(piece.face), piece.ofTool ? solids : tools, contacts);
    const bool turnsOver = piece.ofTool && operation == Cut;
    if (isInside == turnsOver) result.near.Append(turnsOver ? piece.face.Reversed() : piece.face);
  }
  result.near = Restore(result.near);
  TopExp::MapShapes(CompoundOf(result.near), kept);
  for (const LocalBorder& border : operation == Join ? borders : solids)
    for (const TopoDS_Shape& face : border.far) result.far.Append(face);
}

// The kernel copies the cells of the faces that it intersects, also those that it leaves as they are. The faces further away still have the
// originals.
void LocalBoolean::KeepBorderTo(const TopoDS_Shape& argument)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopExp::MapShapesAndAncestors(argument, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  for (int index = 1; index <= facesAtEdges.Extent(); ++index) {
    if (facesAtEdges(index).Extent() > 1) continue;
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(facesAtEdges.FindKey(index), cells);
    for (const TopoDS_Shape& cell : std::vector<TopoDS_Shape>(cells.cbegin(), cells.cend()))
      for (const TopoDS_Shape& copy : algorithm.Modified(cell))
        originals->Replace(copy.Oriented(TopAbs_FORWARD), cell.Oriented(TopAbs_FORWARD));
  }
}

TopTools_ListOfShape LocalBoolean::Restore(const TopTools_ListOfShape& pieces) const
{
  TopTools_ListOfShape restored;
  for (const TopoDS_Shape& piece : pieces) restored.Append(originals->Apply(piece));
  return restored;
}

TopTools_ListOfShape LocalBoolean::Modified(const TopoDS_Shape& cell)
{
  return intersected.Contains(cell) ? Restore(algorithm.Modified(cell)) : TopTools_ListOfShape();
}

TopTools_ListOfShape LocalBoolean::Generated(const TopoDS_Shape& cell)
{
  return intersected.Contains(cell) ? Restore(algorithm.Generated(cell)) : TopTools_ListOfShape();
}

bool LocalBoolean::IsDeleted(const TopoDS_Shape& cell)
{
  if (!intersected.Contains(cell)) return false;
  const TopTools_ListOfShape pieces = PiecesOf(cell, *this);
  return std::none_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) { return kept.Contains(piece); });
}
