#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELCell.h"

class ZELStmTechnologicalProcess;
ZEL_DECLARE(ZELIStmBending)
ZEL_DECLARE(ZELIStmFreeForm)
ZEL_DECLARE(ZELIStmTechnologicalProcess)

// How a region of the part is manufactured. Features make processes anew at each request.
class ZEL_EXPORT ZELIStmTechnologicalProcess : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIStmTechnologicalProcess)
public:
  virtual ZELStmTechnologicalProcess* GetImplementation() { return nullptr; }
};

// Its two kinds.
class ZEL_EXPORT ZELIStmBending : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIStmBending) };
class ZEL_EXPORT ZELIStmFreeForm : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIStmFreeForm) };

class ZEL_EXPORT ZELStmTechnologicalProcess : public virtual ZELIStmTechnologicalProcess
{
  ZEL_INTERFACE(ZELStmTechnologicalProcess)
public:
  explicit ZELStmTechnologicalProcess(const ZELISpecObject_var& made) : feature(made), context(made), lastModifier(made) {}
  ZELStmTechnologicalProcess* GetImplementation() override { return this; }

  ZELISpecObject_var GetAssociatedFeature() const { return feature; }          // that made the process
  ZELISpecObject_var GetContext() const { return context; }                    // the same, or for which it was cloned
  ZELISpecObject_var GetLastModifier() const { return lastModifier; }          // in whose result the cells lie
  void SetLastModifier(const ZELISpecObject_var& modifier) { lastModifier = modifier; }

  // The cells in a view; there are none before they are set.
  HRESULT SetCell(const ZELUnicodeString& view, const ZELListPtrZELCell&);
  HRESULT SetCell(const ZELUnicodeString& view, ZELIn<ZELCell>);
  HRESULT GetCells(const ZELUnicodeString& view, ZELListPtrZELCell&) const;
  void RemoveAllCell(const ZELUnicodeString& view) { views.erase(view); }      // its supports too

  void SetProcessName(const ZELUnicodeString& given) { name = given; }
  const ZELUnicodeString& GetProcessName() const { return name; }

  // What a modifier has split off. Nothing does that.
  HRESULT GetAdditionalProcess(ZELListPtrZELIStmTechnologicalProcess& processes) const { return processes.RemoveAll(), S_OK; }
  void SetIgnoreAdditionalProcess(bool) {}

  // Finds the cells of the modifier's result again in that of the feature. Fails when none is left.
  HRESULT LocalUpdate(const ZELISpecObject_var& feature, const ZELISpecObject_var& lastModifier);

protected:
  struct View
  {
    ZELListValZELCell_var cells, firstSupports, secondSupports;
  };
  std::map<ZELUnicodeString, View> views;
  ZELISpecObject_var feature, context, lastModifier;

private:
  ZELUnicodeString name;
};

class ZEL_EXPORT ZELStmTechnologicalRevol : public ZELStmTechnologicalProcess
{
  ZEL_INTERFACE(ZELStmTechnologicalRevol)
public:
  using ZELStmTechnologicalProcess::ZELStmTechnologicalProcess;
  void SetKFactor(double value) { kFactor = value; }
  double GetKFactor() const { return kFactor; }

private:
  double kFactor = 0;
};

class ZEL_EXPORT ZELStmTechnologicalBend : public ZELStmTechnologicalRevol, public virtual ZELIStmBending
{
  ZEL_INTERFACE(ZELStmTechnologicalBend)
public:
  using ZELStmTechnologicalRevol::ZELStmTechnologicalRevol;

  // The faces of the two walls that the bend joins.
  HRESULT SetSupports(const ZELUnicodeString& view, const ZELListPtrZELCell& first, const ZELListPtrZELCell& second);
  HRESULT GetSupports(const ZELUnicodeString& view, ZELListPtrZELCell& first, ZELListPtrZELCell& second) const;

  // The same bend in the context of another feature; it is the caller's. Fails for what is no bend.
  static HRESULT Clone(const ZELISpecObject_var& feature, ZELStmTechnologicalProcess*, ZELStmTechnologicalBend*& clone);
};

class ZEL_EXPORT ZELStmTechnologicalFreeForm : public ZELStmTechnologicalProcess, public virtual ZELIStmFreeForm
{
  ZEL_INTERFACE(ZELStmTechnologicalFreeForm)
public:
  using ZELStmTechnologicalProcess::ZELStmTechnologicalProcess;
  void SetKFactor(double value) { kFactor = value; }
  double GetKFactor() const { return kFactor; }

private:
  double kFactor = 0;
};
