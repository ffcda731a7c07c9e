/*
 * Enters the cell in the list of each of its names, and takes it out again when the attribute
 * goes.
 */
#include "mechanical/CellNames.h"

ZELHVTAttrId CellNames::identifier;

CellNames::CellNames(ZELCell& named, const NameTable::Names& given) : cell(named), names(given)
{
  for (ZELMfName* const name : names) name->cells.push_back(&cell);
}

CellNames::~CellNames()
{
  for (ZELMfName* const name : names) name->cells.erase(std::ranges::find(name->cells, &cell));
}
