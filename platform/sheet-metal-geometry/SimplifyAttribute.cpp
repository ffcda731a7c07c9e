/*
 * Registers a stream attribute that carries one short, the simplify mode, which is written and
 * read after the data of the base class.
 */
#include "sheet-metal-geometry/SimplifyAttribute.h"
#include "geometry/ZELMathStream.h"

static ZELHVTAttrId identifier;
static const HRESULT registered = identifier.SecureInit("ZELSHMSimplifyAttribute", "ZELSHMSIMPLIFY", ZELHVTStreamAttribute::_UAID, 1,
                                                        +[]() -> ZELHVTAttribute* { return new ZELSHMSimplifyAttribute; });

const ZELHVTAttrId& ZELSHMSimplifyAttribute::GetId()
{
  return identifier;
}

void ZELSHMSimplifyAttribute::Stream(ZELMathStream& stream) const
{
  ZELHVTStreamAttribute::Stream(stream);
  stream.WriteShort(mode);
}

// Must read in the order in which Stream writes: the base first, then the mode.
void ZELSHMSimplifyAttribute::UnStream(ZELMathStream& stream)
{
  ZELHVTStreamAttribute::UnStream(stream);
  stream.ReadShort(mode);
}
