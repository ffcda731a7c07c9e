#pragma once
#include "mechanical/NameTable.h"

// What a cell was called first. The names know the cell as long as it has them.
class CellNames : public ZELHVTAttribute
{
public:
  CellNames(ZELCell&, const NameTable::Names&);            // a list of the part's table
  ~CellNames() override;

  static const CellNames* Of(const ZELCell& cell) { return static_cast<const CellNames*>(cell.GetAttribute(&identifier)); }

  const ZELHVTAttrId* GetHVTAttrId() const override { return &identifier; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override { return nullptr; }

  static ZELHVTAttrId identifier;

  ZELCell& cell;
  const NameTable::Names& names;
};
