// A bend end as the operators read it.
#include "ZELJovDFeatureModelBend/src/BendExtremityParameters.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/Extremities.h"
#include "sheet-metal/BendExtremity.h"

using Keys = ZELKeySetZELJovCatalogueStartUps;

// These three functions tie a parameter to its key in the catalogue and to its name. They are
// shared with the class that manages the parameters, so both read and write the same ones.
OwnParameter BendExtremityType(const ZELBaseUnknown* end)
{
  return {end, Keys::GetKeyZELJov_BendExtremityBendExtremity_Type, "BendExtremity_Type"};
}
OwnParameter BendExtremityRadialLength(const ZELBaseUnknown* end)
{
  return {end, Keys::GetKeyZELJov_BendExtremityBendExtremity_RadialLength, "BendExtremity_RadialLength"};
}
OwnParameter BendExtremityAxialLength(const ZELBaseUnknown* end)
{
  return {end, Keys::GetKeyZELJov_BendExtremityBendExtremity_AxialLength, "BendExtremity_AxialLength"};
}

// Gives read and write access to the type and the lengths, and turns them into the extremity
// object that the geometry works with. Values go through the shared accessors, so nothing is
// stored here.
class ZELJovBendExtremityRelief2LImpl : public ZELSmFeatureAdaptor, public virtual ZELISmBendExtremity,
                                        public virtual ZELISmBendExtremityRelief2L
{
public:
  HRESULT GetType(int& type) override
  {
    double value;
    const HRESULT status = BendExtremityType(this).GetValue(value);
    // The accessor gives numbers as double, while the type is a whole number.
    type = static_cast<int>(value);
    return status;
  }
  HRESULT GetTypeParm(ZELISpecObject_var& parameter) override { return BendExtremityType(this).Get(parameter); }
  HRESULT CreateSmExtremity(ZELSmExtremity*& end) override;

  // Writing goes straight to the end's own parameter. Ties to the part are handled by the
  // parameter manager, not here.
  HRESULT SetRadialLength(const double& millimetres) override { return BendExtremityRadialLength(this).SetLength(millimetres); }
  HRESULT SetAxialLength(const double& millimetres) override { return BendExtremityAxialLength(this).SetLength(millimetres); }
  HRESULT GetRadialLength(double& millimetres) override { return BendExtremityRadialLength(this).GetValue(millimetres); }
  HRESULT GetAxialLength(double& millimetres) override { return BendExtremityAxialLength(this).GetValue(millimetres); }
  HRESULT GetRadialLengthParm(ZELISpecObject_var& parameter) override { return BendExtremityRadialLength(this).Get(parameter); }
  HRESULT GetAxialLengthParm(ZELISpecObject_var& parameter) override { return BendExtremityAxialLength(this).Get(parameter); }
};

ZEL_CHAINED(ZELISmBendExtremity, ZELJovBendExtremityRelief2LImpl, "ZELJov_BendExtremity")
ZEL_CHAINED(ZELISmBendExtremityRelief2L, ZELJovBendExtremityRelief2LImpl, "ZELJov_BendExtremity")

HRESULT ZELJovBendExtremityRelief2LImpl::CreateSmExtremity(ZELSmExtremity*& end)
{
  // The object is made with new and not kept here, so the caller owns it. It stays null on
  // failure.
  end = nullptr;
  int type;
  double radial, axial, thickness = 0;
  if (const HRESULT status = GetType(type); FAILED(status)) return status;
  GetRadialLength(radial);
  GetAxialLength(axial);
  GetThickness(thickness);
  // A number that matches none of the cases leaves the pointer null and ends in E_FAIL.
  switch (static_cast<ZELSmBendEnd::Type>(type)) {         // without a default: the compiler tells which kind is missing
  case ZELSmBendEnd::Minimum: end = new ZELSmMinExtremity; break;
  // The two reliefs use the lengths and the thickness. With 1 mm radial and 2 mm axial, the values
  // InitDefaultParms gives, the object gets 1, 2 and the thickness in this order.
  case ZELSmBendEnd::SquareRelief: end = new ZELSmSquareReliefExtremity(radial, axial, thickness); break;
  case ZELSmBendEnd::RoundRelief: end = new ZELSmRoundReliefExtremity(radial, axial, thickness); break;
  case ZELSmBendEnd::Linear: end = new ZELSmMaxLinearExtremity; break;
  case ZELSmBendEnd::Tangent: end = new ZELSmMaxCurvedExtremity; break;
  // These three differ as types on the feature but share one shape of end.
  case ZELSmBendEnd::Maximum:
  case ZELSmBendEnd::Closed:
  case ZELSmBendEnd::FlatJoint: end = new ZELSmMaxExtremity; break;
  }
  return end ? S_OK : E_FAIL;
}
