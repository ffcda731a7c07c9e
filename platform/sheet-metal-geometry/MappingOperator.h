#pragma once
#include "document/ZELSpecObject.h"
#include "sheet-metal-geometry/SheetOperator.h"

// Brings a folded body into the flat pattern by the maps of a feature. Cells without a map stay out.
class ZEL_EXPORT ZELSHMMappingOperator : public ZELSmInternalTopoOperator
{
public:
  enum Kind
  {
    Wires = 1,                                             // each edge follows the face of the reference body on which it lies
    Shells = 2                                             // each face follows its own map
  };

  ZELSHMMappingOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> folded);

  void SetFeature(const ZELISpecObject_var& withMaps, int = 0) { feature = withMaps; }
  void SetKind(int other) { kind = other; }
  void SetReferenceBody(ZELIn<ZELBody> folded, int = 0) { reference = ZELBody_var(folded.Get()); }

protected:
  int RunOperator() override;

private:
  ZELIMapTransformation_var FindMap(ZELCell&) const;       // null when the cell has none

  ZELBody_var body, reference;
  ZELISpecObject_var feature;
  int kind = Wires;
};

ZEL_EXPORT ZELSHMMappingOperator* ZELCreateSHMMappingOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> folded);
