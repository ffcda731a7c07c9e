/*
 * Lays a wall's profile onto a body, finds the faces that each laid edge touches, and gathers the
 * features and skins behind such a face. LayProfile brings the profile to the wall's place and
 * leaves the laying to LayBody, whose result FindContacts reads together with the same body. The
 * last two functions append to the caller's list without clearing it, so the answers for several
 * faces can be collected in one.
 */
#include "ZELJovDFeature_Model_Wall/src/ProfileContact.h"
#include "geometry/TopBoolean.h"
#include "mechanical/ZELBRepAccess.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"
#include <memory>

HRESULT LayProfile(const ZELIJov_Wall_var& wall, const ZELGeoFactory_var& factory, ZELSoftwareConfiguration* configuration,
                   const ZELBody_var& body, ZELJovWorkingBody& laid)
{
  ZELISpecObject_var specification;
  wall->GetProfile(specification);
  ZELBody_var profile = ZELSmModelTools::GetBodyFromSpec(specification);
  if (!profile || !body) return E_FAIL;

  int position;
  double offset;
  wall->GetPosition(position);
  wall->GetOffsetValue(offset);
  ZELJovWorkingBody placed;
  // A wall on its skin without an offset uses the profile where it stands. Otherwise TranslateBody
  // swaps in a moved copy, and only that copy goes into placed, because the unmoved body belongs
  // to the profile's feature.
  if (position == ZELIJov_Wall::InMiddle || wall->IsOffsetWall(offset)) {
    if (const HRESULT status = wall->TranslateBody(factory, configuration, profile); FAILED(status)) return status;
    placed = profile;
  }
  return LayBody(factory, profile, body, laid);
}

HRESULT LayBody(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELBody_var& body, ZELJovWorkingBody& laid)
{
  ZELListPtrZELCell edges;
  const ZELListPtrZELCell faces = CellsOf(profile, 2);
  ZELBody_var wires = profile;
  ZELJovWorkingBody border;
  // A profile with faces is reduced to its edges, so its border is laid; a profile of wires is
  // laid as it is.
  if (faces.Size()) {
    profile->GetAllCells(edges, 1);
    if (const HRESULT status = ZELSHMBaseBody::CreateBody(factory, edges, wires); FAILED(status)) return status;
    border = wires;
  }
  const std::unique_ptr<ZELTopOperator> lay(ZELCreateTopPoseSur(factory, ZELTopData(), wires, body));
  if (!lay) return E_FAIL;
  lay->Run();
  laid = lay->GetResult();
  return S_OK;
}

std::vector<EdgeContact> FindContacts(const ZELBody_var& laid, const ZELBody_var& body)
{
  std::vector<EdgeContact> contacts;
  ZELListPtrZELCell edges;
  if (laid) laid->GetAllCells(edges, 1);
  for (ZELCell* const edge : edges) {
    ZELListPtrZELCell touched;
    edge->GetBoundedCells(body, touched);
    // An edge that touches nothing gives no contact, and this test also keeps touched[1] within
    // the list, which counts from 1.
    if (touched.Size() == 0) continue;
    EdgeContact contact{edge, touched[1]->GetDimension() == 2, {}, {}};
    ZELSHMEdge(edge).GetSkinAndSideFaces(body, contact.skins, contact.sides);
    contacts.push_back(std::move(contact));
  }
  return contacts;
}

void AppendMakers(ZELIn<ZELCell> face, const ZELBody_var& body, ZELListValZELISpecObject_var& features)
{
  const ZELIBRepAccess_var access = ZELBRepDecodeCellInBody(face, body);
  // Goes from the face's own feature back through its generators until there is none, so the
  // latest maker comes first. A face without access adds nothing.
  for (ZELSpecObject_var feature = access ? access->GetFeature() : nullptr; feature; feature = feature->GetGenerator())
    features.Append(ZELISpecObject_var(feature));
}

void AppendWithLinked(ZELIn<ZELCell> face, ZELListPtrZELFace& faces)
{
  const ZELFace_var skin(face.Get());
  if (!skin) return;
  faces.Append(skin.Get());
  ZELListPtrZELCell linked;
  ZELSmExtractTools::GetLinkedFaces(skin, linked);
  for (ZELCell* const other : linked) faces.Append(ZELFace_var(other).Get());
}
