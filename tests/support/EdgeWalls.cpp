/*
 * Creates walls on edges of a sheet part and sets their values through ZELIJovNewWallOnEdge.
 * AddEdgeWalls makes the feature, gives it its edges and leaves the rest to Change, which can also
 * be called later with new values.
 */
#include "support/EdgeWalls.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELError.h"
#include <gtest/gtest.h>

ZELISpecObject_var AddEdgeWalls(SheetPart& part, const ZELListValZELISpecObject_var& edges, const EdgeWalls& values)
{
  const ZELISpecObject_var feature = part.GetFactory()->CreateNewWallOnEdge(part.GetPart());
  const ZELIJovNewWallOnEdge_var walls = feature;
  // Null when the factory made nothing that offers this interface. The test fails with the last
  // error, and the caller gets a null feature.
  if (!walls) {
    ADD_FAILURE() << ZELError::ZELGetLastError()->GetNLSMessage();
    return nullptr;
  }
  EXPECT_EQ(walls->SetEdgeList(edges), S_OK);
  Change(feature, values);
  return feature;
}

void Change(const ZELISpecObject_var& feature, const EdgeWalls& values)
{
  const ZELIJovNewWallOnEdge_var walls = feature;
  ZELISpecObject_var parameter;
  walls->SetWithBend(values.withBend);
  EXPECT_EQ(walls->SetAngle(values.angle), S_OK);
  walls->GetLengthParm(parameter);
  // Parameters take metres: 30 mm becomes 0.03.
  ZELIPwuParm_var(parameter)->Valuate(values.length / 1000);
  walls->SetLengthCotation(values.cotation);
  walls->SetPosition(values.position);
  walls->SetMaterialDir(values.material);
  walls->SetClearanceType(values.clearanceType, 1);
  // With type 0 the clearance parameter is not touched and keeps its earlier value.
  if (values.clearanceType) {
    walls->GetClearanceParm(parameter);
    ZELIPwuParm_var(parameter)->Valuate(values.clearance / 1000);
  }
  // Sides count from 1, the array from 0. Offsets are passed on undivided, unlike the parameters
  // above.
  for (const short side : {1, 2}) walls->SetWidthOffset(values.offsets[side - 1], side);
}

void SetGap(const ZELISpecObject_var& walls, double gap)
{
  ZELISpecObject_var parameter;
  ZELIJovNewWallOnEdge_var(walls)->GetGapValueParm(parameter);
  ZELIPwuParm_var(parameter)->Valuate(gap / 1000);
}
