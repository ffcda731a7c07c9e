/*
 * Lays a folded skin flat, one connected piece per run, by a breadth-first walk across shared
 * edges. Both Run overloads only choose the first face and its map; Walk lays each face it
 * reaches, and GoOn derives the map of a neighbour from that of the face before it. What was laid
 * stays in a table shared by the runs, so a later walk does not spread into finished faces. Finish
 * adds the joined images to the flat body once the whole piece has been walked.
 */
#include "sheet-metal-geometry/SkinUnfolding.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SweptMap.h"
#include <BRepAdaptor_Curve.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

namespace {

// Goes by the type of the curve: a spline that happens to be straight does not count.
bool IsStraight(const TopoDS_Edge& edge)
{
  return BRepAdaptor_Curve(edge).GetType() == GeomAbs_Line;
}

[[noreturn]] void Refuse(const char* key, const ZELMathPoint& place)
{
  ThrowSheetError(key, {place.x, place.y, place.z});
}

}

SkinUnfolding::SkinUnfolding(ZELIn<ZELGeoFactory> usedFactory, const ZELTopData& usedData, ZELIn<ZELBody> folded, double firstDistance,
                             double secondDistance, const Length& length) :
  factory(usedFactory), topData(usedData), skin(folded.Get()), first(firstDistance), second(secondDistance), getLength(length)
{
  TopExp::MapShapesAndAncestors(skin->GetShape(), TopAbs_EDGE, TopAbs_FACE, facesAt);
}

HRESULT SkinUnfolding::Run(ZELIn<ZELCell> start, const ZELMathTransformation& motion)
{
  return Walk([&](TopoDS_Face& face) {
    if (start->GetDimension() == 2) {
      face = TopoDS::Face(ShapeIn(skin, start));
      return MakeMap(face, {}, motion);
    }
    // Without a break the last face not yet laid wins. At an edge where an earlier run ended, this
    // begins on the side that is still free.
    for (const TopoDS_Shape& other : facesAt.FindFromKey(start->GetShape()))
      if (!laid.IsBound(other)) face = TopoDS::Face(other);
    return MakeMap(face, TopoDS::Edge(start->GetShape()), motion);
  });
}

HRESULT SkinUnfolding::Run(ZELIn<ZELCell> startFace, ZELIn<ZELIMapTransformation> map)
{
  return Walk([&](TopoDS_Face& face) {
    face = TopoDS::Face(ShapeIn(skin, startFace));
    return ZELHandle<FoldMap>(dynamic_cast<FoldMap*>(map.Get()));
  });
}

HRESULT SkinUnfolding::Walk(const std::function<ZELHandle<FoldMap>(TopoDS_Face& start)>& begin)
{
  // Both the queue of the walk and the list of what to take back after a failure.
  std::vector<TopoDS_Face> reached;
  TopTools_IndexedDataMapOfShapeListOfShape images;
  const auto lay = [&](const TopoDS_Face& face, const ZELHandle<FoldMap>& map) {
    // Bound before its neighbours are looked at, so that a face reached over several edges is laid
    // only once.
    laid.Bind(face, {map, map->Lay(face, unrolling)});
    reached.push_back(face);
    TopTools_IndexedMapOfShape cells;
    TopExp::MapShapes(face, cells);
    for (int index = 1; index <= cells.Extent(); ++index) {
      for (const TopoDS_Shape& image : unrolling.GetImages(cells(index))) {
        // Faces that share an edge or a vertex may each give it an image. These gather under one
        // key, as Add returns the index of a key that is already there.
        TopTools_ListOfShape& known = images(images.Add(cells(index), {}));
        if (!known.Contains(image)) known.Append(image);
      }
    }
  };
  try {
    WithKernelErrors([&] {
      TopoDS_Face start;
      const ZELHandle<FoldMap> map = begin(start);
      lay(start, map);
      // Goes by index, and copies the face, because lay appends to the vector meanwhile and may
      // move its elements.
      for (std::size_t next = 0; next < reached.size(); ++next) {
        const TopoDS_Face from = reached[next];
        for (TopExp_Explorer edge(from, TopAbs_EDGE); edge.More(); edge.Next())
          for (const TopoDS_Shape& to : facesAt.FindFromKey(edge.Current()))
            if (!laid.IsBound(to)) lay(TopoDS::Face(to), GoOn(from, TopoDS::Edge(edge.Current()), TopoDS::Face(to)));
      }
      Finish(reached, images);
    });
  }
  catch (const ZELError_var& error) {
    // Only the faces of this run are forgotten; those of earlier runs keep their maps and images.
    for (const TopoDS_Face& face : reached) laid.UnBind(face);
    return ZELError::GetReturn(2, error);
  }
  return S_OK;
}

