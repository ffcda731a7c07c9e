#pragma once
#include "knowledge/ZELPwuRelation.h"

// Drives one parameter by a formula of others, or by a linear function of one.
class ZEL_EXPORT ZELPwuFormulaRelation : public ZELPwuRelation
{
  ZEL_INTERFACE(ZELPwuFormulaRelation)
public:
  ZELPwuFormulaRelation(const ZELIContainer_var&, const ZELUnicodeString& name, const ZELUnicodeString& body, ZELPwuParm& constrained,
                        const std::vector<ZELPwuParm*>& arguments);

  const ZELUnicodeString& GetBody() const { return body; }
  bool CheckBody(ZELUnicodeString& message) const;         // with the present values

protected:
  HRESULT Compute() override;
  void OnLost(ZELPwuParm&) override;

private:
  ZELUnicodeString body;
};
