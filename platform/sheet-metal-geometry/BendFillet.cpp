#include "sheet-metal-geometry/BendFillet.h"
#include "geometry/BendCylinder.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "sheet-metal-geometry/BendJoint.h"
#include "sheet-metal-geometry/SheetError.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal-geometry/SkinCut.h"
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

namespace {

TopoDS_Shape FindContact(const TopoDS_Shape& patch, const gp_Lin& line)
{
  TopoDS_Shape nearest;
  double least = ZELMathInfinite;
  for (TopExp_Explorer edge(patch, TopAbs_EDGE); edge.More(); edge.Next()) {
    const double distance = line.Distance(MiddleOf(TopoDS::Edge(edge.Current())));
    if (distance >= least) continue;
    nearest = edge.Current();
    least = distance;
  }
  return nearest;
}

// The skin of a bend, to which its walls are added one by one.
class BendSkin
{
public:
  BendSkin(const BendPatch& patch, const std::vector<BendJoint::Strip>& strips, HistoryRecorder& history) : recorder(history)
  {
    for (const BendJoint::Strip& strip : strips) faces.Append(patch.MakeFace(strip.low, strip.high));
    bend = CompoundOf(faces);
  }

  const TopoDS_Shape& GetBend() const { return bend; }
  TopTools_ListOfShape GetContacts(const gp_Lin&) const;

  // A wall becomes part of the skin, or only what cuts it.
  void AddFaces(SkinCut&);
  void AddWires(const SkinCut&);
  void AddParents(const SkinCut&);                         // one face of each wall for each strip
  TopoDS_Shape Join();

  struct CuttingEdge
  {
    TopoDS_Shape edge;
    int keepSide;
  };
  const std::vector<CuttingEdge>& GetCuttingEdges() const { return cuttingEdges; }

private:
  void AddCuttingEdge(const TopoDS_Shape& edge, const TopoDS_Edge& border);

  TopoDS_Shape bend;
  TopTools_ListOfShape faces, wires;
  std::vector<CuttingEdge> cuttingEdges;
  HistoryRecorder& recorder;
};

bool HasEdge(const TopoDS_Shape& shape, const TopoDS_Shape& edge)
{
  TopExp_Explorer border(shape, TopAbs_EDGE);
  while (border.More() && !border.Current().IsSame(edge)) border.Next();
  return border.More();
}

TopTools_ListOfShape BendSkin::GetContacts(const gp_Lin& line) const
{
  TopTools_ListOfShape contacts;
  for (TopExp_Explorer strip(bend, TopAbs_FACE); strip.More(); strip.Next()) contacts.Append(FindContact(strip.Current(), line));
  return contacts;
}

void BendSkin::AddParents(const SkinCut& cut)
{
  int number = 0;                                          // tells strips between the same walls apart
  for (TopExp_Explorer strip(bend, TopAbs_FACE); strip.More(); strip.Next(), ++number) {
    const auto touches = [&](const SkinCut::Border& border) { return HasEdge(strip.Current(), border.edge); };
    const auto contact = std::ranges::find_if(cut.GetBorders(), touches);
    if (contact != cut.GetBorders().end()) recorder.Add(contact->face, strip.Current(), ZELHVTJournalItem::Creation, number);
  }
}

void BendSkin::AddFaces(SkinCut& cut)
{
  recorder.Record(cut.GetAlgorithm());
  for (const TopoDS_Shape& face : cut.GetKept()) faces.Append(face);
}

void BendSkin::AddWires(const SkinCut& cut)
{
  for (const SkinCut::Border& border : cut.GetBorders()) {
    if (HasEdge(bend, border.edge)) AddCuttingEdge(border.edge, border.part);
    else {
      AddCuttingEdge(border.part, border.part);
      wires.Append(border.part);
      recorder.Add(border.face, border.part, ZELHVTJournalItem::Creation, wires.Extent());
    }
  }
}

// The border has what stays on its left; the edge may run the other way.
void BendSkin::AddCuttingEdge(const TopoDS_Shape& edge, const TopoDS_Edge& border)
{
  if (std::ranges::any_of(cuttingEdges, [&](const CuttingEdge& other) { return other.edge.IsSame(edge); })) return;
  const ZELMathPoint middle = MiddleOf(border);
  const TopoDS_Edge own = TopoDS::Edge(edge.Oriented(TopAbs_FORWARD));
  cuttingEdges.push_back({own, TangentAt(own, middle) * TangentAt(border, middle) > 0 ? 1 : -1});
}

TopoDS_Shape BendSkin::Join()
{
  TopoDS_Compound joined = CompoundOf(faces);
  if (faces.Extent() > 1) {
    BRepAlgoAPI_BuilderAlgo join;
    RunBoolean(join, faces, 0);                            // the borders coincide
    recorder.Record(join);
    joined = PiecesOfAll(joined, join);
    for (CuttingEdge& cutting : cuttingEdges) cutting.edge = PiecesOf(cutting.edge, join).First();
  }
  for (const TopoDS_Shape& edge : wires) BRep_Builder().Add(joined, edge);
  return joined;
}

}

