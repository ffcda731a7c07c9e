/*
 * Holds on to a face, edge or corner by the names of its cell, and looks the cell up anew in
 * whatever body the scope has at the time. Mean stores the names, and for an edge also its start.
 * FindElement chooses where to look, FindCells turns the names into cells there, and GetBody
 * builds a body from them. That body is kept as long as the scope is the same, so Mean, Replace
 * and StartAt drop it when they change what is looked for.
 */
#include "mechanical/CellReference.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "geometry/KernelTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/CellNeighbours.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELError.h"
#include <TopoDS.hxx>

namespace {

// The element hangs on this attribute and is no part of CellMeaning, so Copy has to set it
// separately.
const ZELUnicodeString kSupport = "Support";

class FaceReference : public CellReference, public virtual ZELIMfRsur, public virtual ZELIMfFsur, public virtual ZELIMfBiDimResult
{
public:
  explicit FaceReference(const ZELIContainer_var& container) : CellReference(container, "MfRSUR") {}

  int IsSolvable(const ZELISpecObject_var& element) override { return CellReference::IsSolvable(element); }
  ZELISpecObject_var GetFeature() override { return CellReference::GetFeature(); }
  HRESULT GetFaces(const ZELISpecObject_var& element, int, ZELListPtrZELFace& faces) override
  {
    // The cast is unchecked. It relies on Create making this class for dimension 2 only, and on
    // the names of a face finding nothing but faces.
    for (ZELCell* const cell : FindCells(element)) faces.Append(static_cast<ZELFace*>(cell));
    return S_OK;
  }
};

class EdgeReference : public CellReference, public virtual ZELIMfRedge, public virtual ZELIMfFedge, public virtual ZELIMfMonoDimResult
{
public:
  explicit EdgeReference(const ZELIContainer_var& container, const char* startUp = "MfREDGE") : CellReference(container, startUp) {}
};

// Create chooses this for an edge in a domain of dimension 1. Copy tells it from other edges by
// its interface.
class WireEdgeReference : public EdgeReference, public virtual ZELIMfWireRedge
{
public:
  explicit WireEdgeReference(const ZELIContainer_var& container) : EdgeReference(container, "MfWireREDGE") {}

  int IsSolvable(const ZELISpecObject_var& element) override { return CellReference::IsSolvable(element); }
  ZELListPtrZELCell* GetCells(const ZELISpecObject_var& element) override { return CellReference::GetCells(element); }
};

class VertexReference : public CellReference, public virtual ZELIMfBorderFvertex, public virtual ZELIMfZeroDimResult, public virtual ZELIMfPoint
{
public:
  explicit VertexReference(const ZELIContainer_var& container) : CellReference(container, "MfRVERTEX") {}
};

// Relies on the scope giving the oldest name first. Lists count from 1. Null when there is no cell
// or it has no name.
ZELMfName* OldestNameOf(ZELIn<ZELCell> cell, const ZELMfScope& scope)
{
  ZELListPtrZELMfName names;
  if (cell) scope.GetNames(cell, names);
  return names.Size() ? names[1] : nullptr;
}

// How an edge runs around the older and the younger one of its two faces: 1 or -1. 0 for any other edge.
int SenseOf(const ZELCell& edge, const ZELMfScope& scope)
{
  const ZELListPtrZELCell faces = edge.GetDimension() == 1 ? CellsAround(edge, scope.GetBody()) : ZELListPtrZELCell();
  if (faces.Size() != 2) return 0;
  const ZELMfName *const name = OldestNameOf(faces[1], scope), *const other = OldestNameOf(faces[2], scope);
  if (!name || !other) return 0;
  const TopoDS_Edge line = TopoDS::Edge(edge.GetShape());
  const ZELMathPoint middle = MiddleOf(line);
  const auto into = [&](ZELCell* face) { return DirectionInto(TopoDS::Face(face->GetShape()), line, middle); };
  // Exchanging the faces turns the cross product around, and the comparison of ages too, so their
  // order in the list does not matter. With directions x and y, tangent z and ages 3 and 7, both
  // sides are true: 1. With the faces exchanged both are false: again 1.
  const bool isPositive = (into(faces[1]) ^ into(faces[2])) * TangentAt(line, middle) > 0;
  return isPositive == (name->GetAge() < other->GetAge()) ? 1 : -1;
}

// The names of the faces between which a corner lies. Its own is a number, which another corner gets when a wall is trimmed, so it counts only
// where there are no faces.
ZELListPtrZELMfName NamesAt(ZELIn<ZELCell> corner, const ZELMfScope& scope)
{
  ZELListPtrZELMfName names, faces;
  if (corner) scope.GetNames(corner, names);
  // No corner leaves the list empty, so that case also ends here, with an empty result.
  const auto border = std::ranges::find_if(names, &ZELMfName::IsBorder);
  if (border == names.end()) return names;
  (*border)->GetComponents(faces);
  return faces;
}

// The first domain decides. A cell that is not in the body has none and counts as not in a wire.
bool IsInWire(ZELCell& cell, const ZELBody& body)
{
  ZELListPtrZELDomain domains;
  body.GetDomainsOf(cell, domains);
  return domains.Size() > 0 && domains[1]->GetDimension() == 1;
}

ZELListPtrZELCell Common(const ZELListPtrZELCell& cells, const ZELListPtrZELCell& others)
{
  ZELListPtrZELCell common;
  for (ZELCell* const cell : cells)
    if (others.Locate(cell)) common.Append(cell);
  return common;
}

}

