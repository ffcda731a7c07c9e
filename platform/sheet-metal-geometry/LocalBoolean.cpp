/*
 * Combines solids with a tool by intersecting only the faces near it. The constructor does all the
 * work: Intersect splits the near faces, ChoosePieces sorts the pieces by whether they touch, lie
 * inside or lie outside, and the chosen ones get back their original border cells and whole faces.
 * Far faces are handed on uncut. Modified, Generated and IsDeleted answer from the history of that
 * run and restore cells in the same way, so that their answers fit the result.
 */
#include "sheet-metal-geometry/LocalBoolean.h"
#include "geometry/Boxes.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include "sheet-metal-geometry/FaceHit.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepClass3d_SolidClassifier.hxx>
#include <ElCLib.hxx>
#include <TopExp.hxx>
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>

namespace {

gp_Pnt PointIn(const TopoDS_Shape& face)
{
  // A planar face is asked through its region first; curved faces, and planar ones for which that
  // finds nothing, take the general search.
  if (BRepAdaptor_Surface(TopoDS::Face(face), false).GetType() == GeomAbs_Plane)
    if (const std::optional<gp_Pnt> inside = PlanarRegion(face).FindInside()) return *inside;
  gp_Pnt point;
  gp_Pnt2d parameters;
  FindInside(TopoDS::Face(face), point, parameters);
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
    // A line between two points of a box stays in the box, so far faces matter only if the tool
    // reaches beyond the solid's place.
    if (!solid.place.IsContaining(tool)) Append(solid.far.GetAll(), faces);
  }
  return faces;
}

ZELMathBox PlaceOf(const LocalBorder& tool, double resolution)
{
  ZELMathBox place = LooseBox(CompoundOf(tool.near));
  place.Inflate(resolution);
  return place;
}

// Whether a point lies in the solids. The faces are those that a line from there to a contact may cross: few on the way to the nearest.
bool IsInside(const gp_Pnt& point, const std::vector<LocalBorder>& solids, const FacesToHit& faces, std::vector<gp_Pnt> contacts)
{
  std::ranges::sort(contacts, {}, [&](const gp_Pnt& contact) { return point.SquareDistance(contact); });
  for (const gp_Pnt& contact : contacts) {
    const double distance = point.Distance(contact);
    // A contact at the point itself gives the line no direction.
    if (distance < Precision::Confusion()) continue;
    const gp_Lin line(point, gp_Vec(point, contact));
    // The small extra length lets the line still hit a face that lies right at the contact.
    const std::optional<FaceHit> hit = faces.FindFirst(line, distance + Precision::Confusion());
    if (!hit || hit->isOnBorder) continue;
    // The first face hit decides: a line that runs along its outward normal leaves the material
    // there, so the point is inside. From within a plate straight up to its top the product is 1,
    // from above down to it -1.
    const double outwards = NormalAt(TopoDS::Face(hit->face), ElCLib::Value(hit->distance, line)) * ZELMathVector(line.Direction());
    if (std::abs(outwards) > 0.001) return outwards > 0;   // a line along the face tells nothing
  }
  // Reached when there are no contacts or none of the lines gave a clear answer; then whole solids
  // are classified, which needs all their faces.
  return std::ranges::any_of(solids, [&](const LocalBorder& solid) {
    const BRepClass3d_SolidClassifier place(solid.MakeSolids(), point, Precision::Confusion());
    return place.State() == TopAbs_IN;
  });
}

}

