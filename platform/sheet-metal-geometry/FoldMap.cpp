/*
 * Keeps the maps that lead from folded faces to flat ones, as BoundMaps attributes on the flat
 * faces. AddCell binds a map, ZELMapContainer finds, removes and passes on what is bound, and a
 * Sheet ties together the maps of one part by a number and a plane. A body is laid in a fixed
 * order: SetInput, Run, then GetImage. The container itself holds nothing, so a temporary one does
 * as well as another.
 */
#include "sheet-metal-geometry/FoldMap.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELTransfoManager.h"
#include "sheet-metal-geometry/BendMaps.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SweptMap.h"
#include <BRepAdaptor_Surface.hxx>
#include <BRepClass_FaceClassifier.hxx>
#include <BRep_Tool.hxx>
#include <GeomLib_IsPlanarSurface.hxx>
#include <Geom_TrimmedCurve.hxx>
#include <TopoDS.hxx>
#include <optional>

namespace {

// The sheet has no list of its maps; each map refers to its sheet instead. The identifier tells
// sheets apart within a thread.
class Sheet : public virtual ZELIMapGraph
{
public:
  // A number given from a stream pushes the counter up, so that later sheets do not repeat it:
  // after reading 7 while the newest was 3, the next new sheet gets 8.
  explicit Sheet(long number = ++newest) : identifier(number) { newest = std::max(newest, number); }

  HRESULT Add(ZELIn<ZELIMapTransformation> map) override
  {
    auto* const fold = dynamic_cast<FoldMap*>(map.Get());
    if (!fold) return E_FAIL;
    fold->SetGraph(ZELIMapGraph_var(this));
    return S_OK;
  }
  HRESULT Record(const ZELListValZELIMapTransformation_var& maps) override
  {
    HRESULT status = S_OK;
    // A foreign map does not stop the others from being added, but the caller hears of it.
    for (const ZELIMapTransformation_var& map : maps)
      if (FAILED(Add(map))) status = E_FAIL;
    return status;
  }
  HRESULT SetPlane(const ZELMathPlane& place) override { return plane = place, S_OK; }
  HRESULT GetPlane(ZELMathPlane& place) override { return place = plane, S_OK; }
  HRESULT GetObjects(ZELIn<ZELCell> flat, ZELListValZELIMapTransformation_var& maps) override
  {
    return ZELMapContainer().GetMapObjects(flat, maps);
  }

  static Sheet* Of(FoldMap& map)
  {
    ZELIMapGraph_var graph;
    map.GetGraph(graph);
    return dynamic_cast<Sheet*>(graph.Get());
  }

  const long identifier;

private:
  static inline thread_local long newest = 0;
  ZELMathPlane plane;
};

// Bound to a flat face, or to one that faces it.
ZELListValZELIMapTransformation_var FindBound(ZELCell* flat)
{
  ZELListValZELIMapTransformation_var maps;
  ZELMapContainer container;
  container.GetMapObjects(flat, maps);
  // A face's own maps come first; the linked faces are asked only when it has none.
  if (maps.Size()) return maps;
  ZELListPtrZELCell linked;
  ZELSmExtractTools::GetLinkedFaces(ZELFace_var(flat), linked);
  for (ZELCell* const other : linked) container.GetMapObjects(other, maps);
  return maps;
}

bool LiesIn(const ZELCell& flat, const ZELMathPoint& point)
{
  const TopoDS_Face& face = TopoDS::Face(flat.GetShape());
  const BRepAdaptor_Surface surface(face, false);
  const double resolution = flat.GetFactory()->GetResolution();
  // The distance has to be tested as well, because the classifier projects the point onto the
  // face: a point on the opposite skin would otherwise pass. A point on the border does not count
  // as inside.
  return surface.GetType() == GeomAbs_Plane && surface.Plane().Distance(point) < resolution &&
         BRepClass_FaceClassifier(face, point, resolution).State() == TopAbs_IN;
}

// Takes a point inside the folded face through the map and tells whether it lands in one of the
// flat faces. This tells apart the maps of a flat face that was merged from several walls.
bool LeadsInto(const ZELListPtrZELCell& flat, const ZELIMapTransformation_var& map, const ZELCell& folded)
{
  ZELMathPoint inside, image;
  folded.GetPoint(inside);
  if (const ZELISHMMapCylindric_var bend = map) {
    if (FAILED(bend->GetImage(inside, image))) return false;
  }
  else {
    ZELMathTransformation motion;
    if (FAILED(ZELIMapAnalytic_var(map)->GetTransformation(motion))) return false;
    image = motion * inside;
  }
  return std::ranges::any_of(flat, [&](const ZELCell* face) { return LiesIn(*face, image); });
}

}

