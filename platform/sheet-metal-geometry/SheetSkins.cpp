#include "sheet-metal-geometry/SheetSkins.h"
#include "geometry/ConnectedParts.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELMathStream.h"
#include "sheet-metal-geometry/FaceHit.h"
#include "sheet-metal/ModelTools.h"
#include <optional>

namespace {

class FaceKind : public ZELHVTStreamAttribute
{
public:
  static ZELHVTAttrId Id;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &Id; }
  void Stream(ZELMathStream& stream) const override
  {
    ZELHVTStreamAttribute::Stream(stream);
    stream.WriteShort(kind);
  }
  void UnStream(ZELMathStream& stream) override
  {
    ZELHVTStreamAttribute::UnStream(stream);
    short value = 0;
    stream.ReadShort(value);
    kind = static_cast<ZELSmFaceType>(value);
  }

  ZELSmFaceType kind = ZELSmSideFace;
};

ZELHVTAttrId FaceKind::Id;
const HRESULT registered = FaceKind::Id.SecureInit("ZELSmFaceKind", "ZELSMFACEKIND", ZELHVTStreamAttribute::_UAID, 1,
                                                   +[]() -> ZELHVTAttribute* { return new FaceKind; });

ZELSmFaceType Opposite(ZELSmFaceType kind)
{
  return kind == ZELSmFirstSkin ? ZELSmSecondSkin : ZELSmFirstSkin;
}

// The solid that holds the face, the newest when there are several.
ZELDomain_var FindSolid(ZELFace& face)
{
  ZELListPtrZELBody bodies;
  face.GetFactory()->GetBodies(bodies);
  for (ZELBody* const body : bodies) {
    ZELListPtrZELDomain domains;
    body->GetDomainsOf(face, domains);
    for (ZELDomain* const domain : domains)
      if (ZELLump_var(domain)) return ZELDomain_var(domain);
  }
  return nullptr;
}

struct Hit
{
  ZELFace_var face;
  double distance;
};

// The first of the faces that a line from inside the face into the matter meets.
std::optional<Hit> Look(ZELFace& from, const ZELDomain& solid, const ZELListPtrZELCell& targets)
{
  ZELMathPoint start;
  ZELSurParam parameter;
  ZELMathVector normal;
  short orientation = 1;
  from.GetParam(parameter);
  from.GetSurface()->Evaluate(parameter, start);
  from.EvalNormal(parameter, normal);
  solid.GetOrientation(from, orientation);
  TopTools_ListOfShape faces;
  for (const ZELCell* const target : targets) faces.Append(target->GetShape());
  const std::optional<FaceHit> hit = FindFirstHit(gp_Lin(start, ZELMathDirection(normal * orientation)), faces, ZELMathInfinite);
  if (!hit) return {};
  return Hit{ZELFace_var(from.GetFactory()->GetCell(hit->face)), hit->distance};
}

ZELListPtrZELCell FacesOfKind(const ZELDomain& domain, ZELSmFaceType kind)
{
  ZELListPtrZELCell faces, chosen;
  domain.GetAllCells(faces, 2);
  for (ZELCell* const face : faces)
    if (SheetSkins::GetKind(face) == kind) chosen.Append(face);
  return chosen;
}

}

void SheetSkins::SetKind(ZELIn<ZELCell> face, ZELSmFaceType kind)
{
  if (kind == ZELSmSideFace) {
    face->RemoveAttribute(FaceKind::Id);
    return;
  }
  auto* const attribute = new FaceKind;                    // the face takes it over
  attribute->kind = kind;
  face->PutAttribute(attribute);
}

ZELSmFaceType SheetSkins::GetKind(ZELIn<ZELCell> face)
{
  const auto* const attribute = static_cast<FaceKind*>(face->GetAttribute(FaceKind::Id));
  return attribute ? attribute->kind : ZELSmSideFace;
}

void SheetSkins::Exchange(ZELIn<ZELCell> face)
{
  if (GetKind(face) != ZELSmSideFace) SetKind(face, Opposite(GetKind(face)));
}

ZELShell_var SheetSkins::GetSkin(ZELIn<ZELDomain> domain, ZELSmFaceType kind)
{
  const ZELListPtrZELCell faces = FacesOfKind(*domain, kind);
  if (faces.Size() == 0) return nullptr;
  std::vector<TopoDS_Shape> oriented;
  for (ZELCell* const face : faces) {
    short orientation = 1;
    domain->GetOrientation(face, orientation);
    oriented.push_back(face->GetShape().Oriented(orientation > 0 ? TopAbs_FORWARD : TopAbs_REVERSED));
  }
  return ZELShell_var(domain->GetFactory()->GetDomain(JoinCells(oriented)));
}

