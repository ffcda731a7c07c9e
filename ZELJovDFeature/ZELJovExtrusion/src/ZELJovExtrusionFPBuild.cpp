/*
 * Unfolds the skin of an extrusion and joins it to the flat pattern of the part. BuildSlaveShape
 * finds where the folded skin touches the part, unfolds each shell from one of the touched sheets,
 * and notes in `places` how the other flat sheets have to move to fit. BuildSlaveResult then
 * thickens the flat skin, carries the sheets to those places, joins both and compares the seams
 * with the folded joints. It works on the connections, places and skin of the shape step, so that
 * one must have run before. Lengths of bends come from GetBendLength, which the unfolding calls
 * back.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionFPBuild.h"
#include "ZELJovDFeatureModelBend/src/BendWarnings.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ExtrusionFlatLength.h"
#include "ZELJovExtrusion/src/ZELJovBodyCellMatcher.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/MapTools.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ModelTools.h"

ZEL_DIRECT(ZELIBuild, ZELJovExtrusionFPBuild, "ZELJov_Extrusion_ExtFP")

namespace {

constexpr char kNoPlace[] = "ZELJovExtrusion_ERR_009";

// By which the skin of the extrusion turns about the joint into the plane of the sheet from which it goes on.
double AngleBetween(ZELCell& ofSkin, ZELCell& ofPart, const ZELMathPoint& joint, const ZELMathVector& along)
{
  // The two faces may be oriented against each other, so the part's normal is flipped when it
  // points to the other side. Normals 170 degrees apart thus give an angle of 10 degrees in size,
  // and the result never exceeds 90.
  ZELMathVector normal, other;
  ZELSHMBaseFace(ZELFace_var(&ofSkin)).GetNormal(joint, normal);
  ZELSHMBaseFace(ZELFace_var(&ofPart)).GetNormal(joint, other);
  return normal.GetAngleTo(normal * other > 0 ? other : -other, along);
}

HRESULT RefuseJoint(const ZELEdge_var& joint)
{
  return FailOnExtrusion("ZELJovExtrusion_StandsOnSheet", {PointOf(joint).GetText()});
}

// A straight piece of a joint in the flat pattern.
struct Seam
{
  ZELMathPoint start, end;

  // Tests whether the middle of this seam lies on the other one. The product is negative between
  // the ends: on a seam from 0 to 10 a middle at 4 gives 4 * -6 = -24, one at 12 gives 12 * 2 =
  // 24. The test is not symmetric: a piece from 0 to 2 is beside that seam, but the seam, with its
  // middle at 5, is not beside the piece.
  bool IsBeside(const Seam& other, double tolerance) const
  {
    const ZELMathPoint middle = Middle(start, end);
    return ZELMathLine(other.start, other.end).DistanceTo(middle) < tolerance && (middle - other.start) * (middle - other.end) < tolerance;
  }
};

template <class Move> Seam SeamOf(const ZELEdge_var& edge, const Move& move)
{
  // Only the two ends are moved; the course of the edge between them is not looked at.
  ZELMathPoint start, end;
  edge->EvalPoint(edge->GetStartParam(), start);
  edge->EvalPoint(edge->GetEndParam(), end);
  return {move(start), move(end)};
}

}

HRESULT ZELJovExtrusionFPBuild::BuildSlaveShape()
{
  const ZELISHMBaseComponent_var component = _Feature;
  if (!component || !_Factory) return E_FAIL;
  // What an earlier run left must go first: an old place would move a sheet, and an old connection
  // would point to cells of a former body.
  connections.clear();
  places.clear();
  narrowFaces.RemoveAll();
  if (const ZELISmFeatureDiagnosisManager_var shown = _Feature) shown->CleanDiagnosisData();
  ownGraph = nullptr;
  ZELISpecObject_var shape;
  component->GetShape(shape, ZELMfView::Folded);
  component->GetResultIN(foldedInput, ZELMfView::Folded);
  component->GetResultIN(flatInput, ZELMfView::Flat);
  foldedShape = ZELSmModelTools::GetBodyFromSpec(shape);
  if (!foldedShape) return FailOnExtrusion(kNoPlace);
  // Needed before any shell is unfolded: the start of a free shell, the reference face and the K
  // factors of single bends are read there.
  ReadPositioning();
  if (const HRESULT status = FindConnections(); FAILED(status)) return status;

  SkinUnfolding unfolding(_Factory, ZELTopData(_Configuration, _Journal.get()), foldedShape, _Thickness / 2, -_Thickness / 2,
                          [this](ZELIn<ZELFace> bend, double radius, double angle, double& length) {
                            return GetBendLength(bend, radius, angle, length);
                          });
  for (int position = 1; position <= foldedShape->GetNumberOfDomains(); ++position) {
    // The folded shape also holds the joints as wires. They are no shells, so the variable is null
    // for them and they are skipped.
    const ZELShell_var shell = foldedShape->GetDomain(position);
    if (!shell) continue;
    // The order of the shells matters: a sheet that gets its place from one shell keeps it, and a
    // later shell that touches it is laid against it.
    if (const HRESULT status = ComputeDomainTransformations(unfolding, shell); FAILED(status)) return status;
  }
  _ShapeBody = unfolding.GetFlatSkin();
  if (!_ShapeBody) return FailOnExtrusion(kNoPlace);
  component->GetShape(_CurrentSpec, ZELMfView::Flat);
  _FirstInputs.Append(shape);
  return S_OK;
}

void ZELJovExtrusionFPBuild::ReadPositioning()
{
  fixedEdges.RemoveAll();
  kFactorFaces.RemoveAll();
  kFactors.RemoveAll();
  referenceFace = nullptr;
  // Without the attribute the lists stay empty and the reference face null, so bends use the K
  // factor of the feature and no graph of its own is begun.
  const auto* const positioning = ZELJovExtrusionPositioningAttribute::Of(foldedShape);
  if (!positioning) return;
  ZELListPtrZELCell faces;
  positioning->GetPositioning(faces, fixedEdges);
  referenceFace = faces.Size() ? faces[1] : nullptr;
  // Both lists run in parallel: the factor at a position belongs to the face at the same position.
  positioning->GetFacesForKFactor(kFactorFaces, kFactors);
}

// Both sheets have one skin in common, and its faces have the same names folded and flat.
HRESULT ZELJovExtrusionFPBuild::FindConnections()
{
  ZELJovBodyCellMatcher matcher(_Configuration.Get(), _Factory);
  matcher.thickness = _Thickness;
  ZELBody_var shells, wires;
  matcher.SplitShellsAndWires(foldedShape, shells, wires);
  const ZELJovWorkingBody skin(shells), seams(wires);
  // Without joint wires the extrusion stands alone. That is no failure: `connections` stays empty,
  // and the later steps take their branch for a free sheet.
  if (!seams) return S_OK;

  ZELListPtrZELCell foldedEdges, foldedFaces, skinEdges, skinFaces;
  const ZELListPtrZELCell edges = CellsOf(seams, 1);
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(foldedInput);
  const HRESULT matched = matcher.MatchProfileCells(seams, part, skin, foldedEdges, foldedFaces, narrowFaces, skinEdges, skinFaces);
  // The matched edges stand in the order of the joint edges, so the first one without a partner
  // follows the last match: with 2 matched out of 3 the message names the third.
  if (FAILED(matched)) return RefuseJoint(ZELEdge_var(edges[foldedEdges.Size() + 1]));
  const ZELSHMBaseBody flatPart(ZELSmModelTools::GetBodyFromSpec(flatInput));
  const ZELISHMTransformation_var maps = _Feature;
  for (int position = 1; position <= foldedFaces.Size(); ++position) {
    ZELListPtrZELCell flatFaces;
    const ZELListPtrZELCell borders = CellsOf(foldedFaces[position], 1);
    std::vector<ZELEdge_var> joint;
    // One face of the part may border several pieces of the joint. They are gathered into one
    // connection, since they share the face and its map.
    for (int seam = 1; seam <= edges.Size(); ++seam)
      if (borders.Locate(foldedEdges[seam])) joint.emplace_back(edges[seam]);
    ZELMathPoint place;
    ZELMathVector along;
    joint.front()->GetPoint(place);
    joint.front()->EvalTangent(joint.front()->GetParam(), along);
    const double angle = AngleBetween(*skinFaces[position], *foldedFaces[position], place, along);
    // The skin must go on in the plane of the sheet. A larger angle means that it stands on the
    // sheet, and no flat position would fit both.
    if (std::abs(angle) > kSmoothAngle) return RefuseJoint(joint.front());
    // The small angle that is left is turned away about the joint, so that it does not tilt the
    // flat skin against the sheet.
    const ZELMathTransformation turn(angle, {place, along});
    // A folded face can have several faces of its name in the flat pattern. Each one that has a
    // map gets a connection of its own.
    ZELMfBRepServices::GetCellsOfSameLabel(foldedFaces[position], foldedInput, flatInput, flatFaces);
    for (ZELCell* const flatFace : flatFaces) {
      ZELIMapTransformation_var map;
      if (flatFace->GetDimension() != 2 || !maps || FAILED(maps->GetMap(flatFace, map))) continue;
      connections.push_back({joint, flatFace, skinEdges[position], skinFaces[position], flatPart.GetDomain(flatFace), map, turn});
    }
  }
  // Here a joint exists, so finding no flat face for it is a failure, unlike the early return for
  // an extrusion without a joint.
  return connections.empty() ? FailOnExtrusion(kNoPlace) : S_OK;
}

const ZELJovExtrusionFPBuild::Place* ZELJovExtrusionFPBuild::FindPlace(const ZELDomain_var& sheet) const
{
  // The pointer leads into a vector that grows, so it must not be kept across a push_back into
  // `places`.
  const auto place = std::ranges::find(places, sheet, &Place::sheet);
  return place == places.end() ? nullptr : &*place;
}

// One of the sheets that the skin touches stays: one that has its place already, else the first that belongs to the flat pattern.
HRESULT ZELJovExtrusionFPBuild::ComputeDomainTransformations(SkinUnfolding& unfolding, const ZELDomain_var& shell)
{
  std::vector<const Connection*> ofShell;
  for (const Connection& connection : connections)
    if (shell->IsCellIn(connection.skinFace)) ofShell.push_back(&connection);
  // A shell that touches nothing is unfolded without any motion, from a fixed edge if it has one,
  // else from its first cell.
  if (ofShell.empty()) {
    const auto start = std::ranges::find_if(fixedEdges, [&](ZELCell* edge) { return shell->IsCellIn(edge); });
    const ZELCell_var begin = start == fixedEdges.end() ? shell->GetCell(1) : ZELCell_var(*start);     // a wall without a bend stays
    if (const HRESULT status = unfolding.Run(begin, ZELMathTransformation()); FAILED(status)) return status;
    BeginGraph(unfolding, *shell);
    return S_OK;
  }
  const auto hasPlace = [this](const Connection* connection) { return FindPlace(connection->flatSheet) != nullptr; };
  const auto hasGraph = [](const Connection* connection) { return connection->map->GetIdentifier() != 0; };
  // If a shell touches sheets A and B, neither placed yet, and only the map of B has an identifier
  // other than 0, then B is the anchor and stays, while A is moved to fit the skin.
  auto anchor = std::ranges::find_if(ofShell, hasPlace);
  if (anchor == ofShell.end()) anchor = std::ranges::find_if(ofShell, hasGraph);
  if (anchor == ofShell.end()) anchor = ofShell.begin();
  if (!hasPlace(*anchor)) {
    ZELIMapGraph_var graph;
    (*anchor)->map->GetGraph(graph);
    // The empty motion is the identity: the anchor stays where it is in the flat pattern.
    places.push_back({(*anchor)->flatSheet, {}, graph});
  }
  // A copy, not a reference, because the loop below appends to `places` and may move its elements.
  const Place kept = *FindPlace((*anchor)->flatSheet);
  if (const HRESULT status = LayFrom(unfolding, **anchor, kept); FAILED(status)) return status;
  AddMaps(unfolding, *shell, kept.graph);

  for (const Connection* const connection : ofShell) {
    ZELMathPoint onSkin;
    ZELMathTransformation before, now;
    connection->skinEdge->GetPoint(onSkin);
    connection->map->GetTransformationAt(onSkin, before);
    ZELIMapAnalytic_var(unfolding.GetMap(connection->skinFace))->GetTransformationAt(onSkin, now);
    // The anchor and sheets placed by an earlier shell keep their place. If such a sheet does not
    // fit this shell, its expected seam is not found in CompareWithFolded.
    if (FindPlace(connection->flatSheet)) continue;
    // Read from the right: back from the old flat position to the folded one, back by the turn,
    // then on with the skin. It solves the relation used in LayFrom, now = motion * before * turn,
    // for the motion.
    places.push_back({connection->flatSheet, now * connection->turn.Inverse() * before.Inverse(), kept.graph});
  }
  return S_OK;
}

void ZELJovExtrusionFPBuild::AddMaps(const SkinUnfolding& unfolding, const ZELDomain& shell, const ZELIMapGraph_var& graph)
{
  // Without a graph the loop does not run at all.
  for (int position = 1; graph && position <= shell.GetNumberOfCells(); ++position) graph->Add(unfolding.GetMap(shell.GetCell(position)));
}

// The first feature of a part begins its flat sheet, with the skin that holds its fixed point.
void ZELJovExtrusionFPBuild::BeginGraph(const SkinUnfolding& unfolding, const ZELDomain& shell)
{
  // Only one graph is begun in each run, by a free shell that holds the reference face, and only
  // if the feature does not stand on a sheet.
  if (ownGraph || ZELJovStandsOnSheet(_Feature) || !shell.IsCellIn(referenceFace)) return;
  _MapFactory->GetGraph(ownGraph);
  AddMaps(unfolding, shell, ownGraph);
  if (const ZELPlane_var plane = ZELFace_var(unfolding.GetFlatFace(referenceFace))->GetSurface()->GetSupport())
    ownGraph->SetPlane(plane->GetMathPlane());
}

// A skin that goes on beside a bend of the part is a piece of the same bend.
HRESULT ZELJovExtrusionFPBuild::LayFrom(SkinUnfolding& unfolding, const Connection& anchor, const Place& place)
{
  // On a bend the motion changes from point to point, so along a curved edge no single one would
  // do and the map of the part is cloned. Along a straight edge the motion at one point serves for
  // the whole edge.
  if (!ZELIMapRigid_var(anchor.map) && !ZELLine_var(ZELEdge_var(anchor.skinEdge)->GetCurve()))
    return unfolding.Run(anchor.skinFace, ZELMapManager(_Factory, {}).CreateClone(anchor.map, place.motion));
  ZELMathPoint point;
  ZELMathTransformation motion;
  anchor.joint.front()->GetPoint(point);
  anchor.map->GetTransformationAt(point, motion);
  // Applied from the right: first the turn into the plane of the sheet, then the unfolding of the
  // part, then the motion of its flat sheet.
  return unfolding.Run(anchor.skinEdge, place.motion * motion * anchor.turn);
}

HRESULT ZELJovExtrusionFPBuild::GetBendLength(ZELIn<ZELFace> bend, double radius, double angle, double& length) const
{
  // Locate gives 0 for a bend without a factor of its own; the null pointer then passed on says
  // so.
  const int position = kFactorFaces.Locate(bend);
  double kFactor;
  const HRESULT status = GetKFactorOfExtrusion(_Feature, _Thickness, radius, angle, position ? &kFactors[position] : nullptr, kFactor);
  if (FAILED(status)) return status;
  // With radius 3, thickness 2, K factor 0.4 and a right angle this is (3 + 0.8) * 1.571, about
  // 5.97.
  length = (radius + kFactor * _Thickness) * angle;
  // A negative K factor can outweigh the radius: radius 1, thickness 2 and factor -1 give -1 times
  // the angle, which is refused. A length of 0 is accepted.
  if (length >= 0) return S_OK;
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("ZELSmModelInputError_ERR_0970", "ZELSmModelInputError"));
}

HRESULT ZELJovExtrusionFPBuild::BuildSlaveResult()
{
  const ZELISHMBaseComponent_var component = _Feature;
  ZELBody_var sheet;
  if (const HRESULT status = BuildThickenResult(_Thickness / 2, -_Thickness / 2, _ShapeBody, sheet); FAILED(status)) return status;
  const ZELJovWorkingBody thick(sheet);
  ZELMapContainer::Follow(_Journal.get());                 // how a face was folded tells whether it needs a cut
  ZELListPtrZELCell coveredFaces;
  // Also fills `coveredFaces`, which the join below needs, so the part has to be carried first.
  const ZELJovWorkingBody flatPart(CarryFlatPart(coveredFaces));
  // Nothing touches, so there is no seam to compute: the new sheet is put beside the others as a
  // further domain.
  if (connections.empty()) {
    ZELSHMBaseBody whole(flatPart.Get());
    whole.Append(thick.Get());
    _ResultBody = whole.GetBody();
  }
  else {
    const std::unique_ptr<ZELSmBooleanOperator> join(
      ZELCreateSmBooleanOperator(_Factory, ZELTopData(_Configuration, _Journal.get()), flatPart.Get(), thick.Get()));
    join->SetCoveredFaces(coveredFaces);
    join->Run();
    _ResultBody = join->GetResult();
    if (const HRESULT status = CompareWithFolded(*join); FAILED(status)) return status;
  }
  SetReportTransformation(true);
  component->GetResultOUT(_CurrentSpec, ZELMfView::Flat);
  if (flatInput) _FirstInputs.Append(flatInput);
  return _ResultBody ? S_OK : FailOnExtrusion(kNoPlace);
}

// The part's flat sheets, each where it goes. The covered faces are those along which the extrusion is joined.
ZELBody_var ZELJovExtrusionFPBuild::CarryFlatPart(ZELListPtrZELCell& coveredFaces)
{
  const ZELBody_var carried = _Factory->CreateBody(), before = ZELSmModelTools::GetBodyFromSpec(flatInput);
  ZELMapTopTools move(_Factory, ZELTopData(_Configuration, _Journal.get()));
  for (int position = 1; before && position <= before->GetNumberOfDomains(); ++position) {
    const ZELDomain_var sheet = before->GetDomain(position);
    const Place* const place = FindPlace(sheet);
    // Sheets that stay are taken over as they are and leave no entry in the journal.
    if (!place || place->motion.IsIdentity()) {
      carried->AddDomain(sheet);
      continue;
    }
    // Each sheet gets a body of its own for the move, since every sheet has its own motion and
    // graph.
    const ZELJovWorkingBody alone(_Factory->CreateBody());
    alone->AddDomain(sheet);
    const ZELJovWorkingBody moved(move.MoveUnfoldBody(place->motion, place->graph, alone.Get()));
    move.InsertJournal();
    carried->AddDomain(moved->GetDomain(1));
  }
  for (const Connection& connection : connections) {
    // Finds the successor of a face whose sheet was moved. For one that stayed there is none, and
    // the face itself is still the right one.
    ZELCell* const moved = ZELMfJournalToolsBox::FindNewCell(_Journal.get(), connection.flatFace, 2);
    coveredFaces.Append(moved ? moved : connection.flatFace);
  }
  return carried;
}

// The sheets hang together flat where they do folded. Where they also touch elsewhere, the blank needs a cut.
HRESULT ZELJovExtrusionFPBuild::CompareWithFolded(const ZELSmBooleanOperator& join)
{
  ZELMathVector normal;
  ZELFace_var(connections.front().flatFace)->EvalNormal({}, normal);
  // Drops the part of the position along the normal: with the normal (0, 0, 1) the point (4, 5, 1)
  // becomes (4, 5, 0). Seams on opposite skins can then be compared.
  const auto lay = [&](const ZELMathPoint& point) { return point - normal * ((point - ZELMathPoint()) * normal); };      // either skin may run through
  std::vector<Seam> expected, found;
  for (const Connection& connection : connections) {
    const auto follow = [&](const ZELMathPoint& folded) {
      ZELMathTransformation motion;
      connection.map->GetTransformationAt(folded, motion);
      // Takes a point of the folded joint to where it should lie flat. Each connection has a place
      // by now, because the shell with its skin face was laid out in the shape step.
      return lay(FindPlace(connection.flatSheet)->motion * motion * folded);
    };
    for (const ZELEdge_var& edge : connection.joint) expected.push_back(SeamOf(edge, follow));
  }
  const double tolerance = 10 * _Factory->GetResolution() + _Thickness * kSmoothAngle;
  const auto isAmong = [&](const std::vector<Seam>& seams, const Seam& seam) {
    return std::ranges::any_of(seams, [&](const Seam& other) { return seam.IsBeside(other, tolerance); });
  };
  ZELSmTrimByThick::Findings findings;
  for (const ZELSmBooleanOperator::Seam& seam : join.GetSeams()) {
    // Each seam is kept before the short ones are skipped, because the last test must find
    // expected seams of any length.
    found.push_back(SeamOf(seam.edge, lay));
    if (seam.edge->GetLength() < _Thickness + tolerance || isAmong(expected, found.back())) continue;
    // A contact that was not there folded calls for a cut only between two faces that stay rigid;
    // one at a bend is not reported here.
    if (ZELMapContainer::GetRigidMap(seam.face) && ZELMapContainer::GetRigidMap(seam.faceOfPlate))
      findings.collisions.push_back({PointOf(seam.edge), {seam.face.Get(), seam.faceOfPlate.Get()}, ZELSmTrimByThick::Collision::LacksCut});
  }
  // Sheets that overlap, or a folded joint with no seam at its place, make the flat pattern fail.
  // Additional contacts only lead to warnings.
  if (join.GetOverlap() > tolerance || !std::ranges::all_of(expected, [&](const Seam& seam) { return isAmong(found, seam); })) {
    if (const ZELISmFeatureDiagnosisManager_var shown = _Feature) shown->SetDiagnosisData(narrowFaces);
    return FailOnExtrusion("ZELJovExtrusion_ERR_011");
  }
  WarnOfFlatPattern(_Feature, findings, *_Journal);
  return S_OK;
}
