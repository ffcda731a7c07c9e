#pragma once
#include "geometry/ZELTopOperator.h"

// A closed outline of open wires: each is cut where it crosses the one before it and the one after it.
class ZEL_EXPORT ZELSmWireFromListOfWiresOperator : public ZELTopOperator
{
public:
  ZELSmWireFromListOfWiresOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, const ZELListPtrZELBody& wires);
  void SetWiresBeChecked(int) {}

protected:
  int RunOperator() override;

private:
  ZELListPtrZELBody wires;
};

ZEL_EXPORT ZELSmWireFromListOfWiresOperator* ZELSmCreateWireFromListOfWiresOperator(ZELIn<ZELGeoFactory>, const ZELTopData&,
                                                                                    const ZELListPtrZELBody& wires);
