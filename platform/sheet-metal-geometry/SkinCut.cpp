#include "sheet-metal-geometry/SkinCut.h"
#include "geometry/Boxes.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include <BRep_Tool.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>

namespace {

// An edge as it runs in the border of a face; null when it bounds none of the skin's faces.
struct Place
{
  TopoDS_Face face;
  TopoDS_Edge edge;
};

Place FindPlace(const TopoDS_Shape& skin, const TopoDS_Shape& edge)
{
  for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next())
    for (TopExp_Explorer border(face.Current(), TopAbs_EDGE); border.More(); border.Next())
      if (border.Current().IsSame(edge)) return {TopoDS::Face(face.Current()), TopoDS::Edge(border.Current())};
  return {};
}

// Null, too, where another face lies over the line at which the skin begins, as walls do in a flat pattern.
Place FindOnlyPlace(const TopoDS_Shape& skin, const TopoDS_Shape& edge)
{
  Place only;
  for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next())
    for (TopExp_Explorer border(face.Current(), TopAbs_EDGE); border.More(); border.Next()) {
      if (!border.Current().IsSame(edge)) continue;
      if (!only.edge.IsNull()) return {};
      only = {TopoDS::Face(face.Current()), TopoDS::Edge(border.Current())};
    }
  return only;
}

// Where skins touch they lead into the same direction or into opposite ones.
bool AreOnSameSide(const Place& place, const Place& other)
{
  const ZELMathPoint middle = MiddleOf(place.edge);
  return DirectionInto(place.face, place.edge, middle) * DirectionInto(other.face, other.edge, middle) > 0.5;
}

// 1 when the place is left of the edge as this runs itself, else -1.
int SideOf(const Place& place, const TopoDS_Shape& edge)
{
  const ZELMathPoint middle = MiddleOf(place.edge);
  return TangentAt(place.edge, middle) * TangentAt(TopoDS::Edge(edge.Oriented(TopAbs_FORWARD)), middle) > 0 ? 1 : -1;
}

// A bend that follows another one directly takes the whole wall between them. That begins with the bend, is nowhere wider, and hangs on
// nothing else.
bool IsBetweenBends(const Place& wall, const Place& bend, const TopTools_IndexedDataMapOfShapeListOfShape& facesAtEdges, double resolution)
{
  for (TopExp_Explorer border(wall.face, TopAbs_EDGE); border.More(); border.Next()) {
    const TopTools_ListOfShape* const there = facesAtEdges.Seek(border.Current());
    if (there && there->Extent() > 1 && !border.Current().IsSame(wall.edge)) return false;
  }
  const ZELMathPoint middle = MiddleOf(wall.edge);
  const ZELMathVector along = TangentAt(wall.edge, middle);
  const auto getReach = [&](const TopoDS_Shape& shape) {
    double reach = 0;
    for (TopExp_Explorer corner(shape, TopAbs_VERTEX); corner.More(); corner.Next())
      reach = std::max(reach, std::abs((ZELMathPoint(BRep_Tool::Pnt(TopoDS::Vertex(corner.Current()))) - middle) * along));
    return reach;
  };
  return std::max(getReach(wall.face), getReach(bend.edge)) < getReach(wall.edge) + resolution;
}

// A part of a given edge in the border of a piece.
struct Cut
{
  std::size_t edge;
  Place place;
};

std::vector<Cut> FindCuts(const TopoDS_Shape& piece, const std::vector<SkinCut::Edge>& edges, const BRepTools_History& history)
{
  std::vector<Cut> cuts;
  for (std::size_t edge = 0; edge < edges.size(); ++edge)
    for (const TopoDS_Shape& part : PiecesOf(edges[edge].shape, history)) {
      const Place place = FindPlace(piece, part);
      const bool isBorder = !place.edge.IsNull() && place.edge.Orientation() != TopAbs_INTERNAL;
      if (isBorder) cuts.push_back({edge, place});
    }
  return cuts;
}

