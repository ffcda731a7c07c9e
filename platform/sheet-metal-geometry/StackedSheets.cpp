/*
 * Finds places where sheet metal would fill the same space twice, in one part or within one bent
 * sheet. For a part, sheets it did not have before are compared with those it kept: planar walls
 * are moved to the middle of their thickness, and parallel ones whose middles are too close are
 * checked for a common area. For a bent sheet, planar faces of one solid that look the same way
 * are compared in pairs. Both ways end in FindCommon, and the middle of the common piece's box is
 * reported.
 */
#include "sheet-metal-geometry/StackedSheets.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/IntersectShapes.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepBuilderAPI_Transform.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopTools_MapOfShape.hxx>
#include <algorithm>

namespace {

struct Wall
{
  ZELCell* skin;
  gp_Pln plane;                                            // in the middle of the sheet
  gp_Vec toMiddle;

  TopoDS_Shape MoveInto(const gp_Pln& other) const         // a parallel one
  {
    const gp_Vec normal = other.Axis().Direction();
    gp_Trsf motion;
    // A shift along the normal is enough because the planes are parallel. With the skin at height
    // 0, its middle at 1 and the other plane at 2.5, the face moves by 1 + 1.5 and lands at 2.5.
    motion.SetTranslation(toMiddle + normal * (normal * gp_Vec(plane.Location(), other.Location())));
    return BRepBuilderAPI_Transform(skin->GetShape(), motion, true).Shape();
  }
};

std::vector<Wall> GetPlanarWalls(const ZELDomain& sheet, const std::vector<ZELCell*>& faces, double thickness)
{
  std::vector<Wall> walls;
  for (ZELCell* const face : faces) {
    const BRepAdaptor_Surface surface(TopoDS::Face(face->GetShape()), false);
    // A wall has two skins; taking the first one alone lists it once.
    if (SheetSkins::GetKind(face) != ZELSmFirstSkin || surface.GetType() != GeomAbs_Plane) continue;
    short orientation = 1;
    sheet.GetOrientation(face, orientation);
    const gp_Pln skin = surface.Plane();
    // The cross product of the axes is the normal of the surface's parameters even when its axes
    // are left-handed, where the plane's own axis points the other way. The orientation then turns
    // it to the side of the sheet.
    const gp_Vec toMiddle = gp_Vec(skin.XAxis().Direction() ^ skin.YAxis().Direction()) * (orientation * thickness / 2);
    walls.push_back({face, skin.Translated(toMiddle), toMiddle});
  }
  return walls;
}

// A piece that two faces in one plane have in common; null when they only touch.
TopoDS_Shape FindCommon(const TopoDS_Shape& first, const TopoDS_Shape& second, double resolution)
{
  TopTools_ListOfShape both = ListOf(first);
  both.Append(second);
  const Handle(BRepTools_History) history = IntersectShapes(both, resolution);
  TopTools_MapOfShape pieces;
  // After the intersection, a piece that lies in both faces is one shared shape, so looking it up
  // by identity finds it, whatever its orientation.
  for (const TopoDS_Shape& piece : PiecesOf(first, *history)) pieces.Add(piece);
  for (const TopoDS_Shape& piece : PiecesOf(second, *history))
    if (pieces.Contains(piece)) return piece;
  return {};
}

ZELMathPoint MiddleOfBox(const TopoDS_Shape& piece)
{
  ZELMathPoint low, high;
  LooseBox(piece).GetLowHigh(low, high);
  return low + (high - low) * 0.5;
}

bool ShareEdge(const TopoDS_Shape& face, const TopoDS_Shape& other)
{
  TopTools_IndexedMapOfShape edges;
  TopExp::MapShapes(face, TopAbs_EDGE, edges);
  TopExp_Explorer edge(other, TopAbs_EDGE);
  while (edge.More() && !edges.Contains(edge.Current())) edge.Next();
  return edge.More();
}

std::optional<ZELMathPoint> FindCoveredSide(const TopoDS_Shape& solid, double resolution)
{
  struct Side
  {
    TopoDS_Face face;
    ZELMathBox box;
    gp_Pln plane;
    ZELMathVector normal;
  };
  std::vector<Side> sides;
  for (TopExp_Explorer face(solid, TopAbs_FACE); face.More(); face.Next()) {
    const BRepAdaptor_Surface surface(TopoDS::Face(face.Current()), false);
    if (surface.GetType() != GeomAbs_Plane) continue;
    const Side side{TopoDS::Face(face.Current()), LooseBox(face.Current()), surface.Plane(),
                    NormalAt(TopoDS::Face(face.Current()), surface.Plane().Location())};
    for (const Side& other : sides) {
      // Faces that look at each other, as in a closed hem, have opposite normals and drop out
      // here. Neighbours in one plane share an edge and drop out too. The costly intersection runs
      // for what remains.
      const bool mayCover = side.normal * other.normal > 1 - 1e-9 && side.plane.Distance(other.plane.Location()) < resolution &&
                            side.box.IsMeeting(other.box) && !ShareEdge(side.face, other.face);
      const TopoDS_Shape common = mayCover ? FindCommon(side.face, other.face, resolution) : TopoDS_Shape();
      if (!common.IsNull() && AreaOf(common) > ZELSmTrimByThick::kLeastArea) return MiddleOfBox(common);
    }
    sides.push_back(side);
  }
  return std::nullopt;
}

}