// Whatever is neither 2 nor 0 becomes an edge, and only there does the wire matter.
ZELHandle<CellReference> CellReference::Create(const ZELIContainer_var& container, short dimension, bool isInWire)
{
  ZELHandle<CellReference> reference;
  if (dimension == 2) reference = ZELMake<FaceReference>(container);
  else if (dimension == 0) reference = ZELMake<VertexReference>(container);
  else if (isInWire) reference = ZELMake<WireEdgeReference>(container);
  else reference = ZELMake<EdgeReference>(container);
  // The constructors do not know the dimension, but Mean, FindCells and ReFeaturize read it, so it
  // is set before anything else happens.
  reference->dimension = dimension;
  return reference;
}

ZELISpecObject_var CellReference::Make(ZELIn<ZELCell> cell, const ZELISpecObject_var& element)
{
  const ZELBody_var body = ZELIGeometricalElement_var(element)->GetBodyResult();
  const short dimension = cell->GetDimension();
  const auto reference = Create(element->GetFeatContainer(), dimension, dimension == 1 && IsInWire(*cell, *body));
  if (SUCCEEDED(reference->Mean(cell, element))) return reference;
  // The reference was made in the container before it was known whether the cell has names, so a
  // failed one must be taken out again.
  reference->Delete();
  return {};
}

CellReference::CellReference(const ZELIContainer_var& container, const char* startUp) :
  ZELSpecObject(container, ZELSpecCatalogue::FindInPlatform(startUp)) {}

HRESULT CellReference::Mean(ZELIn<ZELCell> cell, const ZELISpecObject_var& element)
{
  const ZELMfScope* const scope = FindScope(element);
  ZELListPtrZELMfName cellNames;
  if (scope) scope->GetNames(cell, cellNames);
  // A cell without names could not be found again. This is refused before any field has changed,
  // so an earlier meaning survives.
  if (cellNames.Size() == 0)
    return ZELError::GetReturn(0, ZELMake<ZELInternalError>("NoName", "ZELMechanicalError", std::vector{ZELSpecNameOf(element)}));

  // Needs answers from this flag, so it is set before the link to the element, and put back when
  // the link fails.
  const bool wasInResult = std::exchange(isInResult, ZELMfResult::IsResult(element));
  if (const HRESULT status = SetSpecObject(GetAttrKey(kSupport), element); FAILED(status)) {
    isInResult = wasInResult;
    return status;
  }
  names = cellNames;
  start.RemoveAll();
  if (const ZELEdge_var edge{cell.Get()}) SetStart(*edge, *scope);
  // Must be empty before FindCells is asked below. Otherwise the old neighbours would narrow the
  // result, and it would not show how many cells share the new names.
  around.RemoveAll();
  // An edge gets its neighbours in any case, since RunsBackwards uses them too. A face whose names
  // find three faces gets them as well; one that is found alone does not need them.
  if (dimension == 1 || FindCells(element).Size() > 1) around = NamesAround(*cell, *scope);
  body = nullptr;
  SetToBeUpdated();
  return S_OK;
}

