/*
 * Names the cells of a new body with the help of a journal and the input bodies, and stores the
 * body with its names as an object's result. CreateProcReport sets journal, inputs and mode,
 * StoreBody reads them, and Close drops the journal and the inputs. The names go through the table
 * of the part that holds the report's object, even when another object is the target.
 */
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/CellNaming.h"
#include "mechanical/PartContainer.h"
#include "mechanical/StoredResult.h"
#include "object-modeler/ZELRegistration.h"

namespace {

class ProcReport : public virtual ZELIMfProcReport
{
public:
  HRESULT CreateProcReport(ZELIn<ZELSoftwareConfiguration>, const ZELListValZELBaseUnknown_var&, const ZELListValZELUnicodeString&,
                           int mode, const ZELISpecObject_var&) override;
  // The report keeps ownership. The pointer is good until CreateProcReport, TakeJournal or Close
  // replaces or deletes the journal.
  ZELHVTJournalList* GetJournal() override { return journal.get(); }
  HRESULT TakeJournal(ZELHVTJournalList*) override;
  ZELProcReport* GetProcReport() override { return &options; }
  HRESULT StoreBody(ZELIn<ZELBody> body, int, int, const ZELISpecObject_var& target) override
  {
    return StoreBody(body, ZELListValZELBaseUnknown_var(), 0, target);
  }
  HRESULT StoreBody(ZELIn<ZELBody>, const ZELListValZELBaseUnknown_var& sources, int, const ZELISpecObject_var& target) override;
  HRESULT Close() override;

private:
  ZELISpecObject_var GetFeature() const;

  std::unique_ptr<ZELHVTJournalList> journal;
  ZELListValZELBaseUnknown_var inputs;
  int mode = 0;
  ZELProcReport options;
};

constexpr int kAllAreSources = 2;

}

ZEL_CHAINED(ZELIMfProcReport, ProcReport, "ZELSpecObject")

HRESULT ProcReport::CreateProcReport(ZELIn<ZELSoftwareConfiguration> configuration, const ZELListValZELBaseUnknown_var& all,
                                     const ZELListValZELUnicodeString&, int modeOfInputs, const ZELISpecObject_var&)
{
  journal = std::make_unique<ZELHVTJournalList>(configuration);
  inputs = all;
  mode = modeOfInputs;
  return S_OK;
}

// Ownership passes to the report, so the caller must not delete the journal. The inputs and the
// mode stay as CreateProcReport set them.
HRESULT ProcReport::TakeJournal(ZELHVTJournalList* other)
{
  journal.reset(other);
  return S_OK;
}

// A name belongs to the feature: not to its extension or result, and not to the surface on which a bend keeps its shape.
ZELISpecObject_var ProcReport::GetFeature() const
{
  const ZELISpecObject_var node = ZELSpecObject_var(this)->GetNode();
  // A SHM_TopoStorage node is stepped over: the node of its father gives the feature. Without a
  // father it stands for itself.
  return node->IsOfLateType("SHM_TopoStorage") && node->GetFather() ? ZELSpecObject_var(node->GetFather())->GetNode() : node;
}

HRESULT ProcReport::StoreBody(ZELIn<ZELBody> body, const ZELListValZELBaseUnknown_var& sources, int, const ZELISpecObject_var& target)
{
  const ZELISpecObject_var self(this);
  const StoredResult_var result = StoredResult::Of(target ? target : self);
  // Checked before any cell is named. After Close there is no journal, so storing fails until a
  // new one is created or taken.
  if (!body || !journal || !result) return E_FAIL;

  const auto& names = PartContainer::Of(self->GetFeatContainer()).names;
  CellNaming naming(GetFeature(), *names, *journal);
  for (const ZELIGeometricalElement_var input : inputs) {
    const ZELBody_var known = input ? input->GetBodyResult() : nullptr;
    // Inputs that are no geometrical elements, or have no body yet, contribute nothing to the
    // names.
    if (!known) continue;
    // With mode 0, inputs A and B, and B among the sources, B is added as a source and A as
    // carried. With mode 2 both are sources, whatever the list says.
    if (mode == kAllAreSources || sources.Locate(input)) naming.AddSource(known, *input->GetScope());
    else naming.AddCarried(known);
  }
  // Has to follow the loop, because the names depend on all inputs added there.
  naming.Name(*body);
  result->Take(ZELMfScope::Make(body, names));
  return S_OK;
}

HRESULT ProcReport::Close()
{
  journal.reset();
  inputs.RemoveAll();
  return S_OK;
}
