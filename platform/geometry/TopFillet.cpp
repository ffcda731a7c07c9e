/*
 * Rounds edges of a skin in up to two passes. Ribbons are flattened into pairs of edge and radius,
 * and each pair is first offered to PlanarBends. What that declines goes to the kernel's fillet,
 * which works on the shape the first pass left. Both passes report to one recorder, which is
 * handed over with the final shape.
 */
#include "geometry/TopFillet.h"
#include "geometry/KernelFailure.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarBends.h"
#include "geometry/ZELGeoFactory.h"
#include "runtime/ZELMsgCatalog.h"
#include <BRepFilletAPI_MakeFillet.hxx>
#include <TopExp.hxx>
#include <TopoDS.hxx>

namespace {

// The kernel's fillet for edges with curved faces. Its faces come from the faces beside the edge, as built bends do.
class KernelFillet
{
public:
  explicit KernelFillet(const TopoDS_Shape& skin) : fillet(skin)
  {
    // Taken from the skin as it is before rounding, because Build needs the faces beside each edge
    // there.
    TopExp::MapShapesAndAncestors(skin, TopAbs_EDGE, TopAbs_FACE, facesAtEdges);
  }

  void Add(const TopoDS_Edge& edge, double radius)
  {
    fillet.Add(radius, edge);
    edges.Append(edge);
    // Kept only for the error message: with radii 2 and 5 a failure names 5, whichever edge caused
    // it.
    largestRadius = std::max(largestRadius, radius);
  }

  void Build()
  {
    fillet.Build();
    if (!fillet.IsDone()) ThrowInputError("NoFillet", {InWords(largestRadius)});
    for (const TopoDS_Shape& edge : edges) {
      // FindFromKey raises an exception for an unknown key, so edges must belong to the skin given
      // to the constructor.
      for (const TopoDS_Shape& face : facesAtEdges.FindFromKey(edge)) {
        if (!bendsOfFaces.IsBound(face)) bendsOfFaces.Bind(face, {});
        for (const TopoDS_Shape& bend : fillet.Generated(edge)) bendsOfFaces.ChangeFind(face).Append(bend);
      }
    }
  }

  const TopoDS_Shape& Shape() { return fillet.Shape(); }
  const TopTools_ListOfShape& Modified(const TopoDS_Shape& cell) { return fillet.Modified(cell); }
  const TopTools_ListOfShape& Generated(const TopoDS_Shape& cell) const
  {
    // Keyed by face, so asking for a rounded edge gives the empty list. That list is a member
    // because a reference is returned.
    const TopTools_ListOfShape* bends = bendsOfFaces.Seek(cell);
    return bends ? *bends : none;
  }
  bool IsDeleted(const TopoDS_Shape& cell) { return fillet.IsDeleted(cell); }

private:
  BRepFilletAPI_MakeFillet fillet;
  TopTools_ListOfShape edges;
  double largestRadius = 0;
  TopTools_IndexedDataMapOfShapeListOfShape facesAtEdges;
  TopTools_DataMapOfShapeListOfShape bendsOfFaces;
  TopTools_ListOfShape none;
};

}

// Lists count from 1, so this takes the first radius; an empty list gives 0.
ZELDynEdgeFilletRibbon::ZELDynEdgeFilletRibbon(const ZELListPtrZELEdge& ribbonEdges, const ZELListPtrZELDynFilletRadius& radii, int,
                                               const ZELListPtrZELCell&, int) :
  edges(ribbonEdges), radius(radii.Size() > 0 ? radii[1]->GetRadius() : 0) {}

ZELDynFillet::ZELDynFillet(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body) :
  ZELTopOperator(factory, topData), skin(body.Get()) {}

void ZELDynFillet::Append(const ZELDynEdgeFilletRibbon* ribbon)
{
  // Ribbons add up over several calls. The edges are kept as plain pointers and must live until
  // the operator has run.
  for (ZELEdge* const edge : ribbon->GetEdges()) roundedEdges.push_back({edge, ribbon->GetRadius()});
}

int ZELDynFillet::RunOperator()
{
  const TopoDS_Shape shape = skin->GetShape();
  HistoryRecorder recorder(GetFactory(), GetJournal());
  recorder.Input(shape);

  PlanarBends bends(shape);
  std::vector<RoundedEdge> others;
  for (const RoundedEdge& rounded : roundedEdges) {
    if (!bends.Add(TopoDS::Edge(rounded.edge->GetShape()), rounded.radius)) others.push_back(rounded);
  }
  TopoDS_Shape rounded = shape;
  // True if PlanarBends took at least one edge: with three edges and one declined, 1 < 3.
  // Otherwise the shape stays as it was.
  if (others.size() < roundedEdges.size()) {
    bends.Build();
    recorder.Record(bends);
    rounded = bends.Shape();
  }
  if (!others.empty()) {
    KernelFillet fillet(rounded);
    for (const auto& [edge, radius] : others) {
      // The first pass may have cut or replaced the edge, so its pieces in the present shape are
      // rounded instead.
      for (const TopoDS_Shape& piece : PiecesOf(edge->GetShape(), bends)) fillet.Add(TopoDS::Edge(piece), radius);
    }
    fillet.Build();
    recorder.Record(fillet);
    rounded = fillet.Shape();
  }
  SetResult(rounded, recorder);
  return 0;
}

ZELDynFillet* ZELCreateDynFillet(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> skin)
{
  return factory && skin ? new ZELDynFillet(factory, topData, skin) : nullptr;
}
