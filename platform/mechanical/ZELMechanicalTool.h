#pragma once
#include "document/ZELSpecObject.h"
#include <unordered_map>

ZEL_DECLARE(ZELIBodyRequest)
ZEL_DECLARE(ZELIMechanicalTool)
ZEL_DECLARE(ZELMechanicalTool)

// Keeps shape features in order: those of the part, or those that another feature generates.
class ZEL_EXPORT ZELIMechanicalTool : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMechanicalTool)
public:
  // The feature becomes a child of the tool, right behind the given one; null means first.
  virtual HRESULT Insert(const ZELISpecObject_var& feature, const ZELISpecObject_var& after) { return E_NOTIMPL; }
  virtual HRESULT Extract(const ZELISpecObject_var& feature) { return E_NOTIMPL; }       // it stays in the document

  virtual void GetFeatures(ZELListValZELISpecObject_var&) {}
  virtual ZELISpecObject_var GetResultFeature() { return {}; }                 // the last active one
};

class ZEL_EXPORT ZELIBodyRequest : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIBodyRequest)
public:
  // The result object of the last feature, when it has a body.
  virtual HRESULT GetResults(const ZELUnicodeString& view, ZELListValZELISpecObject_var& results) { return E_NOTIMPL; }
};

// The tool itself. It tells each feature which result it is built on, whenever the order changes.
class ZEL_EXPORT ZELMechanicalTool : public ZELSpecObject, public virtual ZELIMechanicalTool, public virtual ZELIBodyRequest
{
  ZEL_INTERFACE(ZELMechanicalTool)
public:
  explicit ZELMechanicalTool(const ZELIContainer_var&, const char* startUp = "MechanicalTool");

  HRESULT Insert(const ZELISpecObject_var& feature, const ZELISpecObject_var& after) override;
  HRESULT Extract(const ZELISpecObject_var& feature) override;
  void GetFeatures(ZELListValZELISpecObject_var&) override;
  ZELISpecObject_var GetResultFeature() override;
  HRESULT GetResults(const ZELUnicodeString& view, ZELListValZELISpecObject_var& results) override;

  // A feature with a folded and a flat state; sketches and planes among the features are none.
  static bool IsShapeFeature(const ZELISpecObject_var&);

  // The tool that holds the feature; null when it is no shape feature, or lies in no tool.
  static ZELMechanicalTool_var Of(const ZELISpecObject_var& feature);

  int GetPlace(const ZELISpecObject_var& feature) const;   // from 1; 0 when the tool does not hold it
  ZELISpecObject_var GetFeature(int place) const;          // null outside
  ZELISpecObject_var GetLastFeature() const { return GetFeature(features.Size()); }

  // For the update engine: the earliest feature that is being built. Those behind it have to wait.
  ZELISpecObject_var inUpdate;

protected:
  void OnChildrenChanged() override;

private:
  void LinkToPrevious(int place);
  void Truncate(int size);

  ZELListValZELISpecObject_var features;
  std::unordered_map<const ZELISpecObject*, int> places;
};
