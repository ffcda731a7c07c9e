#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeOperator.h"
#include "foundation/src/ZELJovDFeatureModification.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/TopOffset.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include <map>
#include <set>
#include <unordered_map>

namespace {

constexpr std::string_view kFoldedExtension = "ZELJov_NewWallOnEdge_ExtFD", kFlatExtension = "ZELJov_NewWallOnEdge_ExtFP",
                           kCatalogue = "@ZELJovCatalogueExtensions.feat";

bool Is(std::string_view id, std::string_view extension)
{
  return id == extension || (id.starts_with(extension) && id.substr(extension.size()) == kCatalogue);
}

// A corner can leave several borders of one, and earlier walls can part the side on which walls stand. What would have the same name then
// gets a number of its own, in its order.
void NumberCells(ZELHVTJournalList& journal, const ZELBody_var& shape, const ZELISpecObject_var& input)
{
  constexpr int beyondOthers = 100;
  ZELMfScope* part = nullptr;
  ZELMfGNServices::GetScope(input, part);
  journal.Tass();
  std::unordered_map<const ZELGeometry*, ZELHVTJournalItem*> creations;
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item))
    if (item->GetType() == ZELHVTJournalItem::Creation) creations.emplace(item->GetLastObjs()[1], item);

  const auto nameOf = [&](ZELGeometry* parent) -> const void* {
    ZELListPtrZELMfName names;
    if (const ZELCell_var cell(parent); cell && part) part->GetNames(cell, names);
    return names.Size() ? static_cast<const void*>(names[1]) : parent;
  };
  for (const int dimension : {2, 1, 0}) {
    std::map<std::pair<std::set<const void*>, int>, int> counts;
    for (const ZELCell* const cell : CellsOf(shape, dimension)) {
      const auto creation = creations.find(cell);
      if (creation == creations.end()) continue;
      std::set<const void*> parents;
      for (ZELGeometry* const parent : creation->second->GetFirstObjs()) parents.insert(nameOf(parent));
      const ZELHVTJournalInfo* const info = creation->second->GetAssociatedInfo();
      const int number = info ? info->GetNumber() : 0, before = counts[{parents, number}]++;
      if (before > 0) creation->second->SetAssociatedInfo(new ZELHVTJournalInfo(number + before * beyondOthers));
    }
  }
}

}

ZELJovNewWallOnEdge::ZELJovNewWallOnEdge(const ZELIContainer_var&, ZELIJovNewWallOnEdge* built, const char* extension) :
  extensionId(extension ? extension : "")
{
  feature = ZELIJovNewWallOnEdge_var(built);
  tools = std::make_shared<ZELJovNewWallOnEdgeBuildTools>(built);
  if (feature) feature->ResetCache();
  isMultiEdge = feature && feature->IsMultiEdge();
  if (isMultiEdge) {
    globalData = std::make_unique<ZELJovNewWallOnEdgeGlobalDataMembers>();
    tools->SetNewWallOnEdgeGlobalData(globalData.get());
  }
  else {
    data = std::make_unique<ZELJovNewWallOnEdgeDataMembers>();
    tools->SetNewWallOnEdgeData(data.get());
  }
}

ZELJovNewWallOnEdge::~ZELJovNewWallOnEdge() = default;

void ZELJovNewWallOnEdge::ActivePreviewContext()
{
  isPreview = true;
  tools->ActivePreviewContext();
}

HRESULT ZELJovNewWallOnEdge::Initialize()
{
  specification = feature;
  if (!specification) return E_FAIL;
  isFlat = Is(extensionId, kFlatExtension);
  if (!isFlat && !Is(extensionId, kFoldedExtension)) return E_FAIL;
  if (const ZELIPrtContainer_var container = specification->GetFeatContainer()) {
    factory = container->GetGeometricContainer();
    failureReports = container->GetFailureReportMng();
  }
  const ZELISHMBaseComponent_var component = specification;
  if (!factory || !component) return E_FAIL;
  resolution = factory->GetResolution();
  if (const HRESULT status = ZELSmModelTools::GetPartThickness(specification, thickness); FAILED(status)) return status;
  if (thickness < resolution) return E_FAIL;
  tools->SetThickness(thickness);

  ZELSoftwareConfiguration* stored = nullptr;
  int isNew = 0;
  ZELSmModelTools::GetConfiguration(specification, stored, isNew);
  configuration = ZELSoftwareConfiguration_var::Adopt(stored);
  if (isNew && configuration) {
    configuration->Add(ZELJovDFeatureModification);
    configuration->Add(ZELSmModifWallOnEdge1);
    ZELSmModelTools::StoreConfiguration(specification, configuration, 0);
  }

  const char* const view = isFlat ? ZELMfView::Flat : ZELMfView::Folded;
  component->GetResultIN(input, view);
  component->GetResultOUT(output, view);
  component->GetShape(shapeHolder, view);
  ZELSmModelTools::GetBodyFromSpec(input, part);
  return SetEdge(0);
}

HRESULT ZELJovNewWallOnEdge::SetEdge(int number)
{
  if (!feature) return E_FAIL;
  ZELISpecObject_var edge;
  if (number == 0) feature->GetEdge(edge);
  else {
    ZELListValZELISpecObject_var edges;
    if (number < 0 || !isMultiEdge) return E_FAIL;
    feature->GetEdgeList(edges);
    if (number <= edges.Size()) edge = edges[number];
  }
  if (!edge) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
  return ZELSmModelTools::GetBodyFromSpec(edge) ? S_OK : AddSickFeature({edge});
}

