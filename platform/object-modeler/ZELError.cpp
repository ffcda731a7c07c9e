/*
 * Builds the texts of errors, throws them, and keeps for each thread a list that ties statuses to
 * errors. GetReturn traces an error and appends it with its status; the lookups and the two Flush
 * methods then work on that list from its newest end or by status. A ZELErrorScope notes the
 * length of the list at its start and cuts back to it at its end, so scopes must end in reverse
 * order, on the thread that opened them.
 */
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELModelerInternals.h"
#include "runtime/ZELMsgCatalog.h"
#include "runtime/ZELTrace.h"
#include <algorithm>

namespace {

constexpr char kCatalogue[] = "ZELObjectModelerError";
constexpr std::size_t kKeptOutsideScopes = 64;
constexpr std::uint32_t kFirstOwnStatus = 0x80100000u;
constexpr std::uint32_t kOwnStatuses = 0x00100000u;

struct Record
{
  HRESULT status;
  ZELError_var error;
};

struct Records
{
  std::vector<Record> list;                                // the newest last
  std::vector<std::size_t> scopes;                         // where each open scope began
  std::uint32_t counter = 0;

  // Flush by status can also remove records older than the scope, so its noted start may lie past
  // the end. With a start of 5 and 3 records left the answer is 3.
  std::size_t ScopeBegin() const { return scopes.empty() ? 0 : std::min(scopes.back(), list.size()); }

  // Many operations share E_FAIL: what it stood for before the scope says nothing of them.
  auto Begin(HRESULT status) { return list.begin() + (status == E_FAIL ? ScopeBegin() : 0); }

  void Add(HRESULT status, const ZELError_var& error)
  {
    list.push_back({status, error});
    // Inside a scope nothing is dropped, since erasing at the front would shift the positions that
    // the scopes hold.
    if (scopes.empty() && list.size() > kKeptOutsideScopes) list.erase(list.begin());
  }
};

// A status means something only on the thread that got it: two threads can both hand out
// 0x80100000.
thread_local Records records;

}

ZELError::ZELError(ZELUnicodeString errorKey, ZELUnicodeString errorCatalogue, std::vector<ZELUnicodeString> parameters) :
  key(std::move(errorKey)), catalogue(std::move(errorCatalogue)), requestParameters(parameters), diagnosticParameters(parameters) {}

ZELUnicodeString ZELError::GetNLSRequest() const
{
  return catalogue.empty() ? ZELUnicodeString() : ZELMsgCatalog::BuildMessage(catalogue, key + ".Request", requestParameters);
}

ZELUnicodeString ZELError::GetNLSDiagnostic() const
{
  if (catalogue.empty()) return key;
  const ZELUnicodeString text = ZELMsgCatalog::BuildMessage(catalogue, key + ".Diagnostic", diagnosticParameters);
  return text.empty() ? ZELMsgCatalog::BuildMessage(catalogue, key, diagnosticParameters, key) : text;
}

ZELUnicodeString ZELError::GetNLSMessage() const
{
  const ZELUnicodeString request = GetNLSRequest();
  const ZELUnicodeString diagnostic = GetNLSDiagnostic();
  return request.empty() || request == diagnostic ? diagnostic : request + "\n" + diagnostic;
}

HRESULT ZELError::GetReturn(int kind, ZELError_var error, ZELBaseUnknown*, std::source_location source)
{
  if (kind == 1) return S_OK;
  if (!error) return E_FAIL;
  error->Trace(source);
  // Own statuses run from 0x80100000 to 0x801FFFFF, then start again at the first. Any other kind
  // shares E_FAIL.
  const HRESULT status = kind == 2 ? static_cast<HRESULT>(kFirstOwnStatus + records.counter++ % kOwnStatuses) : E_FAIL;
  records.Add(status, error);
  return status;
}

ZELError_var ZELError::ZELGetLastError(HRESULT status)
{
  // The reversed search ends after the record that Begin gives, so the newest match wins when a
  // status has come twice.
  const auto end = std::make_reverse_iterator(records.Begin(status));
  const auto newest = std::find_if(records.list.rbegin(), end, [&](const Record& record) { return record.status == status; });
  return newest == end ? nullptr : newest->error;
}

void ZELError::Flush(HRESULT status)
{
  const auto hasStatus = [&](const Record& record) { return record.status == status; };
  records.list.erase(std::remove_if(records.Begin(status), records.list.end(), hasStatus), records.list.end());
}

ZELError_var ZELError::ZELGetLastError()
{
  return records.list.size() > records.ScopeBegin() ? records.list.back().error : nullptr;
}

void ZELError::Flush()
{
  if (records.list.size() > records.ScopeBegin()) records.list.pop_back();
}

void ZELError::Throw(ZELError_var error, std::source_location source)
{
  error->Trace(source);
  // The thrown type is ZELError_var whatever the class of the error, so a handler must catch that
  // and ask for the derived class.
  throw error;
}

void ZELError::Trace(const std::source_location& place) const
{
  if (ZELTrace::IsOn()) ZELTrace::Write(GetNLSMessage(), place);
}

ZELNullHandleError::ZELNullHandleError(const char* interfaceName) :
  ZELInternalError("NullHandle", kCatalogue, {interfaceName}) {}

ZELErrorScope::ZELErrorScope()
{
  records.scopes.push_back(records.list.size());
}

ZELErrorScope::~ZELErrorScope()
{
  // The list is cut before the scope is popped, because ScopeBegin reads the innermost scope.
  records.list.resize(records.ScopeBegin());
  records.scopes.pop_back();
}

void ZELFatalErrorSimple(const char* text, std::source_location source)
{
  ZELError::Throw(ZELMake<ZELInternalError>("ImpossibleState", kCatalogue, std::vector<ZELUnicodeString>{text}), source);
}

void ZELToleranceError(const char* set)
{
  ZELTrace::Write(ZELUnicodeString("No such tolerance: ") + set);
}

void ZELThrowNullHandle(const char* interfaceName)
{
  // ZELIn passes a typeid name, which has to be made readable first.
  ZELError::Throw(ZELMake<ZELNullHandleError>(ZELReadableName(interfaceName).c_str()));
}

void ZELThrowOutsideList(int position, int size)
{
  ZELError::Throw(ZELMake<ZELInternalError>("OutsideList", kCatalogue,
                                            std::vector<ZELUnicodeString>{std::to_string(position), std::to_string(size)}));
}

ZELError_var ZELInputError::OfText(const ZELUnicodeString& text)
{
  return ZELMake<ZELInputError>(text, "");                 // without a catalogue the key is the text
}
