/*
 * Joins a wall to the part, or to the strip that lengthens the part, by a cylindrical bend. Add
 * checks the support, reads how the bend ends, builds the support body and runs the fillet
 * operator on support and wall. The resulting body goes back to the caller, while closed holes,
 * the journal and the sides to keep are gathered for the whole build. If the operator fails,
 * FailOnBend looks for the cause that tells the designer most.
 */
#include "ZELJovDNewWallOnEdge/builds/EdgeBends.h"
#include "ZELJovDNewWallOnEdge/edges/WallCells.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "sheet-metal-geometry/BendFillet.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

namespace {

constexpr int kBend = 3;                                   // numbers the faces of bends among those that come from two walls

// The lines at which a bend cuts its supports tell which side of them stays.
void KeepSides(const ZELSmCylindricalFilletOperator& bend)
{
  ZELListPtrZELGeometry edges;
  ZELRawCollint sides;
  bend.GetSplittingElements(edges, sides);
  ZELJov_KeepSideUtilities::SetSplittingElements(edges, sides);
}

void NumberBends(ZELHVTJournalList& journal)
{
  // The sizes are tested before this, so an empty list never counts as faces.
  const auto areFaces = [](const ZELListPtrZELGeometry& objects) {
    return std::ranges::all_of(objects, [](ZELGeometry* object) { return static_cast<bool>(ZELFace_var(object)); });
  };
  journal.Tass();
  for (ZELHVTJournalItem* item = journal.Next(nullptr); item; item = journal.Next(item))
    if (item->GetFirstObjs().Size() == 2 && item->GetLastObjs().Size() == 1 && areFaces(item->GetFirstObjs()) && areFaces(item->GetLastObjs()))
      item->SetAssociatedInfo(new ZELHVTJournalInfo(kBend));
}

}

HRESULT EdgeBends::Add(EdgeStrip& strip, ZELJovWorkingBody& piece)
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  // A strip with an extension brings its own support, so just a face of the part itself has to be
  // tested here. The message depends on whether the wall is swept.
  if (!strip.extension && !ZELSmFilletOperator::IsValidSupportCell(strip.support.Get()))
    return swept ? Fail("ZELJovNewWallOnEdgeError_ProfileOnCurve")
                 : Fail("ZELJovNewWallOnEdgeError_CurvedSupport", {values.GetSetback() - values.GetCorner()});
  BendEnds ends;
  // Comes before CreateSupport, which needs the depth of the reliefs and whether the bend may be
  // longer.
  if (const HRESULT status = ends.Read(feature, strip); FAILED(status)) return status;
  const ZELJovWorkingBody support(CreateSupport(strip, ends));

  // A journal for this bend alone, so that the searches and the numbering below do not meet the
  // items of earlier bends.
  auto journal = std::make_unique<ZELHVTJournalList>(configuration);
  const ZELTopData topData(configuration, journal.get());
  const bool isSupportFirst = strip.isRisen;
  // An extension may be cut by the bend, the part's own face is kept. The mode belongs to the
  // support and must change places with it when the order of the two bodies changes, as must
  // newWall below.
  const ZELDynSegmentationMode mode = strip.extension ? ZELDynCutsSupport : ZELDynKeepsSupport;
  const ZELBody_var &first = isSupportFirst ? support : strip.wall, &second = isSupportFirst ? strip.wall : support;
  ZELSmCylindricalFilletOperator bend(factory, topData, first, second,
                                      isSupportFirst ? mode : ZELDynCutsSupport, isSupportFirst ? ZELDynCutsSupport : mode, strip.radius);
  const ZELMathVector axis = values.outwards ^ values.upwards;
  // Either 0 or 1, so 1 - firstEnd is the other end. The crossings have to follow the same axis as
  // the extremities.
  const int firstEnd = strip.GetEndTowards(axis);
  bend.SetExtremities(ends.Arrange(strip, axis));
  BendSurroundings surroundings{.thickness = thickness,
                                .part = part,
                                .crossings = {strip.crossings[firstEnd], strip.crossings[1 - firstEnd]},
                                .newWall = isSupportFirst ? 2 : 1,
                                .keepsClear = keepsClear};
  if (strip.extension) surroundings.inPart = {strip.support.Get()};
  bend.SetSurroundings(surroundings);
  // A run can also end without a body, which counts as a failure too.
  if (!bend.Run() || !bend.GetFilletBody()) return FailOnBend(bend, strip);
  piece = bend.GetFilletBody();
  built.closedHoles += bend.GetClosedHoles();
  // Each strip overwrites these points, so those of the last bend remain.
  if (isPreview) bend.GetMinSupportIntersection(built.supportIntersection[0], built.supportIntersection[1]);

  KeepSides(bend);
  ZELListPtrZELCell images;
  ZELMfJournalToolsBox::FindNewCells(journal.get(), FacesOf(strip.extension), 2, images);
  // The journal can name faces that are not in the finished piece; just those found in it are
  // noted.
  for (ZELCell* const face : images)
    if (piece->IsCellIn(face)) strip.extensionFaces.Append(face);
  // Has to happen before the next line gives the journal away.
  NumberBends(*journal);
  built.shapeJournal->InsertJournal(journal.release());
  return S_OK;
}

