/*
 * Replaces an extrusion by separate features: walls, smaller extrusions and the bends between
 * them. Run builds the skin once more with sharp corners, takes the extrusion out of the part and
 * sorts its skin into legs, which the creating methods then work through. Each leg records the
 * feature that was made for it; bends come last because they use these features as supports. New
 * features are entered in the log and in the list of results as they are made, and are brought up
 * to date at once, since later ones pick faces in the part that they leave.
 */
#include "ZELJovExtrusion/src/ZELJovExtrusionExploder.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include "ZELJovExtrusion/src/ZELJovBodyCellMatcher.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionFDBuild.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/PickedPlaces.h"
#include "foundation/src/PlaneDrawing.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/TopCreation.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovCylindricalBendSurf.h"
#include "interfaces/ZELIJovExtrusionFactory.h"
#include "knowledge/ZELIPwuRelation.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/Settings.h"

// A formula would go on driving the parameter, so it is switched off before a value is set. Null
// and parameters without a formula are accepted.
void ZELJovExtrusionExploder::Release(const ZELIPwuParm_var& parameter)
{
  const ZELIPwuRelation_var formula = parameter ? parameter->GetDrivingRelation() : nullptr;
  if (formula) formula->Deactivate();
}

ZELJovExtrusionExploder::ZELJovExtrusionExploder(const ZELISpecObject_var& extrusion) : ZELJovExtrusionExploder(extrusion, false) {}

// Both members hold the same feature. The second is null when it is no extrusion, which Run tests.
ZELJovExtrusionExploder::ZELJovExtrusionExploder(const ZELISpecObject_var& exploded, bool onEdges) :
  extrusion(exploded), extrude(exploded), makesWallsOnEdges(onEdges) {}

ZELJovExtrusionExploder::~ZELJovExtrusionExploder() = default;

// Appends to the caller's list. After a failed run it may still hold features made before the
// failure.
void ZELJovExtrusionExploder::GetExplodedFeatures(ZELListValZELISpecObject_var& features) const
{
  features.Append(explodedFeatures);
}

HRESULT ZELJovExtrusionExploder::Run()
{
  if (!extrude || !extrusion->IsOfLateType("ZELJov_Extrusion")) return E_FAIL;
  factory = ZELIJov_Factory_var(extrusion->GetFeatContainer());
  wholePart = ZELIMechanicalFeature_var(extrusion)->GetPart();
  if (!factory || !wholePart) return E_FAIL;
  HRESULT status = E_FAIL;
  try {
    // The places and the skin are read from the extrusion while it is still in the part, so it has
    // to be up to date first.
    status = Insert(extrusion);
    const PickedPlaces picked(extrusion);
    if (SUCCEEDED(status)) status = CreateExtrusion();
    if (SUCCEEDED(status)) status = log.Begin(extrusion);
    if (SUCCEEDED(status)) status = Insert(extrusion);     // it is off now: the part is without it
    if (SUCCEEDED(status)) status = Explode();
    if (SUCCEEDED(status)) picked.MoveTo(explodedFeatures);
  }
  catch (const ZELError_var& error) {
    status = ZELError::GetReturn(2, error);
  }
  // With this setting a run that fails halfway counts as done if it has made at least one feature.
  // Otherwise the failure is returned and the log is not told to keep the changes.
  const bool keepsWhatIsMade = explodedFeatures.Size() && ZELSheetMetal::IsActive("ZELSHMIgnoreErrorDuringExplode");
  if (FAILED(status) && !keepsWhatIsMade) return status;
  log.Keep();
  return S_OK;
}

// Brings a feature up to date; the status holds the reason of a failure.
HRESULT ZELJovExtrusionExploder::Insert(const ZELISpecObject_var& feature)
{
  const HRESULT status = feature->Update();
  const ZELMfErrUpdate_var error = ZELIUpdateError_var(feature)->GetUpdateError();
  // An error noted on the feature goes before the status, as an update can return success and
  // still leave one.
  return error ? ZELError::GetReturn(2, error) : status;
}

