/*
 * Wraps kernel shapes as cells that know what bounds them and what they bound. GetBorder finds the
 * border on first use, down to the vertices, and enters the cell in the list of each border cell;
 * the destructor takes it out again. Questions about a body go through the indexes of its domains,
 * and loose boxes and vertex points are kept once found.
 */
#include "geometry/ZELCell.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/LyingOn.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepGProp.hxx>
#include <BRep_Tool.hxx>
#include <GProp_GProps.hxx>
#include <TopExp.hxx>
#include <TopTools_IndexedMapOfShape.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>

namespace {

void AppendOnce(ZELListPtrZELCell& list, ZELCell* cell)
{
  if (!list.Locate(cell)) list.Append(cell);
}

}

ZELCell::ZELCell(ZELGeoFactory& owner, const TopoDS_Shape& kernelShape) :
  ZELGeometry(owner, kernelShape.TShape().get()), shape(kernelShape)
{
}

ZELCell::~ZELCell()
{
  // The entries are plain pointers and would dangle. One removal for each border part is enough,
  // as GetBorder enters a cell once.
  for (const auto& part : border)                          // an edge bounds the faces of many results
    if (const auto own = std::ranges::find(part->bounded, this); own != part->bounded.end()) part->bounded.erase(own);
}

HRESULT ZELCell::GetAllCells(ZELListPtrZELCell& list, int dimension) const
{
  if (dimension < 0 || dimension > GetDimension()) return E_FAIL;
  // The descent ends here. The 6 faces of a cube bring 4 edges each, and AppendOnce leaves 12 of
  // the 24.
  if (dimension == GetDimension()) AppendOnce(list, const_cast<ZELCell*>(this));
  else
    for (const auto& part : GetBorder()) part->GetAllCells(list, dimension);
  return S_OK;
}

// Wires and shells stand between the cells. What bounds the border is found at once: whoever keeps the cell keeps all that it is made of.
void ZELCell::FindBorder(const TopoDS_Shape& around) const
{
  for (TopoDS_Iterator part(around); part.More(); part.Next())
    if (part.Value().ShapeType() != kCellTypes[GetDimension() - 1]) FindBorder(part.Value());
    else border.emplace_back(GetFactory()->GetCell(part.Value()).Get())->GetBorder();
}

const std::vector<ZELKept<ZELCell>>& ZELCell::GetBorder() const
{
  if (!border.empty() || GetDimension() == 0) return border;
  border.reserve(2 * GetDimension());                      // most faces have four edges
  FindBorder(shape);
  border.shrink_to_fit();
  // A seam edge stands twice in the border of its face. The second time, the face is already the
  // last entry and is skipped.
  for (const auto& part : border) {
    if (part->bounded.empty()) part->bounded.reserve(3);   // at a vertex; less would not save memory
    else if (part->bounded.back() == this) continue;
    part->bounded.push_back(const_cast<ZELCell*>(this));
  }
  return border;
}

HRESULT ZELCell::GetBoundedCells(ZELIn<ZELBody> body, ZELListPtrZELCell& list) const
{
  if (!body) return E_FAIL;
  ZELListPtrZELDomain domains;
  body->GetDomainsOf(ZELCell_var(this), domains);
  for (const ZELDomain* const domain : domains) {
    for (ZELCell* const bounded : domain->GetIndex().GetBounded(*this)) AppendOnce(list, bounded);
  }
  // A cell that belongs to none of the domains may still lie on the body, so the cells under it
  // are given.
  if (domains.Size() == 0) AppendSupports(*body, list);
  return S_OK;
}

void ZELCell::AppendSupports(const ZELBody& body, ZELListPtrZELCell& list) const
{
  const double resolution = GetFactory()->GetResolution();
  ZELMathBox box = GetLooseBox();
  // What lies within the resolution counts as touching, so the box has to reach that far.
  box.Inflate(resolution);

  for (int position = 1; position <= body.GetNumberOfDomains(); ++position) {  // each answers for itself: they may overlap
    bool isFound = false;
    // Goes up from the cell's own dimension until one gives a support: a vertex inside an edge
    // gives the edge, not its faces. A volume finds none, as 3 is past the end.
    for (int dimension = GetDimension(); dimension <= 2 && !isFound; ++dimension) {
      for (ZELCell* const support : body.GetDomain(position)->GetIndex().GetNear(box, dimension)) {
        if (!LiesOn(shape, support->GetShape(), resolution)) continue;
        AppendOnce(list, support);
        isFound = true;
      }
    }
  }
}

HRESULT ZELCell::GetAdjacentCells(ZELIn<ZELBody> body, ZELListPtrZELCell& list) const
{
  if (!body) return E_FAIL;
  if (GetDimension() == 0) return S_OK;
  ZELListPtrZELCell border;
  GetAllCells(border, GetDimension() - 1);
  for (const ZELCell* const cell : border) {
    ZELListPtrZELCell bounded;
    // Without IsIn, a border cell outside the body would give the cells it merely lies on.
    if (cell->IsIn(body)) cell->GetBoundedCells(body, bounded);
    for (ZELCell* const neighbour : bounded) {
      if (neighbour != this) AppendOnce(list, neighbour);
    }
  }
  return S_OK;
}

HRESULT ZELCell::GetCommonCells(ZELIn<ZELCell> other, int, short dimension, ZELListPtrZELCell& list) const
{
  ZELListPtrZELCell own;
  if (!other || FAILED(GetAllCells(own, dimension))) return E_FAIL;
  TopTools_IndexedMapOfShape others;
  TopExp::MapShapes(other->GetShape(), others);
  for (ZELCell* const cell : own) {
    // The map compares without orientation, so an edge that two faces use in opposite ways is
    // common to them.
    if (others.Contains(cell->GetShape())) AppendOnce(list, cell);
  }
  return S_OK;
}

bool ZELCell::IsIn(ZELIn<ZELBody> body) const
{
  return body && body->IsCellIn(ZELCell_var(this));
}

HRESULT ZELCell::GetBoundingBox(ZELMathBox& box) const
{
  box = TightBox(shape);
  return box.IsEmpty() ? E_FAIL : S_OK;
}

const ZELMathBox& ZELCell::GetLooseBox() const
{
  if (!looseBox.IsEmpty()) return looseBox;
  // A plane face lies within the joint box of its edges; a curved one can bulge out past it.
  if (GetDimension() == 2 && BRepAdaptor_Surface(TopoDS::Face(shape), false).GetType() == GeomAbs_Plane)
    for (const auto& edge : GetBorder()) looseBox.Add(edge->GetLooseBox());    // most are those of an earlier result, which keep theirs
  if (looseBox.IsEmpty()) looseBox = LooseBox(shape);
  return looseBox;
}

HRESULT ZELVertex::GetPoint(ZELMathPoint& place) const
{
  place = BRep_Tool::Pnt(TopoDS::Vertex(GetShape()));
  return S_OK;
}

ZELPoint_var ZELVertex::GetPoint() const
{
  if (!point) {
    ZELMathPoint place;
    GetPoint(place);
    point = ZELKept(GetFactory()->CreateCartesianPoint(place).Get());
  }
  return ZELPoint_var(point.Get());
}

HRESULT ZELVolume::GetPoint(ZELMathPoint& centre) const
{
  // The centre of mass need not lie in the matter: for a ring it is in the hole.
  GProp_GProps matter;
  BRepGProp::VolumeProperties(GetShape(), matter);
  centre = matter.CentreOfMass();
  return S_OK;
}
