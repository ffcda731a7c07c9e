#pragma once
#include "object-modeler/ZELList.h"
#include "runtime/ZELUnicodeString.h"
#include <source_location>

ZEL_DECLARE(ZELError)

// What went wrong, in the words of a message catalogue. Only handles on errors are ever thrown.
//
// An error can also be recorded: then a status stands for it, and whoever gets the status can look the error up.
class ZEL_EXPORT ZELError : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELError)
public:
  // The parameters are those of both texts. Without a catalogue the key itself is the text.
  ZELError(ZELUnicodeString key, ZELUnicodeString catalogue, std::vector<ZELUnicodeString> parameters = {});

  const ZELUnicodeString& GetKey() const { return key; }
  const ZELUnicodeString& GetCatalogue() const { return catalogue; }

  void SetNLSRequestParams(std::vector<ZELUnicodeString> parameters) { requestParameters = std::move(parameters); }
  void SetNLSDiagnosticParams(std::vector<ZELUnicodeString> parameters) { diagnosticParameters = std::move(parameters); }

  virtual ZELUnicodeString GetNLSRequest() const;          // what could not be done
  virtual ZELUnicodeString GetNLSDiagnostic() const;       // why
  ZELUnicodeString GetNLSMessage() const;                  // both, on two lines

  // 1 (or true): success. 0 (or false): E_FAIL; an error given with it is left as the reason of E_FAIL.
  // 2: records the error and gives a failure status of its own; without an error E_FAIL.
  static HRESULT GetReturn(int kind, ZELError_var error = {}, ZELBaseUnknown* object = nullptr,
                           std::source_location = std::source_location::current());

  // The error recorded for exactly this status, or null; forget it. For E_FAIL, which many share, only the innermost scope counts.
  static ZELError_var ZELGetLastError(HRESULT);
  static void Flush(HRESULT);

  // The newest error of the innermost scope; forget it.
  static ZELError_var ZELGetLastError();
  static void Flush();

  [[noreturn]] static void Throw(ZELError_var, std::source_location = std::source_location::current());

private:
  void Trace(const std::source_location&) const;

  ZELUnicodeString key, catalogue;
  std::vector<ZELUnicodeString> requestParameters, diagnosticParameters;
};

// A fault of the program, or of what it stands on.
class ZEL_EXPORT ZELInternalError : public ZELError
{
  ZEL_INTERFACE(ZELInternalError)
public:
  using ZELError::ZELError;
};

// A fault of what the user gave.
class ZEL_EXPORT ZELInputError : public ZELError
{
  ZEL_INTERFACE(ZELInputError)
public:
  using ZELError::ZELError;

  // With a finished text, such as one that was put together of several faults.
  static ZELError_var OfText(const ZELUnicodeString& text);
};

class ZEL_EXPORT ZELNullHandleError : public ZELInternalError
{
  ZEL_INTERFACE(ZELNullHandleError)
public:
  explicit ZELNullHandleError(const char* interfaceName);
};

class ZEL_EXPORT ZELSmModelInternalError : public ZELInternalError
{
  ZEL_INTERFACE(ZELSmModelInternalError)
public:
  using ZELInternalError::ZELInternalError;
};

class ZEL_EXPORT ZELSmModelInputError : public ZELInputError
{
  ZEL_INTERFACE(ZELSmModelInputError)
public:
  using ZELInputError::ZELInputError;
};

// On the stack: at its end the errors recorded since its start are forgotten. Outside a scope a thread's newest 64 are kept.
class ZEL_EXPORT ZELErrorScope
{
public:
  ZELErrorScope();
  ~ZELErrorScope();
  ZELErrorScope(const ZELErrorScope&) = delete;
  ZELErrorScope& operator=(const ZELErrorScope&) = delete;
};

// An impossible state ends the build, not the process: throws an internal error.
[[noreturn]] ZEL_EXPORT void ZELFatalErrorSimple(const char* text, std::source_location = std::source_location::current());

// Writes a trace; the computation goes on.
ZEL_EXPORT void ZELToleranceError(const char* set);
