#include "mechanical/CellReference.h"
#include "document/ZELLifeCycleObject.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "geometry/KernelTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalTool.h"
#include "object-modeler/ZELError.h"
#include <TopoDS.hxx>

namespace {

const ZELUnicodeString kSupport = "Support";

class FaceReference : public CellReference, public virtual ZELIMfRsur, public virtual ZELIMfFsur, public virtual ZELIMfBiDimResult
{
public:
  explicit FaceReference(const ZELIContainer_var& container) : CellReference(container, "MfRSUR") {}

  int IsSolvable(const ZELISpecObject_var& element) override { return CellReference::IsSolvable(element); }
  ZELISpecObject_var GetFeature() override { return CellReference::GetFeature(); }
  HRESULT GetFaces(const ZELISpecObject_var& element, int, ZELListPtrZELFace& faces) override
  {
    for (ZELCell* const cell : FindCells(element)) faces.Append(static_cast<ZELFace*>(cell));
    return S_OK;
  }
};

class EdgeReference : public CellReference, public virtual ZELIMfRedge, public virtual ZELIMfFedge, public virtual ZELIMfMonoDimResult
{
public:
  explicit EdgeReference(const ZELIContainer_var& container, const char* startUp = "MfREDGE") : CellReference(container, startUp) {}
};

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
  const bool isPositive = (into(faces[1]) ^ into(faces[2])) * TangentAt(line, middle) > 0;
  return isPositive == (name->GetAge() < other->GetAge()) ? 1 : -1;
}

struct Ends
{
  ZELMfName *start = nullptr, *end = nullptr;
};

// The oldest names of the vertices of an edge.
Ends EndsOf(ZELIn<ZELCell> cell, const ZELMfScope& scope)
{
  ZELVertex_var start, end;
  if (const ZELEdge_var edge{cell.Get()}) edge->GetVertices(start, end);
  return {OldestNameOf(start, scope), OldestNameOf(end, scope)};
}

// Where a sheet is lengthened, its corner goes on as one that was made from it.
ZELMfName* FirstCornerOf(ZELMfName* corner)
{
  const auto isCorner = [](const ZELMfName* name) { return name->GetDimension() == 0; };
  for (;;) {
    ZELListPtrZELMfName from;
    corner->GetComponents(from);
    if (std::ranges::count_if(from, isCorner) != 1) return corner;
    corner = *std::ranges::find_if(from, isCorner);
  }
}

// Of the faces around a cell, and of the corners of an edge.
ZELListPtrZELMfName NamesAround(ZELCell& cell, const ZELMfScope& scope)
{
  ZELListPtrZELMfName names;
  scope.GetNamesAround(&cell, names);
  ZELListPtrZELCell corners;
  if (cell.GetDimension() == 1) cell.GetAllCells(corners, 0);
  for (ZELCell* const corner : corners)
    if (ZELMfName* const name = OldestNameOf(corner, scope)) names.Append(FirstCornerOf(name));
  return names;
}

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

ZELHandle<CellReference> CellReference::Create(const ZELIContainer_var& container, short dimension, bool isInWire)
{
  ZELHandle<CellReference> reference;
  if (dimension == 2) reference = ZELMake<FaceReference>(container);
  else if (dimension == 0) reference = ZELMake<VertexReference>(container);
  else if (isInWire) reference = ZELMake<WireEdgeReference>(container);
  else reference = ZELMake<EdgeReference>(container);
  reference->dimension = dimension;
  return reference;
}

ZELISpecObject_var CellReference::Make(ZELIn<ZELCell> cell, const ZELISpecObject_var& element)
{
  const ZELBody_var body = ZELIGeometricalElement_var(element)->GetBodyResult();
  const short dimension = cell->GetDimension();
  const auto reference = Create(element->GetFeatContainer(), dimension, dimension == 1 && IsInWire(*cell, *body));
  if (SUCCEEDED(reference->Mean(cell, element))) return reference;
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
  if (cellNames.Size() == 0)
    return ZELError::GetReturn(0, ZELMake<ZELInternalError>("NoName", "ZELMechanicalError", std::vector{ZELSpecNameOf(element)}));

  const bool wasInResult = std::exchange(isInResult, ZELMfResult::IsResult(element));
  if (const HRESULT status = SetSpecObject(GetAttrKey(kSupport), element); FAILED(status)) {
    isInResult = wasInResult;
    return status;
  }
  names = cellNames;
  start = EndsOf(cell, *scope).start;
  sense = SenseOf(*cell, *scope);
  around.RemoveAll();
  if (dimension == 1 || FindCells(element).Size() > 1) around = NamesAround(*cell, *scope);
  body = nullptr;
  SetToBeUpdated();
  return S_OK;
}