void SheetSkins::Follow(ZELIn<ZELHVTJournalList> journal)
{
  ZELHVTAttribute::Follow(FaceKind::Id, journal);
}

HRESULT ZELSmExtractTools::GetFaceType(ZELIn<ZELCell> face, ZELSmFaceType& type)
{
  type = ZELSmSideFace;
  if (!face) return E_FAIL;
  type = SheetSkins::GetKind(face);
  return S_OK;
}

HRESULT ZELSmExtractTools::GetFaces(const ZELISpecObject_var& holder, ZELSmFaceType type, ZELListPtrZELFace& faces)
{
  ZELBody_var body;
  if (const HRESULT status = ZELSmModelTools::GetBodyFromSpec(holder, body); FAILED(status) || !body) return E_FAIL;
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position)
    for (ZELCell* const face : FacesOfKind(*body->GetDomain(position), type)) faces.Append(ZELFace_var(face).Get());
  return S_OK;
}

HRESULT ZELSmExtractTools::GetLinkedFace(ZELIn<ZELFace> face, ZELFace_var& linked)
{
  linked = nullptr;
  ZELListPtrZELCell all;
  if (FAILED(GetLinkedFaces(face, all)) || all.Size() != 1) return E_FAIL;
  linked = ZELFace_var(all[1]);
  return S_OK;
}

HRESULT ZELSmExtractTools::GetLinkedFaces(ZELIn<ZELFace> face, ZELListPtrZELCell& linked)
{
  if (!face) return E_FAIL;
  const ZELSmFaceType kind = SheetSkins::GetKind(face);
  const ZELDomain_var solid = kind == ZELSmSideFace ? nullptr : FindSolid(*face);
  if (!solid) return E_FAIL;
  const ZELListPtrZELCell otherSkin = FacesOfKind(*solid, Opposite(kind));
  const std::optional<Hit> facing = Look(*face, *solid, otherSkin);
  if (!facing) return E_FAIL;
  linked.Append(facing->face.Get());

  // The other skin may be cut where this one is not: its pieces see the face too.
  ZELMathBox around;
  face->GetBoundingBox(around);
  around.Inflate(facing->distance * 1.001);
  const ZELListPtrZELCell ownSkin = FacesOfKind(*solid, kind);
  for (ZELCell* const other : otherSkin) {
    ZELMathBox box;
    other->GetBoundingBox(box);
    if (other == facing->face.Get() || !around.IsMeeting(box)) continue;
    const std::optional<Hit> back = Look(*ZELFace_var(other), *solid, ownSkin);
    if (back && back->face.Get() == face.Get()) linked.Append(other);
  }
  return S_OK;
}

HRESULT ZELSmExtractTools::SetAllFaces(const ZELISpecObject_var&, const ZELListPtrZELCell& kind1, const ZELListPtrZELCell& kind2,
                                       const ZELListPtrZELCell& only1, const ZELListPtrZELCell& only2)
{
  for (const ZELListPtrZELCell* const faces : {&kind1, &only1})
    for (ZELCell* const face : *faces) SheetSkins::SetKind(face, ZELSmFirstSkin);
  for (const ZELListPtrZELCell* const faces : {&kind2, &only2})
    for (ZELCell* const face : *faces) SheetSkins::SetKind(face, ZELSmSecondSkin);
  return S_OK;
}

HRESULT ZELSmExtractTools::Extract2DBody(const ZELISpecObject_var& holder, int side, double thickness, const ZELTopData& topData,
                                         ZELBody_var& skin, double& first, double& second, bool)
{
  const ZELSmFaceType kind = side > 0 ? ZELSmFirstSkin : ZELSmSecondSkin;
  ZELBody_var body;
  if (const HRESULT status = ZELSmModelTools::GetBodyFromSpec(holder, body); FAILED(status) || !body) return E_FAIL;

  skin = nullptr;
  const ZELBody_var shells = body->GetFactory()->CreateBody();
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position)
    if (const ZELShell_var shell = SheetSkins::GetSkin(body->GetDomain(position), kind)) shells->AddDomain(shell);
  if (shells->GetNumberOfDomains() == 0) {
    shells->GetFactory()->Remove(shells);
    return E_FAIL;
  }
  skin = shells;
  first = kind == ZELSmFirstSkin ? thickness : 0;
  second = kind == ZELSmFirstSkin ? 0 : thickness;
  return S_OK;
}