// Whether the other skin lies over the piece of a face that has this place in its border. What merely touches the face's border covers
// nothing of it.
bool LiesOver(const Place& place, const SkinCut::Edge& edge, const Place& inOther, const TopTools_ListOfShape& pieces,
              const TopTools_IndexedDataMapOfShapeListOfShape& facesAtEdges, double resolution)
{
  const auto hasIt = [&](const TopoDS_Shape& piece) { return !FindPlace(piece, place.edge).edge.IsNull(); };
  const auto divides = [&] { return std::count_if(pieces.begin(), pieces.end(), hasIt) > 1; };
  if (inOther.edge.IsNull()) return edge.keepSide * SideOf(place, edge.shape) < 0 && divides();
  return AreOnSameSide(place, inOther) && (divides() || IsBetweenBends(place, inOther, facesAtEdges, resolution));
}

// All around a sheet, or around an opening, the border of what is covered is a wire of its own, and no hole.
int CountHoles(const TopoDS_Shape& piece, const std::vector<SkinCut::Border>& cuts)
{
  int uncut = 0;
  bool meetsBorder = false;
  for (TopoDS_Iterator wire(piece); wire.More(); wire.Next()) {
    TopTools_IndexedMapOfShape edges;
    TopExp::MapShapes(wire.Value(), TopAbs_EDGE, edges);
    const auto count = std::ranges::count_if(cuts, [&](const SkinCut::Border& cut) { return edges.Contains(cut.part); });
    if (count == 0) ++uncut;
    else if (count < edges.Extent()) meetsBorder = true;
  }
  return meetsBorder ? uncut : std::max(uncut - 1, 0);     // none is left where two reliefs lie over each other
}

// A hole or a notch that lies partly in what is covered interrupts the line at which this begins: there the line bounds only the other skin. It may
// hold the end of the line too. Lines that cut the sheet beside that skin close nothing.
int CountInterruptions(const std::vector<SkinCut::Border>& cuts, const std::vector<SkinCut::Border>& ofKept, const TopoDS_Shape& otherSkin,
                       double resolution)
{
  TopTools_IndexedDataMapOfShapeListOfShape cutsAt;        // by vertex
  TopTools_IndexedMapOfShape ofCuts, edges;
  for (const SkinCut::Border& border : ofKept) ofCuts.Add(border.edge);
  for (const SkinCut::Border& cut : cuts) {
    ofCuts.Add(cut.edge);
    TopExp::MapShapesAndAncestors(cut.edge, TopAbs_VERTEX, TopAbs_EDGE, cutsAt);
  }
  for (TopExp_Explorer face(otherSkin, TopAbs_FACE); face.More(); face.Next()) TopExp::MapShapes(face.Current(), TopAbs_EDGE, edges);
  return static_cast<int>(std::count_if(edges.cbegin(), edges.cend(), [&](const TopoDS_Shape& shape) {
    const TopoDS_Edge edge = TopoDS::Edge(shape);
    const TopTools_ListOfShape *const first = cutsAt.Seek(TopExp::FirstVertex(edge)), *const last = cutsAt.Seek(TopExp::LastVertex(edge));
    if (ofCuts.Contains(edge) || (!first && !last)) return false;
    if (first && last) return true;
    const TopoDS_Edge cut = TopoDS::Edge((first ? first : last)->First());
    const ZELMathPoint middle = MiddleOf(edge), inCut = MiddleOf(cut);
    const bool isInLine = ((middle - inCut) ^ TangentAt(cut, inCut)).Norm() < resolution;
    return isInLine && PlanarRegion::WithoutHoles(cuts.front().face).Contains(middle);
  }));
}

ZELMathBox PlaceOf(const std::vector<SkinCut::Edge>& edges)
{
  ZELMathBox place;
  for (const SkinCut::Edge& edge : edges) place.Add(LooseBox(edge.shape));
  return place;
}

}