bool CellReference::Replace(const NameTable::Successors& successors)
{
  bool isChanged = false;
  // A successor is not looked up again: with A to B and B to C in the map, A becomes B, not C.
  for (ZELListPtrZELMfName* const list : {&names, &around, &start})
    for (ZELMfName*& name : *list)
      if (const auto found = successors.find(name); found != successors.end()) {
        name = found->second;
        isChanged = true;
      }
  if (!isChanged) return false;
  body = nullptr;
  SetToBeUpdated();
  return true;
}

// Without names FindCells finds nothing and GetFeature gives null. The neighbours may stay, as
// FindCells reads them only after it has found cells.
void CellReference::OnRemoved()
{
  names.RemoveAll();
  body = nullptr;
}

// Climbs from the father to the first shape feature. An object that extends a feature leads to
// that one rather than to its own father. Null when the top is reached.
ZELISpecObject_var CellReference::FindFeatureAbove() const
{
  ZELISpecObject_var above = ZELISpecObject_var(this)->GetFather();
  while (above && !ZELMechanicalTool::IsShapeFeature(above)) {
    const ZELISpecObject_var extended = above->GetExtendedFeature();
    above = extended ? extended : above->GetFather();
  }
  return above;
}

// A feature looks in the part as it gets it, wherever the cell was picked. So an early wall can stand on an edge of the finished part.
ZELISpecObject_var CellReference::FindElement(const ZELISpecObject_var& given)
{
  if (given) return given;
  // A pick outside a result, one that stays in its support, and one with no shape feature above it
  // are all looked up in the support.
  const ZELISpecObject_var feature = isInResult && !staysInSupport ? FindFeatureAbove() : nullptr;
  return feature ? ZELMfResult::InputOf(feature, ZELMfView::Folded) : GetSupport();
}

// While it belongs to nobody, nothing can be made from it either.
bool CellReference::Needs(const ZELISpecObject_var&) const
{
  // True where FindElement falls back on the support. Otherwise the cells come from the input of
  // the feature above, and the support is not looked in.
  return !isInResult || staysInSupport || (ZELISpecObject_var(this)->GetFather() && !FindFeatureAbove());
}

ZELMfScope* CellReference::FindScope(const ZELISpecObject_var& given)
{
  const ZELIGeometricalElement_var element = FindElement(given);
  return element ? element->GetScope() : nullptr;
}

// The cells that have all names. A name is passed over when it no longer exists or would leave none: a merged face has come apart.
//
// What touches an edge changes the faces beside it, so these find it only when its own name does not. A corner is known by them first.
ZELListPtrZELCell CellReference::FindCells(const ZELISpecObject_var& given)
{
  ZELListPtrZELCell cells;
  const ZELMfScope* const scope = FindScope(given);
  if (!scope) return cells;
  // Each name narrows what the ones before it have found. If they find {1,2,3}, {2,3} and {7}, the
  // result is {2,3}: the last has nothing in common with it and is passed over.
  const auto find = [&](bool isByFaces) {
    for (const ZELMfName* const name : names) {
      if (name->IsBorder() != isByFaces) continue;
      ZELListPtrZELCell named;
      scope->GetCells(name, named);
      const ZELListPtrZELCell both = cells.Size() ? Common(cells, named) : named;
      if (both.Size()) cells = both;
    }
  };
  if (dimension == 0) find(true);
  find(false);
  if (cells.Size() == 0) find(true);
  // There is a first name here, because cells are found only through names. KeepNearest may still
  // leave none, and then the reference is not solvable.
  return cells.Size() && around.Size() ? KeepNearest(cells, around, names[1]->GetFeature(), *scope) : cells;
}

// Compares tags, in the order in which the cells were found. The list starts empty, so the first
// call that finds a cell counts as a change.
void CellReference::Follow()
{
  std::vector<unsigned long> found;
  for (const ZELCell* const cell : FindCells({})) found.push_back(cell->GetPersistentTag());
  if (found == followed) return;
  followed = found;
  SetToBeUpdated();
}