bool CellReference::Replace(const NameTable::Successors& successors)
{
  bool isChanged = false;
  for (ZELListPtrZELMfName* const list : {&names, &around})
    for (ZELMfName*& name : *list)
      if (const auto found = successors.find(name); found != successors.end()) {
        name = found->second;
        isChanged = true;
      }
  if (const auto found = successors.find(start); found != successors.end()) start = found->second;
  if (!isChanged) return false;
  body = nullptr;
  SetToBeUpdated();
  return true;
}

void CellReference::OnRemoved()
{
  names.RemoveAll();
  body = nullptr;
}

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
  const ZELISpecObject_var feature = isInResult && !staysInSupport ? FindFeatureAbove() : nullptr;
  return feature ? ZELMfResult::InputOf(feature, ZELMfView::Folded) : GetSupport();
}

// While it belongs to nobody, nothing can be made from it either.
bool CellReference::Needs(const ZELISpecObject_var&) const
{
  return !isInResult || staysInSupport || (ZELISpecObject_var(this)->GetFather() && !FindFeatureAbove());
}

ZELMfScope* CellReference::FindScope(const ZELISpecObject_var& given)
{
  const ZELIGeometricalElement_var element = FindElement(given);
  return element ? element->GetScope() : nullptr;
}

// The cells that have all names. A name is passed over when it no longer exists or would leave none: a merged face has come apart.
ZELListPtrZELCell CellReference::FindCells(const ZELISpecObject_var& given)
{
  ZELListPtrZELCell cells;
  const ZELMfScope* const scope = FindScope(given);
  if (!scope) return cells;
  for (const ZELMfName* const name : names) {
    ZELListPtrZELCell named;
    scope->GetCells(name, named);
    const ZELListPtrZELCell both = cells.Size() ? Common(cells, named) : named;
    if (both.Size()) cells = both;
  }
  return around.Size() && cells.Size() > 1 ? KeepNearest(cells, *scope) : cells;
}

ZELListPtrZELCell CellReference::KeepNearest(const ZELListPtrZELCell& cells, const ZELMfScope& scope) const
{
  ZELListPtrZELCell nearest;
  int most = 0;
  for (ZELCell* const cell : cells) {
    const ZELListPtrZELMfName found = NamesAround(*cell, scope);
    const int shared = std::ranges::count_if(around, [&](ZELMfName* name) { return found.Locate(name) > 0; });
    if (shared > most) nearest.RemoveAll();
    if (shared < most) continue;
    most = shared;
    nearest.Append(cell);
  }
  return nearest;
}

void CellReference::Follow()
{
  std::vector<unsigned long> found;
  for (const ZELCell* const cell : FindCells({})) found.push_back(cell->GetPersistentTag());
  if (found == followed) return;
  followed = found;
  SetToBeUpdated();
}

// By its start. Where that vertex is gone, the same line still runs as it did, but another one in its place may not.
bool CellReference::RunsBackwards(ZELCell& edge, const ZELMfScope& scope)
{
  const Ends ends = EndsOf(&edge, scope);
  if (!start) {
    start = ends.start;
    sense = SenseOf(edge, scope);
  }
  if (ends.start == start || ends.end == start) return ends.start != start;
  return OldestNameOf(&edge, scope) != names[1] && SenseOf(edge, scope) * sense < 0;
}

