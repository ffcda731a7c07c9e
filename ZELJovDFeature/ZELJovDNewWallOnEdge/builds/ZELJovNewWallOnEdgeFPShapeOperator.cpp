/*
 * Joins the laid faces and lines of a wall into one flat body and finds which of its edges cut the
 * flat part. The setters bring the folded and flat bodies and the journal that leads from one to
 * the other; a run then gives the body as its result and fills the lists of edges and sides. The
 * exported functions at the end create the operator anew or from a record, whose content Exchange
 * lays down.
 */
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdgeFPShapeOperator.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "sheet-metal-geometry/SheetWrappers.h"

ZELJovNewWallOnEdgeFPShapeOperator::ZELJovNewWallOnEdgeFPShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  RecordedOperator(factory, topData)
{
  SetOperatorId("ZELJovNewWallOnEdgeFPShapeOperator");
}

// Returns 0 with a result and 1 without. The lists are emptied first, so that a second run doesn't
// add to the first.
int ZELJovNewWallOnEdgeFPShapeOperator::RunOperator()
{
  lyingEdges.RemoveAll();
  sides.RemoveAll();
  if (!mapping || !flatShells) return 1;
  ZELSHMBaseBody whole(flatShells);
  whole.Append(flatWires);
  const ZELBody_var shape = whole.GetBody();
  if (hasBend || isTangent) {
    // The cutting edges are known on the folded shape and are followed through the mapping. Edge
    // and side are appended together, so equal places in both lists belong together: an edge laid
    // in two pieces gives two entries with the same side.
    for (const auto& [edge, side] : ZELJov_KeepSideUtilities::GetSplittingElements(foldedShape)) {
      ZELListPtrZELCell images;
      ZELMfJournalToolsBox::FindNewCells(mapping, {edge}, 1, images);
      for (ZELCell* const image : images) {
        if (!shape->IsCellIn(image)) continue;
        lyingEdges.Append(image);
        sides.Append(side);
      }
    }
    // A wall with a bend or a tangent wall must cut the part somewhere. If no edge was found, the
    // joined body is of no use and is removed from the factory.
    if (lyingEdges.Size() == 0) {
      GetFactory()->Remove(shape);
      return 1;
    }
  }
  SetResult(shape);
  return 0;
}

void ZELJovNewWallOnEdgeFPShapeOperator::RequireDefinitionOfInputAndOutputObjects()
{
  for (const ZELBody_var& body : {foldedShape, foldedWires, flatWires, foldedShells, flatShells, container, target, sheets})
    if (body) AddInputBody(body);
  for (ZELFace* const face : coveredFaces) AddInputObject(face);
  for (ZELCell* const face : simplifiedFaces) AddInputObject(face);
  ZELSHMVirtualTopOperator::RequireDefinitionOfInputAndOutputObjects();
}

// The order of the calls is the format of the record, for reading as for writing, so it must not
// change. New fields go to the end under a higher version, together with recordedVersion. A record
// of version 3 ends after hasNoRadius, and the later fields keep their defaults.
template <class Record> void ZELJovNewWallOnEdgeFPShapeOperator::Exchange(Record& record)
{
  record(hasBend);
  record(isTangent);
  record(changesTangentPlane);
  for (ZELBody_var* const body : {&foldedShape, &foldedWires, &flatWires, &foldedShells, &flatShells, &container, &target, &sheets}) record(*body);
  record(mapping, readMapping);
  if (record.version >= 2) record(coveredFaces);
  if (record.version >= 3) record(hasNoRadius);
  if (record.version >= 4) record(isMultiEdge);
  if (record.version < 5) return;
  record(simplifyMode, "_SimplifyMode");
  record(simplifiedFaces);
}

void ZELJovNewWallOnEdgeFPShapeOperator::Dump(ZELHVTOutput& output)
{
  ZELSHMVirtualTopOperator::Dump(output);
  DumpTitle(output, "WORKING CONTEXT");
  output << (hasBend ? "With bend\n" : "Without bend\n") << (isTangent ? "Tangent wall\n" : "Not tangent wall\n")
         << (isMultiEdge ? "Several edges\n" : "One edge\n");
  DumpTitle(output, "FOLDED VIEW");
  DumpTag(output, "Shape : ", foldedShape);
  DumpTag(output, "Shells : ", foldedShells);
  DumpTag(output, "Wires : ", foldedWires);
  DumpTag(output, "Part : ", container);
  DumpTitle(output, "FLAT VIEW");
  DumpTag(output, "Shells : ", flatShells);
  DumpTag(output, "Wires : ", flatWires);
  DumpTag(output, "Part : ", target);
  DumpTitle(output, "MAPPING JOURNAL");
  if (mapping) mapping->Dump(output);
  output << "Change of the base plane of tangent faces : " << (changesTangentPlane ? "Yes" : "No") << '\n';
  DumpTag(output, "Body for merge : ", sheets);
  DumpSimplifyMode(output, simplifyMode);
}

ZELJovNewWallOnEdgeFPShapeOperator* ZELJovCreateNewWallOnEdgeFPShapeOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData)
{
  return new ZELJovNewWallOnEdgeFPShapeOperator(factory, topData);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovNewWallOnEdgeFPShapeOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovNewWallOnEdgeFPShapeOperator(factory, topData);
}

// The version comes from the stream's side and decides how many fields Exchange expects; the
// unnamed argument isn't used.
extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovNewWallOnEdgeFPShapeOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadRecord(stream, version, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) {
    return new ZELJovNewWallOnEdgeFPShapeOperator(factory, topData);
  });
}
