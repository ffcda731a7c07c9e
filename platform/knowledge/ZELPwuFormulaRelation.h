#pragma once
#include "knowledge/ZELPwuRelation.h"

ZEL_DECLARE(ZELPwuFormulaRelation)

// Drives one parameter by a formula of others.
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
  const ZELPwuParm* GetFollowed() const;                   // the parameter that is the whole body, if it is one
  bool Calculate(double& value, ZELUnicodeString& message) const;

  ZELUnicodeString body;
};
