#include "sheet-metal-geometry/SkinCut.h"
#include "geometry/Boxes.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include <BRep_Tool.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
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

// A bend that follows another one directly takes the whole wall between them. That begins with the bend, and is nowhere wider.
bool IsBetweenBends(const Place& wall, const Place& bend, double resolution)
{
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
  return meetsBorder ? uncut : uncut - 1;
}

ZELMathBox PlaceOf(const std::vector<SkinCut::Edge>& edges)
{
  ZELMathBox place;
  for (const SkinCut::Edge& edge : edges) place.Add(LooseBox(edge.shape));
  return place;
}

}

SkinCut::SkinCut(const TopTools_ListOfShape& faces, const std::vector<Edge>& edges, const TopoDS_Shape& otherSkin, double resolution) :
  holes(PlaceOf(edges), true)
{
  const auto split = [&] {
    TopTools_ListOfShape arguments = ListOf(CompoundOf(holes.Leave(faces)));   // the cells of one are not compared with each other
    for (const Edge& edge : edges) arguments.Append(edge.shape);
    history = IntersectShapes(arguments, resolution);
  };
  const auto getPieces = [&](const TopoDS_Shape& face) { return PiecesOf(face, *history); };
  split();
  if (!holes.CanReturn(getPieces)) {                       // something has touched what stands in for a border
    holes = FarHoles(holes.GetPlace());
    split();
  }
  holes.Return(getPieces);

  std::vector<Border> ends;                                // of what is covered, at the other skin
  std::vector<Place> inOther;                              // by edge
  for (const Edge& edge : edges) inOther.push_back(FindOnlyPlace(otherSkin, edge.shape));
  for (const TopoDS_Shape& face : faces) {
    const TopTools_ListOfShape pieces = getPieces(holes.GetStandIn(face));
    const auto divides = [&](const TopoDS_Shape& part) {   // what merely touches the face's border covers nothing of it
      const auto hasIt = [&](const TopoDS_Shape& piece) { return !FindPlace(piece, part).edge.IsNull(); };
      return std::count_if(pieces.begin(), pieces.end(), hasIt) > 1;
    };
    for (const TopoDS_Shape& split : pieces) {
      const TopoDS_Shape piece = TurnedAs(face, split);
      std::vector<Border> cut;
      bool isCovered = false;
      for (const Edge& edge : edges) {
        const Place& other = inOther[&edge - edges.data()];
        for (const TopoDS_Shape& part : PiecesOf(edge.shape, *history)) {
          const Place place = FindPlace(piece, part);
          if (place.edge.IsNull() || place.edge.Orientation() == TopAbs_INTERNAL) continue;      // it divides nothing
          cut.push_back({edge.shape, face, place.edge});
          const bool liesOver = other.edge.IsNull() ? edge.keepSide * SideOf(place, edge.shape) < 0 : AreOnSameSide(place, other);
          isCovered = isCovered || (liesOver && (divides(part) || (!other.edge.IsNull() && IsBetweenBends(place, other, resolution))));
        }
      }
      const TopoDS_Shape whole = holes.GetWhole(piece);
      (isCovered ? covered : kept).Append(whole);
      if (isCovered) {
        closedHoles += CountHoles(whole, cut);
        std::ranges::copy_if(cut, std::back_inserter(ends), [&](const Border& border) { return !FindPlace(otherSkin, border.edge).edge.IsNull(); });
      }
      else borders.insert(borders.end(), cut.begin(), cut.end());
    }
  }
  for (Border& end : ends) {                               // where the face ends with it, what stays is a neighbour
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
