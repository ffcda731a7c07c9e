/*
 * Fuses each new sheet with those plates of a part to which it is joined along its skins.
 * RunOperator hands the sheets one by one to JoinSheet, where a Joint tries each plate: Touch
 * makes a local boolean and sorts the edges between the two, and TakeUp makes an accepted trial
 * the border that the next plate meets. Finish then records the joins and makes the solids. The
 * plates, the faces of new sheets, the seams and the journal carry over from one sheet to the
 * next, so the order of the sheets matters.
 */
#include "sheet-metal-geometry/SheetJoint.h"
#include "geometry/Boxes.h"
#include "geometry/DomainIndex.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "runtime/ZELMsgCatalog.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/StackedSheets.h"
#include "sheet-metal-geometry/TurnSkins.h"
#include <BRepBuilderAPI_Copy.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <BRepGProp.hxx>
#include <GProp_GProps.hxx>
#include <TopExp.hxx>
#include <TopTools_DataMapOfShapeShape.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <TopoDS.hxx>
#include <optional>

// Of a long face; of others it is less.
static double WidthOf(const TopoDS_Face& face)
{
  // Twice the area over the perimeter tends to the width as a face gets longer: 100 by 2 gives 400
  // / 204, about 1.96, while a square of side 10 gives only 5.
  GProp_GProps border;
  BRepGProp::LinearProperties(face, border);
  return 2 * AreaOf(face) / border.Mass();
}

static bool IsBetweenSkins(const ZELSmBooleanOperator::Seam& seam)
{
  return SheetSkins::GetKind(seam.face) != ZELSmSideFace && SheetSkins::GetKind(seam.faceOfPlate) != ZELSmSideFace;
}

// A new sheet on its way through the part: it takes up one plate after the other.
class ZELSmBooleanOperator::Joint
{
public:
  // The outcome of one trial. It can be dropped without harm to the joint, which goes over to the
  // new border only in TakeUp. A default contact has no `join` and no seams; JoinSheet passes over
  // it for lack of seams and so never reaches the null pointer.
  struct Contact
  {
    std::unique_ptr<LocalBoolean> join = {};
    std::vector<Seam> seams = {};
    TopTools_DataMapOfShapeShape facesOfSheet = {};
    bool isTorn = false;
    std::optional<ZELMathPoint> commonEdge = {};           // a place on it, when the solids only touch there
    std::optional<ZELMathPoint> commonSkin = {};           // where one lies on the other

    bool HasOppositeSkins() const
    {
      const auto runsThrough = [](const Seam& seam) { return seam.isSmooth && IsBetweenSkins(seam); };
      // The first smooth seam between two skins decides for the whole plate. Sharp seams say
      // nothing about which skin continues which.
      const auto seam = std::ranges::find_if(seams, runsThrough);
      return seam != seams.end() && SheetSkins::GetKind(seam->face) != SheetSkins::GetKind(seam->faceOfPlate);
    }
  };

  Joint(const ZELDomain_var& newSheet, double tolerance) :
    factory(newSheet->GetFactory()), border(LocalBorder::Of(newSheet->GetShape())), place(LooseBox(newSheet->GetShape())),
    resolution(tolerance)
  {
    // The margin lets plates that lie within the tolerance, but do not quite reach the sheet,
    // still be tried.
    place.Inflate(2 * resolution);
    // Each face starts as its own original. Later only the keys are replaced by pieces, so a
    // lookup still gives the face of the sheet as it came in.
    for (const TopoDS_Shape& face : border.near) facesOfSheet.Bind(face, face);
  }

  const ZELMathBox& GetPlace() const { return place; }
  bool IsJoined() const { return !joins.empty(); }

  // Faces of other new sheets do not count as the plate's.
  Contact Touch(const ZELDomain_var& plate, const ZELListPtrZELCell& tearFaces, const TopTools_MapOfShape& ofOtherSheets);
  double GetDepth(const LocalBoolean::BorderPiece&, const ZELDomain_var& plate) const;     // of a collision
  void TakeUp(Contact&&);
  void FollowNewFaces(TopTools_MapOfShape& ofNewSheets) const;                 // adds those of this sheet

  TopoDS_Shape Finish(HistoryRecorder& recorder) const
  {
    // The joins are recorded in the order in which they were made, since each one worked on the
    // result of the one before.
    for (const std::unique_ptr<LocalBoolean>& join : joins) recorder.Record(*join);
    return border.MakeSolids();
  }

private:
  void FindSeams(Contact&, const TopTools_ListOfShape& facesOfPlate, const ZELListPtrZELCell& tearFaces,
                 const TopTools_MapOfShape& ofOtherSheets) const;

