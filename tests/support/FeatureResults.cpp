/*
 * Reads what features have produced: bodies, single cells, errors and warnings. The Pick functions
 * find a face, edge or vertex near a point and make it a feature that others can use as input.
 */
#include "support/FeatureResults.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepExtrema_DistShapeShape.hxx>

namespace {

// Measures the distance from the point to each cell of the given dimension in the folded body and
// takes the nearest. On a tie the first in the list wins: a point on a common edge is at distance
// 0 from both faces, so a face is best picked by a point inside it. The body must have a cell of
// that dimension, as the minimum is dereferenced.
ZELISpecObject_var Pick(const ZELISpecObject_var& feature, const ZELMathPoint& point, int dimension)
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
  const TopoDS_Shape place = BRepBuilderAPI_MakeVertex(point).Shape();
  ZELListPtrZELCell cells = CellsOf(Folded(feature), dimension);
  const auto distance = [&](const ZELCell* cell) { return BRepExtrema_DistShapeShape(cell->GetShape(), place).Value(); };
  // The cell is decoded against the folded result, the one whose body supplied the cells.
  return ZELIFeaturize_var(ZELBRepDecode(*std::ranges::min_element(cells, {}, distance), result))->Featurize(MfPermanentBody);
}

ZELBody_var BodyIn(const ZELISpecObject_var& feature, const char* view)
{
  return ZELIGeometricalElement_var(ZELMfResult::ResultOf(feature, view))->GetBodyResult();
}

}

ZELISpecObject_var PickFace(const ZELISpecObject_var& feature, const ZELMathPoint& point) { return Pick(feature, point, 2); }
ZELISpecObject_var PickEdge(const ZELISpecObject_var& feature, const ZELMathPoint& point) { return Pick(feature, point, 1); }
ZELISpecObject_var PickVertex(const ZELISpecObject_var& feature, const ZELMathPoint& point) { return Pick(feature, point, 0); }

ZELBody_var Folded(const ZELISpecObject_var& feature) { return BodyIn(feature, ZELMfView::Folded); }
ZELBody_var Flat(const ZELISpecObject_var& feature) { return BodyIn(feature, ZELMfView::Flat); }

// Empty when the feature has no update error.
ZELUnicodeString ErrorOf(const ZELISpecObject_var& feature)
{
  const ZELMfErrUpdate_var error = ZELIUpdateError_var(feature)->GetUpdateError();
  return error ? error->GetNLSMessage() : "";
}

ZELListValZELUnicodeString WarningsOf(const ZELISpecObject_var& feature)
{
  ZELListValZELUnicodeString warnings;
  // Reports are kept by the container's manager, not by the feature, and are fetched for this
  // feature alone.
  ZELIPrtContainer_var(feature->GetFeatContainer())->GetFailureReportMng()->GetReports(feature, warnings);
  return warnings;
}
