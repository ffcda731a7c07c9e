/*
 * Marks the faces of a sheet as first skin, second skin or side, and finds skins and facing faces
 * from these marks. The mark is an attribute of the face; without it the face is a side. GetSkin
 * gathers the faces of one kind into a shell and keeps it on the domain, while SetKind moves a
 * counter that outdates such shells when a skin changes its kind. A first mark does not move it,
 * so faces are to be marked before their skins are asked for. Facing faces are found with lines
 * shot through the matter.
 */
#include "sheet-metal-geometry/SheetSkins.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELMathStream.h"
#include "sheet-metal-geometry/FaceHit.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include <BRep_Builder.hxx>
#include <BRep_Tool.hxx>
#include <ElCLib.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Shell.hxx>
#include <map>
#include <optional>

namespace {

class FaceKind : public ZELHVTStreamAttribute
{
public:
  static ZELHVTAttrId Id;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &Id; }
  // UnStream has to read in this order: the base's data, then the kind as one short.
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

// The skins of a sheet stay with it: most sheets of a part are only asked for them again and again.
class KeptSkins : public ZELHVTAttribute
{
public:
  static inline ZELHVTAttrId Id;
  static inline thread_local long exchanges = 0;           // of kinds that faces had before

  const ZELHVTAttrId* GetHVTAttrId() const override { return &Id; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override { return nullptr; }     // a copy has other faces
  // asOf stays, so GetSkin goes on using this attribute and fills it again.
  void Rest() override { skins.clear(); }

  // Shells made at count 4 are good until the count is 5: GetSkin then puts a new attribute in
  // place of this one, which drops both skins at once.
  const long asOf = exchanges;
  std::map<ZELSmFaceType, ZELKept<ZELShell>> skins;
};

// A side face would come out as the first skin, so callers rule sides out before they ask.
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
    // Bodies from Extract2DBody hold the same faces in shells, so a domain counts when it is a
    // lump.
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

// The first face of the kind that a line from inside the face into the matter meets. A sheet is thin: it is looked for nearby first.
std::optional<Hit> Look(ZELFace& from, const ZELDomain& solid, ZELSmFaceType kind)
{
  ZELMathPoint start;
  ZELSurParam parameter;
  ZELMathVector normal;
  short orientation = 1;
  from.GetParam(parameter);
  from.GetSurface()->Evaluate(parameter, start);
  from.EvalNormal(parameter, normal);
  solid.GetOrientation(from, orientation);
  // The surface's own normal may point out of the matter: with orientation -1 a normal of (0, 0,
  // 1) sends the line along (0, 0, -1).
  const gp_Lin line(start, ZELMathDirection(normal * orientation));
  // Reaches are 5, 50, 500 and so on. The box extends by the reach to each side, so it holds
  // whatever the line meets within that length, and the first hit is the nearest of the kind
  // although far faces were not asked for.
  for (double reach = 5; reach < ZELSurface::DefaultLimit; reach *= 10) {
    ZELMathBox around(start, start);
    around.Inflate(reach);
    TopTools_ListOfShape faces;
    for (const ZELCell* const face : solid.GetIndex().GetNear(around, 2))
      if (SheetSkins::GetKind(ZELCell_var(face)) == kind) faces.Append(face->GetShape());
    const std::optional<FaceHit> hit = FacesToHit(faces).FindFirst(line, reach);
    if (!hit) continue;
    const double facing = NormalAt(TopoDS::Face(hit->face), ElCLib::Value(hit->distance, line)) * ZELMathVector(line.Direction());
    // As a cosine 0.99 is about 8 degrees. A slanted hit ends the search, as a wider reach would
    // meet the same face first.
    if (std::abs(facing) < 0.99) return {};                // from a sharp bend the line leads to the edge where its inner skin would be
    return Hit{ZELFace_var(from.GetFactory()->GetCell(hit->face)), hit->distance};
  }
  return {};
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
  // First to second skin and skin to side are counted, setting the same kind again is not. The old
  // kind has to be read before the attribute is touched.
  if (const ZELSmFaceType before = GetKind(face); before != ZELSmSideFace && before != kind) ++KeptSkins::exchanges;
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

bool SheetSkins::IsAtBend(ZELIn<ZELBody> body, const ZELCell& edge)
{
  // The kind is tested before the surface, so a cylinder among the side faces does not make a
  // bend.
  return std::ranges::any_of(CellsAround(edge, body), [](ZELCell* face) {
    return GetKind(face) != ZELSmSideFace && ZELSHMBaseSurface(ZELFace_var(face)->GetSurface()).IsOfRevolution();
  });
}

ZELShell_var SheetSkins::GetSkin(ZELIn<ZELDomain> domain, ZELSmFaceType kind)
{
  auto* kept = static_cast<KeptSkins*>(domain->GetAttribute(KeptSkins::Id));
  if (!kept || kept->asOf != KeptSkins::exchanges) domain->PutAttribute(kept = new KeptSkins);
  ZELKept<ZELShell>& skin = kept->skins[kind];
  if (skin) return ZELShell_var(skin.Get());

  TopoDS_Shell faces;
  BRep_Builder().MakeShell(faces);
  bool hasSides = false;
  for (int position = 1; position <= domain->GetNumberOfCells(); ++position) {
    short orientation = 1;
    const ZELCell_var face = domain->GetCell(position, orientation);
    const ZELSmFaceType itsKind = GetKind(face);
    hasSides |= itsKind == ZELSmSideFace;
    // With the domain's orientation the normals of the shell point as they do in the domain.
    if (itsKind == kind) BRep_Builder().Add(faces, face->GetShape().Oriented(orientation > 0 ? TopAbs_FORWARD : TopAbs_REVERSED));
  }
  // A missing skin is not kept: the entry stays empty and the next call looks through the faces
  // again.
  if (faces.NbChildren() == 0) return nullptr;
  faces.Closed(!hasSides && BRep_Tool::IsClosed(faces));   // which looks at all edges: a skin with sides ends at them
  const ZELShell_var shell(domain->GetFactory()->GetDomain(faces));
  skin = ZELKept(shell.Get());
  return shell;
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
  // With the other skin cut into two pieces that both see the face, the list has 2 entries and the
  // call fails.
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
  const std::optional<Hit> facing = Look(*face, *solid, Opposite(kind));
  if (!facing) return E_FAIL;
  linked.Append(facing->face.Get());

  // The other skin may be cut where this one is not: its pieces see the face too.
  ZELMathBox around = face->GetLooseBox();
  // For a sheet 2 thick the box grows by 2.002, so that pieces at just that distance are not lost
  // to rounding.
  around.Inflate(facing->distance * 1.001);
  for (ZELCell* const other : solid->GetIndex().GetNear(around, 2)) {
    if (other == facing->face.Get() || SheetSkins::GetKind(other) != Opposite(kind)) continue;
    // The line back from the piece has to land on this very face; pieces that look at its
    // neighbours drop out here.
    const std::optional<Hit> back = Look(*ZELFace_var(other), *solid, kind);
    if (back && back->face.Get() == face.Get()) linked.Append(other);
  }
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
  // Takes the empty body out of the factory again, so that a failure leaves none behind. The two
  // distances are set on success alone.
  if (shells->GetNumberOfDomains() == 0) {
    shells->GetFactory()->Remove(shells);
    return E_FAIL;
  }
  skin = shells;
  // With a thickness of 2 the first skin gives 2 and 0, the second 0 and 2.
  first = kind == ZELSmFirstSkin ? thickness : 0;
  second = kind == ZELSmFirstSkin ? 0 : thickness;
  return S_OK;
}
