/*
 * Works out on which side of a bend's skin the sheet lies, by comparing oriented normals where the
 * skin touches the part. GetMaterialDirection searches all edges of the skin for the best match,
 * and ChooseContinued settles the same question among walls at one given edge. Both read the two
 * input bodies without changing them. The remaining methods declare these bodies as inputs and
 * carry them through a record.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovBendOperator.h"
#include "foundation/src/ZELJovStreamFactory.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

ZELMathVector GetOrientedNormal(const ZELBody_var& body, ZELCell* face, const ZELMathPoint& point)
{
  ZELMathVector normal;
  short orientation = 1;
  // The normal of a face alone does not tell how the body uses that face. Multiplying by the
  // orientation makes normals from two bodies comparable.
  ZELSHMBaseFace(ZELFace_var(face)).GetNormal(point, normal);
  body->GetOrientation(face, orientation);
  return normal * orientation;
}

}

ZELJovBendOperator::ZELJovBendOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> part, ZELIn<ZELBody> skin) :
  ZELSmBendTopoOperator(factory, topData), body3D(part.Get()), shapeBody(skin.Get()) {}

// The end of a bend may also touch a wall that stands across it. The wall that the bend continues has the normal nearest to its own.
HRESULT ZELJovBendOperator::GetMaterialDirection(const ZELBody_var& part, const ZELBody_var& skin, ZELMathPoint& point,
                                                 ZELMathVector& intoSheet, int& side)
{
  side = 0;
  if (!part || !skin) return E_FAIL;
  double nearest = 0;
  for (ZELCell* const face : CellsOf(skin, 2)) {
    for (ZELCell* const edge : CellsOf(face, 1)) {
      ZELListPtrZELCell touched;
      // Asks for faces of either skin, since the bend may continue the one or the other.
      ZELSHMEdge(edge).GetFaces(part, ZELSmFirstSkin | ZELSmSecondSkin, touched);
      ZELMathPoint onEdge = PointOf(edge);
      for (ZELCell* const wall : touched) {
        const ZELMathVector ofWall = GetOrientedNormal(part, wall, onEdge);
        const double alignment = ofWall * GetOrientedNormal(skin, face, onEdge);
        // The absolute value lets opposed normals count as a good match; the sign is kept for the
        // side. With walls at 0 and -0.98 the first is passed over, as 0 does not exceed the start
        // value, and the second gives side -1. Among equal matches the first one found stays.
        if (std::abs(alignment) <= nearest) continue;
        nearest = std::abs(alignment);
        point = onEdge;
        intoSheet = ofWall;
        side = alignment > 0 ? 1 : -1;
        if (nearest > 1 - Precision::Angular()) return S_OK;                   // it goes on smoothly: none is nearer
      }
    }
  }
  // A side of 0 means that no wall was touched or that those touched stood square to the skin.
  // Point and direction are then left as the caller passed them.
  return side ? S_OK : E_FAIL;
}

// At a sharp corner the border of the other wall may run along the same edge.
ZELCell* ZELJovBendOperator::ChooseContinued(const ZELListPtrZELCell& walls, ZELCell* edge) const
{
  ZELListPtrZELCell bends;
  edge->GetBoundedCells(shapeBody, bends);
  // These lists count from 1. With a single wall, or no face of the skin at this edge, there is
  // nothing to compare, so the first entry is taken.
  if (walls.Size() < 2 || bends.Size() == 0) return walls[1];
  ZELMathPoint point = PointOf(edge);
  const ZELMathVector ofBend = GetOrientedNormal(shapeBody, bends[1], point);
  // Compares without sign, because the skin may face either way. If two walls match equally well,
  // the earlier one in the list wins.
  return *std::ranges::max_element(walls, {}, [&](ZELCell* wall) {
    return std::abs(ofBend * GetOrientedNormal(body3D, wall, point));
  });
}

void ZELJovBendOperator::RequireDefinitionOfInputAndOutputObjects()
{
  AddInputBody(body3D);
  AddInputBody(shapeBody);
  ZELSmBendTopoOperator::RequireDefinitionOfInputAndOutputObjects();
}

ZELIHVTStreamFactory* ZELJovBendOperator::GetStreamFactory()
{
  return new ZELJovStreamFactory(1);                       // the caller's
}

void ZELJovBendOperator::WriteInputValues(ZELHVTStream& stream)
{
  // Part first, then skin: ReadInputValues relies on this order to tell the two bodies apart.
  stream.StreamGeometry(body3D);
  stream.StreamGeometry(shapeBody);
}

void ZELJovBendOperator::ReadInputValues(ZELHVTStream& stream, short)
{
  body3D = ZELBody_var(stream.UnStreamGeometry());
  shapeBody = ZELBody_var(stream.UnStreamGeometry());
}
