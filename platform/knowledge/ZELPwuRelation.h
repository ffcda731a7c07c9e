#pragma once
#include "document/ZELIBuild.h"
#include "knowledge/ZELIPwuRelation.h"
#include "knowledge/ZELPwuParm.h"

ZEL_DECLARE(ZELPwuRelation)

// What formulas and design tables have in common.
//
// A relation whose evaluation fails stays active and leaves its parameters as they are; the next update tries again and shows the
// error on it.
class ZEL_EXPORT ZELPwuRelation : public ZELSpecObject, public virtual ZELIPwuRelation, public virtual ZELIWykActivable,
                                  public virtual ZELIBuild
{
  ZEL_INTERFACE(ZELPwuRelation)
public:
  HRESULT Activate() override;
  HRESULT Deactivate() override;
  bool IsActive() override { return active; }
  HRESULT Evaluate() override;
  ZELListValZELISpecObject_var GetConstrained() override;
  ZELListValZELISpecObject_var GetArguments() override;
  ZELListValZELISpecObject_var GetParameters() override;
  HRESULT ReplaceArgument(const ZELISpecObject_var& old, const ZELISpecObject_var& other) override;
  void SetShown(bool on) override { shown = on; }
  bool IsShown() override { return shown; }
  HRESULT GetActivity(ZELISpecObject_var& parameter) override { return parameter = nullptr, S_OK; }
  HRESULT Build() override { return hasFailed ? Run() : S_OK; }

  bool Uses(const ZELPwuParm&) const;
  bool Constrains(const ZELPwuParm&) const;
  void Lose(ZELPwuParm&);                                              // it is being deleted

protected:
  ZELPwuRelation(const ZELIContainer_var&, const char* startUp, const ZELUnicodeString& relation);

  virtual HRESULT Compute() = 0;                                       // writes the constrained parameters
  virtual void OnLost(ZELPwuParm&) {}
  void OnRemoved() override;

  void AddArgument(ZELPwuParm&);
  void AddConstrained(ZELPwuParm&);                                    // an active relation drives it from now on
  HRESULT Refuse(const char* key, std::vector<ZELUnicodeString> parameters);

  std::vector<ZELPwuParm*> constrained, arguments;                     // an argument may stand several times
  bool complete = true;                                                // else it cannot be activated any more

private:
  bool Drives(const ZELPwuParm&) const;                                // over any number of active relations
  void Join(ZELPwuParm&);
  void DriveAlone(ZELPwuParm&);
  HRESULT Run();
  void ShowInUpdate();

  bool active = false, shown = true, hasFailed = false;
};