HRESULT ZELJovNewWallOnEdge::BuildShape(unsigned char onlyOutline)
{
  swept.reset();
  strips.clear();
  cuts.clear();
  isLengthened = hasInnerCorner = false;
  for (ZELJovWorkingBody* const old : {&walls, &outline, &shape, &result}) *old = ZELBody_var();
  if (!feature || !factory) return E_FAIL;
  shapeJournal = std::make_unique<ZELHVTJournalList>(configuration);
  try {
    if (isFlat) return BuildFlatShape();
    if (const HRESULT status = CheckInputs(); FAILED(status)) return status;
    return BuildFoldedShape(onlyOutline != 0);
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

HRESULT ZELJovNewWallOnEdge::Build()
{
  const HRESULT status = BuildSheet();
  if (SUCCEEDED(status) || !shape || isFlat || !feature->IsWithBend()) return status;

  // The foot of a wall may touch the part beside its bend, so that both cannot become one sheet.
  keepsClear = true;
  const HRESULT again = BuildSheet();
  keepsClear = false;
  return SUCCEEDED(again) ? again : Fail("ZELJovNewWallOnEdgeError_NotJoined");
}

HRESULT ZELJovNewWallOnEdge::BuildSheet()
{
  if (const HRESULT status = BuildShape(0); FAILED(status)) return status;
  if (!shape) return E_FAIL;
  resultJournal = std::make_unique<ZELHVTJournalList>(configuration);
  try {
    return feature->IsWithBend() || feature->IsTangentToSupport() ? JoinToPart() : ThickenAlone();
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

HRESULT ZELJovNewWallOnEdge::SetProcReport()
{
  if (!shape || !result || !shapeJournal || !resultJournal || !shapeHolder || !output) return E_FAIL;
  if (!isFlat) NumberCells(*shapeJournal, shape, input);
  ZELListValZELBaseUnknown_var sources;
  const auto add = [&](const ZELISpecObject_var& source) {
    if (source) sources.Append(source);
  };
  if (isFlat) {                                            // the names come from the folded shape: so they are the same in both views
    ZELISpecObject_var folded;
    ZELISHMBaseComponent_var(specification)->GetShape(folded, ZELMfView::Folded);
    add(folded);
  }
  else {
    ZELListValZELISpecObject_var edges;
    ZELISpecObject_var element;
    add(input);
    feature->GetEdgeList(edges);
    if (edges.Size() == 0 && SUCCEEDED(feature->GetEdge(element))) edges.Append(std::exchange(element, nullptr));
    for (const ZELISpecObject_var& edge : edges) add(edge);
    if (!feature->IsAutomaticType() && SUCCEEDED(feature->GetWallProfile(element))) add(std::exchange(element, nullptr));
    if (SUCCEEDED(feature->GetHeightLimit(element))) add(std::exchange(element, nullptr));
    for (const short side : {1, 2})
      if (SUCCEEDED(feature->GetWidthLimit(element, side))) add(std::exchange(element, nullptr));
  }
  if (const HRESULT status = ZELSmModelTools::CreateProcReport(shapeHolder, shape.HandOut(), configuration, std::move(shapeJournal), {},
                                                               sources, false);
      FAILED(status))
    return status;
  ZELListValZELBaseUnknown_var inputs;
  if (part) inputs.Append(input);
  return ZELSmModelTools::CreateProcReport(output, result.HandOut(), configuration, std::move(resultJournal), inputs, {shapeHolder}, true);
}

HRESULT ZELJovNewWallOnEdge::ThickenPreview(ZELBody_var& body)
{
  body = nullptr;
  const ZELBody_var& drawn = shape ? shape : walls;
  const ZELListPtrZELCell faces = FacesOf(drawn);
  ZELBody_var skin;
  if (faces.Size() == 0) return E_FAIL;
  if (const HRESULT status = ZELSHMBaseBody(drawn).CreateBody(faces, skin); FAILED(status)) return status;
  const ZELJovWorkingBody withoutWires(skin);
  try {
    const std::unique_ptr<ZELThickenOp> thicken(ZELCreateThickenOp(factory, ZELTopData(configuration), skin, thickness, 0));
    thicken->SetMitred(!feature->IsWithBend());
    thicken->Run();
    body = thicken->GetResult();
    return body ? S_OK : E_FAIL;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

ZELBody_var ZELJovNewWallOnEdge::GetWallOnEdgePreviewBody()
{
  ZELBody_var body;
  ThickenPreview(body);
  return body;
}

HRESULT ZELJovNewWallOnEdge::GetProfilePosition(ZELMathPoint& contact)
{
  if (!feature) return E_FAIL;
  const auto chain = tools->FindChain();
  if (chain) contact = chain->foot.onEdge;
  return chain ? S_OK : E_FAIL;
}

void ZELJovNewWallOnEdge::GetProfileBasedExtremityPoints(ZELMathPoint& first, ZELMathPoint& last)
{
  if (!swept || strips.empty()) return;
  first = strips.front().ends[0];
  last = strips.back().ends[1];
}

void ZELJovNewWallOnEdge::GetMinSupportIntersection(ZELMathPoint& first, ZELMathPoint& last) const
{
  first = supportIntersection[0];
  last = supportIntersection[1];
  if (tools->IsItNecessaryToInvert()) std::swap(first, last);
}