ZELIMapTransformation_var FoldMap::Create(std::string_view kind)
{
  // BoundMaps writes the kind into its stream and reads it back through here, so a kind must keep
  // its name for stored bodies to stay readable.
  if (kind == ZELIMapRigid::ClassName()) return ZELMake<RigidMap>();
  if (kind == ZELIMapCylindric::ClassName()) return ZELMake<CylindricMap>();
  if (kind == ConicMap::kKind) return ZELMake<ConicMap>();
  if (kind == SweptMap::kKind) return ZELMake<SweptMap>();
  return nullptr;
}

HRESULT FoldMap::AddCell(ZELIn<ZELCell> flat, int)
{
  if (!flat) return E_FAIL;
  auto* attribute = static_cast<BoundMaps*>(flat->GetAttribute(BoundMaps::Id));
  if (!attribute) flat->PutAttribute(attribute = new BoundMaps);               // the cell takes it over
  const ZELIMapTransformation_var map(this);
  // Binding the same map twice leaves one entry.
  if (!attribute->maps.Locate(map)) attribute->maps.Append(map);
  return S_OK;
}

HRESULT FoldMap::GetGraph(ZELIMapGraph_var& sheet)
{
  sheet = graph;
  return sheet ? S_OK : E_FAIL;
}

long FoldMap::GetIdentifier()
{
  const Sheet* const sheet = Sheet::Of(*this);
  // 0 means no sheet, and UnStream relies on that; the counter gives its first sheet 1.
  return sheet ? sheet->identifier : 0;
}

HRESULT FoldMap::GetMappedCells(ZELIn<ZELBody> body, ZELListPtrZELCell& cells, int)
{
  if (!body) return E_FAIL;
  for (ZELCell* const face : CellsOf(body, 2)) {
    const auto* const attribute = static_cast<BoundMaps*>(face->GetAttribute(BoundMaps::Id));
    if (attribute && attribute->maps.Locate(ZELIMapTransformation_var(this))) cells.Append(face);
  }
  return S_OK;
}

HRESULT FoldMap::SetInput(ZELIn<ZELBody> folded, int)
{
  input = ZELBody_var(folded.Get());
  // An image of an earlier body must not be handed out for this one.
  image = nullptr;
  return input ? S_OK : E_FAIL;
}

HRESULT FoldMap::Run(const ZELTopData& topData, int, int, void*)
{
  if (!input) return E_FAIL;
  image = Lay(*input, topData.GetJournal());
  return image ? S_OK : E_FAIL;
}

// The map outlives the bodies: it must not keep them.
ZELBody_var FoldMap::GetImage(ZELIn<ZELBody> folded, int, int)
{
  // Another body than the one from SetInput gets nothing and leaves the result waiting. The right
  // one gets it once: both references are dropped, so a second call returns null and a new run
  // needs SetInput again.
  if (!folded || ZELBody_var(folded.Get()) != input) return nullptr;
  input = nullptr;
  return std::exchange(image, nullptr);
}

ZELBody_var RigidMap::Lay(ZELBody& folded, ZELHVTJournalList* journal) const
{
  ZELTransfoManager move(GetEntry(), folded.GetFactory(), ZELTransfoManager::MovesBodies);
  // The image and the report can be read only after Run, and the body has to be added before it.
  move.Add(folded);
  move.Run();
  move.WriteReport(folded, journal);
  return ZELBody_var(move.ReadImage(folded));
}

TopoDS_Face RigidMap::Lay(const TopoDS_Face& face, Unrolling& unrolling) const
{
  const gp_Trsf motion = GetEntry();
  const gp_Pln found = GeomLib_IsPlanarSurface(BRep_Tool::Surface(face)).Plan();         // it may look to either side
  // The plane takes its normal from the face oriented forward instead of from the plane that was
  // found, so that the flat face looks to the same side as the folded one.
  const gp_Ax3 plane(found.Location(), ZELMathDirection(NormalAt(TopoDS::Face(face.Oriented(TopAbs_FORWARD)), found.Location())),
                     found.XAxis().Direction());
  return unrolling.Lay(face, new Geom_Plane(plane.Transformed(motion)), [&](const TopoDS_Edge& border) {
    double first = 0, last = 0;
    const Handle(Geom_Curve) curve = BRep_Tool::Curve(border, first, last), piece = new Geom_TrimmedCurve(curve, first, last);
    // Transformed makes a new curve, so the edge of the folded body keeps its own.
    return Handle(Geom_Curve)::DownCast(piece->Transformed(motion));
  });
}

