// A checker for thickness standards, as a module has it.
#include "object-modeler/ZELRegistration.h"
#include "setup-data/ZELISetupDataFormatChecker.h"
#include "setup-data/ZELSetupData.h"

// Hands the check of a resource over to the sheet-metal library: the sheet is fetched from the
// resource first, then its thicknesses are tested, and the status and message of that test go back
// to the caller.
ZEL_MODULE(ZELTestChecker)

class TestChecker : public virtual ZELISetupDataFormatChecker
{
public:
  HRESULT CheckFormat(int, const ZELBaseUnknown_var& resource, ZELUnicodeString& message, int&) override
  {
    ZELIPwuSheet_var sheet;
    int columns;
    ZELListValZELUnicodeString names;
    ZELISetupDataResource_var(resource)->GetSheet(sheet);
    return ZELSetupData::CheckThicknesses(sheet, columns, names, message);
  }
};
ZEL_DIRECT(ZELISetupDataFormatChecker, TestChecker, "ZELJovResourcesZELJovRscCheckThicknessStd")
