// Creates features for other products: those of the module through its central factory, stamps through the platform's.
#include "document/ZELSpecObject.h"
#include "interfaces/ZELIJovInternalFactory.h"
#include "interfaces/ZELIJov_Factory.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include <functional>

class ZELEJovInternalFactory : public virtual ZELIJovInternalFactory
{
  using Input = const ZELISpecObject_var&;
  using Output = ZELIMmiMechanicalFeature_var*;

public:
  HRESULT CreateWall(Input input, Output created) override
  {
    return Create(input, created, [&](ZELISpecObject_var& wall) { return Keep(wall, [&] { return GetFactory()->CreateWall(input, 0); }); });
  }
  HRESULT CreateNewWallOnEdge(Input input, Output created) override
  {
    return Create(input, created, [&](ZELISpecObject_var& wall) { return Keep(wall, [&] { return GetFactory()->CreateNewWallOnEdge(input); }); });
  }
  HRESULT CreateCylindricalBend(Input input, Output created) override
  {
    return Create(input, created, [&](ZELISpecObject_var& bend) { return GetFactory()->CreateCylindricalBend(input, bend); });
  }
  HRESULT CreateConicalBend(Input input, Output created) override
  {
    return Create(input, created, [&](ZELISpecObject_var& bend) { return GetFactory()->CreateConicalBend(input, bend); });
  }
  HRESULT CreateExtrusion(Input input, Output created) override { return Create(input, created, &ZELIJov_Factory::CreateExtrusion); }
  HRESULT CreateRolledWall(Input input, Output created) override { return Create(input, created, &ZELIJov_Factory::CreateRolledWall); }
  HRESULT CreateMultiCornerRelief(Input input, Output created) override
  {
    return Create(input, created, &ZELIJov_Factory::CreateMultiCornerRelief);
  }
  HRESULT CreateJog(Input input, Output created) override { return Create(input, created, &ZELIJov_Factory::CreateJog); }
  HRESULT CreateClosedCorner(Input input, Output created) override { return Create(input, created, &ZELIJov_Factory::CreateClosedCorner); }

  HRESULT CreateStampType16(Input input, Output created) override { return CreateStamp(input, created, 16); }
  HRESULT CreateStampType18(Input input, Output created) override { return CreateStamp(input, created, 18); }
  HRESULT CreateStampType19(Input input, Output created) override { return CreateStamp(input, created, 19); }
  HRESULT CreateStampType21(Input input, Output created) override
  {
    return CreateStamp(input, created, 21, &ZELISmStampFactory::CreateStampWithReference);
  }
  HRESULT CreateStampType22(Input input, Output created) override { return CreateStamp(input, created, 22); }
  HRESULT CreateStampType25(Input input, Output created) override { return CreateStamp(input, created, 25); }

private:
  ZELIJov_Factory_var GetFactory() const { return ZELIJov_Factory_var(this); }

  // A creation that answers nothing leaves its reason as the newest error.
  template <class Make> static HRESULT Keep(ZELISpecObject_var& feature, const Make& make)
  {
    ZELError_var reason;
    {
      const ZELErrorScope scope;
      feature = make();
      if (!feature) reason = ZELError::ZELGetLastError();
    }
    return feature ? S_OK : ZELError::GetReturn(2, reason);
  }

  static HRESULT Create(Input input, Output created, const std::function<HRESULT(ZELISpecObject_var&)>& make)
  {
    if (!created) return E_FAIL;
    *created = nullptr;
    if (!input) return E_FAIL;
    ZELISpecObject_var feature;
    if (const HRESULT status = make(feature); FAILED(status)) return status;
    *created = feature;
    return *created ? S_OK : E_FAIL;
  }

  HRESULT Create(Input input, Output created, HRESULT (ZELIJov_Factory::*make)(Input, ZELISpecObject_var&)) const
  {
    return Create(input, created, [&](ZELISpecObject_var& feature) { return ((*GetFactory()).*make)(input, feature); });
  }

  static HRESULT CreateStamp(Input input, Output created, int kind,
                             HRESULT (ZELISmStampFactory::*make)(Input, int&, ZELISpecObject_var&) = &ZELISmStampFactory::CreateStamp)
  {
    const ZELISmStampFactory_var factory = ZELMake<ZELObject>("ZELJovStampFactory");
    return Create(input, created, [&](ZELISpecObject_var& stamp) { return ((*factory).*make)(input, kind, stamp); });
  }
};

ZEL_DIRECT(ZELIJovInternalFactory, ZELEJovInternalFactory, "ZELFeatCont")