ZELHVTAttrId BoundMaps::Id;
// Runs while the library is loaded. Id has to be defined above, since statics of one file are
// initialised in their order.
static const HRESULT registered = BoundMaps::Id.SecureInit("ZELMapObjectId", "ZELMAPOBJECTID", ZELHVTStreamAttribute::_UAID, 1,
                                                           +[]() -> ZELHVTAttribute* { return new BoundMaps; });

std::unique_ptr<ZELHVTAttribute> BoundMaps::Copy(ZELIn<ZELGeoFactory>) const
{
  auto copy = std::make_unique<BoundMaps>();
  copy->maps = maps;                                       // done maps never change
  return copy;
}

void BoundMaps::Stream(ZELMathStream& stream) const
{
  // UnStream reads in exactly this order: the count, then for each map its kind, its own data, the
  // identifier, and the origin and two directions of the plane. A change here needs the same
  // change there.
  ZELHVTStreamAttribute::Stream(stream);
  stream.WriteLong(maps.Size());
  for (const ZELIMapTransformation_var& map : maps) {
    auto* const fold = dynamic_cast<FoldMap*>(map.Get());
    stream.WriteString(fold->GetKind());
    fold->Stream(stream);
    stream.WriteLong(map->GetIdentifier());
    ZELIMapGraph_var sheet;
    ZELMathPlane plane;
    // Without a sheet the default plane is written all the same, so that each record has the same
    // layout.
    if (SUCCEEDED(map->GetGraph(sheet))) sheet->GetPlane(plane);
    ZELMathVector first, second;
    plane.GetDirections(first, second);
    stream.WritePoint(plane.GetOrigin());
    stream.WriteVector(first);
    stream.WriteVector(second);
  }
}

void BoundMaps::UnStream(ZELMathStream& stream)
{
  ZELHVTStreamAttribute::UnStream(stream);
  long count = 0;
  stream.ReadLong(count);
  // A failed stream ends the loop, as the count may then be meaningless. A count of zero or less
  // gives no maps.
  for (; count > 0 && !stream.HasFailed(); --count) {
    ZELUnicodeString kind;
    stream.ReadString(kind);
    const ZELIMapTransformation_var map = FoldMap::Create(kind);
    // The length of an unknown map's data is not known, so it cannot be skipped and the rest
    // cannot be read.
    if (!map) return stream.SetFailed();
    dynamic_cast<FoldMap*>(map.Get())->UnStream(stream);
    long identifier = 0;
    ZELMathPoint origin;
    ZELMathVector first(1, 0, 0), second(0, 1, 0);
    stream.ReadLong(identifier);
    stream.ReadPoint(origin);
    stream.ReadVector(first);
    stream.ReadVector(second);
    if (identifier) {
      // Each map read gets a sheet object of its own, even when several were on one sheet before.
      // Only the identifier still shows that they belong together, so compare that and not the
      // objects; a plane set on one does not reach the others.
      const ZELIMapGraph_var sheet = ZELMake<Sheet>(identifier);
      sheet->SetPlane({origin, first, second});
      sheet->Add(map);
    }
    maps.Append(map);
  }
}

HRESULT ZELMapContainer::CreateMap(const char* kind, ZELIMapTransformation_var& map)
{
  map = FoldMap::Create(kind);
  return map ? S_OK : E_FAIL;
}

HRESULT ZELMapContainer::GetMapObjects(ZELIn<ZELCell> flat, ZELListValZELIMapTransformation_var& maps)
{
  if (!flat) return E_FAIL;
  // Maps are added to what the list already has. A face without any is no failure.
  if (const auto* const attribute = static_cast<BoundMaps*>(flat->GetAttribute(BoundMaps::Id))) maps.Append(attribute->maps);
  return S_OK;
}

HRESULT ZELMapContainer::GetGraph(ZELIMapGraph_var& sheet)
{
  // This is always a new sheet; the one that a map belongs to comes from the map's own GetGraph.
  sheet = ZELMake<Sheet>();
  return S_OK;
}

