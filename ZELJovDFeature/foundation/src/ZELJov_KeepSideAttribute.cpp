/*
 * Registers the attribute's identifier and writes and reads its value after the data of the parent
 * class. Stream and UnStream must keep the same order.
 */
#include "foundation/src/ZELJov_KeepSideAttribute.h"
#include "geometry/ZELMathStream.h"
#include "object-modeler/ZELRegistration.h"

short ZELJov_KeepSideAttribute::Register()
{
  static const short registered = [] {
    // The parent's identifier must be set up before ours is derived from it.
    const short parentLevel = ZELHVTStreamAttribute::ZELHVTAttrIdSecureInit();
    _UAID.SecureInit("ZELJov_KeepSideAttribute", "ZELJOVKEEPSIDE", ZELHVTStreamAttribute::_UAID, 1,
                     +[]() -> ZELHVTAttribute* { return new ZELJov_KeepSideAttribute; });
    return parentLevel;
  }();
  return registered;
}

void ZELJov_KeepSideAttribute::Stream(ZELMathStream& stream) const
{
  ZELHVTStreamAttribute::Stream(stream);
  // Values from -32768 to 32767 come back unchanged.
  stream.WriteShort(static_cast<short>(value));
}

void ZELJov_KeepSideAttribute::UnStream(ZELMathStream& stream)
{
  ZELHVTStreamAttribute::UnStream(stream);
  short side = 0;
  stream.ReadShort(side);
  value = side;
}

// Tells the geometric modeler who knows the attribute.
class ZELJOVKEEPSIDEExt : public virtual ZELIHVTDomainBinder
{
public:
  // The same text as in Register and in the registration below; they change together.
  const char* GetDomainName() override { return "ZELJOVKEEPSIDE"; }
};
ZEL_DIRECT(ZELIHVTDomainBinder, ZELJOVKEEPSIDEExt, "ZELJOVKEEPSIDE")