  ZELGeoFactory_var factory;
  LocalBorder border;
  ZELMathBox place;
  double resolution;
  TopTools_DataMapOfShapeShape facesOfSheet;               // what became of them, with the original
  std::vector<std::unique_ptr<LocalBoolean>> joins;
};

// Makes a trial join with one plate. Besides widening the border it changes nothing in the joint,
// so that it may be called again for the same plate or without a TakeUp afterwards.
ZELSmBooleanOperator::Joint::Contact ZELSmBooleanOperator::Joint::Touch(const ZELDomain_var& plate, const ZELListPtrZELCell& tearFaces,
                                                                        const TopTools_MapOfShape& ofOtherSheets)
{
  // Plates that were taken up may touch this one further away.
  ZELMathBox contacts = place;
  // The region of contact grows by the places where far faces of the border meet faces of this
  // plate. Without this the boolean would miss contacts outside the sheet's own box.
  for (const TopoDS_Shape& face : border.far.GetAll()) {
    const ZELMathBox box = LooseBox(face);
    for (const ZELCell* const other : plate->GetIndex().GetNear(box, 2)) contacts.Add(box.GetCommon(other->GetLooseBox()));
  }
  // The border must be widened before the boolean is made, so that both sides are cut to the same
  // region.
  border.Widen(contacts);
  const LocalBorder ofPlate = LocalBorder::Of(*plate, contacts);
  if (ofPlate.near.IsEmpty()) return {};

  Contact contact{std::make_unique<LocalBoolean>(LocalBoolean::Join, std::vector{ofPlate}, border, resolution)};
  // The faces known so far are carried through this join. If F was split into F1 and F2 by an
  // earlier plate and F1 is split again here, its pieces are still bound to F.
  for (TopTools_DataMapOfShapeShape::Iterator face(facesOfSheet); face.More(); face.Next())
    for (const TopoDS_Shape& piece : PiecesOf(face.Key(), *contact.join)) contact.facesOfSheet.Bind(piece, face.Value());
  FindSeams(contact, ofPlate.near, tearFaces, ofOtherSheets);
  return contact;
}

// Finds the edges in the joined border where a face of the sheet meets one of the plate, and sorts
// them into tears, seams and mere touching. Seams name the original faces, because skin kinds are
// known for those and not for the pieces.
void ZELSmBooleanOperator::Joint::FindSeams(Contact& contact, const TopTools_ListOfShape& ofPlate, const ZELListPtrZELCell& tearFaces,
                                            const TopTools_MapOfShape& ofOtherSheets) const
{
  TopTools_DataMapOfShapeShape facesOfPlate;
  TopTools_IndexedMapOfShape torn;
  for (const TopoDS_Shape& face : ofPlate)
    for (const TopoDS_Shape& piece : PiecesOf(face, *contact.join)) {
      facesOfPlate.Bind(piece, face);
      // The edges of all pieces of a tear face are gathered first, as the loop over the edges
      // below has to know them.
      if (tearFaces.Locate(factory->GetCell(face).Get())) TopExp::MapShapes(piece, TopAbs_EDGE, torn);
    }

  const auto kindOf = [this](const TopoDS_Shape& face) { return SheetSkins::GetKind(factory->GetCell(face)); };
  const auto isOfSheet = [&](const TopoDS_Shape& face) { return contact.facesOfSheet.IsBound(face); };
  const auto isOfPlate = [&](const TopoDS_Shape& face) {
    const TopoDS_Shape* const plate = facesOfPlate.Seek(face);
    // A face that is a piece of both counts as the sheet's. Faces that an earlier new sheet
    // brought into the plate are left out, so that new sheets do not make seams with each other.
    return plate && !isOfSheet(face) && !ofOtherSheets.Contains(*plate);
  };
  TopTools_IndexedMapOfShape onSkins;
  for (const auto& [face, inside] : contact.join->GetContacts()) {
    if (!isOfSheet(face)) continue;
    // The kinds are used as truth values here, so a side face has to have the kind zero. A contact
    // face must also be a piece of both solids, as the lookups do not allow for an unbound one.
    const bool isSkin = kindOf(contact.facesOfSheet(face)), isSkinOfPlate = kindOf(facesOfPlate(face));
    if (isSkin && isSkinOfPlate) contact.commonSkin = inside;
    // A narrow face on a skin is a joint in its own right, as in a T. Its border edges are marked,
    // since their seams need not lie between two skins.
    if (isSkin != isSkinOfPlate) TopExp::MapShapes(face, TopAbs_EDGE, onSkins);
  }
  TopTools_IndexedDataMapOfShapeListOfShape facesAt;
  TopExp::MapShapesAndAncestors(CompoundOf(contact.join->GetResult().near), TopAbs_EDGE, TopAbs_FACE, facesAt);
  for (int index = 1; index <= facesAt.Extent(); ++index) {
    const TopoDS_Edge& edge = TopoDS::Edge(facesAt.FindKey(index));
    const TopTools_ListOfShape& faces = facesAt(index);
    // An edge inside a closed border has two faces. Where two solids share no more than an edge
    // there are four, two of each, and no seam can be made.
    if (faces.Extent() != 2) {                             // solids that touch in an edge stay apart
      if (std::any_of(faces.begin(), faces.end(), isOfSheet) && std::any_of(faces.begin(), faces.end(), isOfPlate))
        contact.commonEdge = MiddleOf(edge);
      continue;
    }
    const TopoDS_Shape &first = faces.First(), &last = faces.Last();
    // The order of the two faces in the list is arbitrary, so both ways round are tried; at most
    // one of them has the sheet first and the plate second.
    for (const auto& [one, other] : {std::pair(first, last), {last, first}}) {
      if (!isOfSheet(one) || !isOfPlate(other)) continue;
      if (torn.Contains(edge)) {
        contact.isTorn = true;
        continue;
      }
      const ZELMathPoint middle = MiddleOf(edge);
      // The limit is a cosine and allows about 8 degrees between the normals: at 5 degrees it is
      // 0.996 and the seam is smooth, at 10 degrees 0.985 and it is sharp.
      const bool isSmooth = NormalAt(TopoDS::Face(one), middle) * NormalAt(TopoDS::Face(other), middle) > 0.99;
      contact.seams.push_back({factory->GetCell(edge), factory->GetCell(contact.facesOfSheet(one)), factory->GetCell(facesOfPlate(other)), isSmooth,
                               onSkins.Contains(edge)});
    }
  }
}

