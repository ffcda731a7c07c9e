#include "module/ZELJov_FactoryImpl.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendExtremityFactory.h"
#include "ZELJovDFeatureModelBend/src/ZELJovBendFactory.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeFactory.h"
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_RolledWallFactory.h"
#include "ZELJovDFeature_Model_Wall/src/ZELJov_WallFactory.h"
#include "ZELJovDFeature_Model_WallOnEdge/src/ZELJov_WallOnEdgeFactory.h"
#include "ZELJovDNewWallOnEdge/feature/ZELJovNewWallOnEdgeFactory.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionFeatureFactory.h"
#include "adaptor-features/src/ReadyMadeFactories.h"
#include "document/ZELLifeCycleObject.h"
#include "interfaces/ZELIJovParameter.h"
#include "knowledge/ZELIPwuParm.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "parameters/src/ParameterSetFactories.h"
#include "sheet-metal/PartParameters.h"

ZEL_CHAINED(ZELIJov_Factory, ZELJov_FactoryImpl, "ZELFeatCont")

namespace {

void Remove(const ZELISpecObject_var& feature)
{
  if (const LifeCycleObject_var life = feature) life->remove(0);
}

// The part's bending, hole and stamping parameters, which follow the company's standards.
void CompleteParameters(const ZELISpecObject_var& parameters)
{
  if (const ZELIJovParameter_var sets = parameters) sets->InitParameterSets();
}

// Thickness, bend radius and K factor must be there before a feature can follow them.
HRESULT CheckParameters(const ZELISpecObject_var& parameters)
{
  const ZELISmParameter_var part = parameters;
  if (part && SUCCEEDED(part->CheckParameters())) return S_OK;
  return ZELError::GetReturn(2, ZELMake<ZELSmModelInputError>("NoSheetMetalParameters", "ZELSmModelInputError"));
}

}

ZELIContainer_var ZELJov_FactoryImpl::GetContainer()
{
  return ZELIContainer_var(this);
}

HRESULT ZELJov_FactoryImpl::Place(ZELISpecObject_var& feature, const Create& create, const Fill& fill)
{
  return Make(feature, create, [&](const ZELISpecObject_var& made) {
    const HRESULT status = InsertionFeature(GetContainer(), made);
    return SUCCEEDED(status) && fill ? fill(made) : status;
  });
}

ZELISpecObject_var ZELJov_FactoryImpl::Place(const Create& create)
{
  ZELISpecObject_var feature;
  Place(feature, create);
  return feature;
}

HRESULT ZELJov_FactoryImpl::Make(ZELISpecObject_var& feature, const Create& create, const Fill& fill)
{
  feature = nullptr;
  ZELISpecObject_var made;
  HRESULT status;
  try {
    status = create(made);
    if (SUCCEEDED(status) && !made) status = E_FAIL;
    if (SUCCEEDED(status) && fill) status = fill(made);
  }
  catch (const ZELError_var&) {
    Remove(made);
    throw;
  }
  if (FAILED(status)) {
    Remove(made);
    return status;
  }
  SetActivityBidouille(made);
  ForKnowledgeExposition(made);
  feature = made;
  return status;
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateWall(const ZELISpecObject_var& parameters, int noInsertion)
{
  if (FAILED(CheckParameters(parameters))) return nullptr;
  ZELJov_WallFactory factory(parameters, GetContainer());
  const auto create = [&](ZELISpecObject_var& wall) { return factory.CreateWall(wall); };
  ZELISpecObject_var wall;
  if (noInsertion) Make(wall, create);
  else Place(wall, create, [&](const ZELISpecObject_var& made) { return factory.CreateWallSpecs(made); });
  CompleteParameters(parameters);
  return wall;
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateWallOnEdge(const ZELISpecObject_var& parameters)
{
  if (FAILED(CheckParameters(parameters))) return nullptr;
  ZELJov_WallOnEdgeFactory factory(parameters, GetContainer());
  ZELISpecObject_var wall;
  Place(wall, [&](ZELISpecObject_var& made) { return factory.CreateWallOnEdge(made); });
  return wall;
}

HRESULT ZELJov_FactoryImpl::CreateBend(ZELISpecObject_var& bend)
{
  return Make(bend, [&](ZELISpecObject_var& made) { return ZELJovBendFactory({}, GetContainer(), 1).CreateBend(made); });
}

HRESULT ZELJov_FactoryImpl::InitBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend, const unsigned char& useDefaults)
{
  return ZELJovBendFactory(father, GetContainer(), useDefaults).Init(bend);
}

HRESULT ZELJov_FactoryImpl::InitOffsetBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend,
                                           const ZELISpecObject_var& surface, const unsigned char& useDefaults)
{
  return ZELJovOffsetBendFactory(father, GetContainer(), surface, useDefaults).Init(bend);
}