SkinCut::SkinCut(const TopTools_ListOfShape& faces, const std::vector<Edge>& edges, const TopoDS_Shape& otherSkin, double resolution,
                 bool hasBend, RelievedFaces* known) :
  holes(PlaceOf(edges), known)
{
  Split(faces, edges, resolution);

  std::vector<Place> inOther;                              // by edge
  for (const Edge& edge : edges) inOther.push_back(FindOnlyPlace(otherSkin, edge.shape));
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;  // of all pieces; a single wall takes the place of all that it lies over
  if (hasBend)
    for (const TopoDS_Shape& face : faces)
      for (const TopoDS_Shape& piece : PiecesOf(holes.GetStandIn(face), *history))
        TopExp::MapShapesAndAncestors(piece, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  std::vector<Border> ends;                                // of what is covered, at the other skin
  for (const TopoDS_Shape& face : faces) {
    const TopTools_ListOfShape pieces = PiecesOf(holes.GetStandIn(face), *history);
    std::vector<Border> aroundCovered;
    for (const TopoDS_Shape& split : pieces) {
      const TopoDS_Shape piece = TurnedAs(face, split), whole = holes.GetWhole(piece);
      const std::vector<Cut> cuts = FindCuts(piece, edges, *history);
      const bool isCovered = std::ranges::any_of(cuts, [&](const Cut& cut) {
        return LiesOver(cut.place, edges[cut.edge], inOther[cut.edge], pieces, facesAtEdges, resolution);
      });
      std::vector<Border> around;
      for (const auto& [edge, place] : cuts) around.push_back({edges[edge].shape, face, place.edge});
      if (!isCovered) {
        kept.Append(whole);
        borders.insert(borders.end(), around.begin(), around.end());
        continue;
      }
      covered.Append(whole);
      closedHoles += CountHoles(whole, around);
      aroundCovered.insert(aroundCovered.end(), around.begin(), around.end());
      std::ranges::copy_if(around, std::back_inserter(ends),
                           [&](const Border& border) { return !FindPlace(otherSkin, border.edge).edge.IsNull(); });
    }
    if (!aroundCovered.empty()) closedHoles += CountInterruptions(aroundCovered, borders, otherSkin, resolution);
  }
  AddNeighbours(ends);
}

void SkinCut::Split(const TopTools_ListOfShape& faces, const std::vector<Edge>& edges, double resolution)
{
  const auto intersect = [&] {
    TopTools_ListOfShape arguments = ListOf(CompoundOf(holes.Leave(faces)));   // the cells of one are not compared with each other
    for (const Edge& edge : edges) arguments.Append(edge.shape);
    history = IntersectShapes(arguments, resolution);
  };
  const auto getPieces = [&](const TopoDS_Shape& face) { return PiecesOf(face, *history); };
  intersect();
  if (!holes.CanReturn(getPieces)) {                       // something has touched what stands in for a border
    holes = FarHoles(holes.GetPlace());
    intersect();
  }
  holes.Return(getPieces);
}

// Where a face ends with what is covered, what stays is a neighbour.
void SkinCut::AddNeighbours(const std::vector<Border>& ends)
{
  for (Border end : ends) {
    if (std::ranges::any_of(borders, [&](const Border& border) { return border.part.IsSame(end.part); })) continue;
    end.part.Reverse();
    borders.push_back(end);
  }
}

TopTools_ListOfShape SkinCut::GetPieces(const TopoDS_Shape& edge) const
{
  return PiecesOf(edge, *history);
}

TopTools_ListOfShape SkinCut::Modified(const TopoDS_Shape& cell)
{
  return holes.GetWhole(history->Modified(holes.GetStandIn(cell)));
}

TopTools_ListOfShape SkinCut::Generated(const TopoDS_Shape& cell)
{
  return history->Generated(holes.GetStandIn(cell));
}

bool SkinCut::IsDeleted(const TopoDS_Shape& cell)
{
  return history->IsRemoved(holes.GetStandIn(cell));
}
