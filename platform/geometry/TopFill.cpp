/*
 * Turns closed wires into a skin, either on surfaces that the caller names or, for a free contour,
 * in the plane found for it or else on a surface fitted to each wire. Both operators first name
 * their bodies as input to the recorder, then gather closed wires, make faces from them and pass
 * these to MakeSkin, which reports the edges as parents of the faces. That order lets the history
 * run from the given bodies through joined or refitted edges to the faces.
 */
#include "geometry/Contours.h"
#include "geometry/KernelTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include <BRepOffsetAPI_MakeFilling.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>

namespace {

// Reports that each face comes from the edges around it, and makes a skin of the faces.
TopoDS_Shape MakeSkin(const std::vector<TopoDS_Shape>& faces, HistoryRecorder& history)
{
  // A square face with a hole of one circular edge gives five reports, as the edges of holes count
  // too.
  for (const TopoDS_Shape& face : faces)
    for (TopExp_Explorer edge(face, TopAbs_EDGE); edge.More(); edge.Next()) history.Add(edge.Current(), face);
  return CompoundOf(faces);
}

class ShellFromClosedWire : public ZELTopOperator
{
public:
  ShellFromClosedWire(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELListPtrZELBody& contours,
                      const ZELListPtrZELSurface& supports) :
    ZELTopOperator(factory, topData), wires(contours), surfaces(supports) {}

protected:
  int RunOperator() override
  {
    HistoryRecorder history(GetFactory(), GetJournal());
    std::vector<std::pair<ZELSurface*, std::vector<TopoDS_Wire>>> contours;              // those on one surface together
    for (int position = 1; position <= wires.Size(); ++position) {
      // When there are fewer surfaces than wires, the last one serves the rest: three wires and
      // two surfaces pair up as 1-1, 2-2, 3-2.
      ZELSurface* const surface = surfaces[std::min(position, surfaces.Size())];
      const TopoDS_Shape shape = wires[position]->GetShape();
      history.Input(shape);
      // Compares pointers, so two equal surfaces that are separate objects form two groups. A wire
      // is taken as a hole only of wires in its own group, since each group goes to FacesInside by
      // itself.
      auto same = std::ranges::find(contours, surface, &decltype(contours)::value_type::first);
      // The insertion may move the vector's elements, so the iterator must be taken anew from its
      // result.
      if (same == contours.end()) same = contours.insert(same, {surface, {}});
      std::ranges::copy(ClosedWires(shape), std::back_inserter(same->second));
    }
    std::vector<TopoDS_Shape> faces;
    for (const auto& [surface, inside] : contours)
      std::ranges::copy(FacesInside(inside, surface->GetSurface()), std::back_inserter(faces));
    SetResult(MakeSkin(faces, history), history);
    return 0;
  }

private:
  ZELListPtrZELBody wires;
  ZELListPtrZELSurface surfaces;
};

class AutomaticFill : public ZELTopOperator
{
public:
  AutomaticFill(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELListPtrZELBody& bodies) :
    ZELTopOperator(factory, topData), contour(bodies) {}

protected:
  int RunOperator() override
  {
    HistoryRecorder history(GetFactory(), GetJournal());
    const std::vector<TopoDS_Wire> wires = ClosedWires(JoinContour(history));
    const Handle(Geom_Surface) plane = FindPlane(wires, GetResolution());
    // In a plane all wires are handled together, so one can be a hole in another. FillEach gives
    // every wire a face of its own, and its records come before those of MakeSkin.
    SetResult(MakeSkin(plane ? FacesInside(wires, plane) : FillEach(wires, history), history), history);
    return 0;
  }

private:
  // Pieces from several bodies get common ends.
  TopoDS_Shape JoinContour(HistoryRecorder& history) const
  {
    TopTools_ListOfShape pieces;
    for (const ZELBody* const piece : contour) {
      pieces.Append(piece->GetShape());
      history.Input(pieces.Last());
    }
    // A single body goes on as it is, without the boolean and its tolerance.
    if (pieces.Size() == 1) return pieces.First();
    BRepAlgoAPI_BuilderAlgo joined;
    RunBoolean(joined, pieces, GetResolution());
    history.Record(joined);
    TopoDS_Compound edges = CompoundOf({});
    // Only edges go on to the search for closed wires; loose vertices of the bodies are dropped
    // here.
    for (TopExp_Explorer edge(joined.Shape(), TopAbs_EDGE); edge.More(); edge.Next()) BRep_Builder().Add(edges, edge.Current());
    return edges;
  }

  static std::vector<TopoDS_Shape> FillEach(const std::vector<TopoDS_Wire>& wires, HistoryRecorder& history)
  {
    std::vector<TopoDS_Shape> faces;
    for (const TopoDS_Wire& wire : wires) {
      // A new filling for each wire, as the edges added to one stay its constraints. C0 asks only
      // that the face passes through the edges, not that it is tangent to anything there.
      BRepOffsetAPI_MakeFilling filling;
      for (TopExp_Explorer edge(wire, TopAbs_EDGE); edge.More(); edge.Next()) filling.Add(TopoDS::Edge(edge.Current()), GeomAbs_C0);
      filling.Build();
      // Shape throws when the filling has failed, so one wire that cannot be filled ends the whole
      // run without a result.
      faces.push_back(filling.Shape());
      history.Record(filling);
    }
    return faces;
  }

  ZELListPtrZELBody contour;
};

}

ZELTopOperator* ZELCreateShellFromClosedWire(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> wire,
                                             ZELIn<ZELSurface> surface)
{
  // A null wire or surface becomes a null entry in its list, which the other overload refuses.
  return ZELCreateShellFromClosedWire(factory, topData, ZELListPtrZELBody{wire.Get()}, ZELListPtrZELSurface{surface.Get()});
}

ZELTopOperator* ZELCreateShellFromClosedWire(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELListPtrZELBody& wires,
                                             const ZELListPtrZELSurface& surfaces)
{
  // The run uses the entries unchecked and falls back on the last surface, so null entries and
  // empty lists have to be turned away here.
  if (!factory || wires.Size() == 0 || surfaces.Size() == 0 || wires.Locate(nullptr) || surfaces.Locate(nullptr)) return nullptr;
  return new ShellFromClosedWire(factory, topData, wires, surfaces);
}

ZELTopOperator* ZELCreateTopologicalAutomaticFill(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData,
                                                  const ZELListPtrZELBody& contour, int)
{
  // JoinContour reads every body without a check, so a single null entry refuses the whole
  // contour.
  return factory && contour.Size() > 0 && !contour.Locate(nullptr) ? new AutomaticFill(factory, topData, contour) : nullptr;
}
