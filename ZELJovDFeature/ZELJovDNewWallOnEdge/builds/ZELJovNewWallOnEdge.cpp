/*
 * Draws walls on one or several edges, folded or flat, joins them to the part and stores both the
 * walls' shape and the joined sheet. Initialize has to succeed first, since it finds the state,
 * the thickness and the objects to read from and write to. Build then draws the walls into built
 * and joins them in sheet, and SetProcReport names and stores what these two hold. BuildShape
 * stops after the drawing, and the preview and the accessors read what it left in built. A new
 * drawing replaces built and drops sheet, so references into an earlier one must not be kept.
 */
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "ZELJovDNewWallOnEdge/builds/FlatWalls.h"
#include "ZELJovDNewWallOnEdge/builds/FoldedWalls.h"
#include "ZELJovDNewWallOnEdge/builds/WallChecks.h"
#include "ZELJovDNewWallOnEdge/builds/WallSheet.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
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

// The bare extension counts, and so does the one followed by exactly the catalogue's name; with
// other text behind the prefix it is refused.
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
  // The lists count from 1, and a creation is found by its first result.
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item))
    if (item->GetType() == ZELHVTJournalItem::Creation) creations.emplace(item->GetLastObjs()[1], item);

  // A parent is known by its first name in the part, so that two cells with one name count as the
  // same parent. Without a part or a name its address has to do.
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
      // The first creation with these parents and this number keeps the number, the next ones of
      // the same dimension go up by 100: three borders with number 5 end as 5, 105 and 205.
      const int number = info ? info->GetNumber() : 0, before = counts[{parents, number}]++;
      if (before > 0) creation->second->SetAssociatedInfo(new ZELHVTJournalInfo(number + before * beyondOthers));
    }
  }
}

}

