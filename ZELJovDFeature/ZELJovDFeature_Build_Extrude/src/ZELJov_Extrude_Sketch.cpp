/*
 * Splits the profile into pieces, gives each its surface and puts them in the order in which their
 * features are to be built. AnalyseSketch merges collinear edges, checks the radii, shifts the
 * edges for the type `Middle` and then sweeps them. The shared journal `history` collects the way
 * from the sketch to the current edges, and each sweep goes on from a copy of it. The vector
 * `pieces` owns the pieces in profile order, while `providers` only points to them and must not
 * outlive this object. OrderFrom needs the pieces that AnalyseSketch has made.
 */
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Sketch.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_MiddleProfileTools.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELPwuParm.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/ModelTools.h"

using ProfileTools = ZELJov_ExtrudeProfileTools;

HRESULT ZELJov_Extrude_Sketch::IsValid() const
{
  const ProfileTools::Fault fault = ProfileTools(data.profile).FindFault();
  return fault.key ? data.Fail(fault.key, fault.details) : S_OK;
}

HRESULT ZELJov_Extrude_Sketch::AnalyseSketch()
{
  if (const HRESULT status = GetSimplifiedEdges(); FAILED(status)) return status;
  // The check reads the radii from the edges of the pieces, and the shift for `Middle` replaces
  // these edges. It has to come first to see the radii as drawn.
  if (const HRESULT status = CheckRadii(); FAILED(status)) return status;
  int type;
  data.extrude->GetExtrudeType(type);
  if (type == ZELIJov_Extrude::Middle) {
    ZELBody_var moved;
    const ZELTopData topData(data.configuration, &history);
    const HRESULT status = ZELJov_Extrude_MiddleProfileTools(data).ComputeMiddleThicknessProfile(topData, pieces, moved);
    if (FAILED(status)) return status;
    middle = moved;
  }
  // Sweeping comes last, so that the surfaces start from the shifted edges where there was a
  // shift.
  for (const auto& piece : pieces)
    if (const HRESULT status = SweepFace(*piece); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELJov_Extrude_Sketch::GetSimplifiedEdges()
{
  ZELBody_var body, merged;
  if (const HRESULT status = ZELSmModelTools::GetBodyFromSpec(data.profile, body); FAILED(status)) return status;
  const ZELTopData topData(data.configuration, &history);
  if (const HRESULT status = ProfileTools(data.profile).MergeCollinearEdges(topData, merged); FAILED(status)) return status;
  // The edges in the pieces are cells of the merged body, so it is held as long as this object
  // lives. It is null when no merged body was made; the wire then comes from the body of the
  // sketch.
  simplified = merged;

  const ZELWire_var wire = (merged ? merged : body)->GetDomain(1);
  for (int position = 1; position <= wire->GetNumberOfEdges(); ++position) {
    auto piece = std::make_unique<Provider>();
    piece->element.edge = wire->GetCell(position, piece->element.orientation);
    piece->kind = ProfileTools::GetEdgeKind(piece->element.edge) == ProfileTools::Line ? Provider::Wall : Provider::Bend;
    ZELListPtrZELGeometry drawn;
    // Three lines merged into one edge give a piece with three drawn edges. An edge for which the
    // journal names no origin stands for itself, so the list is never empty.
    history.FindFirsts(piece->element.edge, 0, drawn);
    for (ZELGeometry* const edge : drawn) piece->drawn.Append(dynamic_cast<ZELCell*>(edge));
    if (piece->drawn.Size() == 0) piece->drawn.Append(piece->element.edge.Get());
    providers.Append(piece.get());
    pieces.push_back(std::move(piece));
  }
  return S_OK;
}

// A bend needs an inner radius.
HRESULT ZELJov_Extrude_Sketch::CheckRadii() const
{
  double thickness;
  if (const HRESULT status = data.extrude->GetThickness(thickness); FAILED(status)) return status;
  for (const auto& piece : pieces) {
    const auto& [edge, orientation] = piece->element;
    ZELMathPoint centre;
    double radius, angle;
    // Edges without arc data, such as lines, have no radius to check.
    if (FAILED(ProfileTools::GetArcData(edge, centre, radius, angle))) continue;
    // The part of the thickness on the inner side is taken off the radius. With a radius of 2, a
    // thickness of 3 and a part of 0.5, 1.5 lies inside and 0.5 is left; with a part of 1 nothing
    // would be left and the check fails.
    const double inside = ProfileTools::GetPartInside(*data.extrude, edge, orientation) * thickness;
    if (radius - inside < data.factory->GetResolution())
      return data.Fail("ZELJovD_Extrude_Error_ERR_0107", {ZELPwuNumberText(radius), ZELPwuNumberText(inside)});
  }
  return S_OK;
}

HRESULT ZELJov_Extrude_Sketch::SweepFace(Provider& piece)
{
  ZELBody_var made, swept;
  const HRESULT status =
    ZELSHMBaseBody::CreateBody(data.factory, {piece.element.edge.Get()}, {piece.element.orientation}, 0, made);
  if (FAILED(status)) return status;
  const ZELJovWorkingBody edge(made);

  piece.journal = std::make_unique<ZELHVTJournalList>(data.configuration);
  // Each piece needs a journal of its own, because the sweep adds to it and it is later given away
  // with the face.
  history.Copy(piece.journal.get());
  ZELTopData topData(data.configuration, piece.journal.get());
  if (const HRESULT failed = data.extrude->CreateSkeletonBodyFromSpecifications(data.factory, edge, &topData, swept); FAILED(failed))
    return failed;
  piece.face = swept;
  return S_OK;
}

HRESULT ZELJov_Extrude_Sketch::StoreMiddleProfile() const
{
  // `middle` is filled only for the type `Middle`; for the others this call removes a profile
  // stored earlier.
  return ZELJov_Extrude_MiddleProfileTools(data).StoreMiddleThicknessProfile(middle, history);
}

bool ZELJov_Extrude_Sketch::HasCorners() const
{
  const auto areWalls = [](const auto& piece, const auto& next) { return piece->kind == Provider::Wall && next->kind == Provider::Wall; };
  return std::ranges::adjacent_find(pieces, areWalls) != pieces.end();
}

int ZELJov_Extrude_Sketch::FindFirstWall(const ZELListValZELISpecObject_var& generated) const
{
  const int count = static_cast<int>(pieces.size());
  // The outer loop follows the generated features, so their order decides and not that of the
  // profile. It finds a wall only if the features have been set in the pieces before.
  for (const ZELISpecObject_var& feature : generated)
    for (int index = 0; index < count; ++index)
      if (pieces[index]->kind == Provider::Wall && pieces[index]->feature == feature) return index;

  ZELMathPoint start, end;
  ProfileTools(data.profile).GetReferenceLine(start, end);
  const auto isDrawnThere = [&](ZELCell* edge) { return ProfileTools::IsEdgeOnSegment(ZELEdge_var(edge), start, end); };
  // When no generated wall is matched, the reference line decides. For a merged wall it is enough
  // that one of its drawn edges lies there.
  const auto found = std::ranges::find_if(pieces, [&](const auto& piece) {
    return piece->kind == Provider::Wall && std::ranges::any_of(piece->drawn, isDrawnThere);
  });
  return static_cast<int>(found - pieces.begin());
}

void ZELJov_Extrude_Sketch::OrderFrom(const ZELListValZELISpecObject_var& generated)
{
  const int count = static_cast<int>(pieces.size()), first = FindFirstWall(generated);
  providers.RemoveAll();
  providers.Append(pieces[first].get());
  // For wall 0, bend 1, wall 2, bend 3, wall 4 and a start at 2, the order becomes 2, 0, 1, 4, 3:
  // each bend pulls the wall beyond it forward.
  for (const int step : {-1, 1})
    for (int index = first + step; index >= 0 && index < count; index += step) {
      Provider* const piece = pieces[index].get();
      const int outer = index + step;
      Provider* const next = outer >= 0 && outer < count ? pieces[outer].get() : nullptr;
      if (piece->kind == Provider::Bend) {
        // The neighbour on the side of the starting wall is already in the list. The second
        // support stays null at the end of the profile and also where another bend follows.
        piece->firstSupport = pieces[index - step].get();
        piece->secondSupport = next && next->kind == Provider::Wall ? next : nullptr;
        if (piece->secondSupport) providers.Append(piece->secondSupport);
      }
      // A wall that was added as the support of the bend before it is met again here and must not
      // be listed twice.
      if (!providers.Locate(piece)) providers.Append(piece);
    }
}
