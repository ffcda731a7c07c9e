#pragma once
#include "document/ZELIBuild.h"
#include "mechanical/ZELMfScope.h"

ZEL_DECLARE(StoredResult)

// The geometry that an object holds. Results share it: one that changes nothing has the body of the one before.
//
// A shape feature holds none itself; it answers with its folded result.
class StoredResult : public virtual ZELIGeometricalElement
{
public:
  ~StoredResult() override { Take(nullptr); }

  // Null for an object that has its geometry elsewhere, as a reference does.
  static StoredResult_var Of(const ZELISpecObject_var&);

  ZELBody_var GetBodyResult() override;
  ZELMfScope* GetScope() override;
  HRESULT ResetResult() override;

  const std::shared_ptr<ZELMfScope>& Share() const { return scope; }
  void Take(std::shared_ptr<ZELMfScope>);

private:
  ZELIGeometricalElement_var Shown();

  std::shared_ptr<ZELMfScope> scope;
};
