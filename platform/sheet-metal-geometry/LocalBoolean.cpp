#include "sheet-metal-geometry/LocalBoolean.h"
#include "geometry/Boxes.h"
#include "geometry/ConnectedParts.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "sheet-metal-geometry/FaceHit.h"
#include <BOPAlgo_ShellSplitter.hxx>
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_AlgoTools3D.hxx>
#include <BOPTools_ConnexityBlock.hxx>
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

void Append(const TopTools_ListOfShape& faces, TopTools_ListOfShape& list)
{
  for (const TopoDS_Shape& face : faces) list.Append(face);
}

// The faces of the solids that a line between two points of the tool may cross.
TopTools_ListOfShape FacesAround(const ZELMathBox& tool, const std::vector<LocalBorder>& solids)
{
  TopTools_ListOfShape faces;
  for (const LocalBorder& solid : solids) {
    Append(solid.near, faces);
    if (!solid.place.IsContaining(tool)) Append(solid.far, faces);
  }
  return faces;
}

ZELMathBox PlaceOf(const LocalBorder& tool, double resolution)
{
  ZELMathBox place = LooseBox(CompoundOf(tool.near));
  place.Inflate(resolution);
  return place;
}

// Whether a point lies in the solids. The faces are those that a line from there to a contact may cross.
bool IsInside(const gp_Pnt& point, const std::vector<LocalBorder>& solids, const FacesToHit& faces, const std::vector<gp_Pnt>& contacts)
{
  for (const gp_Pnt& contact : contacts) {
    const double distance = point.Distance(contact);
    if (distance < Precision::Confusion()) continue;
    const gp_Lin line(point, gp_Vec(point, contact));
    const std::optional<FaceHit> hit = faces.FindFirst(line, distance + Precision::Confusion());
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
  Append(near, faces);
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

LocalBoolean::LocalBoolean(Operation operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool, double resolution) :
  holes(PlaceOf(tool, resolution), true)
{
  std::vector<LocalBorder> whole = solids;
  whole.push_back(tool);
  std::vector<LocalBorder> borders = whole;
  const auto getPieces = [&](const TopoDS_Shape& face) { return RestoreBorder(PiecesOf(face, intersection)); };
  Intersect(borders, resolution);
  if (!holes.CanReturn(getPieces)) {                       // something has touched what stands in for a border
    holes = FarHoles(holes.GetPlace());
    originals = new BRepTools_ReShape;
    intersected.Clear();
    borders = whole;
    Intersect(borders, resolution);
  }
  const TopTools_ListOfShape chosen = ChoosePieces(operation, solids, tool, borders);
  holes.Return(getPieces);
  result.place = solids.front().place;
  result.near = Restore(chosen);
  TopExp::MapShapes(CompoundOf(result.near), kept);
  for (const LocalBorder& border : operation == Join ? borders : solids) Append(border.far, result.far);
}

void LocalBoolean::Intersect(std::vector<LocalBorder>& borders, double resolution)
{
  TopTools_ListOfShape arguments;                          // the cells of one are not compared with each other
  for (LocalBorder& border : borders) {
    for (const TopoDS_Shape& face : border.near) intersected.Add(face);
    border.near = holes.Leave(border.near);
    arguments.Append(CompoundOf(border.near));
    TopExp::MapShapes(arguments.Last(), intersected);
  }
  intersection.Run(arguments, resolution);
  for (const TopoDS_Shape& argument : arguments) KeepBorderTo(argument);
}

// The borders hold the stand-ins that were intersected, those of the tool at last.
TopTools_ListOfShape LocalBoolean::ChoosePieces(Operation operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool,
                                                const std::vector<LocalBorder>& borders)
{
  struct Piece
  {
    TopoDS_Shape face;
    bool ofTool;
  };
  std::vector<Piece> pieces;
  TopTools_DataMapOfShapeInteger sides;                    // of the tool's pieces
  for (const LocalBorder& border : borders)
    for (const TopoDS_Shape& face : border.near)
      for (const TopoDS_Shape& piece : PiecesOf(face, intersection)) pieces.push_back({TurnedAs(face, piece), &border == &borders.back()});
  for (const Piece& piece : pieces)
    if (piece.ofTool) sides.Bind(piece.face, piece.face.Orientation());

  // Where the solids touch the tool, both have a border: on the same side or on opposite ones.
  TopTools_ListOfShape chosen;
  std::vector<gp_Pnt> contacts;
  TopTools_MapOfShape touching;
  for (const Piece& piece : pieces) {
    const int* const side = piece.ofTool ? nullptr : sides.Seek(piece.face);
    if (!side) continue;
    touching.Add(piece.face);
    contacts.push_back(PointIn(piece.face));
    const bool isOnSameSide = *side == piece.face.Orientation();
    if (isOnSameSide == (operation == Join)) chosen.Append(piece.face);
    if (isOnSameSide) common.push_back({TopoDS::Face(piece.face), contacts.back()});
  }

  const std::vector<LocalBorder> tools{tool};
  const FacesToHit facesOfSolids(FacesAround(holes.GetPlace(), {borders.begin(), borders.end() - 1}));
  TopTools_ListOfShape allOfTool = tool.near;
  Append(tool.far, allOfTool);
  const FacesToHit facesOfTool(allOfTool);
  for (const Piece& piece : pieces) {
    if (touching.Contains(piece.face)) continue;
    const gp_Pnt point = PointIn(piece.face);
    const bool isInside = piece.ofTool ? IsInside(point, solids, facesOfSolids, contacts) : IsInside(point, tools, facesOfTool, contacts);
    const bool turnsOver = piece.ofTool && operation == Cut;
    if (isInside == turnsOver) chosen.Append(turnsOver ? piece.face.Reversed() : piece.face);
    else if (isInside && operation == Join) collisions.push_back(point);
  }
  return chosen;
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
      for (const TopoDS_Shape& copy : intersection.Modified(cell))
        originals->Replace(copy.Oriented(TopAbs_FORWARD), cell.Oriented(TopAbs_FORWARD));
  }
}

TopTools_ListOfShape LocalBoolean::RestoreBorder(const TopTools_ListOfShape& pieces) const
{
  TopTools_ListOfShape restored;
  for (const TopoDS_Shape& piece : pieces) restored.Append(originals->Apply(piece));
  return restored;
}

TopTools_ListOfShape LocalBoolean::Restore(const TopTools_ListOfShape& pieces) const
{
  return holes.GetWhole(RestoreBorder(pieces));
}

TopTools_ListOfShape LocalBoolean::Modified(const TopoDS_Shape& cell)
{
  return intersected.Contains(cell) ? Restore(intersection.Modified(holes.GetStandIn(cell))) : TopTools_ListOfShape();
}

TopTools_ListOfShape LocalBoolean::Generated(const TopoDS_Shape&)
{
  return {};
}

bool LocalBoolean::IsDeleted(const TopoDS_Shape& cell)
{
  if (!intersected.Contains(cell)) return false;
  const TopTools_ListOfShape pieces = PiecesOf(cell, *this);
  return std::none_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) { return kept.Contains(piece); });
}