ZELHandle<FoldMap> SkinUnfolding::GoOn(const TopoDS_Face& from, const TopoDS_Edge& hinge, const TopoDS_Face& to) const
{
  const ZELHandle<FoldMap>& before = laid.Find(from).map;
  const ZELMathPoint middle = MiddleOf(hinge);
  const gp_Vec normal = NormalAt(from, middle), next = NormalAt(to, middle);
  constexpr double kTangent = 0.5 * ZELPI / 180;
  // The limit is half a degree: normals 0.4 degrees apart go on, 0.6 are refused. Curved hinges
  // are held to it too, as this comes before the next test.
  if (normal.Angle(next) > kTangent) Refuse("SharpCorner", middle);
  if (!IsStraight(hinge)) return before;                   // both are pieces of one surface

  // What is nearly tangent becomes flat.
  ZELMathTransformation motion;
  before->GetTransformationAt(middle, motion);
  const gp_Vec along = TangentAt(hinge, middle);
  gp_Trsf correction;
  // The turn about the hinge brings the next normal onto the one before and leaves the hinge in
  // place, so the two flat faces still meet there.
  correction.SetRotation({middle, along}, next.AngleWithRef(normal, along));
  return MakeMap(to, hinge, motion * ZELMathTransformation(correction));
}

// A curved face is entered at a straight edge.
ZELHandle<FoldMap> SkinUnfolding::MakeMap(const TopoDS_Face& face, TopoDS_Edge entry, const ZELMathTransformation& motion) const
{
  const ZELFace_var cell(factory->GetCell(face));
  ZELIMapTransformation_var map;
  if (ZELSHMBaseSurface(cell->GetSurface()).IsPlanar()) map = FoldMap::Create(ZELIMapRigid::ClassName());
  else {
    // Searches only when the caller gave no edge, and takes the first straight one. If there is
    // none, no map is made and the face is refused.
    for (TopExp_Explorer edge(face, TopAbs_EDGE); entry.IsNull() && edge.More(); edge.Next())
      if (IsStraight(TopoDS::Edge(edge.Current()))) entry = TopoDS::Edge(edge.Current());
    const ZELSmRevolFace bend(cell);
    if (!entry.IsNull() && bend.GetFace()) map = BendMap::Create(bend, factory->GetCell(entry), GetNeutralRadius(face, bend));
    else if (!entry.IsNull()) {
      // Halfway between the two distances, with the sign changed for a reversed face, whose normal
      // runs against that of its surface: 0 and 2 give 1, or -1 when reversed.
      const double middle = (first + second) / 2;
      map = SweptMap::Create(face, MiddleOf(entry), face.Orientation() == TopAbs_REVERSED ? -middle : middle);
    }
  }
  if (!map) {
    Refuse("CannotBeLaid", PointOf(cell));
  }
  ZELIMapAnalytic_var(map)->SetTransformation(motion);
  map->SetDone(true);
  return ZELHandle<FoldMap>(dynamic_cast<FoldMap*>(map.Get()));
}

double SkinUnfolding::GetNeutralRadius(const TopoDS_Face& face, const ZELSmRevolFace& bend) const
{
  ZELMathPoint inside, centre;
  bend.GetFace()->GetPoint(inside);
  bend.GetProjectedPointOnAxis(inside, centre);
  double coneAngle = 0;
  bend.GetConeAngle(coneAngle);
  const double outwards = NormalAt(face, inside) * (inside - centre) > 0 ? 1 : -1;
  // The inner radius of the thickened sheet. With radius 5, no cone angle and distances 0 and 2,
  // it is 5 when the normal points away from the axis, and 5 - 2 = 3 when it points towards it.
  const double radius = bend.GetMinusRadius() / std::cos(coneAngle) + std::min(first * outwards, second * outwards);

  double length = 0;
  if (const HRESULT status = getLength(bend.GetFace(), std::max(radius, 0.0), bend.GetAngle(), length); FAILED(status)) {
    if (const ZELError_var error = ZELError::ZELGetLastError(status)) ZELError::Throw(error);
    Refuse("CannotBeLaid", inside);
  }
  // Stops before a bend without length gets a radius of nearly zero. Otherwise the radius is that
  // of an arc as long as the flat bend: length 6 at angle 1.5 gives 4.
  if (length < factory->GetResolution()) ThrowSheetError("NoFlatLength");
  return length / bend.GetAngle();
}

void SkinUnfolding::Finish(const std::vector<TopoDS_Face>& piece, const TopTools_IndexedDataMapOfShapeListOfShape& images)
{
  std::vector<TopoDS_Shape> faces;
  for (const TopoDS_Face& face : piece) faces.push_back(laid.Find(face).image);
  if (!flat) flat = factory->CreateBody();
  // Each run adds one domain to the same body, which the first run to get here creates.
  flat->AddDomain(factory->GetDomain(JoinCells(faces)));

  for (int index = 1; index <= images.Extent(); ++index) HandOn(*factory->GetCell(images.FindKey(index)), images(index), topData.GetJournal());
  // Neighbours across a curved hinge share one map, which thus receives several flat faces.
  for (const TopoDS_Face& face : piece) laid.Find(face).map->AddCell(GetFlatFace(factory->GetCell(face)), 0);
}

ZELIMapTransformation_var SkinUnfolding::GetMap(ZELIn<ZELCell> foldedFace) const
{
  const Laid* const face = laid.Seek(foldedFace->GetShape());
  return face ? ZELIMapTransformation_var(face->map) : nullptr;
}

ZELCell_var SkinUnfolding::GetFlatFace(ZELIn<ZELCell> foldedFace) const
{
  const Laid* const face = laid.Seek(foldedFace->GetShape());
  return face ? factory->GetCell(face->image) : nullptr;
}