ZELSmFilletOperator::ZELSmFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const Support& first, const Support& second,
                                         double radius1, double radius2) :
  ZELSmInternalTopoOperator(factory, topData), supports{first, second}, radii{radius1, radius2} {}

HRESULT ZELSmFilletOperator::SetExtremities(const ZELListPtrZELSmExtremity& ends)
{
  if (ends.Size() != 2 || ends.Locate(nullptr)) return E_FAIL;
  extremities = ends;
  return S_OK;
}

int ZELSmFilletOperator::Run()
{
  try {
    return ZELSmInternalTopoOperator::Run();
  }
  catch (const ZELError_var& error) {
    SetError(error);
    return 0;
  }
}

BendJoint ZELSmFilletOperator::FindJoint() const
{
  if (!supports[0].skin || !supports[1].skin) ThrowSheetError("NoPlanarWall");
  return BendJoint::Find(supports[0].skin, supports[1].skin, radii[0], radii[1]);
}

template <class Question> HRESULT ZELSmFilletOperator::WithJoint(Question&& ask) const
{
  try {
    ask(FindJoint());
    return S_OK;
  }
  catch (const ZELError_var& error) {
    return ZELError::GetReturn(2, error);
  }
}

int ZELSmFilletOperator::RunOperator()
{
  const BendJoint joint = FindJoint();
  ZELSmMinExtremity minimal;
  const ZELListPtrZELSmExtremity ends = extremities.Size() ? extremities : ZELListPtrZELSmExtremity{&minimal, &minimal};
  const std::vector<BendJoint::Strip> strips = joint.GetStrips(*ends[2], *ends[1]);

  HistoryRecorder recorder(GetFactory(), GetJournal());
  for (const int wall : {0, 1}) recorder.Input(CompoundOf(joint.GetWall(wall).GetFaces()));
  BendSkin skin(joint.GetPatch(), strips, recorder);
  for (const int wall : {0, 1}) {
    TopTools_ListOfShape edges = skin.GetContacts(joint.GetPatch().GetContactLine(wall));
    for (TopTools_ListOfShape contour : {joint.DrawContour(wall, BendJoint::High, strips.back().high, ends[1]->GetRelief()),
                                         joint.DrawContour(wall, BendJoint::Low, strips.front().low, ends[2]->GetRelief())})
      edges.Append(contour);
    SkinCut cut(joint.GetWall(wall).GetFaces(), edges, skin.GetBend(), GetResolution());
    keptSupports[wall] = CompoundOf(cut.GetKept());
    skin.AddParents(cut);
    supports[wall].mode == ZELDynKeepsSupport ? skin.AddWires(cut) : skin.AddFaces(cut);
  }
  SetResult(skin.Join(), recorder);

  for (const BendSkin::CuttingEdge& cutting : skin.GetCuttingEdges()) {
    splittingEdges.Append(GetFactory()->GetCell(cutting.edge).Get());
    keepSides.Append(cutting.keepSide);
  }
  return 1;
}

