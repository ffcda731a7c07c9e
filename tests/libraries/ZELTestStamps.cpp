// The stamps' standards, as a module keeps them.
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/PartParameters.h"
#include "sheet-metal/ReadyMadeFeatures.h"
#include "sheet-metal/StandardTables.h"

// Links the standards of stamps to the columns of a design table, then writes the standard of each
// kind into the stamps themselves. The object extended is the set of stamping parameters: its
// father holds the sheet-metal parameters and the table, and the father of that is where the
// stamps are looked for.
ZEL_MODULE(ZELTestStamps)

// Connects each kind of stamp with its column, and tells the stamps. One of the kind 19 refuses every standard.
class TestStampStandards : public ZELESmStampingParameterManageStandardTables
{
  HRESULT ConnectStandardTable(ZELIDesignTable_var&) override
  {
    const ZELISpecObject_var father = ZELISpecObject_var(this)->GetFather();
    const ZELISmParameter_var parameters = father;
    ZELIDesignTable_var table;
    // Without a design table there is nothing to connect, which counts as success and leaves the
    // stamps untouched.
    if (FAILED(parameters->GetDesignTable(table))) return S_OK;
    std::vector<ZELSmStandardTables::Column> pairs;
    // Places count from 1 in these lists. The kind and the column at the same place belong
    // together, so both lists must keep the same order.
    for (int place = 1; place <= kinds.Size(); ++place) pairs.push_back({Standard(kinds[place]), columns[place].c_str()});
    ZELSmStandardTables::ConnectColumns(table, pairs);
    ZELSmStandardTables::UpdateDriven(father->GetFather(), ZELISmStamp::ClassId(), "Stamp Table",
                                      [&](const ZELISpecObject_var& stamp) {
                                        const int kind = ZELISmPunch_var(stamp)->GetKind();
                                        // Thrown before the standard is read or set, so a stamp of
                                        // this kind keeps what it had.
                                        if (kind == 19) ZELError::Throw(ZELMake<ZELInputError>("no such stamp", ""));
                                        ZELUnicodeString standard;
                                        ZELSmParameterTools::GetStringValue(Standard(kind), standard);
                                        return ZELISmStamp_var(stamp)->SetStandard(standard);
                                      });
    return S_OK;
  }

  // Gives the parameter object that holds the standard of a kind. It serves both the columns above
  // and the value handed to a stamp, so the two refer to the same parameter.
  ZELISpecObject_var Standard(int kind) const
  {
    ZELISpecObject_var standard;
    ZELISmStampingParameters_var(this)->GetStandardParm(kind, standard);
    return standard;
  }
};
ZEL_DIRECT(ZELISmManageStandardTables, TestStampStandards, "ZELJov_StampingParameters")
