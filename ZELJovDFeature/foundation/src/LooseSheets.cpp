/*
 * Finds the sheets that a feature contributed to and tells whether one of them lies apart from
 * earlier features, or whether there are several. Both questions are put to the latest result of
 * the part, and the names on its faces lead back to the features. Without a result the answer is
 * no.
 */
#include "foundation/src/LooseSheets.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfScope.h"
#include "sheet-metal/Generative.h"

namespace {

struct Place
{
  ZELMechanicalTool_var tool;
  int position = 0;
};

// Among the features of the part, also of what one of them generates.
Place PlaceInPart(const ZELISpecObject_var& feature)
{
  Place place;
  // Climbs to the top without stopping at the first hit, so the outermost tool wins, with the
  // place of the ancestor that stands directly in it.
  for (ZELISpecObject_var above = feature; above; above = above->GetFather())
    if (const ZELMechanicalTool_var tool = ZELMechanicalTool::Of(above)) place = {tool, tool->GetPlace(above)};
  return place;
}

// A feature that was added since the last update has no result yet.
const ZELMfScope* FindEnd(const ZELMechanicalTool_var& tool)
{
  for (int position = tool ? tool->GetPlace(tool->GetLastFeature()) : 0; position > 0; --position) {
    const ZELIGeometricalElement_var result = ZELMfResult::ResultOf(tool->GetFeature(position), ZELMfView::Folded);
    if (const ZELMfScope* const scope = result ? result->GetScope() : nullptr) return scope;
  }
  return nullptr;
}

ZELListPtrZELDomain FindSheets(const ZELISpecObject_var& feature, const ZELMfScope& part)
{
  ZELListValZELISpecObject_var makers{feature};
  if (const ZELISHM_NewGenerative_var generator = feature) generator->GetAllGeneratedFeatures(makers);
  ZELListPtrZELMfName names;
  for (const ZELISpecObject_var& maker : makers) part.GetNamesBy(maker, names);
  ZELListPtrZELCell faces;
  for (const ZELMfName* const name : names)
    if (name->GetDimension() == 2) part.GetCells(name, faces);
  ZELListPtrZELDomain sheets;
  for (ZELCell* const face : faces) part.GetBody()->GetDomainsOf(face, sheets);
  // Several faces of one sheet each report it; without this the count in ZELJovIsInPieces would be
  // too high.
  sheets.RemoveDuplicates();
  return sheets;
}

}

bool ZELJovLiesApart(const ZELISpecObject_var& feature)
{
  const Place own = PlaceInPart(feature);
  const ZELMfScope* const part = FindEnd(own.tool);
  const auto wasThere = [&](ZELCell* face) {
    ZELListPtrZELMfName names;
    part->GetNames(face, names);
    return std::ranges::any_of(names, [&](const ZELMfName* name) {
      const Place place = PlaceInPart(name->GetFeature());
      // For a feature at place 5, a face named by place 3 was there before; names from places 5 or
      // 7 do not count, nor do those from another tool.
      return place.tool == own.tool && place.position < own.position;
    });
  };
  const auto isApart = [&](const ZELDomain* sheet) { return std::ranges::none_of(CellsOf(sheet, 2), wasThere); };
  // The test for a result must stand first, since the lambdas use it unchecked. One sheet without
  // any earlier face is enough.
  return part && std::ranges::any_of(FindSheets(feature, *part), isApart);
}

bool ZELJovIsInPieces(const ZELISpecObject_var& feature)
{
  const ZELMfScope* const part = FindEnd(PlaceInPart(feature).tool);
  return part && FindSheets(feature, *part).Size() > 1;
}