// The piece lies on the border of the one, inside the other.
double ZELSmBooleanOperator::Joint::GetDepth(const LocalBoolean::BorderPiece& piece, const ZELDomain_var& plate) const
{
  const TopoDS_Vertex place = BRepBuilderAPI_MakeVertex(piece.inside);
  const auto getDistance = [&](const TopTools_ListOfShape& faces) { return BRepExtrema_DistShapeShape(place, CompoundOf(faces)).Value(); };
  // One of the distances is about zero, because the piece lies on that border; the larger one is
  // how deep it is in the other solid. With 0 to the sheet and 0.3 to the plate the depth is 0.3.
  return std::max(getDistance(border.near), getDistance(LocalBorder::Of(*plate, border.place).near));
}

void ZELSmBooleanOperator::Joint::FollowNewFaces(TopTools_MapOfShape& ofNewSheets) const
{
  // Faces of earlier new sheets lie in the plates that were taken up, so they are followed through
  // every join in turn. Each round replaces the whole set, as the next join knows only the pieces
  // of the one before.
  for (const std::unique_ptr<LocalBoolean>& join : joins) {
    TopTools_MapOfShape followed;
    for (TopTools_MapIteratorOfMapOfShape face(ofNewSheets); face.More(); face.Next())
      for (const TopoDS_Shape& piece : PiecesOf(face.Value(), *join)) followed.Add(piece);
    ofNewSheets = followed;
  }
  // These keys are already the pieces after the last join, so they are added last and not followed
  // again.
  for (TopTools_DataMapOfShapeShape::Iterator face(facesOfSheet); face.More(); face.Next()) ofNewSheets.Add(face.Key());
}

void ZELSmBooleanOperator::Joint::TakeUp(Contact&& contact)
{
  // The result is read before the join is moved away. The join itself is kept, because
  // FollowNewFaces and Finish still ask it for its history.
  border = contact.join->GetResult();
  facesOfSheet = contact.facesOfSheet;
  joins.push_back(std::move(contact.join));
}

ZELSmBooleanOperator::ZELSmBooleanOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> sheets,
                                           ZELIn<ZELBody> added) :
  ZELTopOperator(factory, topData), part(sheets.Get()), newSheets(added.Get()) {}

void ZELSmBooleanOperator::SetCoveredFaces(const ZELListPtrZELCell& covered, const ZELListPtrZELCell& tear)
{
  coveredFaces = covered;
  tearFaces = tear;
}