ZELMapContainer::Laid ZELMapContainer::FindLaid(ZELIn<ZELCell> folded, const ZELListPtrZELCell& flat)
{
  std::vector<Laid> all;
  for (ZELCell* const face : flat)
    for (const ZELIMapTransformation_var& map : FindBound(face)) all.push_back({face, map});
  // A single candidate is taken without a test. Among several, the first that leads the folded
  // face into a flat one wins, and if none does, the first of all.
  if (all.size() < 2) return all.empty() ? Laid() : all.front();
  // The point may land in any of the flat faces, so the face returned is the one through which the
  // map was found, not necessarily the one that was hit.
  const auto found = std::ranges::find_if(all, [&](const Laid& laid) { return LeadsInto(flat, laid.map, *folded); });
  return found == all.end() ? all.front() : *found;
}

ZELIMapRigid_var ZELMapContainer::GetRigidMap(ZELIn<ZELCell> flat)
{
  const ZELListValZELIMapTransformation_var maps = FindBound(flat.Get());
  // Only the first map is looked at; when it is not rigid, the result is null.
  return maps.Size() ? maps[1] : nullptr;
}

bool ZELMapContainer::NeedCut(ZELIn<ZELCell> wall, ZELIn<ZELCell> other, const ZELMathPoint& place, double thickness)
{
  const auto foldBack = [&](ZELCell* face) -> std::optional<ZELMathPoint> {
    const ZELIMapRigid_var rigid = GetRigidMap(face);
    ZELMathTransformation motion;
    if (!rigid || FAILED(rigid->GetTransformation(motion))) return std::nullopt;
    // The motion leads from folded to flat, so its inverse takes the flat place back.
    return motion.Inverse() * place;
  };
  const std::optional<ZELMathPoint> first = foldBack(wall), second = foldBack(other);
  // A cut is needed when the two walls carry the same flat place to different folded ones. With a
  // thickness of 2, points 0.3 apart need it and points 0.1 apart do not. If either wall has no
  // rigid map, the answer is no.
  return first && second && first->DistanceTo(*second) > thickness / 10;
}

void ZELMapContainer::Unbind(ZELIn<ZELCell> flat)
{
  flat->RemoveAttribute(BoundMaps::Id);
}

void ZELMapContainer::Follow(ZELIn<ZELHVTJournalList> journal)
{
  // The two skins of a thickened face are creations from it alone. A wall that was merged with its neighbour is reported as created
  // from both, and of the neighbour nothing else is left: the face has the maps of both.
  const auto isUsedUp = [&](ZELGeometry* parent) {
    ZELListPtrZELGeometry left;
    journal->FindLasts(parent, 0, left);
    return left.Size() == 0;
  };
  ZELListPtrZELHVTJournalItem creations;
  journal->SearchReportsAbout(ZELHVTJournalItem::Creation, creations);
  for (const ZELHVTJournalItem* const item : creations) {
    const ZELListPtrZELGeometry& parents = item->GetFirstObjs();
    // A creation from several parents counts only if one of them has left nothing else; one
    // without parents is passed over.
    if (parents.Size() != 1 && std::ranges::none_of(parents, isUsedUp)) continue;
    for (ZELGeometry* const image : item->GetLastObjs()) {
      // A face that already has maps keeps just those.
      if (image->GetAttribute(BoundMaps::Id)) continue;
      auto all = std::make_unique<BoundMaps>();
      for (const ZELGeometry* const parent : parents)
        if (const auto* const bound = static_cast<BoundMaps*>(parent->GetAttribute(BoundMaps::Id))) all->maps.Append(bound->maps);
      // Walls A with map 1 and B with maps 1 and 2 give the merged face 1 and 2.
      all->maps.RemoveDuplicates();
      // The face takes over the attribute; an empty one is dropped here, so that no face carries a
      // list without maps.
      if (all->maps.Size()) image->PutAttribute(all.release());
    }
  }
  // This comes last because the loop above skips images that already have the attribute, and would
  // miss the second parent's maps if one had been passed on before.
  ZELHVTAttribute::Follow(BoundMaps::Id, journal);
}

ZELMapContainer* ZELCreateMapContainer(ZELIn<ZELGeoFactory>, ZELIn<ZELSoftwareConfiguration>)
{
  return new ZELMapContainer;
}
