#pragma once
#include "document/ZELIBuild.h"
#include "geometry/ZELHVTJournal.h"
#include <map>

ZEL_DECLARE(ZELIMfProcReport)

// Options of old callers. They are kept, and nothing reads them.
class ZELProcReport
{
public:
  ZELProcReport* GetTopReport() { return this; }
  void SetOption(int option, int value) { options[option] = value; }

private:
  std::map<int, int> options;
};

// What a report has for keys; they select nothing.
inline constexpr char MfKeyNone[] = "";

// Names the cells of a body and makes it an object's result. The operations are called in their order here.
//
// A name is made from the feature, and from what the journal says of the cell: its parents and its number. Only new domains of a body
// are named; those that were in an earlier result have their names already, and need no report.
class ZEL_EXPORT ZELIMfProcReport : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMfProcReport)
public:
  // The inputs hold the parents. With mode 0 they lie in the new body; with mode 2 it was made from them.
  virtual HRESULT CreateProcReport(ZELIn<ZELSoftwareConfiguration>, const ZELListValZELBaseUnknown_var& inputs,
                                   const ZELListValZELUnicodeString& keys, int mode, const ZELISpecObject_var& none) { return E_NOTIMPL; }

  virtual ZELHVTJournalList* GetJournal() { return nullptr; }                  // the report's own, to insert into
  virtual HRESULT TakeJournal(ZELHVTJournalList*) { return E_NOTIMPL; }        // instead of it; the report's from now on

  virtual ZELProcReport* GetProcReport() { return nullptr; }

  // The target gets the body as its result; null means the object of this report. The sources are inputs from which the body was
  // made although the mode says that they lie in it.
  virtual HRESULT StoreBody(ZELIn<ZELBody>, int, int, const ZELISpecObject_var& target) { return E_NOTIMPL; }
  virtual HRESULT StoreBody(ZELIn<ZELBody>, const ZELListValZELBaseUnknown_var& sources, int, const ZELISpecObject_var& target)
  {
    return E_NOTIMPL;
  }

  virtual HRESULT Close() { return E_NOTIMPL; }            // deletes the journal
};