HRESULT ZELJov_FactoryImpl::InitCylindricalBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend,
                                                const unsigned char& useDefaults)
{
  return ZELJovCylindricalBendFactory(father, GetContainer(), useDefaults).Init(bend);
}

HRESULT ZELJov_FactoryImpl::CreateCylindricalBend(const ZELISpecObject_var& father, ZELISpecObject_var& bend, const unsigned char& useDefaults)
{
  return PlaceBend(bend, father, ZELJovCylindricalBendFactory(father, GetContainer(), useDefaults));
}

HRESULT ZELJov_FactoryImpl::CreateConicalBend(const ZELISpecObject_var& father, ZELISpecObject_var& bend, const unsigned char& useDefaults)
{
  return PlaceBend(bend, father, ZELJovConicalBendFactory(father, GetContainer(), useDefaults));
}

HRESULT ZELJov_FactoryImpl::PlaceBend(ZELISpecObject_var& bend, const ZELISpecObject_var& parameters, ZELJovBendFactory&& factory)
{
  bend = nullptr;
  if (const HRESULT status = CheckParameters(parameters); FAILED(status)) return status;
  return Place(bend, [&](ZELISpecObject_var& made) { return factory.CreateBend(made); },
               [&](const ZELISpecObject_var& made) { return factory.Init(made); });
}

HRESULT ZELJov_FactoryImpl::CreateBendExtremity(const ZELISpecObject_var& father, const ZELISpecObject_var& owner,
                                                ZELISpecObject_var& extremity, const unsigned char& useDefaults)
{
  const HRESULT status = Make(extremity, [&](ZELISpecObject_var& made) {
    return ZELJovBendExtremityFactory(father, GetContainer(), useDefaults).CreateBendExtremity(owner, made);
  });
  if (extremity) ZELIPwuParm_var(ZELISpecAttrAccess_var(extremity)->GetActivityParameter())->SetAccess(0);
  return status;
}

HRESULT ZELJov_FactoryImpl::CreateExtrude(const ZELISpecObject_var& parameters, ZELISpecObject_var& extrude)
{
  extrude = nullptr;
  CompleteParameters(parameters);
  if (const HRESULT status = CheckParameters(parameters); FAILED(status)) return status;
  return Place(extrude, [&](ZELISpecObject_var& made) { return ZELJov_ExtrudeFactory(parameters, GetContainer()).CreateExtrude(made); });
}

