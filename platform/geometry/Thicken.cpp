#include "geometry/Thicken.h"
#include "geometry/BendSheet.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarPrism.h"
#include "geometry/SharpBend.h"
#include "runtime/ZELMsgCatalog.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepAlgoAPI_Fuse.hxx>
#include <BRepBuilderAPI_Copy.hxx>
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepCheck_Analyzer.hxx>
#include <BRepOffset_MakeOffset.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopoDS.hxx>
#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace {

using Images = TopTools_DataMapOfShapeShape;

std::vector<TopoDS_Shape> CellsOf(const TopoDS_Shape& skin)
{
  TopTools_IndexedMapOfShape cells;
  for (const TopAbs_ShapeEnum type : {TopAbs_FACE, TopAbs_EDGE, TopAbs_VERTEX}) TopExp::MapShapes(skin, type, cells);
  return {cells.cbegin(), cells.cend()};
}

Images Follow(const Images& first, const Images& then)
{
  Images images;
  for (Images::Iterator image(first); image.More(); image.Next()) {
    if (const TopoDS_Shape* last = then.Seek(image.Value())) images.Bind(image.Key(), *last);
  }
  return images;
}

// With an arc that starts beyond its first period the kernel's offset fails, or gives tolerances as large as the part.
void BringArcsIntoFirstPeriod(const TopoDS_Shape& skin)
{
  constexpr double period = 2 * std::numbers::pi;
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  for (int index = 1; index <= facesAtEdges.Extent(); ++index) {
    const TopoDS_Edge& edge = TopoDS::Edge(facesAtEdges.FindKey(index));
    double start = 0, end = 0;
    const Handle(Geom_Curve) curve = BRep_Tool::Curve(edge, start, end);
    if (curve.IsNull() || !curve->IsPeriodic() || start < period) continue;

    const auto allowsShift = [&](const TopoDS_Shape& face) {
      double first = 0, last = 0;
      bool stored = false;
      const Handle(Geom2d_Curve) onFace = BRep_Tool::CurveOnSurface(edge, TopoDS::Face(face), first, last, &stored);
      return !stored || onFace->IsPeriodic();
    };
    const TopTools_ListOfShape& faces = facesAtEdges(index);
    if (!std::all_of(faces.begin(), faces.end(), allowsShift)) continue;
    const double shift = std::floor(start / period) * period;
    BRep_Builder().Range(edge, start - shift, end - shift);
  }
}

// A wall that runs on in the line of a sharp corner, beyond the corner's end. The kernel finds no place there for the side of the sheet, and
// crashes.
bool HasWallPastCorner(const TopoDS_Shape& skin)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges, edgesAtVertices;
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  TopExp::MapShapesAndUniqueAncestors(skin, TopAbs_VERTEX, TopAbs_EDGE, edgesAtVertices);
  for (int index = 1; index <= edgesAtVertices.Extent(); ++index) {
    const ZELMathPoint end = BRep_Tool::Pnt(TopoDS::Vertex(edgesAtVertices.FindKey(index)));
    const auto isSharp = [&](const TopTools_ListOfShape& faces) {
      constexpr double least = 1e-3;                       // far from the origin normals are less exact
      return faces.Extent() == 2 && (NormalAt(TopoDS::Face(faces.First()), end) ^ NormalAt(TopoDS::Face(faces.Last()), end)).Norm() > least;
    };
    const auto goesOn = [&](const TopoDS_Edge& corner, const TopoDS_Shape& edge) {
      return facesAtEdges.FindFromKey(edge).Extent() == 1 && TangentAt(corner, end).IsParallel(TangentAt(TopoDS::Edge(edge), end));
    };
    const TopTools_ListOfShape& edges = edgesAtVertices(index);
    for (const TopoDS_Shape& corner : edges) {
      if (!isSharp(facesAtEdges.FindFromKey(corner))) continue;
      if (std::any_of(edges.begin(), edges.end(), [&](const TopoDS_Shape& edge) { return goesOn(TopoDS::Edge(corner), edge); })) return true;
    }
  }
  return false;
}

// A wall that stands on the middle of another one. The kernel looks for its sides without end.
bool HasWallOnMiddle(const TopoDS_Shape& skin)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  for (TopExp_Explorer edge(skin, TopAbs_EDGE); edge.More(); edge.Next()) {
    const int faces = facesAtEdges.FindFromKey(edge.Current()).Extent();
    if (faces > 2 || (faces == 2 && edge.Current().Orientation() == TopAbs_INTERNAL)) return true;
  }
  return false;
}

// The kernel turns some of its solids inside out.
void OrientOutwards(TopoDS_Shape& solid, const TopoDS_Shape& faceAtStart, bool grewAlongNormal)
{
  for (TopExp_Explorer faces(solid, TopAbs_FACE); faces.More(); faces.Next()) {
    if (!faces.Current().IsSame(faceAtStart)) continue;
    const bool pointsAlongNormal = faces.Current().Orientation() == faceAtStart.Orientation();
    if (pointsAlongNormal == grewAlongNormal) solid.Reverse();
    return;
  }
}

