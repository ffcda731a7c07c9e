/*
 * Gathers faults in a text that belongs to the caller and derives the status from it: an empty
 * text is S_OK, any other E_FAIL.
 */
#pragma once
#include "knowledge/ZELPwuSheet.h"
#include "object-modeler/ZELError.h"

// What is wrong with a file: one line for each fault.
class Faults
{
public:
  // The text must outlive this object. It is cleared first, as old contents would count as a
  // fault.
  explicit Faults(ZELUnicodeString& text) : message(text) { message.clear(); }

  void Add(const ZELUnicodeString& fault) { message += (message.empty() ? "" : "\n") + fault; }
  void AddReason(HRESULT status)
  {
    if (FAILED(status)) Add(ZELError::ZELGetLastError(status)->GetNLSMessage());
  }
  int FindColumn(const ZELIPwuSheet_var& sheet, const char* name)
  {
    const int column = sheet->FindColumn(name);
    if (!column) Add(sheet->GetSource() + ": the column \"" + name + "\" is missing");
    return column;
  }
  HRESULT GetStatus() const { return message.empty() ? S_OK : E_FAIL; }

private:
  ZELUnicodeString& message;
};