// The strip that lengthens the part, and the part itself where there is none or a relief is deeper. A longer bend must not cut off a sheet that
// goes on from the part beside the wall.
ZELBody_var EdgeBends::CreateSupport(const EdgeStrip& strip, const BendEnds& ends) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  ZELBody_var skin;
  // With a strip of length 10 and a setback of 4, a relief deeper than 6 reaches past the
  // extension, so the part's face is needed as well.
  if (!strip.extension || ends.GetReliefDepth() > strip.length - values.GetSetback() - resolution) {
    ZELListPtrZELCell faces{strip.support.Get()}, neighbours;
    const ZELSHMBaseSurface surface(strip.support->GetSurface());
    // If the bend cannot be longer, neighbours stays empty and the support's face is used alone.
    if (ends.MayBeLonger()) strip.support->GetAdjacentCells(part, neighbours);
    for (ZELCell* const face : neighbours) {
      // A neighbour counts when it reaches outwards past the edge and, by the next test, lies on
      // the same surface as the support.
      const bool isBeside = (PointOf(face) - values.start) * values.outwards > resolution;
      if (isBeside && surface.IsSame(ZELSHMBaseSurface(ZELFace_var(face)->GetSurface()))) faces.Append(face);
    }
    ZELSHMBaseBody(part).CreateBody(faces, skin);
  }
  const ZELJovWorkingBody owned(skin);
  // Either of the two can be missing: the extension for a wall directly on the part, the skin when
  // the extension is enough.
  ZELSHMBaseBody skins(strip.extension.Get());
  skins.Append(skin);
  return skins.GetBody();
}

HRESULT EdgeBends::FailOnBend(const ZELSmCylindricalFilletOperator& bend, const EdgeStrip& strip) const
{
  const ZELJovNewWallOnEdgeDataMembers& values = *tools->GetData(strip.number);
  // Just this error is looked into further; others are passed on as the operator gave them.
  const bool missesWall = bend.GetError() && bend.GetError()->GetKey() == "BendMissesWall";
  if (missesWall && swept)
    if (const HRESULT status = swept->CheckSheetAtBend(strip); FAILED(status)) return status;
  using Wall = ZELIJovNewWallOnEdge;
  if (missesWall && values.type == Wall::SketchBased) {
    // For a thickness of 2 this is 2 at 90 degrees and 4 at 30 degrees. A smaller setback is
    // reported together with this length.
    const double toOuterSkin = thickness / std::sin(values.angle * ZELDegreeToRadian);       // in the sketch, below the edge
    if (values.position == Wall::PickedSide && values.materialSide == Wall::InsidePlane && values.GetSetback() < toOuterSkin)
      return Fail("ZELJovNewWallOnEdgeError_SketchAboveBend", {toOuterSkin});
    ZELISpecObject_var sketch;
    feature->GetWallProfile(sketch);
    // The position's sign turns the upward direction over for a wall on the other side, so above
    // means the way the wall goes.
    const auto isAboveEdge = [&](ZELCell* corner) { return (PointOf(corner) - values.start) * values.upwards * values.position > resolution; };
    if (std::ranges::all_of(CellsOf(ZELSmModelTools::GetBodyFromSpec(sketch), 0), isAboveEdge)) return Fail("ZELJovNewWallOnEdgeError_ERR_0150");
  }
  return bend.GetError() ? ZELError::GetReturn(2, bend.GetError()) : Fail("ZELJovNewWallOnEdgeError_ERR_0100");
}