ZELBody_var CellReference::GetBody()
{
  const ZELMfScope* const scope = FindScope({});
  const auto seen = ZELMfScope::Of(scope ? scope->GetBody() : nullptr);
  if (body && seen && seenIn.lock() == seen) return body;

  body = nullptr;
  const ZELListPtrZELCell cells = FindCells({});
  if (cells.Size() == 0) return {};
  ZELRawCollint orientations;                              // edges are turned as they fit
  for (ZELCell* const cell : cells)
    if (short orientation = 1; cell->GetDimension() == 2) {
      scope->GetBody()->GetOrientation(cell, orientation);
      orientations.Append(orientation);
    }
  const ZELGeoFactory_var factory = scope->GetBody()->GetFactory();
  body = factory->CreateBody();
  const std::unique_ptr<ZELTopOperator> create(ZELCreateTopCreateDomains(body, cells, orientations, {}));
  create->Run();
  if (cells.Size() == 1 && RunsBackwards(*cells[1], *scope)) body->GetDomain(1)->InvertOrientation();
  factory->Remove(body);                                   // it is no body of the part
  seenIn = seen;
  return body;
}

ZELISpecObject_var CellReference::GetFeature()
{
  return names.Size() ? names[1]->GetFeature() : nullptr;
}

ZELISpecObject_var ZELMfMakerOf(const ZELISpecObject_var& element)
{
  const ZELIMfBRep_var reference = element;
  return reference ? reference->GetFeature() : element;
}

ZELISpecObject_var CellReference::GetSupport()
{
  return GetSpecObject(GetAttrKey(kSupport));
}

ZELListPtrZELIRSur* CellReference::GetSupportSurfaces(const ZELISpecObject_var& given, int side)
{
  auto surfaces = std::make_unique<ZELListPtrZELIRSur>();
  const ZELISpecObject_var element = FindElement(given);
  for (ZELCell* const cell : FindCells(element)) {
    const ZELIREdge_var edge = ZELBRepDecode(cell, element);
    for (const int each : {1, 2}) {
      ZELIRSur_var surface;
      if (!edge || (side && side != each) || FAILED(edge->GetSupport(each, surface))) continue;
      FindScope(element)->Keep(surface);
      surfaces->Append(surface.Get());
    }
  }
  return surfaces.release();
}

bool CellReference::IsSame(const ZELISpecObject_var& other)
{
  const ZELIMfBRep_var reference = other;
  const ZELISpecObject_var element = FindElement({});
  if (!reference || !element) return false;
  const ZELListPtrZELCell cells = FindCells(element);
  const std::unique_ptr<ZELListPtrZELCell> others(reference->GetCells(element));
  return cells.Size() > 0 && cells.Size() == others->Size() && Common(cells, *others).Size() == cells.Size();
}

ZELISpecObject_var CellReference::Copy()
{
  const auto copy = Create(GetFeatContainer(), dimension, static_cast<bool>(ZELIMfWireRedge_var(this)));
  static_cast<CellMeaning&>(*copy) = *this;
  copy->SetSpecObject(copy->GetAttrKey(kSupport), GetSupport());
  return copy;
}

HRESULT CellReference::ReFeaturize(const ZELIBRepAccess_var& access, const ZELISpecObject_var& support, int)
{
  ZELListPtrZELCell cells;
  if (access) access->GetCells(cells);
  if (cells.Size() == 0 || cells[1]->GetDimension() != dimension) return E_FAIL;
  return Mean(cells[1], support ? support : access->GetElement());
}

HRESULT CellReference::StartAt(ZELIn<ZELCell> vertex)
{
  const ZELMfScope* const scope = FindScope(GetSupport());
  ZELMfName* const name = scope ? OldestNameOf(vertex, *scope) : nullptr;
  if (vertex && !name) return E_FAIL;
  if (name != start) sense = -sense;
  start = name;
  body = nullptr;
  SetToBeUpdated();
  return S_OK;
}

HRESULT CellReference::StayInSupport()
{
  staysInSupport = true;
  SetToBeUpdated();
  return S_OK;
}

HRESULT CellReference::GetRelatedObjects(ZELListValZELISpecObject_var& features)
{
  for (const ZELMfName* const name : names)
    if (!name->IsBorder() && !features.Locate(name->GetFeature())) features.Append(name->GetFeature());
  return S_OK;
}

HRESULT ZELGmoUtilitiesServices::RemoveBRep(const ZELISpecObject_var& object)
{
  if (ZELIMfBRep_var(object)) LifeCycleObject_var(object)->remove(1);
  return S_OK;
}
