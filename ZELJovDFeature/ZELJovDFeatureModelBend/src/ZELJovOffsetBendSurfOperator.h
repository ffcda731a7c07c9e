#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendOperator.h"

// Fits a given surface between the supports of a bend: its edges are cut where they leave the supports, and know which side stays.
// The result is oriented into the sheet.
//
// The volume body is the part, and the bodies of the supports hold the faces of it on which the surface ends. A bend at the border of
// the sheet has one support.
class ZEL_EXPORT ZELJovOffsetBendSurfOperator : public ZELJovBendOperator
{
public:
  ZELJovOffsetBendSurfOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);
  ZELJovOffsetBendSurfOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part, ZELIn<ZELBody> surface,
                               ZELIn<ZELBody> support1, ZELIn<ZELBody> support2);

  const ZELBody_var& GetSupport1Body() const { return supports[0]; }
  void SetSupport1Body(ZELIn<ZELBody> body) { supports[0] = ZELBody_var(body.Get()); }

  void RequireDefinitionOfInputAndOutputObjects() override;

protected:
  int RunOperator() override;
  void WriteInputValues(ZELHVTStream&) override;
  void ReadInputValues(ZELHVTStream&, short version) override;

private:
  ZELBody_var MakeCanonic() const;                         // null when the surface is exact already
  void TurnIntoSheet();

  std::array<ZELBody_var, 2> supports;
};
