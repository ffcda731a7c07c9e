// The wall for other products.
#include "foundation/src/HandOut.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "interfaces/ZELIJovInternalWall.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"

// Keeps no state: the calls go to the ZELIJov_Wall of the same object, which GetWall fetches anew
// each time. What is added is a translation of types and of the sketch position, which joins the
// wall's position and its material side in one number.
class ZELEJovInternalWall : public virtual ZELIJovInternalWall
{
public:
  HRESULT GetProfile(ZELIMmiMechanicalFeature_var& profile) override { return HandOut(GetWall(), &ZELIJov_Wall::GetProfile, profile); }
  HRESULT SetProfile(const ZELIMmiMechanicalFeature_var& profile) override { return GetWall()->SetProfile(profile); }

  HRESULT GetSketchPosition(int& position) override
  {
    const HRESULT status = GetWall()->GetPosition(position);
    int side;
    // GetMaterialDir sets 1 before it reads, so the side is defined even if the read fails, and
    // the position then stays as it was.
    GetWall()->GetMaterialDir(side);
    // A profile on the skin with the matter against the normal is reported as 2.
    if (position == ZELIJov_Wall::OnSkin && side == -1) position = 2;
    return status;
  }
  HRESULT SetSketchPosition(int position) override
  {
    // Any value but InMiddle is stored as OnSkin; the side is not stored here and has to be set
    // through SetMaterialDir.
    return GetWall()->SetPosition(position == ZELIJov_Wall::InMiddle ? ZELIJov_Wall::InMiddle : ZELIJov_Wall::OnSkin);
  }

  HRESULT GetListTangentTo(ZELListValZELIMmiMechanicalFeature_var& elements) override
  {
    ZELListValZELISpecObject_var held;
    const HRESULT status = GetWall()->GetListTangentTo(held);
    for (const ZELISpecObject_var& element : held) {
      // An empty entry, such as a deleted element, ends the call; those before it are already in
      // the caller's list.
      if (!element) return E_FAIL;
      elements.Append(element);
    }
    return status;
  }
  HRESULT AddTangentTo(const ZELIMmiMechanicalFeature_var& element) override { return GetWall()->AddTangentTo(element); }
  HRESULT RemoveTangentTo(int position, const ZELIMmiMechanicalFeature_var& element) override
  {
    return GetWall()->RemoveTangentTo(position, element);
  }

  HRESULT GetOffsetParm(ZELIPwuParm_var& parameter) override { return HandOut(GetWall(), &ZELIJov_Wall::GetOffsetParm, parameter); }
  HRESULT GetMaterialDir(int& sign) override { return GetWall()->GetMaterialDir(sign); }
  HRESULT SetMaterialDir(int sign) override { return GetWall()->SetMaterialDir(sign); }

  HRESULT GetProfileCenterAndNormal(ZELMathPoint& center, ZELMathVector& normal) override
  {
    return SUCCEEDED(GetWall()->GetProfileCenter(center)) ? GetWall()->GetMaterialNormal(normal, nullptr) : E_FAIL;
  }
  HRESULT CompareNormalWithSupport(int& sides) override { return GetWall()->CompareNormalWithSupport(GetFeatureGeoFactory(this), 0, sides); }
  HRESULT FindTangentToFace(const ZELIMmiMechanicalFeature_var& element) override
  {
    // The wall's method takes a reference to another handle type, so it gets a local one.
    ZELISpecObject_var face = element;
    return GetWall()->FindTangentToFace(GetFeatureGeoFactory(this), face);
  }

private:
  ZELIJov_Wall_var GetWall() const { return ZELIJov_Wall_var(this); }
};

ZEL_DIRECT(ZELIJovInternalWall, ZELEJovInternalWall, "ZELJov_Wall")
