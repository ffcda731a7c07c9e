/*
 * Gives each part one geometry factory and one table of names, both made together with the
 * container.
 */
#pragma once
#include "geometry/ZELGeoFactory.h"
#include "mechanical/NameTable.h"
#include "mechanical/ZELPrtDocument.h"
#include <set>

// What a part has besides its objects.
class PartContainer : public virtual ZELIPrtContainer
{
public:
  static PartContainer& Of(const ZELIContainer_var&);

  ZELISpecObject_var GetPart() override { return part; }
  ZELIContainer_var GetGeometricContainer() override { return factory; }
  ZELIMfSynchroFailureReportMng_var GetFailureReportMng() override;

  const ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  // Shared, so the table lives on while anyone else still holds it.
  const std::shared_ptr<NameTable> names = std::make_shared<NameTable>();
  ZELISpecObject_var part;
  // Plain pointers keep nothing alive, so an entry must not outlast its object.
  std::set<ZELISpecObject*> failed;                        // what has an update error
};
