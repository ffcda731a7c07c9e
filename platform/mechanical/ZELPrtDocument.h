#pragma once
#include "document/ZELFeatCont.h"

ZEL_DECLARE(ZELIMechanicalRootFactory)
ZEL_DECLARE(ZELIMfSynchroFailureReportMng)
ZEL_DECLARE(ZELIPrtContainer)

// What the feature container of a part answers.
class ZEL_EXPORT ZELIPrtContainer : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPrtContainer)
public:
  virtual ZELISpecObject_var GetPart() { return {}; }
  virtual ZELIContainer_var GetGeometricContainer() { return {}; }             // answers `ZELGeoFactory`
  virtual ZELIMfSynchroFailureReportMng_var GetFailureReportMng() { return {}; }
};

class ZEL_EXPORT ZELIMechanicalRootFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalRootFactory)
public:
  // An empty set, which can be the part's current feature.
  virtual ZELISpecObject_var CreateSet(const ZELUnicodeString& name, const ZELISpecObject_var& father) { return {}; }
};

// A part that a program fills: its features, their geometry, and one tool that keeps the features in order. All of it ends with the
// document.
class ZEL_EXPORT ZELPrtDocument
{
public:
  explicit ZELPrtDocument(const char* partType = "MechanicalPart");
  ~ZELPrtDocument();
  ZELPrtDocument(const ZELPrtDocument&) = delete;
  ZELPrtDocument& operator=(const ZELPrtDocument&) = delete;

  ZELISpecObject_var GetPart() const;
  ZELIContainer_var GetContainer() const { return container; }

private:
  ZELFeatCont_var container;
};