HRESULT ZELSmFilletOperator::GetSplittingElements(ZELListPtrZELGeometry& edges, ZELRawCollint& sides) const
{
  edges.Append(splittingEdges);
  sides.Append(keepSides);
  return GetResult() ? S_OK : E_FAIL;
}

HRESULT ZELSmFilletOperator::GetResultSupports(ZELBody_var& first, ZELBody_var& second) const
{
  first = second = nullptr;
  if (!GetResult()) return E_FAIL;
  first = GetFactory()->CreateBody(keptSupports[0]);
  second = GetFactory()->CreateBody(keptSupports[1]);
  return S_OK;
}

HRESULT ZELSmFilletOperator::GetMinSupportIntersection(ZELMathPoint& start, ZELMathPoint& end) const
{
  return WithJoint([&](const BendJoint& joint) {
    const BendWall::Span common = joint.GetCommonHeights();
    const BendPatch corner(joint.GetWall(0).GetPlane(), joint.GetWall(1).GetPlane(), {0, 0}, {0, 1});
    start = corner.PointAt(0, common.low);
    end = corner.PointAt(0, common.high);
  });
}

HRESULT ZELSmFilletOperator::CheckOrientation() const
{
  return WithJoint([](const BendJoint& joint) {
    if (!joint.IsAtEndOfWalls()) ThrowSheetError("WrongSide");
  });
}

HRESULT ZELSmFilletOperator::GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2,
                                                  ZELMathVector& normal2) const
{
  return WithJoint([&](const BendJoint& joint) {
    const BendWall::Span common = joint.GetCommonHeights();
    const double middle = (common.low + common.high) / 2;
    point1 = joint.GetPatch().PointAt(0, middle);
    point2 = joint.GetPatch().PointAt(1, middle);
    normal1 = joint.GetWall(0).GetPlane().Axis().Direction();
    normal2 = joint.GetWall(1).GetPlane().Axis().Direction();
  });
}

bool ZELSmFilletOperator::IsValidSupportCell(ZELIn<ZELCell> face)
{
  const std::unique_ptr<ZELSHMBaseSurface> surface(ZELSHMBaseFace(ZELFace_var(face.Get())).GetSurface());
  return surface && surface->IsPlanar();
}

ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, double radius) :
  ZELSmCylindricalFilletOperator(factory, topData, nullptr, nullptr, radius) {}

ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                               ZELIn<ZELBody> second, double radius) :
  ZELSmCylindricalFilletOperator(factory, topData, first, second, ZELDynKeepsSupport, ZELDynKeepsSupport, radius) {}

ZELSmCylindricalFilletOperator::ZELSmCylindricalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                               ZELIn<ZELBody> second, ZELDynSegmentationMode firstMode,
                                                               ZELDynSegmentationMode secondMode, double radius) :
  ZELSmFilletOperator(factory, topData, {first, firstMode}, {second, secondMode}, radius, radius) {}

ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, double radius1, double radius2) :
  ZELSmConicalFilletOperator(factory, topData, nullptr, nullptr, radius1, radius2) {}

ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                       ZELIn<ZELBody> second, double radius1, double radius2) :
  ZELSmConicalFilletOperator(factory, topData, first, second, ZELDynKeepsSupport, ZELDynKeepsSupport, radius1, radius2) {}

ZELSmConicalFilletOperator::ZELSmConicalFilletOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> first,
                                                       ZELIn<ZELBody> second, ZELDynSegmentationMode firstMode,
                                                       ZELDynSegmentationMode secondMode, double radius1, double radius2) :
  ZELSmFilletOperator(factory, topData, {first, firstMode}, {second, secondMode}, radius1, radius2) {}
