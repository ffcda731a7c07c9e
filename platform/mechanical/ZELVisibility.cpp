/*
 * Keeps one flag for an object behind three interfaces, two of which count shown as 1 and the
 * third as 0.
 */
#include "mechanical/ZELVisibility.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class Visibility : public virtual ZELIGraphicProperties, public virtual ZELIMechanicalVisu, public virtual ZELIVisProperties
{
public:
  // Overrides the method of both interfaces that declare it.
  int GetShowMode() override { return isShown; }
  // Any number but 0 means shown and reads back as 1.
  void SetShowMode(int mode) override { isShown = mode != 0; }

  HRESULT GetPropertiesAtt(ZELVisPropertiesValues& values, int, int, int, int) override
  {
    values.SetShow(!isShown);
    return S_OK;
  }
  HRESULT SetPropertiesAtt(const ZELVisPropertiesValues& values, int, int, int, int) override
  {
    // Turned round: a value of 1 hides the object, and `GetShowMode` then answers 0.
    isShown = !values.GetShow();
    return S_OK;
  }

private:
  bool isShown = true;
};

}

ZEL_KEPT(ZELIGraphicProperties, Visibility, "ZELSpecObject")
ZEL_KEPT(ZELIMechanicalVisu, Visibility, "ZELSpecObject")
ZEL_KEPT(ZELIVisProperties, Visibility, "ZELSpecObject")
