#pragma once
#include "interfaces/ZELIJov_Factory.h"
#include "sheet-metal/FeatureFactory.h"
#include <functional>

class ZELJovBendFactory;

// Creates every kind of feature with that kind's own factory, and places it in the part.
class ZELJov_FactoryImpl : public ZELSHM_ForAllFactory, public virtual ZELIJov_Factory
{
public:
  ZELISpecObject_var CreateWall(const ZELISpecObject_var& parameters, int noInsertion) override;
  ZELISpecObject_var CreateWallOnEdge(const ZELISpecObject_var& parameters) override;

  HRESULT CreateBend(ZELISpecObject_var& bend) override;
  HRESULT InitBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend, const unsigned char& useDefaults) override;
  HRESULT InitOffsetBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend, const ZELISpecObject_var& surface,
                         const unsigned char& useDefaults) override;
  HRESULT InitCylindricalBend(const ZELISpecObject_var& father, const ZELISpecObject_var& bend, const unsigned char& useDefaults) override;
  HRESULT CreateCylindricalBend(const ZELISpecObject_var& father, ZELISpecObject_var& bend, const unsigned char& useDefaults) override;
  HRESULT CreateConicalBend(const ZELISpecObject_var& father, ZELISpecObject_var& bend, const unsigned char& useDefaults) override;
  HRESULT CreateBendExtremity(const ZELISpecObject_var& father, const ZELISpecObject_var& owner, ZELISpecObject_var& extremity,
                              const unsigned char& useDefaults) override;

  HRESULT CreateExtrude(const ZELISpecObject_var& parameters, ZELISpecObject_var& extrude) override;
  HRESULT CreateRolledWall(const ZELISpecObject_var& parameters, ZELISpecObject_var& rolledWall) override;
  ZELISpecObject_var CreateNewWallOnEdge(const ZELISpecObject_var& parameters) override;

  HRESULT CreateMultiCornerRelief(const ZELISpecObject_var& input, ZELISpecObject_var& relief) override;
  HRESULT CreateJog(const ZELISpecObject_var& input, ZELISpecObject_var& jog) override;
  HRESULT CreateClosedCorner(const ZELISpecObject_var& input, ZELISpecObject_var& corner) override;

  ZELISpecObject_var CreatePredefinedFlange(const ZELISpecObject_var& input) override;
  ZELISpecObject_var CreateOrderProcess() override;
  ZELISpecObject_var CreateUnfoldStamp(const ZELISpecObject_var& input) override;
  ZELISpecObject_var CreateRemoveFace(const ZELISpecObject_var& input) override;
  ZELISpecObject_var CreateProtectedArea() override;
  HRESULT CreateUnfoldRemoveFaces(const ZELISpecObject_var& input, ZELISpecObject_var& unfold) override;
  HRESULT CreateExtrusion(const ZELISpecObject_var& parameters, ZELISpecObject_var& extrusion) override;

  ZELISpecObject_var CreateBendingParameters(unsigned char withParameters) override;
  ZELISpecObject_var CreateHolePropertiesParameters(unsigned char withParameters) override;
  ZELISpecObject_var CreateStampingParameters(unsigned char withParameters) override;

private:
  using Create = std::function<HRESULT(ZELISpecObject_var& feature)>;
  using Fill = std::function<HRESULT(const ZELISpecObject_var& feature)>;

  // Creates a feature, inserts it into the part and fills it. A step that fails, or throws, takes the feature away again.
  HRESULT Place(ZELISpecObject_var& feature, const Create&, const Fill& = {});
  ZELISpecObject_var Place(const Create&);                 // null when it fails

  // The same for a feature that another one owns: it is not inserted.
  HRESULT Make(ZELISpecObject_var& feature, const Create&, const Fill& = {});

  HRESULT PlaceBend(ZELISpecObject_var& bend, const ZELISpecObject_var& parameters, ZELJovBendFactory&&);

  ZELIContainer_var GetContainer();
};
