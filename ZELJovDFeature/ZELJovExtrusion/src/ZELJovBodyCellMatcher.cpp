#include "ZELJovExtrusion/src/ZELJovBodyCellMatcher.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/SheetProject.h"
#include "sheet-metal-geometry/SheetWrappers.h"

ZELJovBodyCellMatcher::ZELJovBodyCellMatcher(ZELSoftwareConfiguration* configuration, const ZELGeoFactory_var& factory) :
  _GeoFactory(factory), _Configuration(configuration) {}

HRESULT ZELJovBodyCellMatcher::SplitShellsAndWires(const ZELBody_var& body, ZELBody_var& shells, ZELBody_var& wires)
{
  if (!body) return E_FAIL;
  if (!_GeoFactory) _GeoFactory = body->GetFactory();
  shells = _GeoFactory->CreateBody();
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = body->GetDomain(position);
    if (ZELShell_var(domain)) shells->AddDomain(domain);
    if (!ZELWire_var(domain)) continue;
    if (!wires) wires = _GeoFactory->CreateBody();
    wires->AddDomain(domain);
  }
  return S_OK;
}

HRESULT ZELJovBodyCellMatcher::MatchProfileCells(const ZELBody_var& wires, const ZELBody_var& thickBody, const ZELBody_var& skin,
                                                 ZELListPtrZELCell& thickEdges, ZELListPtrZELCell& firstFaces,
                                                 ZELListPtrZELCell& secondFaces, ZELListPtrZELCell& skinEdges, ZELListPtrZELCell& skinFaces)
{
  if (!wires || !_Configuration) return E_FAIL;
  ZELListPtrZELCell edges;
  wires->GetAllCells(edges, 1);
  for (ZELCell* const edge : edges) {
    ZELListPtrZELCell images, first, second;
    edge->GetBoundedCells(thickBody, images);
    if (images.Size() != 1 || images[1]->GetDimension() != 1) return E_FAIL;
    ZELSHMBody(thickBody).GetSkinAndSideFaces(images[1], first, second);
    if (first.Size() != 1 || second.Size() != 1) return E_FAIL;
    if (!firstFaces.Locate(first[1])) {
      firstFaces.Append(first[1]);
      if (const HRESULT status = FindOnSkin(*edge, skin, skinEdges, skinFaces); FAILED(status)) return status;
    }
    if (!secondFaces.Locate(second[1])) secondFaces.Append(second[1]);
    thickEdges.Append(images[1]);
  }
  return S_OK;
}

HRESULT ZELJovBodyCellMatcher::FindOnSkin(const ZELCell& edge, const ZELBody_var& skin, ZELListPtrZELCell& edges,
                                          ZELListPtrZELCell& faces) const
{
  const ZELJovWorkingBody alone(_GeoFactory->CreateBody(edge.GetShape()));
  const std::unique_ptr<ZELSmProject> project(ZELSmCreateProject(_GeoFactory, ZELTopData(_Configuration), alone.Get(), skin));
  if (!project) return E_FAIL;
  project->SetMaxDistance(_Thickness / 2 + _GeoFactory->GetResolution());
  project->KeepMinDistance(true);
  project->Run();
  const ZELJovWorkingBody image(project->GetResult());
  ZELListPtrZELCell laid, under, around;
  if (image) image->GetAllCells(laid, 1);
  if (laid.Size() == 1) laid[1]->GetBoundedCells(skin, under);
  if (under.Size() != 1 || under[1]->GetDimension() != 1) return E_FAIL;
  under[1]->GetBoundedCells(skin, around);
  if (around.Size() != 1) return E_FAIL;
  edges.Append(under[1]);
  faces.Append(around[1]);
  return S_OK;
}