// Start and sense describe the same run of the edge and have to be set together.
void CellReference::SetStart(ZELEdge& edge, const ZELMfScope& scope)
{
  ZELVertex_var first, last;
  edge.GetVertices(first, last);
  start = NamesAt(first, scope);
  sense = SenseOf(edge, scope);
}

// The edge starts at the end with more of the faces that were at its start, and fewer of those at the other end. The faces at the ends of another
// wall may change places, so between equals it counts whose they are. Where both ends are alike, the edge still runs around its faces as it did.
bool CellReference::RunsBackwards(ZELEdge& edge, const ZELMfScope& scope)
{
  // With no start known, the way the edge runs now is taken for it.
  if (start.Size() == 0) SetStart(edge, scope);
  ZELVertex_var first, last;
  edge.GetVertices(first, last);
  const auto countAt = [&](const ZELVertex_var& corner) {
    std::pair count(0, 0);
    for (ZELMfName* const name : NamesAt(corner, scope)) {
      const auto isOfSame = [&](const ZELMfName* other) { return other->GetFeature() == name->GetFeature(); };
      // Faces at both ends cancel out. With start {A,B,C} and D also around, a corner of A, B and
      // C counts 3 and one of A, B and D counts 1. If the edge begins at the latter, the lead is 1
      // - 3 = -2 and it runs backwards.
      count.first += start.Locate(name) ? 1 : around.Locate(name) ? -1 : 0;
      // Faces of the edge's own maker are left out here. For the others it is enough that their
      // feature had a face at the start.
      if (!isOfSame(names[1])) count.second += std::ranges::any_of(start, isOfSame) ? 1 : std::ranges::any_of(around, isOfSame) ? -1 : 0;
    }
    return count;
  };
  const auto atFirst = countAt(first), atLast = countAt(last);
  const int lead = atFirst.first != atLast.first ? atFirst.first - atLast.first : atFirst.second - atLast.second;
  // A sense of 0, then or now, makes the product 0, and the edge is left as it is.
  return lead != 0 ? lead < 0 : SenseOf(edge, scope) * sense < 0;
}

ZELBody_var CellReference::GetBody()
{
  const ZELMfScope* const scope = FindScope({});
  const auto seen = ZELMfScope::Of(scope ? scope->GetBody() : nullptr);
  // A scope must be there, or an expired one would match a missing one. The weak pointer does not
  // keep the old scope alive.
  if (body && seen && seenIn.lock() == seen) return body;

  body = nullptr;
  const ZELListPtrZELCell cells = FindCells({});
  if (cells.Size() == 0) return {};
  ZELRawCollint orientations;                              // edges are turned as they fit
  for (ZELCell* const cell : cells)
    if (short orientation = 1; cell->GetDimension() == 2) {
      // There must be a scope by now, since FindCells finds nothing without one.
      scope->GetBody()->GetOrientation(cell, orientation);
      orientations.Append(orientation);
    }
  const ZELGeoFactory_var factory = scope->GetBody()->GetFactory();
  body = factory->CreateBody();
  const std::unique_ptr<ZELTopOperator> create(ZELCreateTopCreateDomains(body, cells, orientations, {}));
  create->Run();
  const ZELEdge_var edge{cells[1]};
  // Only a single edge is turned. Several edges, faces and corners stay as the operator made them.
  if (cells.Size() == 1 && edge && RunsBackwards(*edge, *scope)) body->GetDomain(1)->InvertOrientation();
  factory->Remove(body);                                   // it is no body of the part
  seenIn = seen;
  return body;
}

ZELISpecObject_var CellReference::GetFeature()
{
  return names.Size() ? names[1]->GetFeature() : nullptr;
}

// An element that is no reference counts as its own maker.
ZELISpecObject_var ZELMfMakerOf(const ZELISpecObject_var& element)
{
  const ZELIMfBRep_var reference = element;
  return reference ? reference->GetFeature() : element;
}

ZELISpecObject_var CellReference::GetSupport()
{
  return GetSpecObject(GetAttrKey(kSupport));
}

