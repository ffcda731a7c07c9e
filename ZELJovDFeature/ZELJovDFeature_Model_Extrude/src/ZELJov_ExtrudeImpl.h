#pragma once
#include "ZELJovDFeature_Model_Extrude/src/SweptSheet.h"
#include "document/ZELSpecObject.h"

class ZELMathDirection;

// The extrude. A rolled wall is one too: it takes other profiles.
class ZELJov_ExtrudeImpl : public SweptSheet
{
public:
  HRESULT SetProfile(const ZELISpecObject_var& sketch, bool check, bool fixedPointFromProfile, bool aggregate) override;
  HRESULT IsSketchAuthorized(const ZELISpecObject_var& candidate, bool quietly) override;
  HRESULT ComputeSketchType(const ZELISpecObject_var& candidate, int& kind) override;
  HRESULT SetSketchType(int kind) override;

  HRESULT CreateSkeletonBodyFromSpecifications(const ZELGeoFactory_var& factory, const ZELBody_var& profile, ZELTopData* topData,
                                               ZELBody_var& skeleton) override;

protected:
  // How far the sheet reaches on a side: to an element, else by a length.
  struct Limit
  {
    int type = Dimension;
    double length = 0;
    ZELISpecObject_var element;
  };

  virtual HRESULT CreateSkeletonBody(const ZELGeoFactory_var& factory, const ZELBody_var& profile, const ZELTopData& topData,
                                     const ZELMathDirection& normal, const Limit& start, const Limit& end, ZELBody_var& skeleton);

private:
  HRESULT ReadLimit(int side, Limit&);
};