std::optional<ZELMathPoint> FindOwnCollision(const TopoDS_Shape& sheets, double resolution)
{
  for (TopExp_Explorer solid(sheets, TopAbs_SOLID); solid.More(); solid.Next())
    if (const std::optional<ZELMathPoint> place = FindCoveredSide(solid.Current(), resolution)) return place;
  return std::nullopt;
}

std::vector<ZELSmTrimByThick::Collision> FindStackedSheets(ZELIn<ZELBody> part, ZELIn<ZELBody> before, double thickness)
{
  const double resolution = part->GetFactory()->GetResolution();
  std::vector<const ZELDomain*> old, others;
  for (int position = 1; position <= before->GetNumberOfDomains(); ++position) old.push_back(before->GetDomain(position).Get());
  std::ranges::sort(old);
  std::vector<Wall> added;
  for (int position = 1; position <= part->GetNumberOfDomains(); ++position) {
    const ZELDomain_var sheet = part->GetDomain(position);
    if (std::ranges::binary_search(old, sheet.Get())) others.push_back(sheet.Get());
    else std::ranges::copy(GetPlanarWalls(*sheet, sheet->GetIndex().GetCells(2), thickness), std::back_inserter(added));
  }

  std::vector<ZELSmTrimByThick::Collision> found;
  for (const Wall& wall : added) {
    ZELMathBox place = wall.skin->GetLooseBox();
    // Middles less than one thickness apart can have their skins almost two apart, as each skin
    // lies half a thickness from its middle.
    place.Inflate(2 * thickness);
    for (const ZELDomain* const sheet : others) {
      if (!sheet->GetIndex().GetBox().IsMeeting(place)) continue;
      for (const Wall& other : GetPlanarWalls(*sheet, sheet->GetIndex().GetNear(place, 2), thickness)) {
        // With a thickness of 2, middles 2 apart belong to walls that just touch, which is
        // allowed; at 1.5 they share half a millimetre of depth if that is the unit.
        const bool isStacked = wall.plane.Axis().IsParallel(other.plane.Axis(), 1e-5) &&
                               wall.plane.Distance(other.plane.Location()) < thickness - resolution;
        if (!isStacked) continue;
        const TopoDS_Shape common = FindCommon(wall.MoveInto(wall.plane), other.MoveInto(wall.plane), resolution);
        if (common.IsNull()) continue;
        found.push_back({MiddleOfBox(common), {wall.skin, other.skin}});
      }
    }
  }
  return found;
}
