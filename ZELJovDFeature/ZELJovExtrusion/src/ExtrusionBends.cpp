// What the application reads of single bends of an extrusion. A face of any result leads back to the bend in the extrusion's skin, which
// lies in the middle of the sheet.
#include "ZELJovExtrusion/src/ExtrusionFlatLength.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionPositioningAttribute.h"
#include "foundation/src/SkinFaces.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendingFeature.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"

// Answers questions about single bends for the feature type under which both classes are
// registered: the K factor of a picked face, the features at the ends of a bend, and the faces on
// its two sides. Both classes keep no data and read the extrusion anew in each call. The K factor
// is found by leading the picked face back to the skin, where an attribute lists the faces with
// values of their own. The sides go the other way: neighbours are found in the skin and then
// translated to faces of the folded result.
class ZELEJovExtrusionReadValues : public virtual ZELISmFeatureReadValues
{
public:
  HRESULT GetKFactor(double& kFactor, const ZELISpecObject_var& context, ZELIn<ZELFace> picked) override
  {
    // This value also stands when the call fails, and it is the answer for a flat face, which
    // returns success below.
    kFactor = 0.5;
    const ZELISpecObject_var extrusion(this);
    const ZELISpecObject_var shape = ZELMfResult::ShapeOf(extrusion, ZELMfView::Folded);
    ZELBody_var skin;
    if (!picked || FAILED(ZELSmModelTools::GetBodyFromSpec(shape, skin)) || !skin) return E_FAIL;
    const ZELFace_var bend = ZELJovFindInSkin(shape, context, picked);
    if (!bend) return E_FAIL;
    const ZELSmRevolFace round(bend);
    if (!round.IsCylindrical()) return S_OK;

    const auto* const positioning = ZELJovExtrusionPositioningAttribute::Of(skin);
    ZELListPtrZELCell faces;
    ZELRawColldouble values;
    if (positioning) positioning->GetFacesForKFactor(faces, values);
    // The two lists are parallel: the value at a position belongs to the face at that position, so
    // lists of different length cannot be used.
    if (!positioning || faces.Size() != values.Size()) return E_FAIL;
    const int position = faces.Locate(bend.Get());
    double thickness = 0;
    ZELIJov_Extrude_var(extrusion)->GetThickness(thickness);
    // The skin lies in the middle of the sheet, so half the thickness is taken off to get the
    // inner radius: 4 with a thickness of 2 gives 3. A face that is not listed passes a null
    // pointer, meaning that it has no value of its own.
    return GetKFactorOfExtrusion(extrusion, thickness, round.GetMinusRadius() - thickness / 2, round.GetAngle(),
                                 position ? &values[position] : nullptr, kFactor);
  }
};
ZEL_DIRECT(ZELISmFeatureReadValues, ZELEJovExtrusionReadValues, "ZELJov_Extrusion")

class ZELEJovExtrusionBendingFeature : public ZELSmBendingFeatureImpl
{
public:
  // All bends of an extrusion end alike.
  HRESULT GetExtremitiesOfFace(ZELIn<ZELCell>, ZELListValZELISpecObject_var& ends, unsigned char& ordered) override
  {
    ordered = 1;
    ends.RemoveAll();
    const ZELIJov_Extrude_var extrusion(this);
    if (!extrusion) return E_FAIL;
    ZELListValZELISpecObject_var own;
    // An extrusion without bend ends is no error: the list stays empty, and the flag says that it
    // has no order.
    if (FAILED(extrusion->GetBendExtremities(own))) return ordered = 0, S_OK;
    // The ends are handed over in reverse: the last of the extrusion's own list comes first.
    for (int position = own.Size(); position > 0; --position) ends.Append(own[position]);
    return S_OK;
  }

  // Fails for any pair of bodies, and clears the list so that no ends of an earlier call remain in
  // it.
  HRESULT GetExtremitiesOfBodies(ZELIn<ZELCell>, ZELIn<ZELBody>, ZELIn<ZELBody>, ZELListValZELISpecObject_var& ends) override
  {
    ends.RemoveAll();
    return E_FAIL;
  }

  // From the first side to the second the bend turns counterclockwise, seen from the tip of the profile's normal.
  HRESULT RetrieveBendingCells(ZELIn<ZELCell> bend, ZELListPtrZELCell& first, ZELListPtrZELCell& second) override
  {
    first.RemoveAll();
    second.RemoveAll();
    const ZELISpecObject_var extrusion(this), shape = ZELMfResult::ShapeOf(extrusion, ZELMfView::Folded);
    ZELBody_var skin;
    ZELListPtrZELCell sides;
    const ZELSmRevolFace round(ZELFace_var(bend.Get()));
    if (FAILED(ZELSmModelTools::GetBodyFromSpec(shape, skin)) || !skin || !round.IsCylindrical()) return E_FAIL;
    bend->GetAdjacentCells(skin, sides);
    // A bend at the border of the extrusion has one neighbour; one of the two lists then stays
    // empty.
    if (sides.Size() == 0 || sides.Size() > 2) return E_FAIL;

    ZELMathVector normal;
    int sign = 1;
    const ZELIJov_Extrude_var sheet = extrusion;
    sheet->GetProfileNormal(normal);
    sheet->GetInvertDirection(sign);
    // A positive product means that the bend turns counterclockwise away from the first neighbour,
    // which makes it the first side. If that turn points along the profile's normal and the sign
    // is 1, the neighbour is first; with an inverted direction, -1, it becomes the second.
    const bool isFirst = TurnFrom(round, *bend, *sides[1]) * normal * sign > 0;
    const ZELISpecObject_var result = ZELMfResult::ResultOf(extrusion, ZELMfView::Folded);
    for (int position = 1; position <= sides.Size(); ++position)
      ZELJovAppendSides(shape, sides[position], result, (position == 1) == isFirst ? first : second);
    return S_OK;
  }

private:
  // The axis about which the bend turns away from its neighbour.
  static ZELMathVector TurnFrom(const ZELSmRevolFace& round, const ZELCell& bend, const ZELCell& neighbour)
  {
    ZELListPtrZELCell border;
    bend.GetCommonCells(ZELIn<ZELCell>(const_cast<ZELCell&>(neighbour)), 1, 1, border);
    ZELMathPoint start, middle, axisAtStart, axisAtMiddle;
    // The turn is measured from a point on the shared edge to a point of the bend itself.
    if (border.Size()) border[1]->GetPoint(start);
    bend.GetPoint(middle);
    // Both points are compared with their own projections on the axis. The two arms are then
    // square to the axis, and their cross product lies along it even if the points are at
    // different heights.
    round.GetProjectedPointOnAxis(start, axisAtStart);
    round.GetProjectedPointOnAxis(middle, axisAtMiddle);
    return (start - axisAtStart) ^ (middle - axisAtMiddle);
  }
};
ZEL_DIRECT(ZELISmBendingFeature, ZELEJovExtrusionBendingFeature, "ZELJov_Extrusion")
