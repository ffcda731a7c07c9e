/*
 * Drives a sheet-metal part through the interfaces of its features. The constructor loads the
 * feature library and sets the parameters, the Add methods create features, and Update builds them
 * before Folded, Flat or CountBodies are worth reading. A feature that cannot be created becomes a
 * test failure with the last error as its text. The Expect functions compare a built body with
 * given measures.
 */
#include "support/SheetPart.h"
#include "construction-geometry/ZELIGSMFactory.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJov_Wall.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELUpdateEngine.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELOMModule.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include <BRepCheck_Analyzer.hxx>
#include <gtest/gtest.h>

SheetPart::SheetPart(const Sheet& wanted)
{
  ZELUnicodeString message;
  EXPECT_TRUE(ZELOMModule::Load("ZELJovDFeature", message)) << message;
  const ZELISmParameter_var parameters = GetPart();
  parameters->CreateParameters();
  if (wanted.thickness) parameters->SetThickness(wanted.thickness);
  if (wanted.bendRadius) parameters->SetDefaultBendRadius(wanted.bendRadius);
  if (wanted.kFactor) parameters->SetKFactor(wanted.kFactor);
}

ZELISpecObject_var SheetPart::AddWall(const Drawing& drawing, const SketchPlane& plane)
{
  const ZELISpecObject_var wall = GetFactory()->CreateWall(GetPart(), 0);
  const ZELIJov_Wall_var profile = wall;
  // The failure is only recorded: the wall is returned in either case and the test goes on.
  if (!profile) ADD_FAILURE() << ZELError::ZELGetLastError()->GetNLSMessage();
  else profile->SetProfile(AddSketch(drawing, plane));
  return wall;
}

ZELISpecObject_var SheetPart::AddFlange(const ZELISpecObject_var& edge, const Flange& flange)
{
  const ZELISpecObject_var wall = GetFactory()->CreateWallOnEdge(GetPart());
  if (!wall) ADD_FAILURE() << ZELError::ZELGetLastError()->GetNLSMessage();
  else {
    ZELIJov_WallOnEdge_var(wall)->SetEdge(edge);
    // Writes all values of the flange, also those left at their defaults, just as a later change
    // does.
    Change(wall, flange);
  }
  return wall;
}

ZELISpecObject_var PlaneAt(const SheetPart& part, double height)
{
  // The directions are x and y, so the plane is normal to z.
  const double origin[] = {0, 0, height}, first[] = {1, 0, 0}, second[] = {0, 1, 0};
  return ZELIGSMFactory_var(part.GetContainer())->CreatePlane(origin, first, second);
}

void SetReliefs(const ZELListValZELISpecObject_var& ends, ZELSmBendEnd::Type type)
{
  for (const ZELISpecObject_var& end : ends) {
    EXPECT_EQ(ZELISmBendExtremityManageParam_var(end)->SetType(type), S_OK);
    // The radial length is the depth of the relief, the axial length its width.
    EXPECT_EQ(ZELISmBendExtremityRelief2L_var(end)->SetRadialLength(4), S_OK);
    EXPECT_EQ(ZELISmBendExtremityRelief2L_var(end)->SetAxialLength(2.5), S_OK);
  }
}

void Change(const ZELISpecObject_var& wall, const Flange& flange)
{
  const ZELIJov_WallOnEdge_var feature = wall;
  ZELISpecObject_var parameter;
  feature->GetLengthParm(parameter);
  // Parameters take metres and radians, a Flange holds millimetres and degrees: a height of 20
  // becomes 0.02 and an angle of 90 about 1.571. The handle is used again for each parameter, so
  // every value must be set before the next one is fetched.
  ZELIPwuParm_var(parameter)->Valuate(flange.height / 1000);
  feature->GetAngleParm(parameter);
  ZELIPwuParm_var(parameter)->Valuate(flange.angle * ZELDegreeToRadian);
  // The interface counts the sides from 1, the array from 0.
  for (const short side : {1, 2}) {
    feature->GetLimitParm(parameter, side);
    ZELIPwuParm_var(parameter)->Valuate(flange.limits[side - 1] / 1000);
  }
  feature->SetPosition(flange.side);
  feature->SetMaterialDir(flange.material);
  feature->SetLengthCotation(flange.fromInside);
  feature->SetClearance(flange.clearance);
  feature->SetWithBend(flange.withBend);
}

void SheetPart::SetThickness(double thickness)
{
  ZELISmParameter_var(GetPart())->SetThickness(thickness);
}

ZELISpecObject_var SheetPart::AddBend(const ZELISpecObject_var& first, const ZELISpecObject_var& second)
{
  ZELISpecObject_var feature;
  // The status is kept because the error text is looked up by it when no bend comes out.
  const HRESULT status = GetFactory()->CreateCylindricalBend(GetPart(), feature);
  const ZELIJovBend_var bend = feature;
  if (!bend) {
    ADD_FAILURE() << ZELError::ZELGetLastError(status)->GetNLSMessage();
    return nullptr;
  }
  EXPECT_EQ(bend->SetFirstSupport(first), S_OK);
  EXPECT_EQ(bend->SetSecondSupport(second), S_OK);
  return feature;
}

int SheetPart::Update()
{
  return ZELUpdateEngine::Update(GetPart());
}

int SheetPart::CountBodies() const
{
  ZELListPtrZELBody bodies;
  ZELGeoFactory_var(ZELIPrtContainer_var(GetContainer())->GetGeometricContainer())->GetBodies(bodies);
  return bodies.Size();
}

ZELISpecObject_var SheetPart::GetLastFeature() const
{
  // Asked for anew on each call, so Folded and Flat follow the features added since.
  return ZELIMechanicalTool_var(ZELIPrtPart_var(GetPart())->GetMainTool())->GetResultFeature();
}

void BuildAsAtLevel(const ZELISpecObject_var& feature, short level)
{
  const auto older = ZELMake<ZELSoftwareConfiguration>();
  // Both records get the same level. The feature is then marked, so that the next update builds it
  // again with this configuration.
  for (const auto& record : {ZELSHMSoftwareRelease, ZELSHMSoftwareModificationPx2}) older->Add(record, level);
  ZELSmModelTools::StoreConfiguration(feature, older);
  feature->SetToBeUpdated(1);
}

void ExpectSolid(const ZELBody_var& body, const Solid& expected)
{
  // Leaves this function when there is no body, before it is used; the calling test goes on.
  ASSERT_TRUE(body);
  EXPECT_EQ(body->GetNumberOfDomains(), expected.solids);
  EXPECT_TRUE(BRepCheck_Analyzer(body->GetShape()).IsValid());
  const ZELMeasure measure(body);
  // The tolerance of the volume is relative, 0.012 for a volume of 12000, while those of the sizes
  // are absolute.
  EXPECT_NEAR(measure.volume, expected.volume, 1e-6 * expected.volume);
  EXPECT_NEAR(measure.size.x, expected.size[0], 1e-4);
  EXPECT_NEAR(measure.size.y, expected.size[1], 1e-4);
  EXPECT_NEAR(measure.size.z, expected.size[2], 1e-4);
}

// Compares the z values of the bounding box's two corners; the body must not be null.
void ExpectHeights(const ZELBody_var& body, double lowest, double highest)
{
  ZELMathBox box;
  ZELMathPoint low, high;
  body->GetBoundingBox(box);
  box.GetLowHigh(low, high);
  EXPECT_NEAR(low.z, lowest, 1e-6);
  EXPECT_NEAR(high.z, highest, 1e-6);
}