// Either globalData or data exists afterwards, never both, and the tools point to the one that
// does. Without a feature it is data, and Initialize then fails.
ZELJovNewWallOnEdge::ZELJovNewWallOnEdge(const ZELIContainer_var&, ZELIJovNewWallOnEdge* built, const char* extension) :
  extensionId(extension ? extension : "")
{
  feature = ZELIJovNewWallOnEdge_var(built);
  tools = std::make_shared<ZELJovNewWallOnEdgeBuildTools>(built);
  if (feature) feature->ResetCache();
  if (feature && feature->IsMultiEdge()) {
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

// A growth has to be set before this, because it goes into the thickness here. The edge is checked
// last, when the holders and the part are already known.
HRESULT ZELJovNewWallOnEdge::Initialize()
{
  specification = feature;
  if (!specification) return E_FAIL;
  isFlat = Is(extensionId, kFlatExtension);
  if (!isFlat && !Is(extensionId, kFoldedExtension)) return E_FAIL;
  if (const ZELIPrtContainer_var container = specification->GetFeatContainer()) factory = container->GetGeometricContainer();
  const ZELISHMBaseComponent_var component = specification;
  if (!factory || !component) return E_FAIL;
  resolution = factory->GetResolution();
  if (const HRESULT status = ZELSmModelTools::GetPartThickness(specification, thickness); FAILED(status)) return status;
  // The part's own thickness is tested before the growth is added: a thickness of 0 fails even
  // with a growth of 0.1.
  if (thickness < resolution) return E_FAIL;
  thickness += thicker;
  tools->SetThickness(thickness);

  ZELSoftwareConfiguration* stored = nullptr;
  int isNew = 0;
  ZELSmModelTools::GetConfiguration(specification, stored, isNew);
  configuration = ZELSoftwareConfiguration_var::Adopt(stored);
  // A new configuration gets both modifications and is stored at once, so that later builds of
  // this feature find them in it.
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

// Numbers above 0 are for features with several edges and count from 1. A number beyond the list
// leaves the edge null and gives the message for a missing edge, while a negative one fails
// without a message.
HRESULT ZELJovNewWallOnEdge::SetEdge(int number)
{
  if (!feature) return E_FAIL;
  ZELISpecObject_var edge;
  if (number == 0) feature->GetEdge(edge);
  else {
    ZELListValZELISpecObject_var edges;
    if (number < 0 || !feature->IsMultiEdge()) return E_FAIL;
    feature->GetEdgeList(edges);
    if (number <= edges.Size()) edge = edges[number];
  }
  if (!edge) return Fail("ZELJovNewWallOnEdgeError_ERR_0170");
  return ZELSmModelTools::GetBodyFromSpec(edge) ? S_OK : AddSickFeature({edge});
}

HRESULT ZELJovNewWallOnEdge::BuildShape(unsigned char onlyOutline) { return BuildWalls(onlyOutline != 0, false); }

// Puts an empty result in place first, so that built is never null, whatever fails later. The flat
// state needs neither the checks nor the feature's values; the folded one checks its edges, then
// reads the values, then checks the angle that they give.
HRESULT ZELJovNewWallOnEdge::BuildWalls(bool onlyOutline, bool keepsClear)
{
  sheet.reset();
  built = std::make_shared<BuiltWalls>();
  if (!feature || !factory) return E_FAIL;
  const WallInputs& inputs = *this;
  try {
    if (isFlat) {
      const auto walls = std::make_shared<FlatWalls>(inputs);
      built = walls;
      return walls->Build();
    }
    if (const HRESULT status = CheckEdges(inputs); FAILED(status)) return status;
    ReadValues();
    if (const HRESULT status = CheckAngle(inputs); FAILED(status)) return status;
    const auto walls = std::make_shared<FoldedWalls>(inputs, keepsClear);
    // Kept before it is built, so that after a failure the accessors can still show what was drawn
    // up to then.
    built = walls;
    return walls->Build(onlyOutline);
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

// Fills the one set of values that the constructor made. The data of several edges are numbered
// from 1, and the first number without data ends the loop.
void ZELJovNewWallOnEdge::ReadValues()
{
  ZELISpecObject_var edge;
  if (globalData) globalData->UpdateData(feature);
  else if (SUCCEEDED(feature->GetEdge(edge))) data->Read(feature, edge);
  for (int number = 1; globalData && globalData->GetEdgeData(number); ++number) globalData->GetEdgeData(number)->Grow(thicker, rounder);
}

// A failure with a shape at hand means that the walls were drawn but not joined. Only then, and
// only for folded walls with bends, is everything drawn once more with the foot kept clear of the
// part. If that fails too, its message replaces the first status.
HRESULT ZELJovNewWallOnEdge::Build()
{
  const HRESULT status = BuildSheet(false);
  if (SUCCEEDED(status) || !built->shape || isFlat || !feature->IsWithBend()) return status;

  // The foot of a wall may touch the part beside its bend, so that both cannot become one sheet.
  return SUCCEEDED(BuildSheet(true)) ? S_OK : Fail("ZELJovNewWallOnEdgeError_NotJoined");
}

HRESULT ZELJovNewWallOnEdge::BuildSheet(bool keepsClear)
{
  if (const HRESULT status = BuildWalls(false, keepsClear); FAILED(status)) return status;
  if (!built->shape) return E_FAIL;
  const WallInputs& inputs = *this;
  sheet = std::make_unique<WallSheet>(inputs, *built, input, isFlat);
  return sheet->Build();
}

// Needs a successful Build. In the folded state the sources are the elements that define the wall:
// the part, the edges, the profile unless the type is automatic, and the limits that are set.
HRESULT ZELJovNewWallOnEdge::SetProcReport()
{
  if (!built->shape || !sheet || !sheet->result || !shapeHolder || !output) return E_FAIL;
  if (!isFlat) NumberCells(*built->shapeJournal, built->shape, input);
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
    ZELISpecObject_var element;
    add(input);
    for (const ZELISpecObject_var& edge : tools->GetEdges()) add(edge);
    // The exchange empties the element for the next query, so that nothing is added twice.
    if (!feature->IsAutomaticType() && SUCCEEDED(feature->GetWallProfile(element))) add(std::exchange(element, nullptr));
    if (SUCCEEDED(feature->GetHeightLimit(element))) add(std::exchange(element, nullptr));
    for (const short side : {1, 2})
      if (SUCCEEDED(feature->GetWidthLimit(element, side))) add(std::exchange(element, nullptr));
  }
  // The walls' shape is stored first, because the report of the joined sheet names its holder. The
  // journals are given away here, so the cells must have their numbers before, and nothing may
  // read the journals afterwards.
  if (const HRESULT status = ZELSmModelTools::CreateProcReport(shapeHolder, built->shape.HandOut(), configuration, std::move(built->shapeJournal),
                                                               {}, sources, false);
      FAILED(status))
    return status;
  ZELListValZELBaseUnknown_var inputs;
  // A part without a body has nothing that the result could come from, so it isn't listed.
  if (part) inputs.Append(input);
  return ZELSmModelTools::CreateProcReport(output, sheet->result.HandOut(), configuration, std::move(sheet->journal), inputs, {shapeHolder}, true);
}

// Takes the finished shape or, if there is none yet, the walls before their bends. Only faces go
// into the skin; wires of the drawn body stay out. The body is null after a failure.
HRESULT ZELJovNewWallOnEdge::ThickenPreview(ZELBody_var& body)
{
  body = nullptr;
  const ZELBody_var& drawn = built->shape ? built->shape : built->walls;
  const ZELListPtrZELCell faces = FacesOf(drawn);
  ZELBody_var skin;
  if (faces.Size() == 0) return E_FAIL;
  if (const HRESULT status = ZELSHMBaseBody(drawn).CreateBody(faces, skin); FAILED(status)) return status;
  const ZELJovWorkingBody withoutWires(skin);
  try {
    const std::unique_ptr<ZELThickenOp> thicken(ZELCreateThickenOp(factory, ZELTopData(configuration), skin, thickness, 0));
    // Without bends the walls meet at sharp edges, where the thick sides have to be mitred.
    thicken->SetMitred(!feature->IsWithBend());
    thicken->Run();
    body = thicken->GetResult();
    return body ? S_OK : E_FAIL;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

// The status is dropped, so a null body is the only sign of a failure.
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

// Leaves both points as they were unless the wall follows a profile and strips were built. The
// strips lie in the profile's order, so the ends are the first one's start and the last one's end.
void ZELJovNewWallOnEdge::GetProfileBasedExtremityPoints(ZELMathPoint& first, ZELMathPoint& last)
{
  ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType type;
  tools->GetNewWallOnEdgeType(type);
  if (type != ZELIJovNewWallOnEdge::Profile || built->strips.empty()) return;
  first = built->strips.front().ends[0];
  last = built->strips.back().ends[1];
}

void ZELJovNewWallOnEdge::GetMinSupportIntersection(ZELMathPoint& first, ZELMathPoint& last) const
{
  first = built->supportIntersection[0];
  last = built->supportIntersection[1];
  if (tools->IsItNecessaryToInvert()) std::swap(first, last);
}
