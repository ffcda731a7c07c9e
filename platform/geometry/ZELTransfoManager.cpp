/*
 * Gives each added object an image: the one that the caller names, or one that Run makes by moving
 * the object or by putting a body's faces on other surfaces. All images are kept in one map, where
 * bodies also enter their cells. ReplaceSurfaces looks up surfaces in the same map, so a surface
 * needs its image from the caller, or must be added before the bodies that lie on it. ReadImage
 * and WriteReport only look things up, and find made images only after Run.
 */
#include "geometry/ZELTransfoManager.h"
#include "geometry/KernelFailure.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepBuilderAPI_Transform.hxx>
#include <BRepTools_ReShape.hxx>
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <Geom_Plane.hxx>
#include <ShapeFix_Edge.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Iterator.hxx>

namespace {

// Compares the normals at one point of the face, projected onto the other surface. Normals (0,0,1)
// and (0,0,-1) have the product -1 and are opposite; a product of 0 counts as the same side.
bool AreOpposite(const ZELFace& face, const ZELSurface& other)
{
  ZELSurParam onFace, onOther;
  ZELMathPoint point;
  ZELMathVector normal, otherNormal;
  face.GetParam(onFace);
  face.GetSurface()->Evaluate(onFace, point);
  face.EvalNormal(onFace, normal);
  other.ProjectParam(point, onOther);
  other.EvalNormal(onOther, otherNormal);
  return normal * otherNormal < 0;
}

// The face with the same edges on another surface, its matter on the same side.
TopoDS_Shape PutOn(const ZELFace& face, const ZELSurface& surface)
{
  const TopoDS_Face& old = TopoDS::Face(face.GetShape());
  const Handle(Geom_Surface)& support = surface.GetSurface();
  const bool opposite = AreOpposite(face, surface);
  TopoDS_Face replaced;
  BRep_Builder().MakeFace(replaced, support, BRep_Tool::Tolerance(old));
  // The iterator applies the face's own orientation to its wires, while the new face starts
  // forward. With opposite normals the wires are turned here and the whole face is turned at the
  // end. The two cancel out for the edges, which run as before, and only the side of the surface
  // changes.
  for (TopoDS_Iterator wire(old); wire.More(); wire.Next())
    BRep_Builder().Add(replaced, opposite ? wire.Value().Reversed() : wire.Value());
  // On a curved surface each edge needs a curve in the parameters of that surface, and it is added
  // where it is missing. On a plane the kernel can derive it from the curve in space.
  if (!support->IsKind(STANDARD_TYPE(Geom_Plane)))
    for (TopExp_Explorer edge(replaced, TopAbs_EDGE); edge.More(); edge.Next())
      ShapeFix_Edge().FixAddPCurve(TopoDS::Edge(edge.Current()), support, TopLoc_Location(), false);
  return opposite ? replaced.Reversed() : replaced;
}

}

ZELCloneManager::ZELCloneManager(ZELIn<ZELGeoFactory> usedFactory, int, ZELIn<ZELSoftwareConfiguration>) :
  factory(usedFactory.Get()) {}

ZELTransfoManager::ZELTransfoManager(const ZELMathTransformation& move, ZELIn<ZELGeoFactory> usedFactory, int type,
                                     ZELIn<ZELSoftwareConfiguration>) : ZELCloneManager(usedFactory)
{
  transformation = move;
  // Other types make no difference here: MakeImage chooses by the kind of the object.
  replacesSurfaces = type == ReplacesSurfaces;
}

void ZELCloneManager::Add(ZELIn<ZELGeometry> object, ZELIn<ZELGeometry> image)
{
  if (!object) return;
  added.Append(object);
  // A given image is entered at once. Run then leaves it alone, and ReplaceSurfaces finds it
  // whatever the order of adding.
  if (image) images[object] = ZELGeometry_var(image.Get());
}

int ZELCloneManager::Run()
{
  return WithKernelErrors([this] {
    // Goes in the order of adding. A cell that already got its image through its body is not
    // copied again, and a second run makes only what is new.
    for (ZELGeometry* const object : added)
      if (!images.contains(object)) images[object] = MakeImage(*object);
    return 0;
  });
}

