/*
 * Builds and changes rolled walls for the tests and measures where a flat body lies. AddRolledWall
 * passes its settings on to Change, and neither updates the part: the caller does that.
 */
#include "rolled-wall/RolledWalls.h"
#include "mechanical/ZELBRepAccess.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal/ModelTools.h"
#include <gtest/gtest.h>

// If the wall cannot be created, the test fails with the modeler's message and the caller gets a
// null wall.
ZELISpecObject_var AddRolledWall(SheetPart& part, const Drawing& profile, const Roll& roll)
{
  ZELISpecObject_var wall;
  const HRESULT status = part.GetFactory()->CreateRolledWall(part.GetPart(), wall);
  if (!wall) ADD_FAILURE() << ZELError::ZELGetLastError(status)->GetNLSMessage();
  else {
    EXPECT_EQ(ZELIJov_Extrude_var(wall)->SetProfile(part.AddSketch(profile), true, true, true), S_OK);
    Change(wall, roll);
  }
  return wall;
}

// Sets side, length and reference together, so values left out of the Roll go back to their
// defaults.
void Change(const ZELISpecObject_var& rolledWall, const Roll& roll)
{
  const ZELIJov_Extrude_var sheet = rolledWall;
  sheet->SetExtrudeType(roll.side);
  sheet->SetLength(0, roll.length);
  ZELIJov_RolledWall_var(rolledWall)->SetUnfoldReference(roll.reference);
}

ZELISpecObject_var AddPoint(SheetPart& part, Drawing::Point place)
{
  const ZELISpecObject_var sketch = part.AddSketch(Polyline({place, {0, 0}}));
  // The vertex is taken from the drawn body, which exists only after this.
  sketch->Update();
  ZELBody_var drawn;
  ZELSmModelTools::GetBodyFromSpec(sketch, drawn);
  ZELVertex_var first, last;
  // The line is drawn from the place to the origin, so its first end is the wanted point.
  ZELWire_var(drawn->GetDomain(1))->GetExtremities(first, last);
  return ZELIFeaturize_var(ZELBRepDecode(first, sketch))->Featurize(MfPermanentBody);
}

double FlatLength(double innerRadius, double degrees)
{
  return (innerRadius + 0.4 * 2) * degrees * ZELDegreeToRadian;
}

void ExpectSpan(const ZELBody_var& body, const ZELMathVector& direction, const Span& expected)
{
  ASSERT_TRUE(body);
  const ZELListPtrZELCell vertices = CellsOf(body, 0);
  double low = ZELMathInfinite, high = -ZELMathInfinite;
  for (ZELCell* const vertex : vertices) {
    const ZELMathPoint point = PointOf(vertex);
    // The dot product measures from the origin along the direction, which must have length 1.
    const double place = (point - ZELMathPoint()) * direction;
    low = std::min(low, place);
    high = std::max(high, place);
  }
  EXPECT_NEAR(low, expected.low, 1e-4);
  EXPECT_NEAR(high, expected.high, 1e-4);
}
