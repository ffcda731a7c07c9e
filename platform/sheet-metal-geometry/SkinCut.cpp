#include "sheet-metal-geometry/SkinCut.h"
#include "geometry/KernelTools.h"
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

// Where skins touch they lead into the same direction or into opposite ones.
bool AreOnSameSide(const Place& place, const Place& other)
{
  const ZELMathPoint middle = MiddleOf(place.edge);
  return DirectionInto(place.face, place.edge, middle) * DirectionInto(other.face, other.edge, middle) > 0.5;
}

}

SkinCut::SkinCut(const TopTools_ListOfShape& faces, const TopTools_ListOfShape& edges, const TopoDS_Shape& otherSkin, double resolution)
{
  TopTools_ListOfShape arguments = ListOf(CompoundOf(faces));                  // the cells of one are not compared with each other
  for (const TopoDS_Shape& edge : edges) arguments.Append(edge);
  RunBoolean(algorithm, arguments, resolution);

  for (const TopoDS_Shape& face : faces) {
    for (const TopoDS_Shape& split : PiecesOf(face, algorithm)) {
      const TopoDS_Shape piece = TurnedAs(face, split);
      std::vector<Border> cut;
      bool isCovered = false;
      for (const TopoDS_Shape& edge : edges) {
        const Place inOther = FindPlace(otherSkin, edge);
        for (const TopoDS_Shape& part : PiecesOf(edge, algorithm)) {
          const Place place = FindPlace(piece, part);
          if (place.edge.IsNull()) continue;
          cut.push_back({edge, face, place.edge});
          isCovered |= !inOther.edge.IsNull() && AreOnSameSide(place, inOther);
        }
      }
      (isCovered ? covered : kept).Append(piece);
      if (!isCovered) borders.insert(borders.end(), cut.begin(), cut.end());
    }
  }
}