int ZELSmBooleanOperator::RunOperator()
{
  std::vector<ZELDomain_var> plates, others;
  for (int position = 1; part && position <= part->GetNumberOfDomains(); ++position) plates.push_back(part->GetDomain(position));
  // JoinSheet rewrites `plates`, so a later sheet meets the solids made by earlier ones. Sheets in
  // `others` are not offered to later sheets.
  for (int position = 1; position <= newSheets->GetNumberOfDomains(); ++position) JoinSheet(newSheets->GetDomain(position), plates, others);

  if (tearFaces.Size() && !isTorn) warnings.Append(ZELError("TearWithoutContact", "ZELSheetGeometryError").GetNLSMessage());
  const ZELBody_var whole = GetFactory()->CreateBody();
  for (const std::vector<ZELDomain_var>* const domains : {&plates, &others})
    for (const ZELDomain_var& domain : *domains) whole->AddDomain(domain);
  SetResult(whole);
  // Touching edges stand in only when no sheet at all was joined along a seam; the two kinds are
  // not mixed.
  if (seams.empty()) seams = touches;
  return 0;
}

ZELBody_var ZELSmBooleanOperator::GetIntersection() const
{
  if (seams.empty()) return {};
  std::vector<TopoDS_Shape> edges;
  for (const Seam& seam : seams) edges.push_back(seam.edge->GetShape());
  return GetFactory()->CreateBody(BRepBuilderAPI_Copy(CompoundOf(edges)).Shape());
}

// The plates that it takes up become one, which comes last: results are compared with earlier ones from the beginning on.
void ZELSmBooleanOperator::JoinSheet(const ZELDomain_var& sheet, std::vector<ZELDomain_var>& plates, std::vector<ZELDomain_var>& others)
{
  // Joins one sheet in two phases: the loop tries the plates and takes up those with a joint, then
  // the history is written and the lists are renewed. Without a joint `plates` stays as it was.
  Joint joint(sheet, GetResolution());
  const auto isCovered = [](const ZELDomain_var& plate, const ZELListPtrZELCell& faces) {
    return faces.Size() == 0 || std::ranges::any_of(faces, [&](ZELCell* face) { return plate->IsCellIn(face); });
  };
  // Where only narrow faces meet, as at the end of a bend, the sheets touch.
  const auto isOfJoint = [](const Seam& seam) { return IsBetweenSkins(seam) || seam.isOnSkin; };
  const auto isOnFirstSkin = [&](const Seam& seam) { return isOfJoint(seam) && SheetSkins::GetKind(seam.face) == ZELSmFirstSkin; };
  std::vector<ZELDomain_var> joined, left;
  std::vector<Seam> newSeams;
  std::optional<ZELMathPoint> commonEdge, commonSkin, collision;
  for (const ZELDomain_var& plate : plates) {
    // The boxes are compared first to spare a boolean for distant plates. A plate that fails
    // either test gets an empty contact and moves on to `left` unchanged.
    const bool isNear = plate->GetIndex().GetBox().IsMeeting(joint.GetPlace()) && isCovered(plate, coveredFaces);
    Joint::Contact contact = isNear ? joint.Touch(plate, tearFaces, facesOfNewSheets) : Joint::Contact();
    isTorn |= contact.isTorn;
    if (std::ranges::none_of(contact.seams, isOfJoint)) {
      touches.insert(touches.end(), contact.seams.begin(), contact.seams.end());
      // At a tear the shared edge is intended, so it gives no warning.
      if (contact.commonEdge && !contact.isTorn) commonEdge = contact.commonEdge;
      left.push_back(plate);
      continue;
    }
    joined.push_back(plate);
    if (contact.HasOppositeSkins()) {
      // Until something is joined the sheet can adapt by exchanging its own skins. Afterwards its
      // skins are tied to the plates already taken up, and the next plate has to be turned
      // instead.
      if (!joint.IsJoined()) {
        for (ZELCell* const face : CellsOf(sheet, 2)) SheetSkins::Exchange(face);
      }
      else joined.back() = TurnOver(plate);
      // The trial is repeated, since the old contact may refer to faces of the plate before it was
      // turned.
      contact = joint.Touch(joined.back(), tearFaces, facesOfNewSheets);
    }
    // When skin 1 of the sheet goes on into the plate, only its edges are taken, which gives one
    // line along the joint instead of one for each skin.
    const bool goesOn = std::ranges::any_of(contact.seams, isOnFirstSkin);     // else the plate ends on skin 2
    for (const Seam& seam : contact.seams)
      if (goesOn ? isOnFirstSkin(seam) : isOfJoint(seam)) newSeams.push_back(seam);
    for (const LocalBoolean::BorderPiece& border : contact.join->GetCommonBorders()) overlap = std::max(overlap, WidthOf(border.face));
    if (contact.commonSkin) commonSkin = contact.commonSkin;
    // Depths are measured before TakeUp, while `border` is still the sheet without this plate.
    // Only the first place that is too deep is kept: with an allowed depth of 0.2, a piece 0.15
    // deep passes and one 0.3 deep is reported.
    for (const LocalBoolean::BorderPiece& piece : contact.join->GetCollisions())
      if (!collision && joint.GetDepth(piece, plate) > depthOfJoints + GetResolution()) collision = piece.inside;
    joint.TakeUp(std::move(contact));
  }
  const auto warn = [&](const char* message, const std::optional<ZELMathPoint>& place) {
    if (place) warnings.Append(ZELMsgCatalog::BuildMessage("ZELSheetGeometryError", message, InWords({place->x, place->y, place->z})));
  };
  warn("OwnCollision", FindOwnCollision(sheet->GetShape(), GetResolution()));
  warn("Collision", collision);
  warn("OnASkin", commonSkin);
  if (!joint.IsJoined()) {
    warn("OnlyAnEdge", commonEdge);
    others.push_back(sheet);
    return;
  }
  ZELHVTJournalList journal;
  joint.FollowNewFaces(facesOfNewSheets);
  HistoryRecorder recorder(GetFactory(), journal);
  // Inputs are the sheet and the plates as they were joined, so a turned plate enters as its copy;
  // TurnOver has already reported the step from the original to that copy.
  recorder.Input(sheet->GetShape());
  for (const ZELDomain_var& plate : joined) recorder.Input(plate->GetShape());
  const ZELBody_var solid = GetFactory()->CreateBody(joint.Finish(recorder));
  recorder.Finish(solid);
  // Skin kinds and fold maps pass to the new faces through the local journal, which holds just
  // this join.
  SheetSkins::Follow(journal);
  ZELMapContainer::Follow(journal);
  journal.Copy(GetJournal());
  // The caller's faces are replaced by their successors, or the next sheet would look for cells
  // that are no longer in the plates. The operator's journal is used because it also covers turned
  // plates.
  for (ZELListPtrZELCell* const faces : {&coveredFaces, &tearFaces}) {
    const ZELListPtrZELCell before = *faces;
    faces->RemoveAll();
    ZELMfJournalToolsBox::FindNewCells(GetJournal(), before, 2, *faces);
  }
  for (int position = 1; position <= solid->GetNumberOfDomains(); ++position) left.push_back(solid->GetDomain(position));
  // Only the body that held the domains is removed; they go on in `plates`.
  GetFactory()->Remove(solid);
  plates = left;
  seams.insert(seams.end(), newSeams.begin(), newSeams.end());
}