ZELGeometry_var ZELCloneManager::MakeImage(ZELGeometry& object)
{
  const gp_Trsf move = transformation;
  if (const auto body = dynamic_cast<ZELBody*>(&object)) return replacesSurfaces ? ReplaceSurfaces(*body) : Move(*body);
  ZELGeometry_var image;
  if (const auto surface = dynamic_cast<ZELSurface*>(&object)) {
    const ZELSurface_var moved = factory->GetSurface(Handle(Geom_Surface)::DownCast(surface->GetSurface()->Transformed(move)));
    moved->SetLimits(surface->GetLimits());
    image = moved;
  }
  else if (const auto curve = dynamic_cast<ZELCurve*>(&object)) {
    const ZELCurve_var moved = factory->GetCurve(Handle(Geom_Curve)::DownCast(curve->GetCurve()->Transformed(move)));
    moved->SetLimits(curve->GetLimits());
    image = moved;
  }
  else if (const auto point = dynamic_cast<ZELPoint*>(&object)) {
    image = factory->CreateCartesianPoint(transformation * point->GetMathPoint());
  }
  // An object of another kind gets a null image, which ReadImage answers just as for an unknown
  // object.
  if (image) image->CopyAttributes(object);
  return image;
}

ZELBody_var ZELCloneManager::Move(ZELBody& body)
{
  // The last argument asks for copied geometry. Without it a rigid move would only place the same
  // geometry at another location.
  BRepBuilderAPI_Transform moved(body.GetShape(), transformation, true);
  const ZELBody_var image = factory->CreateBody(moved.Shape());
  image->CopyAttributes(body);
  ZELListPtrZELCell cells;
  body.GetAllCells(cells);
  for (ZELCell* const cell : cells) {
    // The transformation knows which new shape came from which old one, so attributes and images
    // go from cell to cell.
    const ZELCell_var copy = factory->GetCell(moved.ModifiedShape(cell->GetShape()));
    copy->CopyAttributes(*cell);
    images[cell] = copy;
  }
  return image;
}

ZELBody_var ZELCloneManager::ReplaceSurfaces(ZELBody& body)
{
  ZELListPtrZELCell cells;
  body.GetAllCells(cells);
  BRepTools_ReShape replaced;
  for (ZELCell* const cell : cells) {
    // Each cell starts as its own image. This stays so for edges, vertices and faces whose surface
    // has no image, and WriteReport then has nothing to say about them.
    images[cell] = ZELGeometry_var(cell);
    const auto face = dynamic_cast<ZELFace*>(cell);
    // Faces on the same surface share one surface object, so a single entry in the map serves them
    // all.
    const ZELSurface_var surface = face ? ReadImage(face->GetSurface()) : nullptr;
    if (!surface) continue;
    const TopoDS_Shape image = PutOn(*face, *surface);
    replaced.Replace(face->GetShape(), image);
    images[cell] = factory->GetCell(image);
    images[cell]->CopyAttributes(*cell);
  }
  // The replacements are only collected in the loop and applied together, so that neighbouring
  // faces still meet in the same edges.
  const ZELBody_var image = factory->CreateBody(replaced.Apply(body.GetShape()));
  image->CopyAttributes(body);
  return image;
}

ZELGeometry_var ZELCloneManager::ReadImage(ZELIn<ZELGeometry> object) const
{
  const auto image = images.find(object);
  return image == images.end() ? nullptr : image->second;
}

HRESULT ZELCloneManager::WriteReport(ZELIn<ZELGeometry> object, ZELIn<ZELHVTJournalList> journal, int type, bool) const
{
  const ZELGeometry_var image = ReadImage(object);
  if (!image || !journal) return E_FAIL;
  if (const auto body = dynamic_cast<ZELBody*>(object.Get())) {
    ZELListPtrZELCell cells;
    for (const int dimension : {2, 1, 0}) body->GetAllCells(cells, dimension);
    // What the calls for single cells answer is not passed on, so a cell without an image does not
    // fail the body. When one face of a box is put on another surface, 1 report comes from its 6
    // faces, 12 edges and 8 vertices.
    for (ZELCell* const cell : cells) WriteReport(cell, journal, type);
  }
  else if (image.Get() != object) journal->Report(type, {object}, {image.Get()});
  return S_OK;
}
