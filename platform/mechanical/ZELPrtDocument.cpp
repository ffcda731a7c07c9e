/*
 * Sets up a part in a container of its own and takes it down again. The constructor makes the
 * container, then the part, then the tool below it, and at last enters the part in the container,
 * from where `GetPart` and the failure reports are reached. The factory for sets works in the same
 * container.
 */
#include "mechanical/ZELPrtDocument.h"
#include "document/ZELSpecAlias.h"
#include "document/ZELSpecCatalogue.h"
#include "mechanical/PartContainer.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "object-modeler/ZELRegistration.h"

namespace {

ZELISpecObject_var Instanciate(const char* startUp, const ZELIContainer_var& container)
{
  return ZELSpecCatalogue::Instanciate(ZELSpecCatalogue::FindInPlatform(startUp), container);
}

class MechanicalRootFactory : public virtual ZELIMechanicalRootFactory
{
public:
  ZELISpecObject_var CreateSet(const ZELUnicodeString& name, const ZELISpecObject_var& father) override
  {
    const ZELISpecObject_var set = Instanciate("ZELMfSet", ZELIContainer_var(this));
    ZELIAlias_var(set)->SetAlias(name);
    // Without a father the set is in the container but below no other object; the caller has to
    // place it.
    if (father) ZELIDescendants_var(father)->Append(set);
    return set;
  }
};

}

ZEL_KEPT(ZELIPrtContainer, PartContainer, "ZELFeatCont")
ZEL_DIRECT(ZELIMechanicalRootFactory, MechanicalRootFactory, "ZELFeatCont")

PartContainer& PartContainer::Of(const ZELIContainer_var& container)
{
  // The cast to a reference throws when the container is answered by another class, so this is
  // only for containers of parts.
  return dynamic_cast<PartContainer&>(*ZELIPrtContainer_var(container));
}

ZELIMfSynchroFailureReportMng_var PartContainer::GetFailureReportMng()
{
  return part;
}

ZELPrtDocument::ZELPrtDocument(const char* partType) : container(ZELMake<ZELFeatCont>())
{
  const ZELISpecObject_var part = Instanciate(partType, container);
  // `GetMainTool` looks for a tool among the part's children, and shape features are inserted into
  // it, so it has to be there before the first one comes.
  ZELIDescendants_var(part)->Append(ZELMake<ZELMechanicalTool>(container));
  PartContainer::Of(container).part = part;
}

ZELPrtDocument::~ZELPrtDocument()
{
  container->RemoveAll();                                  // also when somebody still holds the container
}

ZELISpecObject_var ZELPrtDocument::GetPart() const
{
  return PartContainer::Of(container).part;
}