HRESULT ZELJov_FactoryImpl::CreateRolledWall(const ZELISpecObject_var& parameters, ZELISpecObject_var& rolledWall)
{
  rolledWall = nullptr;
  if (const HRESULT status = CheckParameters(parameters); FAILED(status)) return status;
  ZELJov_RolledWallFactory factory(parameters, GetContainer());
  const HRESULT status = Place(rolledWall, [&](ZELISpecObject_var& made) { return factory.CreateRolledWall(made); },
                               [&](const ZELISpecObject_var&) { return factory.CreateRolledWallSpecs(); });
  CompleteParameters(parameters);
  return status;
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateNewWallOnEdge(const ZELISpecObject_var& parameters)
{
  CompleteParameters(parameters);
  if (FAILED(CheckParameters(parameters))) return nullptr;
  ZELJovNewWallOnEdgeFactory factory(parameters, GetContainer());
  ZELISpecObject_var wall;
  Place(wall, [&](ZELISpecObject_var& made) { return factory.CreateNewWallOnEdge(made); },
        [&](const ZELISpecObject_var& made) { return factory.CreateLitterals(made); });
  return wall;
}

HRESULT ZELJov_FactoryImpl::CreateMultiCornerRelief(const ZELISpecObject_var& input, ZELISpecObject_var& relief)
{
  return Place(relief, [&](ZELISpecObject_var& made) { return ZELJovMultiCornerReliefFactory(input, GetContainer()).CreateMultiCornerRelief(made); });
}

HRESULT ZELJov_FactoryImpl::CreateJog(const ZELISpecObject_var& input, ZELISpecObject_var& jog)
{
  ZELJovJogFactory factory(input, GetContainer());
  return Place(jog, [&](ZELISpecObject_var& made) { return factory.CreateJog(made); }, [&](const ZELISpecObject_var&) {
    factory.CreateJogSpecs();                              // it stands without them too
    return S_OK;
  });
}

HRESULT ZELJov_FactoryImpl::CreateClosedCorner(const ZELISpecObject_var& input, ZELISpecObject_var& corner)
{
  return Place(corner, [&](ZELISpecObject_var& made) { return ZELJovClosedCornerFactory(input, GetContainer()).CreateClosedCorner(made); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreatePredefinedFlange(const ZELISpecObject_var& input)
{
  return Place([&](ZELISpecObject_var& made) { return ZELJovPredefinedFlangeFactory(input, GetContainer()).CreatePredefinedFlange(made); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateOrderProcess()
{
  return Place([&](ZELISpecObject_var& made) { return ZELSHMOrderProcessFactory(GetContainer()).CreateSHMOrderProcess(made); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateUnfoldStamp(const ZELISpecObject_var& input)
{
  return Place([&](ZELISpecObject_var& made) { return ZELJovUnfoldStampFactory(input, GetContainer()).CreateUnfoldStamp(made); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateRemoveFace(const ZELISpecObject_var& input)
{
  return Place([&](ZELISpecObject_var& made) { return ZELJovRemoveFaceFactory(input, GetContainer()).CreateRemoveFace(made); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateProtectedArea()
{
  return Place([&](ZELISpecObject_var& made) { return ZELJovProtectedAreaFactory(GetContainer()).CreateJovProtectedArea(made); });
}

HRESULT ZELJov_FactoryImpl::CreateUnfoldRemoveFaces(const ZELISpecObject_var& input, ZELISpecObject_var& unfold)
{
  return Place(unfold, [&](ZELISpecObject_var& made) { return ZELJovUnfoldRemoveFacesFactory(input, GetContainer()).Instanciate(made); });
}

HRESULT ZELJov_FactoryImpl::CreateExtrusion(const ZELISpecObject_var& parameters, ZELISpecObject_var& extrusion)
{
  extrusion = nullptr;
  CompleteParameters(parameters);                          // the ends of its bends follow them
  if (const HRESULT status = CheckParameters(parameters); FAILED(status)) return status;
  ZELJovExtrusionFeatureFactory factory(parameters, GetContainer());
  return Place(extrusion, [&](ZELISpecObject_var& made) { return factory.CreateExtrusion(made); },
               [&](const ZELISpecObject_var&) { return factory.CreateExtrusionSpecs(); });
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateBendingParameters(unsigned char withParameters)
{
  ZELISpecObject_var set;
  ZELJovBendingParametersFactory(GetContainer()).CreateBendingParameters(set, withParameters);
  return set;
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateHolePropertiesParameters(unsigned char withParameters)
{
  ZELISpecObject_var set;
  ZELJovHolePropertiesParametersFactory(GetContainer()).CreateHolePropertiesParameters(set, withParameters);
  return set;
}

ZELISpecObject_var ZELJov_FactoryImpl::CreateStampingParameters(unsigned char withParameters)
{
  ZELISpecObject_var set;
  ZELJovStampingParametersFactory(GetContainer()).CreateStampingPropertiesParameters(set, withParameters);
  return set;
}