LocalBoolean::LocalBoolean(Operation operation, const std::vector<LocalBorder>& solids, const LocalBorder& tool, double resolution,
                           RelievedFaces* known) :
  holes(PlaceOf(tool, resolution), known)
{
  std::vector<LocalBorder> whole = solids;
  whole.push_back(tool);
  std::vector<LocalBorder> borders = whole;
  // Reads the history when it is called, so it also serves after a second intersection.
  const auto getPieces = [&](const TopoDS_Shape& face) { return RestoreBorder(PiecesOf(face, *history)); };
  Intersect(borders, resolution);
  if (!holes.CanReturn(getPieces)) {                       // something has touched what stands in for a border
    holes = FarHoles(holes.GetPlace());
    // Both still describe cells of the first attempt and would mix them into the second.
    originals.Nullify();
    intersected.Clear();
    borders = whole;
    Intersect(borders, resolution);
  }
  const TopTools_ListOfShape chosen = ChoosePieces(operation, solids, tool, borders);
  holes.Return(getPieces);
  result.place = solids.front().place;
  const TopTools_ListOfShape restored = RestoreBorder(chosen);
  WidenTolerances(CompoundOf(restored));
  result.near = holes.GetWhole(restored);
  TopExp::MapShapes(CompoundOf(restored), kept);           // nobody asks for what is far away
  for (const TopoDS_Shape& face : result.near) kept.Add(face);
  for (BorderPiece& contact : opposite) contact.face = TopoDS::Face(Restore(ListOf(contact.face)).First());   // as `Modified` gives it
  // Only a join takes over the tool's far faces; otherwise those of the solids are all that
  // remains.
  for (const LocalBorder& border : operation == Join ? borders : solids) result.far.Append(border.far);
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
  history = IntersectShapes(arguments, resolution);
  // Has to wait for the history, from which it learns the copies.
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
  // The tool is recognised by its place at the end of the list. Each piece is turned like the face
  // it comes from, so that orientations can be compared below.
  for (const LocalBorder& border : borders)
    for (const TopoDS_Shape& face : border.near)
      for (const TopoDS_Shape& piece : PiecesOf(face, *history)) pieces.push_back({TurnedAs(face, piece), &border == &borders.back()});
  // The tool's pieces come last, so their sides are collected before any piece of a solid is
  // looked up. The map ignores orientation, which lets a solid's piece find the tool's piece that
  // faces the other way.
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
    // Only the solid's copy is taken, so a shared face comes in once. If a block stands on a
    // plate, the contact has opposite sides: a join drops it as it becomes interior, a cut keeps
    // it as the plate's skin.
    if (isOnSameSide == (operation == Join)) chosen.Append(piece.face);
    (isOnSameSide ? common : opposite).push_back({TopoDS::Face(piece.face), contacts.back()});
  }

  const std::vector<LocalBorder> tools{tool};
  const FacesToHit facesOfSolids(FacesAround(holes.GetPlace(), {borders.begin(), borders.end() - 1}));
  TopTools_ListOfShape allOfTool = tool.near;
  Append(tool.far.GetAll(), allOfTool);
  const FacesToHit facesOfTool(allOfTool);
  for (const Piece& piece : pieces) {
    if (touching.Contains(piece.face)) continue;
    const gp_Pnt point = PointIn(piece.face);
    const bool isInside = piece.ofTool ? IsInside(point, solids, facesOfSolids, contacts)
                                       : facesOfTool.MaySurround(point) && IsInside(point, tools, facesOfTool, contacts);
    const bool turnsOver = piece.ofTool && operation == Cut;
    // A join keeps what is outside of both. A cut keeps the solids' pieces outside the tool and
    // the tool's pieces inside the solids, reversed because they now bound the material from the
    // other side.
    if (isInside == turnsOver) chosen.Append(turnsOver ? piece.face.Reversed() : piece.face);
    else if (isInside && operation == Join) collisions.push_back({TopoDS::Face(piece.face), point});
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
    // An edge with two faces lies within the argument; one with a single face is open border,
    // where faces further away join on.
    if (facesAtEdges(index).Extent() > 1) continue;
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(facesAtEdges.FindKey(index), cells);
    for (const TopoDS_Shape& cell : std::vector<TopoDS_Shape>(cells.cbegin(), cells.cend()))
      for (const TopoDS_Shape& copy : history->Modified(cell)) {
        if (!originals) originals = new BRepTools_ReShape;
        // Both are set forward so that the replacement itself does not turn the cell.
        originals->Replace(copy.Oriented(TopAbs_FORWARD), cell.Oriented(TopAbs_FORWARD));
      }
  }
}

TopTools_ListOfShape LocalBoolean::RestoreBorder(const TopTools_ListOfShape& pieces) const
{
  // Nothing was copied at a border, so the pieces already have the right cells.
  if (!originals) return pieces;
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
  // An empty list means unchanged, as with the kernel's algorithms; this also holds for cells that
  // took no part.
  return intersected.Contains(cell) ? Restore(history->Modified(holes.GetStandIn(cell))) : TopTools_ListOfShape();
}

TopTools_ListOfShape LocalBoolean::Generated(const TopoDS_Shape& cell)
{
  return intersected.Contains(cell) ? Restore(history->Generated(holes.GetStandIn(cell))) : TopTools_ListOfShape();
}

bool LocalBoolean::IsDeleted(const TopoDS_Shape& cell)
{
  // Far cells are not among the kept ones and would otherwise pass for deleted.
  if (!intersected.Contains(cell)) return false;
  const TopTools_ListOfShape pieces = PiecesOf(cell, *this);
  return std::none_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) { return kept.Contains(piece); });
}