// Its cells belong to earlier results too.
ZELDomain_var ZELSmBooleanOperator::TurnOver(const ZELDomain_var& plate) const
{
  // Makes a copy of the plate with its two skins exchanged. The copy's faces get their attributes
  // through the journal of the duplication, and all faces of the plate are named for the exchange.
  ZELListPtrZELCell faces = CellsOf(plate, 2);
  const ZELBody_var alone = GetFactory()->CreateBody();
  alone->AddDomain(plate);
  ZELHVTJournalList journal;
  ZELSHMBaseHVTTopOperators copy(GetFactory(), GetTopData());
  copy.DuplicateBody(alone, {faces[1]}, journal);
  ZELSHMManageReportBodyAttribute attributes;
  attributes.SetJournal(journal);
  attributes.SetOuputBody(copy.GetResult());
  attributes.SetInverseSkinMode(true);
  attributes.SetInverseCells(faces);
  attributes.Run();
  // Without this report the history would break between the original plate and the copy that is
  // joined.
  journal.Copy(GetJournal());
  const ZELDomain_var turned = copy.GetResult()->GetDomain(1);
  GetFactory()->Remove(copy.GetResult());
  GetFactory()->Remove(alone);
  return turned;
}

ZELSmBooleanOperator* ZELCreateSmBooleanOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> part,
                                                 ZELIn<ZELBody> newSheets)
{
  // The part is not checked, as RunOperator takes a null one for a part without plates.
  return factory && newSheets ? new ZELSmBooleanOperator(factory, topData, part, newSheets) : nullptr;
}