// The faces between the border of a skin and its image.
void FindSides(const TopoDS_Shape& skin, ThickSkin& sheet)
{
  TopTools_IndexedDataMapOfShapeListOfShape facesOfSkin, facesOfSheet;
  TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesOfSkin);
  TopExp::MapShapesAndAncestors(sheet.shape, TopAbs_EDGE, TopAbs_FACE, facesOfSheet);
  for (int index = 1; index <= facesOfSkin.Extent(); ++index) {
    const TopoDS_Shape& edge = facesOfSkin.FindKey(index);
    const TopoDS_Shape *near = sheet.first.Seek(edge), *far = sheet.second.Seek(edge);
    if (facesOfSkin(index).Extent() != 1 || !near || !far) continue;
    const TopTools_ListOfShape *nearFaces = facesOfSheet.Seek(*near), *farFaces = facesOfSheet.Seek(*far);
    if (!nearFaces || !farFaces) continue;
    for (const TopoDS_Shape& face : *nearFaces) {
      if (farFaces->Contains(face)) sheet.sides.Bind(edge, face);
    }
  }
}

// The kernel's planes are 10 km wide. Where it finds no end for a sharp corner, it leaves them so.
bool IsEndless(const TopoDS_Shape& shape, const TopoDS_Shape& skin)
{
  constexpr double limit = 1e6;
  const gp_Pnt start = BRep_Tool::Pnt(TopoDS::Vertex(TopExp_Explorer(skin, TopAbs_VERTEX).Current()));
  TopTools_IndexedMapOfShape vertices;
  TopExp::MapShapes(shape, TopAbs_VERTEX, vertices);
  return std::any_of(vertices.cbegin(), vertices.cend(), [&](const TopoDS_Shape& vertex) {
    return BRep_Tool::Pnt(TopoDS::Vertex(vertex)).Distance(start) > limit;
  });
}

// The skin itself and its image at a distance, with the matter between them when it is thick. The kernel writes on what it
// offsets, and an edge can still hold the curve of a tool that once cut it, so it gets a copy of the topology.
ThickSkin Offset(const TopoDS_Shape& skin, double distance, bool thick)
{
  BRepBuilderAPI_Copy copy(skin, false);
  BringArcsIntoFirstPeriod(copy.Shape());
  if (HasWallPastCorner(copy.Shape()) || HasWallOnMiddle(copy.Shape())) ThrowInputError("NoCorner");
  BRepOffset_MakeOffset offset;                            // its constructor with these values leaves open whether it sews
  offset.Initialize(copy.Shape(), distance, 1e-4, BRepOffset_Skin, false, false, GeomAbs_Intersection, thick);
  offset.MakeOffsetShape();
  if (!offset.IsDone()) ThrowInputError("NoOffset", {InWords(std::abs(distance))});
  if (IsEndless(offset.Shape(), skin)) ThrowInputError("NoCorner");
  if (!thick && !BRepCheck_Analyzer(offset.Shape()).IsValid()) ThrowInputError("NoOffset", {InWords(std::abs(distance))});

  ThickSkin sheet;
  sheet.shape = offset.Shape();
  for (const TopoDS_Shape& cell : CellsOf(skin)) {
    const TopoDS_Shape copied = copy.ModifiedShape(cell);
    sheet.first.Bind(cell, copied);
    if (const TopTools_ListOfShape& moved = offset.Generated(copied); !moved.IsEmpty()) sheet.second.Bind(cell, moved.First());
  }
  if (thick) {
    OrientOutwards(sheet.shape, TopExp_Explorer(copy.Shape(), TopAbs_FACE).Current(), distance > 0);
    FindSides(skin, sheet);
  }
  return sheet;
}

ThickSkin Grow(const TopoDS_Shape& skin, double distance)
{
  std::optional<ThickSkin> sheet = GrowBendSheet(skin, distance);
  return sheet ? *std::move(sheet) : Offset(skin, distance, true);
}

ThickSkin GrowMitred(const TopoDS_Shape& skin, double distance)
{
  std::optional<ThickSkin> sheet = GrowMitredSheet(skin, distance);
  return sheet ? *std::move(sheet) : Grow(skin, distance);
}

// The second side of a sheet as a skin of its own. Its faces are turned round when they look into the sheet.
ThickSkin FarSide(const TopoDS_Shape& skin, const ThickSkin& sheet, bool isTurned)
{
  TopoDS_Compound faces = CompoundOf({});
  for (TopExp_Explorer face(skin, TopAbs_FACE); face.More(); face.Next()) {
    if (const TopoDS_Shape* image = sheet.second.Seek(face.Current())) {
      BRep_Builder().Add(faces, isTurned ? image->Reversed() : *image);
    }
  }
  TopTools_IndexedMapOfShape cells;
  TopExp::MapShapes(faces, cells);
  Images images;
  for (Images::Iterator image(sheet.second); image.More(); image.Next()) {
    if (cells.Contains(image.Value())) images.Bind(image.Key(), image.Value());
  }
  return {CompoundOf(ConnectedParts(faces)), images, images, {}};
}

