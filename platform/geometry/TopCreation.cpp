/*
 * Makes operators that build a vertex, a straight edge or a face over a piece of surface, group
 * given cells into domains of an existing body, or copy a body moved. The creation functions only
 * check the pointers they need and give null or an operator; the geometry is made in RunOperator,
 * so an operator carries its input along until then. CreateDomains differs from the others: it
 * changes the body it was given and hands that same body back as the result.
 */
#include "geometry/TopCreation.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelTools.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELTransfoManager.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRep_Builder.hxx>
#include <Precision.hxx>
#include <gp_Lin.hxx>

namespace {

// A body of a shape that comes from nothing. A vertex is not reported: what is made from it has it as parent.
class MakeNew : public ZELTopOperator
{
public:
  MakeNew(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, std::function<TopoDS_Shape()> make) :
    ZELTopOperator(factory, topData), makeShape(std::move(make)) {}

protected:
  int RunOperator() override
  {
    // No parent is named through Input, as nothing goes in. When the kernel cannot build the
    // shape, it throws here and not in the creation function.
    const TopoDS_Shape shape = makeShape();
    HistoryRecorder history(GetFactory(), shape.ShapeType() == TopAbs_VERTEX ? nullptr : GetJournal());
    SetResult(shape, history);
    return 0;
  }

private:
  // Called after the creation function has returned, so it must capture by value; a reference to
  // an argument would dangle.
  std::function<TopoDS_Shape()> makeShape;
};

class CreateDomains : public ZELTopOperator
{
public:
  // Takes the factory from the target, which therefore must not be null; both creation functions
  // see to that.
  CreateDomains(ZELIn<ZELBody> target, const ZELListPtrZELCell& newCells, const ZELRawCollint& signs, ZELListPtrZELDomain* made,
                const ZELTopData& topData) :
    ZELTopOperator(target->GetFactory(), topData), body(target.Get()), cells(newCells), orientations(signs), domains(made) {}

protected:
  int RunOperator() override
  {
    TopoDS_Compound all = CompoundOf({});
    for (const ZELCell* const cell : cells) BRep_Builder().Add(all, cell->GetShape());
    for (const TopoDS_Shape& part : ConnectedParts(all)) {
      const ZELDomain_var domain = GetFactory()->GetDomain(part);
      Turn(*domain);
      body->AddDomain(domain);
      if (domains) domains->Append(domain.Get());
    }
    // This also counts domains the body had before, so a filled body is the result even without
    // new cells, while a body still empty sets none.
    if (body->GetNumberOfDomains() > 0) ZELTopOperator::SetResult(body);
    return 0;
  }

private:
  // The cells of a domain fit to each other, so the first one decides for all.
  void Turn(ZELDomain& domain) const
  {
    for (int position = 1; position <= cells.Size(); ++position) {
      short orientation = 0;
      // A cell for which the domain gives no orientation, such as one in another part, decides
      // nothing.
      if (FAILED(domain.GetOrientation(cells[position], orientation))) continue;
      // Positions start at 1. A cell beyond the end of the signs counts as 1, and only -1
      // reverses. With cells A, B and signs 1, -1, a domain that holds only B, at 1, is inverted;
      // if A is in it too, A decides and the sign of B is not read.
      const bool reversed = position <= orientations.Size() && orientations[position] == -1;
      if (orientation != (reversed ? -1 : 1)) domain.InvertOrientation();
      return;
    }
  }

  ZELBody_var body;
  ZELListPtrZELCell cells;
  ZELRawCollint orientations;
  // The caller's list, which must live until the operator has run, or null when nobody wants the
  // new domains.
  ZELListPtrZELDomain* domains;
};

}

ZELTopOperator* ZELCreateTopVertex(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELPoint> point)
{
  if (!factory || !point) return nullptr;
  return new MakeNew(factory, topData, [place = gp_Pnt(point->GetMathPoint())] { return BRepBuilderAPI_MakeVertex(place).Shape(); });
}

ZELTopOperator* ZELCreateTopLine(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELMathPoint& start,
                                 const ZELMathPoint& end)
{
  if (!factory) return nullptr;
  // Equal points span no line, and Shape then throws during the run.
  return new MakeNew(factory, topData, [=] { return BRepBuilderAPI_MakeEdge(gp_Pnt(start), gp_Pnt(end)).Shape(); });
}

ZELTopOperator* ZELCreateTopLine(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, const ZELMathLine& line, double reach)
{
  if (!factory) return nullptr;
  // The direction has length 1, so parameters are lengths: a reach of 50 gives an edge from -50 to
  // 50, 100 long, with the origin in its middle.
  return new MakeNew(factory, topData, [reach, place = gp_Lin(gp_Pnt(line.GetOrigin()), gp_Dir(line.GetDirection()))] {
    return BRepBuilderAPI_MakeEdge(place, -reach, reach).Shape();
  });
}

ZELTopOperator* ZELCreateTopSkin(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELSurface> surface,
                                 const ZELSurLimits& limits)
{
  if (!factory || !surface) return nullptr;
  return new MakeNew(factory, topData, [=, handle = surface->GetSurface()] {
    const auto [low, high] = std::pair(limits.GetLow(), limits.GetHigh());
    // The last argument is the tolerance for degenerated edges: a side of the limits that shrinks
    // to a point, as at the pole of a sphere, is recognised by it.
    return BRepBuilderAPI_MakeFace(handle, low.u, high.u, low.v, high.v, Precision::Confusion()).Shape();
  });
}

ZELTopOperator* ZELCreateTopCreateDomains(ZELIn<ZELBody> body, const ZELListPtrZELCell& cells, const ZELRawCollint& orientations,
                                          ZELListPtrZELDomain& domains, const ZELTopData& topData)
{
  return body ? new CreateDomains(body, cells, orientations, &domains, topData) : nullptr;
}

ZELTopOperator* ZELCreateTopCreateDomains(ZELIn<ZELBody> body, const ZELListPtrZELCell& cells, const ZELRawCollint& orientations,
                                          const ZELTopData& topData)
{
  return body ? new CreateDomains(body, cells, orientations, nullptr, topData) : nullptr;
}

ZELDynTransformation::ZELDynTransformation(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> moved) :
  ZELTopOperator(factory, topData), body(moved.Get()) {}

int ZELDynTransformation::RunOperator()
{
  // The transformation is read here, so SetTransformation has to come before the run. The body is
  // added before Run, and the report and the image are asked for after it.
  ZELTransfoManager mover(transformation, GetFactory(), ZELTransfoManager::MovesBodies);
  mover.Add(body);
  mover.Run();
  mover.WriteReport(body, GetJournal());
  SetResult(ZELBody_var(mover.ReadImage(body)));
  return 0;
}

ZELDynTransformation* ZELCreateDynTransformation(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> body)
{
  return factory && body ? new ZELDynTransformation(factory, topData, body) : nullptr;
}