// The skin with sharp corners: their bends are features of their own.
HRESULT ZELJovExtrusionExploder::CreateExtrusion()
{
  extrude->GetAutomaticBend(automaticBend);
  extrude->GetThickness(thickness);
  // Restores the setting on every way out, also after an early return or an exception. The old
  // value has to be read before this object is made.
  struct Sharp
  {
    Sharp(const ZELIJov_Extrude_var& used, bool before) : extrusion(used), automatic(before) { extrusion->SetAutomaticBend(false); }
    ~Sharp() { extrusion->SetAutomaticBend(automatic); }
    const ZELIJov_Extrude_var extrusion;
    const bool automatic;
  } const sharp(extrude, automaticBend);

  ZELIBuild_var folded;
  ZELISHMBaseComponent_var(extrusion)->GetExtension(folded, ZELMfView::Folded);
  auto* const build = dynamic_cast<ZELJovExtrusionFDBuild*>(folded.Get());
  if (!build) return E_FAIL;
  build->_StoreResult = false;
  if (const HRESULT status = build->Build(); FAILED(status)) return status;
  foldedBody = build->_SkinBody.HandOut();
  // The journal moves out of the builder together with the skin: its reports are about the cells
  // of this body.
  journal = std::move(build->_ShapeJournal);
  return foldedBody && journal ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionExploder::Explode()
{
  SortLegs();
  if (const HRESULT status = FindJoinedLegs(); FAILED(status)) return status;

  // The first feature of a part begins its flat pattern: it is the leg that stays in place there. The others begin with extrusions, since a
  // later one would also join the walls that it touches at its corners.
  Leg& first = legs[fixed];
  const bool beginsPart = !ZELJovStandsOnSheet(extrusion);
  // A leg may lose its standing as a wall here but does not gain it.
  if (beginsPart) first.isWall &= !TouchesExtrusion(first);
  if (makesWallsOnEdges) FindLegsOnEdges();
  // CreateWalls passes over this leg later, because its feature is set by then.
  if (beginsPart && first.isWall)
    if (const HRESULT status = CreateWall(first); FAILED(status)) return status;
  // The order matters: a bend needs the features of both its legs, and they exist only after the
  // first two steps.
  for (const auto create : {&ZELJovExtrusionExploder::CreateSubExtrusions, &ZELJovExtrusionExploder::CreateWalls,
                            &ZELJovExtrusionExploder::CreateBends})
    if (const HRESULT status = (this->*create)(); FAILED(status)) return status;
  return explodedFeatures.Size() ? S_OK : E_FAIL;
}

// What goes on from another sheet stays an extrusion, which is joined to it.
HRESULT ZELJovExtrusionExploder::FindJoinedLegs()
{
  const ZELISpecObject_var input = ZELMfResult::InputOf(extrusion, ZELMfView::Folded);
  const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(extrusion).GetConfiguration();
  ZELJovBodyCellMatcher matcher(configuration.Get(), foldedBody->GetFactory());
  matcher.thickness = thickness;
  ZELBody_var shells, wires;
  matcher.SplitShellsAndWires(foldedBody, shells, wires);
  const ZELJovWorkingBody skin(shells), seams(wires);
  ZELListPtrZELCell partEdges, partFaces, narrowFaces, feet, joined;
  // Without seams the lists stay empty, and no leg is held back as joined.
  if (seams) {
    const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(input);
    const HRESULT status = matcher.MatchProfileCells(seams, part, skin, partEdges, partFaces, narrowFaces, feet, joined);
    if (FAILED(status)) return status;
  }
  if (makesWallsOnEdges) FindLegOnPlate(partEdges, partFaces, feet, joined);
  // A joined leg can remain a wall if it has an edge of the part to stand on; the others become
  // part of a smaller extrusion.
  for (Leg& leg : legs) leg.isWall &= leg.partEdge || !joined.Locate(leg.face.Get());
  return S_OK;
}

// One for each row of legs that are no single features.
HRESULT ZELJovExtrusionExploder::CreateSubExtrusions()
{
  std::vector<Leg*> row;
  for (Leg& leg : legs) {
    // If leg 3 of five is a wall, legs 1 and 2 wait in the row. Leg 4 does not follow 2, so that
    // row is made and a new one begins with 4 and 5. An arc breaks a row in the same way. This
    // relies on the legs being in order within their piece.
    const bool goesOn = !row.empty() && row.back()->number + 1 == leg.number && row.back()->piece == leg.piece;
    if (!row.empty() && !goesOn) {
      if (const HRESULT status = CreateSubExtrusion(row); FAILED(status)) return status;
      row.clear();
    }
    if (!leg.isWall && !leg.isArc) row.push_back(&leg);
  }
  // The last row has no leg after it that would close it.
  return row.empty() ? S_OK : CreateSubExtrusion(row);
}

HRESULT ZELJovExtrusionExploder::CreateWalls()
{
  for (Leg* const leg : GetOutwards()) {
    if (!leg->isWall || leg->feature) continue;
    // An edge of the part goes before an edge of another leg; a leg with neither becomes a wall of
    // its own.
    const HRESULT status = leg->partEdge ? CreateWallOnPlate(*leg) : leg->isOnEdge ? CreateWallOnEdge(*leg) : CreateWall(*leg);
    if (FAILED(status)) return status;
  }
  return S_OK;
}

// The first support of a bend stays in place when it is unfolded.
HRESULT ZELJovExtrusionExploder::CreateBends()
{
  for (const Leg* const leg : GetOutwards()) {
    const Leg* const before = leg->isArc || leg->isOnEdge ? nullptr : FindBefore(*leg);
    // Legs of the same smaller extrusion already hang together and get no bend. The first leg of a
    // piece has none before it.
    if (!before || before->feature == leg->feature) continue;
    if (const HRESULT status = CreateBend(*before, *leg); FAILED(status)) return status;
  }
  return S_OK;
}

HRESULT ZELJovExtrusionExploder::CreateSubExtrusion(const std::vector<Leg*>& group)
{
  ZELISpecObject_var profile;
  extrude->GetProfile(profile);
  const std::optional<ZELMathPlane> plane = FindPlaneOfProfile(profile);
  if (!plane) return FailOnExtrusion("ZELJovExtrusion_ERR_004");
  ZELMathVector first, second;
  plane->GetDirections(first, second);
  PlaneDrawing drawing(extrusion->GetFeatContainer(), plane->GetOrigin(), first, second);
  log.Add(drawing.GetSketch());
  const ZELBody_var drawn = ZELSmModelTools::GetBodyFromSpec(profile);
  // The corners are stretched before any line is drawn, so that the drawing knows the gains when
  // it receives the edges.
  for (const Leg* const leg : group)
    for (const auto& [corner, length] : FindGains(*leg)) {
      const ZELMathLine end = corner.GetEnd();
      drawing.Stretch({end.GetOrigin() + FindDrawnSide(*leg), ZELMathVector(end.GetDirection())}, corner.ahead * length);
    }
  for (const Leg* const leg : group)
    for (ZELCell* const edge : leg->profileEdges) {
      short sense = 1;
      drawn->GetOrientation(edge, sense);
      // An edge that runs against the profile is drawn from its other end, which keeps the lines
      // of the sketch in one sense.
      if (!drawing.Draw(*ZELEdge_var(edge), sense < 0)) return FailOnExtrusion("ZELJovExtrusion_ERR_008");
    }
  drawing.Constrain();

  const ZELISpecObject_var made =
    ZELIJovExtrusionFactory_var(extrusion->GetFeatContainer())->CreateExtrusion(wholePart, extrusion, drawing.GetSketch(), true);
  if (!made) return E_FAIL;
  log.Add(made);
  explodedFeatures.Append(made);
  // CreateBends compares these features to see which legs belong together.
  for (Leg* const leg : group) leg->feature = made;

  // Fixed point and tear faces are set before the update, so that the first build already uses
  // them.
  if (const HRESULT status = HandOnPlaces(made, group); FAILED(status)) return status;
  return Insert(made);
}

HRESULT ZELJovExtrusionExploder::HandOnPlaces(const ZELIJov_Extrude_var& smaller, const std::vector<Leg*>& group) const
{
  ZELISpecObject_var profile, fixedPoint;
  smaller->GetProfile(profile);
  extrude->GetFixedPoint(fixedPoint);
  // Only a row whose profile contains the place of the old fixed point receives it.
  if (const ZELISpecObject_var own = PickInSamePlace(fixedPoint, ZELSmModelTools::GetBodyFromSpec(profile))) {
    if (const HRESULT status = smaller->SetFixedPoint(own, true); FAILED(status)) return status;
    constexpr auto kIsAutomatic = ZELKeySetZELJovCatalogueStartUps::GetKeyZELJov_ExtrusionExtrude_AutomaticFixedPoint;
    bool isAutomatic = false;
    ZELJovAttributes(extrusion).Get(kIsAutomatic, isAutomatic);
    // Copied after the fixed point has been set, so the old extrusion has the last word on whether
    // it is automatic.
    ZELJovAttributes(smaller).Set(kIsAutomatic, isAutomatic);
  }

  const auto isBeside = [&](const ZELCell& tear) {
    ZELMathBox place;
    tear.GetBoundingBox(place);
    // A tear face that just touches a leg still counts: boxes that end and begin at 10 overlap
    // once one is enlarged. Boxes are a rough test, and a face may be handed to more than one
    // extrusion.
    place.Inflate(ZELGetDefaultTolerance().GetLength());
    return std::ranges::any_of(group, [&](const Leg* leg) {
      ZELMathBox skin;
      leg->face->GetBoundingBox(skin);
      return skin.IsMeeting(place);
    });
  };
  const ZELISpecObject_var part = ZELMfResult::InputOf(smaller, ZELMfView::Folded);
  ZELListPtrZELCell tears;
  extrude->GetTearFaceCells(tears);
  // Faces that lead to no pick in the new extrusion's input are left out without an error.
  for (ZELCell* const tear : tears)
    if (const ZELIFeaturize_var picked = isBeside(*tear) ? ZELBRepDecode(tear, part) : nullptr)
      if (const HRESULT status = smaller->AddTearFace(picked->Featurize(MfPermanentBody)); FAILED(status)) return status;
  return S_OK;
}

HRESULT ZELJovExtrusionExploder::CreateBend(const Leg& first, const Leg& second)
{
  const Leg* const arc = FindArc(first, second);
  ZELISpecObject_var made;
  if (const HRESULT status = factory->CreateCylindricalBend(wholePart, made); FAILED(status)) return status;
  // Logged before anything else is done with it, so that the log knows the bend when a later step
  // fails.
  log.Add(made);
  explodedFeatures.Append(made);
  const ZELIJovBend_var bend = made;
  for (const auto& [leg, position] : {std::pair(&first, 1), {&second, 2}})
    if (const HRESULT status = SetSupport(bend, *leg, position); FAILED(status)) return status;
  if (arc) {
    ZELISpecObject_var surface, radius;
    bend->GetSurface(surface);
    const ZELIJovCylindricalBendSurf_var cylinder = surface;
    cylinder->GetRadiusParm(radius);
    Release(radius);
    // The skin lies in the middle of the sheet, so the inner radius is smaller by half the
    // thickness: 5 in the skin and a thickness of 2 give 4.
    const double inner = ZELSmRevolFace(arc->face).GetMinusRadius() - thickness / 2;
    if (const HRESULT status = cylinder->SetRadiusValue(inner); FAILED(status)) return status;
  }
  ZELListValZELISpecObject_var ends;
  bend->GetExtremities(ends);
  SetEnds(ends);
  // Needs both supports in place, so it follows them.
  if (const HRESULT status = bend->ComputeOrientations(); FAILED(status)) return status;
  if (const HRESULT status = SetFlatLength(made, first, second, arc); FAILED(status)) return status;
  return Insert(made);
}

// Between legs that end at a plane or surface a bend reaches as far as they do.
void ZELJovExtrusionExploder::SetEnds(const ZELListValZELISpecObject_var& ends) const
{
  ZELISpecObject_var limits[2];
  for (const int side : {0, 1}) extrude->GetLimit(side, limits[side]);
  // One limit is enough to make the ends tangent; with none they keep the type that they were
  // created with.
  if (!limits[0] && !limits[1]) return;
  for (const ZELISpecObject_var& end : ends)
    if (const ZELISmBendExtremityManageParam_var type = end) type->SetType(ZELSmBendEnd::Tangent);
}

// A leg that is no single wall is a support by its face in the part.
HRESULT ZELJovExtrusionExploder::SetSupport(const ZELIJovBend_var& bend, const Leg& leg, int position) const
{
  // A wall of its own is named as a feature; other legs are found by a point on their face.
  if (leg.isWall && !leg.isOnEdge) return position == 1 ? bend->SetFirstSupport(leg.feature) : bend->SetSecondSupport(leg.feature);
  const ZELISpecObject_var result = ZELMfResult::InputOf(bend, ZELMfView::Folded);
  const ZELBody_var part = ZELSmModelTools::GetBodyFromSpec(result);
  if (!part) return E_FAIL;
  ZELMathPoint inside;
  ZELMathVector normal;
  leg.face->GetPoint(inside);
  ZELSHMBaseFace(leg.face).GetNormal(inside, normal);
  // The point moves from the skin to the surface of the part, by 1 for a thickness of 2, and
  // becomes a vertex that can be asked which face it lies on.
  const std::unique_ptr<ZELTopOperator> point(
    ZELCreateTopVertex(part->GetFactory(), {}, part->GetFactory()->CreateCartesianPoint(inside + normal * (thickness / 2))));
  point->Run();
  const ZELJovWorkingBody vertex(point->GetResult());
  ZELListPtrZELCell faces;
  vertex->GetDomain(1)->GetCell(1)->GetBoundedCells(part, faces);
  // A point on an edge, or outside the part, has no single face and cannot serve as support.
  if (faces.Size() != 1) return E_FAIL;
  const ZELIBRepAccess_var picked = ZELBRepDecode(faces[1], result);
  return position == 1 ? bend->SetFirstSupportBRep(picked) : bend->SetSecondSupportBRep(picked);
}

HRESULT ZELJovExtrusionExploder::SetFlatLength(const ZELISpecObject_var& bend, const Leg& first, const Leg& second, const Leg* arc) const
{
  // The general settings come first; local values of this corner then replace them.
  if (const HRESULT status = ZELJovCopyFlatLength(extrusion, bend); FAILED(status)) return status;
  ZELListPtrZELCell corners;
  // Local values belong to cells of the drawn profile: the edges of the arc, or the vertex that
  // the two legs share when the corner was sharp.
  if (arc) corners = arc->profileEdges;
  else
    for (ZELCell* const edge : first.profileEdges)
      for (ZELCell* const other : second.profileEdges) edge->GetCommonCells(other, 0, 0, corners);

  const ZELISmManageKFactor_var length = bend;
  const std::pair<int, HRESULT (ZELISmManageKFactor::*)(const double&)> kinds[] = {
    {1, &ZELISmManageKFactor::SetKFactor}, {2, &ZELISmManageKFactor::SetAllowance}, {3, &ZELISmManageKFactor::SetDeduction}};
  for (const auto& [kind, set] : kinds) {
    ZELListValZELISpecObject_var bends, values;
    extrude->GetLocalParameters(bends, values, kind);
    for (int position = 1; position <= bends.Size(); ++position) {
      const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(bends[position])->GetCells());
      // The list of cells is the caller's. Bends that touch none of these corners belong to other
      // features.
      if (std::ranges::none_of(*cells, [&](ZELCell* cell) { return corners.Locate(cell) != 0; })) continue;
      if (kind == ZELISmManageKFactor::ByKFactor || ZELIPwuParm_var(values[position])->HasBeenValuated())
        if (const HRESULT status = ((*length).*set)(ZELIParmAsStored_var(values[position])->GetStoredValue()); FAILED(status)) return status;

      // The part's bend table would count before this value.
      ZELISpecAttrKey_var table;
      if (const ZELISmManageDesignTable_var tables = bend; SUCCEEDED(tables->GetBendTableKey(table))) ZELISpecAttrAccess_var(bend)->Unset(table);
    }
  }
  return S_OK;
}
