#pragma once
#include "document/ZELSpecObject.h"

// Says for which views a feature is made. It always has both.
using ZELSHMVueDefinitions = int;

// Base of all feature factories. A start-up that its catalogue does not have gives null. Extensions are written `Type`@`Catalogue`,
// and left empty where a feature has none.
class ZEL_EXPORT ZELSHM_ForAllFactory : public virtual ZELBaseUnknown
{
public:
  virtual ZELISpecObject_var InstanciateSHMParameterStartUpByOsm(const ZELUnicodeString& catalogue, const ZELUnicodeString& startUp,
                                                                 const ZELIContainer_var&);
  virtual HRESULT AddExtensionSHMStartUp(const ZELISpecObject_var& feature, const ZELUnicodeString& extension);

  // A feature that generates others gets the tool that holds them.
  virtual ZELISpecObject_var InstanciateSHMGenerativeStartUpByOsm(const ZELUnicodeString& catalogue,
                                                                  const ZELUnicodeString& startUp,
                                                                  const ZELUnicodeString& flatExtension,
                                                                  const ZELUnicodeString& foldedExtension, const ZELIContainer_var&,
                                                                  ZELSHMVueDefinitions = 2);
  virtual ZELISpecObject_var InstanciateSHMMiniStartUpByOsm(const ZELUnicodeString& catalogue, const ZELUnicodeString& startUp,
                                                            const ZELIContainer_var&);         // without extensions

  ZELISpecObject_var InstanciateSHMStartUpByOsm(const ZELUnicodeString& catalogue, const ZELUnicodeString& startUp,
                                                const ZELUnicodeString& flatExtension, const ZELUnicodeString& foldedExtension,
                                                const ZELIContainer_var&, ZELSHMVueDefinitions = 2);

  // For what belongs to another feature, such as the ends of a bend.
  ZELISpecObject_var InstanciateBasicSHMStartUpByOsm(const ZELUnicodeString& catalogue, const ZELUnicodeString& startUp,
                                                     const ZELIContainer_var&);
  HRESULT AggregateFeature(const ZELISpecObject_var& feature, const ZELISpecObject_var& father);

  // Into the part, behind its current shape feature. The new feature is then the current one.
  HRESULT InsertionFeature(const ZELIContainer_var&, const ZELISpecObject_var& feature);

  void SetActivityBidouille(const ZELISpecObject_var& feature);                // the parameter that switches it off
  void ForKnowledgeExposition(const ZELISpecObject_var&) {}                    // parameters are found without it
};

class ZEL_EXPORT ZELSHMStartUpServices
{
public:
  // The start-up itself; an enumeration answers `ZELIEnumere`.
  static ZELISpecObject_var RetrieveSU(const char* name, const char* catalogue);
};
