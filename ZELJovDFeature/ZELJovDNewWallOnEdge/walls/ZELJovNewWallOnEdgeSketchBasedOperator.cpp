/*
 * Builds a flat wall from the closed wires of a sketch and finds where it meets the plane at its
 * foot. DrawWall places the sketch, checks it, fills it with a face and names the result; when the
 * wall is extrapolated it also leaves the intersection in lowerLimit, which GetEndVertices reads
 * afterwards. Exchange lists the fields that make up a record of the operator, and the two
 * exported C functions create an operator without input.
 */
#include "ZELJovDNewWallOnEdge/walls/ZELJovNewWallOnEdgeSketchBasedOperator.h"
#include "geometry/TopBoolean.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"

ZELJovNewWallOnEdgeSketchBasedOperator::ZELJovNewWallOnEdgeSketchBasedOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                               ZELIn<ZELBody> picked, double sheetThickness) :
  RecordedOperator(factory, topData, picked, sheetThickness)
{
  SetOperatorId("ZELJovNewWallOnEdgeSketchBasedOperator");
}

HRESULT ZELJovNewWallOnEdgeSketchBasedOperator::CheckWallShapeWire()
{
  if (!outline) return E_FAIL;
  // One open wire is enough to refuse the sketch, since a hole needs a closed border as much as
  // the outline does.
  for (int position = 1; position <= outline->GetNumberOfDomains(); ++position)
    if (const ZELWire_var wire = outline->GetDomain(position); !wire || !wire->IsClosed()) return E_FAIL;
  return S_OK;
}

// The face is named without its sketch, so that it keeps its name when the sketch is drawn anew; its borders after the lines.
HRESULT ZELJovNewWallOnEdgeSketchBasedOperator::DrawWall(ZELJovWorkingBody& face, ZELHVTJournalList& journal)
{
  ZELHVTJournalList copies;
  outline = profile ? TransformBody(profile, placement, &copies) : nullptr;
  if (!outline) return E_FAIL;
  // Only a sketch that was placed but is not closed gets the message about an open sketch; a
  // missing one fails plainly above.
  if (FAILED(CheckWallShapeWire())) return Fail("ZELJovNewWallOnEdgeError_OpenSketch");
  if (isWireOnly) return S_OK;
  if (const HRESULT status = BuildShellFromWire(face, journal); FAILED(status)) return status;

  const ZELFace_var side = GetSideFace();
  const ZELListPtrZELGeometry parents = side ? ZELListPtrZELGeometry{side.Get()} : ZELListPtrZELGeometry();
  // Without a side face the list of parents is empty, but the face is still reported.
  ZELListPtrZELCell cells = CellsOf(face, 2);
  for (ZELCell* const cell : cells) journal.ReportCreation(parents, {cell});
  for (const int dimension : {1, 0}) {
    cells.RemoveAll();
    profile->GetAllCells(cells, dimension);
    for (ZELCell* const drawn : cells) {
      ZELListPtrZELGeometry images;
      copies.FindLasts(drawn, 0, images);
      // The parent is the drawn cell alone, without the side face. Cells that left no image in the
      // placed outline get no report.
      if (images.Size()) journal.ReportCreation({drawn}, images);
    }
  }
  if (!extrapolates) return S_OK;
  // The vector is as long as the sheet is thick, provided the two directions are square unit
  // vectors, and its sign depends on the skin that was picked.
  const ZELMathVector toPickedSkin = (extrapolationDirection ^ firstDirection) * (isOnOppositeSkin ? thickness : -thickness);
  for (const ZELMathVector& shift : {ZELMathVector(), toPickedSkin}) {         // the sketch may begin on either skin of the part
    const ZELJovWorkingBody plane(TransformBody(foot.body, shift));
    const std::unique_ptr<ZELTopOperator> meet(ZELCreateTopIntersect(GetFactory(), {}, face.Get(), plane.Get()));
    if (!meet) return E_FAIL;
    meet->Run();
    lowerLimit = meet->GetResult();
    // The unshifted plane is tried first, and the first one that meets the wall decides.
    if (lowerLimit) return S_OK;
  }
  // Only a wall that is to be extended from below cannot do without the intersection. Otherwise
  // lowerLimit stays null, and GetEndVertices gives two null vertices.
  return extrapolationBasis == ZELIJovNewWallOnEdge::BelowWall ? Fail("ZELJovNewWallOnEdgeError_ERR_0150") : S_OK;
}

void ZELJovNewWallOnEdgeSketchBasedOperator::GetEndVertices(ZELVertex_var& first, ZELVertex_var& last)
{
  first = last = nullptr;
  ZELListPtrZELCell vertices;
  if (lowerLimit) lowerLimit->GetAllCells(vertices, 0);
  double largest = 0;
  // The two vertices farthest apart are the ends. For points at 0, 3 and 10 on a line the pair 0
  // and 10 wins; the same pair in reverse is no longer and changes nothing. Fewer than two
  // distinct points leave both ends null.
  for (ZELCell* const a : vertices)
    for (ZELCell* const b : vertices) {
      const double distance = PointOf(a).DistanceTo(PointOf(b));
      if (distance <= largest) continue;
      largest = distance;
      first = ZELVertex_var(a);
      last = ZELVertex_var(b);
    }
}

void ZELJovNewWallOnEdgeSketchBasedOperator::RequireDefinitionOfInputAndOutputObjects()
{
  if (profile) AddInputBody(profile);
  ZELJovNewWallOnEdgeOperator::RequireDefinitionOfInputAndOutputObjects();
}

template <class Record> void ZELJovNewWallOnEdgeSketchBasedOperator::Exchange(Record& record)
{
  // The order of these calls is the layout of the record, so fields must not change places.
  record(thickness);
  record(isTangentWall);
  record(edge);
  record(plane);
  record(profile);
  record(foot.body);
  ExchangePlane(record);
  record(placement);
  ExchangePlace(record);
  // Records before version 2 do not hold this field. A further field needs the same kind of guard
  // and a higher recordedVersion.
  if (record.version >= 2) record(simplifyMode, "_SimplifyMode");
}

void ZELJovNewWallOnEdgeSketchBasedOperator::Dump(ZELHVTOutput& output)
{
  ZELJovNewWallOnEdgeOperator::Dump(output);
  DumpTitle(output, "SELECTED SKETCH");
  DumpTag(output, "Profile : ", profile);
}

ZELJovNewWallOnEdgeSketchBasedOperator* ZELJovCreateNewWallOnEdgeSketchBasedOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                                                     ZELIn<ZELBody> edge, double thickness)
{
  return new ZELJovNewWallOnEdgeSketchBasedOperator(factory, topData, edge, thickness);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovNewWallOnEdgeSketchBasedOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovNewWallOnEdgeSketchBasedOperator(factory, topData, nullptr, 0);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovNewWallOnEdgeSketchBasedOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    // The null edge and the zero thickness only fill the constructor; both are among the fields
    // that Exchange covers.
    return new ZELJovNewWallOnEdgeSketchBasedOperator(factory, topData, nullptr, 0);
  });
}
