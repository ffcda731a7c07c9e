/*
 * Instantiates the feature of a wall on an edge from its catalogue and gives it its first values.
 * CreateWallOnEdge makes the feature and passes it to CreateLitterals, which creates the
 * parameters, appends them to the wall and points its attributes at them. FollowBendRadius then
 * ties the offset to the part's default radius, and the modes are set last. A wall can be handed
 * out together with a failing status, so callers must look at the status and not just at the
 * handle.
 */
#include "ZELJovDFeature_Model_WallOnEdge/src/ZELJov_WallOnEdgeFactory.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/PartParameters.h"

ZELJov_WallOnEdgeFactory::ZELJov_WallOnEdgeFactory(const ZELISpecObject_var& partParameters, const ZELIContainer_var& features) :
  parameters(partParameters), container(features) {}

HRESULT ZELJov_WallOnEdgeFactory::CreateWallOnEdge(ZELISpecObject_var& wall)
{
  // The constructor stores both handles untested, so they are checked here, before anything is
  // created.
  if (!container || !parameters) return E_FAIL;
  wall = InstanciateSHMGenerativeStartUpByOsm("ZELJovCatalogueStartUps.feat", "ZELJov_WallOnEdge",
                                              "`ZELJov_WallOnEdge_ExtFP`@`ZELJovCatalogueExtensions.feat`",
                                              "`ZELJov_WallOnEdge_ExtFD`@`ZELJovCatalogueExtensions.feat`", container, 2);
  // A wall that could not be instantiated is caught in there, because a null handle answers none
  // of the interfaces.
  const HRESULT status = CreateLitterals(wall);
  if (const ZELIAlgorithmConfiguration_var algorithms = wall) algorithms->Init();
  return status;
}

HRESULT ZELJov_WallOnEdgeFactory::CreateLitterals(const ZELISpecObject_var& wall)
{
  const ZELIJov_WallOnEdge_var feature = wall;
  const ZELINewDescendants_var children = wall;
  const ZELIPwuParmFactory_var factory = container;
  if (!feature || !children || !factory) return E_FAIL;

  // A length and an offset must be above 0.0001, that bound itself excluded. The limits may be
  // negative.
  const ZELPwuRange positive = ZELJovRange(0.0001, ZELPwuRange::Excluded, ZELJovLongestLength, ZELPwuRange::None);
  const ZELPwuRange free = ZELJovRange(-ZELJovLongestLength, ZELPwuRange::None, ZELJovLongestLength, ZELPwuRange::None);
  // Presets are in millimetres and the parameter is created from a thousandth of them: 20 is
  // passed on as 0.02. The new parameter becomes a child of the wall before it is returned.
  const auto createLength = [&](const char* name, const ZELPwuRange& range, double millimetres) {
    const ZELISpecObject_var length = ZELJovCreateLength(container, name, millimetres / 1000, range);
    children->Append(length);
    return length;
  };
  feature->SetLengthParm(createLength("Length", positive, ZELJovPreset("Jov_WOEPanel_Length", 0.)));
  feature->SetLimitParm(createLength("Limit1", free, ZELJovPreset("Jov_WOEPanel_Limit1", 0.)), 1);
  feature->SetLimitParm(createLength("Limit2", free, ZELJovPreset("Jov_WOEPanel_Limit2", 0.)), 2);

  const ZELIPwuParm_var angle = factory->CreateAngle("Angle", ZELJovPreset("Jov_WOEPanel_Angle", 90.) * ZELDegreeToRadian);
  // Leaves out 0 and 180, at which the sine that WallOnEdgeHeights divides by is zero.
  angle->SetRange(ZELJovRange(0.1, ZELPwuRange::Included, 179.9, ZELPwuRange::Included));
  children->Append(angle);
  feature->SetAngleParm(angle);

  const ZELISpecObject_var offset = createLength("Offset", positive, 0);
  feature->SetOffsetParm(offset);
  // Needs the offset to exist. If the part gives no default radius, creation ends here and the
  // modes below stay unset.
  if (const HRESULT status = FollowBendRadius(wall, offset); FAILED(status)) return status;

  feature->SetMaterialDir(ZELIJov_WallOnEdge::OutsideEdge);
  feature->SetPosition(ZELIJov_WallOnEdge::PickedSide);
  feature->SetClearance(ZELJovPreset<unsigned char>("Jov_WOEPanel_Clearance", 0));
  feature->SetWithBend(ZELJovPreset<unsigned char>("Jov_WOEPanel_WithBend", 0));
  feature->SetReference(ZELJovPreset("Jov_WOEPanel_Reference", int{ZELIJov_WallOnEdge::HeightAbovePart}));
  feature->SetLengthCotation(ZELJovPreset("Jov_WOEPanel_CotationType", int{ZELIJov_WallOnEdge::FromOutside}));
  feature->SetRefLimit(ZELIJov_WallOnEdge::EndOfEdge, 1);
  return feature->SetRefLimit(ZELIJov_WallOnEdge::EndOfEdge, 2);
}

// So a bend fits into the clearance.
HRESULT ZELJov_WallOnEdgeFactory::FollowBendRadius(const ZELISpecObject_var& wall, const ZELIPwuParm_var& offset)
{
  ZELSmSMParameters partParameters(parameters);
  partParameters.SetFeature(wall);
  ZELISpecObject_var radius;
  if (const HRESULT status = partParameters.GetDefaultRadiusParm(radius); FAILED(status)) return status;
  // In the formula a1 is the one parameter in the list, so the offset takes the value of the
  // radius and follows its changes.
  const ZELISpecObject_var relation =
    ZELIPwuRelationFactory_var(container)->CreateFormula("ClearanceRadiusWallOnEdge", "", "", offset, {radius}, "a1");
  // As a child of the wall the formula belongs to the feature whose offset it drives.
  return relation ? ZELINewDescendants_var(wall)->Append(relation) : E_FAIL;
}