// Without a distance a copy.
ThickSkin Move(const TopoDS_Shape& skin, double distance)
{
  ThickSkin moved;
  if (distance != 0) {
    if (const std::optional<ThickSkin> sheet = GrowBendSheet(skin, distance)) return FarSide(skin, *sheet, false);
    moved = Offset(skin, distance, false);
    moved.first = moved.second;
    return moved;
  }
  BRepBuilderAPI_Copy copy(skin, false);
  moved.shape = copy.Shape();
  for (const TopoDS_Shape& cell : CellsOf(skin)) moved.first.Bind(cell, copy.ModifiedShape(cell));
  moved.second = moved.first;
  return moved;
}

// For a single planar face: some twenty times faster than the offset.
ThickSkin GrowPlanar(const TopoDS_Shape& skin, double distance)
{
  const TopoDS_Face face = TopoDS::Face(TopExp_Explorer(skin, TopAbs_FACE).Current());
  return PlanarPrism(face, NormalAt(face, {}) * distance);
}

ThickSkin MovePlanar(const TopoDS_Shape& skin, double distance)
{
  const TopoDS_Face face = TopoDS::Face(TopExp_Explorer(skin, TopAbs_FACE).Current());
  BRepBuilderAPI_Transform moving(skin, ZELMathTransformation(NormalAt(face, {}) * distance), true);
  ThickSkin moved;
  moved.shape = moving.Shape();
  for (const TopoDS_Shape& cell : CellsOf(skin)) moved.first.Bind(cell, moving.ModifiedShape(cell));
  moved.second = moved.first;
  return moved;
}

ThickSkin ThickenConnected(const TopoDS_Shape& skin, double distance1, double distance2, bool isMitred)
{
  TopExp_Explorer faces(skin, TopAbs_FACE);
  const bool isPlane = BRepAdaptor_Surface(TopoDS::Face(faces.Current()), false).GetType() == GeomAbs_Plane;
  faces.Next();
  const bool isSimple = isPlane && !faces.More();
  const auto move = isSimple ? MovePlanar : Move, grow = isSimple ? GrowPlanar : isMitred ? GrowMitred : Grow;

  if (distance1 == distance2) return move(skin, distance1);
  if (distance1 == 0) return grow(skin, distance2);
  if (distance2 == 0) {
    ThickSkin sheet = grow(skin, distance1);
    sheet.first.Exchange(sheet.second);
    return sheet;
  }
  const ThickSkin moved = move(skin, distance1), sheet = grow(moved.shape, distance2 - distance1);
  const auto follow = [&](const Images& images) { return Follow(moved.first, images); };
  return {sheet.shape, follow(sheet.first), follow(sheet.second), follow(sheet.sides)};
}

void Add(const ThickSkin& part, ThickSkin& whole)
{
  BRep_Builder().Add(whole.shape, part.shape);
  for (Images ThickSkin::*images : {&ThickSkin::first, &ThickSkin::second, &ThickSkin::sides}) {
    for (Images::Iterator image(part.*images); image.More(); image.Next()) (whole.*images).Bind(image.Key(), image.Value());
  }
}

// Joins the walls to the sharp bends between them.
void Fuse(ThickSkin& parts)
{
  TopTools_ListOfShape first, others;
  for (TopoDS_Iterator part(parts.shape); part.More(); part.Next()) (first.IsEmpty() ? first : others).Append(part.Value());
  if (others.IsEmpty()) return;
  BRepAlgoAPI_Fuse fuse;
  RunBoolean(fuse, first, others, 0);
  parts.shape = fuse.Shape();
  for (Images* images : {&parts.first, &parts.second, &parts.sides}) {
    Images followed;
    for (Images::Iterator image(*images); image.More(); image.Next()) {
      if (!fuse.IsDeleted(image.Value())) followed.Bind(image.Key(), PiecesOf(image.Value(), fuse).First());
    }
    images->Exchange(followed);
  }
}

// What is left of a skin beyond the axis of its sharp bends: the far side of the sheet that reaches there.
ThickSkin MoveSharplyBent(const TopoDS_Shape& skin, double distance)
{
  return FarSide(skin, Thicken(skin, 0, distance), distance < 0);
}

}

ThickSkin Thicken(const TopoDS_Shape& skin, double distance1, double distance2, bool isMitred)
{
  ThickSkin parts{CompoundOf({}), {}, {}, {}};
  TopoDS_Compound walls = CompoundOf({});
  for (TopExp_Explorer faces(skin, TopAbs_FACE); faces.More(); faces.Next()) {
    const TopoDS_Face& face = TopoDS::Face(faces.Current());
    if (!IsSharpBend(face, distance1, distance2)) BRep_Builder().Add(walls, face);
    else if (distance1 == distance2) return MoveSharplyBent(skin, distance1);
    else Add(ThickenSharpBend(face, distance1, distance2), parts);
  }
  const bool hasSharpBend = parts.shape.NbChildren() > 0;  // then the walls beside it are thickened alone
  for (const TopoDS_Shape& wall : ConnectedParts(walls)) Add(ThickenConnected(wall, distance1, distance2, isMitred), parts);
  if (hasSharpBend) Fuse(parts);
  WidenTolerances(parts.shape);
  return parts;
}