// Side 1 or 2 asks for one surface of each edge, 0 for both. The caller owns the list.
ZELListPtrZELIRSur* CellReference::GetSupportSurfaces(const ZELISpecObject_var& given, int side)
{
  auto surfaces = std::make_unique<ZELListPtrZELIRSur>();
  const ZELISpecObject_var element = FindElement(given);
  for (ZELCell* const cell : FindCells(element)) {
    const ZELIREdge_var edge = ZELBRepDecode(cell, element);
    for (const int each : {1, 2}) {
      ZELIRSur_var surface;
      if (!edge || (side && side != each) || FAILED(edge->GetSupport(each, surface))) continue;
      // The list gets the bare pointer and the handle ends with this round, so the scope is given
      // the surface to keep.
      FindScope(element)->Keep(surface);
      surfaces->Append(surface.Get());
    }
  }
  return surfaces.release();
}

bool CellReference::IsSame(const ZELISpecObject_var& other)
{
  auto* const reference = dynamic_cast<CellReference*>(other.Get());
  if (!reference) return false;
  if (names.Size() && names == reference->names && around == reference->around) return true;   // a copy, also before the first update
  const ZELISpecObject_var element = FindElement({});
  if (!element) return false;
  // Both are looked up in the element of this one, so that cells of the same body are compared.
  const ZELListPtrZELCell cells = FindCells(element), others = reference->FindCells(element);
  // The order does not count: {a,b} and {b,a} have two in common and are the same, {a,b} and {a,c}
  // only one.
  return cells.Size() > 0 && cells.Size() == others.Size() && Common(cells, others).Size() == cells.Size();
}

ZELISpecObject_var CellReference::Copy()
{
  const auto copy = Create(GetFeatContainer(), dimension, static_cast<bool>(ZELIMfWireRedge_var(this)));
  // Takes over the meaning alone. The copy starts without a body or followed tags and finds its
  // own.
  static_cast<CellMeaning&>(*copy) = *this;
  copy->SetSpecObject(copy->GetAttrKey(kSupport), GetSupport());
  return copy;
}

HRESULT CellReference::ReFeaturize(const ZELIBRepAccess_var& access, const ZELISpecObject_var& support, int)
{
  ZELListPtrZELCell cells;
  if (access) access->GetCells(cells);
  // The class was chosen by the dimension, so an edge cannot become a face. Only the first cell is
  // taken.
  if (cells.Size() == 0 || cells[1]->GetDimension() != dimension) return E_FAIL;
  return Mean(cells[1], support ? support : access->GetElement());
}

HRESULT CellReference::StartAt(ZELIn<ZELCell> vertex)
{
  // The corner is looked up in the support, not in the input of the feature above, where GetBody
  // looks.
  const ZELMfScope* const scope = FindScope(GetSupport());
  const ZELListPtrZELMfName found = scope ? NamesAt(vertex, *scope) : ZELListPtrZELMfName();
  // A corner without names is refused. No corner at all clears the start, and RunsBackwards then
  // sets a new one.
  if (vertex && found.Size() == 0) return E_FAIL;
  // Another start means that the edge runs the other way around its faces. Without this, the sense
  // would contradict the start where the ends are alike.
  if (found != start) sense = -sense;
  start = found;
  body = nullptr;
  SetToBeUpdated();
  return S_OK;
}

HRESULT CellReference::StayInSupport()
{
  // From now on FindElement passes over the feature above. GetBody notices a different scope by
  // itself.
  staysInSupport = true;
  SetToBeUpdated();
  return S_OK;
}

HRESULT CellReference::GetRelatedObjects(ZELListValZELISpecObject_var& features)
{
  // Adds to what the caller already has, each feature once. Names made from faces are passed over.
  for (const ZELMfName* const name : names)
    if (!name->IsBorder() && !features.Locate(name->GetFeature())) features.Append(name->GetFeature());
  return S_OK;
}

HRESULT ZELGmoUtilitiesServices::RemoveBRep(const ZELISpecObject_var& object)
{
  // Anything but a reference is left alone, and that counts as success too.
  if (ZELIMfBRep_var(object)) LifeCycleObject_var(object)->remove(1);
  return S_OK;
}
