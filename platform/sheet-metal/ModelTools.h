#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELTopData.h"
#include <memory>

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELMfErrUpdate)
class ZELHVTJournalList;

// What every build asks of the objects around it.
class ZEL_EXPORT ZELSmModelTools
{
public:
  // The one road to a body: that of a storage feature, a sketch, a plane or a reference to faces and edges; of a sheet-metal
  // feature the folded part after it. Fails when there is none. A result that is still empty gives null and success.
  static HRESULT GetBodyFromSpec(const ZELISpecObject_var&, ZELBody_var&);
  static ZELBody_var GetBodyFromSpec(const ZELISpecObject_var&);               // null in both cases

  // As `ZELISHMSoftConfiguration` says. The flag has no effect.
  static HRESULT GetConfiguration(const ZELISpecObject_var& feature, ZELSoftwareConfiguration*&, int& isNew);
  static HRESULT StoreConfiguration(const ZELISpecObject_var& feature, ZELIn<ZELSoftwareConfiguration>, unsigned char = 0);
  static short GetLevel(ZELIn<ZELSoftwareConfiguration>);  // -1 for null

  static HRESULT GetPartThickness(const ZELISpecObject_var& feature, double& millimetres);     // that applies to the feature

  // The journal of the top data tells which cell is whose copy. The numbers have no effect.
  static HRESULT CloneBody(ZELIn<ZELGeoFactory>, ZELIn<ZELBody>, ZELBody_var& clone, const ZELTopData&, int = 0, int kind = 1);

  // Names the cells of the body by what the journal tells, and makes it the result of the holder. Of a part's result the inputs lie
  // in the body, and the sources are what it was made from; a shape was made from both.
  static HRESULT CreateProcReport(const ZELISpecObject_var& holder, ZELIn<ZELBody>, ZELIn<ZELSoftwareConfiguration>,
                                  std::unique_ptr<ZELHVTJournalList>, const ZELListValZELBaseUnknown_var& inputs,
                                  const ZELListValZELBaseUnknown_var& sources, bool isResult);

  [[noreturn]] static void ThrowErrorUpdate(int, const ZELUnicodeString& text);
};

class ZEL_EXPORT ZELSmModelErrorTools
{
public:
  // An update error in the words of the newest error, which is then forgotten; without one, in those of the key. Their first
  // parameter is the feature's name.
  static ZELMfErrUpdate_var GetLastInternalError(const ZELISpecObject_var& feature, const char* key, const char* catalogue);
};

// Puts under a feature what serves it alone. There may be nothing to do, which is a success.
class ZEL_EXPORT ZELSmModelAggregationTools
{
public:
  static HRESULT AggregateSketch(const ZELISpecObject_var& sketch, const ZELISpecObject_var& feature, int = 1);    // and hides it
  static HRESULT DisaggregateSketch(const ZELISpecObject_var& sketch, const ZELISpecObject_var& feature);          // and shows it
  static HRESULT AggregateFeatureOnFly(const ZELISpecObject_var& element, const ZELISpecObject_var& feature);      // but no sketch

  // What the feature no longer uses, such as a plane, leaves it and lives on: others may use it too.
  static void DisaggregateUnused(const ZELISpecObject_var& element, const ZELISpecObject_var& feature);
};

class ZEL_EXPORT ZELSmModel_InterfacesTools
{
public:
  // All objects below the feature that answer the interface.
  static HRESULT Recherche_Objet_IN(const ZELISpecObject_var& feature, const ZELIID&, ZELListValZELISpecObject_var&);
};

class ZEL_EXPORT ZELSmUngroupToolsUtilities
{
public:
  // The cells of a new result that descend from a cell of an old one, by their names.
  static HRESULT RechercheDunEnfantDuneCelluleATraversScopes(ZELIn<ZELCell>, const ZELISpecObject_var& oldResult,
                                                             const ZELISpecObject_var& newResult, ZELListPtrZELCell& children);
};
