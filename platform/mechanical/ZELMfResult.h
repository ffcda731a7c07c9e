#pragma once
#include "document/ZELIBuild.h"
#include "object-modeler/ZELIContainer.h"

ZEL_DECLARE(ZELIMfBiDimResult)
ZEL_DECLARE(ZELIMfMonoDimResult)
ZEL_DECLARE(ZELIMfPlane)
ZEL_DECLARE(ZELIMfPoint)
ZEL_DECLARE(ZELIMfZeroDimResult)

// The two states in which a part is built.
struct ZELMfView
{
  static constexpr char Folded[] = "MfDefault3DView";
  static constexpr char Flat[] = "MfUnfoldedView";
  static constexpr const char* Both[] = {Folded, Flat};
};

// Where a shape feature keeps its geometry in a view. All are null when it has none for that view.
class ZEL_EXPORT ZELMfResult
{
public:
  // The feature's part for the view; the other objects hang on it.
  static ZELISpecObject_var ExtensionOf(const ZELISpecObject_var& feature, const char* view);

  // Holds the feature's own shape.
  static ZELISpecObject_var ShapeOf(const ZELISpecObject_var& feature, const char* view);

  // Holds the part before the feature.
  static ZELISpecObject_var InputOf(const ZELISpecObject_var& feature, const char* view);

  // Holds the part after the feature. Until the feature's build stores something, this is the part before it.
  static ZELISpecObject_var ResultOf(const ZELISpecObject_var& feature, const char* view);

  static bool IsResult(const ZELISpecObject_var&);         // whether the object is one of these
};

// Forgets the body of an element, with the names of its cells.
ZEL_EXPORT HRESULT ZELMfDeleteScope(const ZELIContainer_var& geometricContainer, const ZELIGeometricalElement_var&);

// What the result of an element consists of: vertices, edges or faces.
class ZEL_EXPORT ZELIMfZeroDimResult : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfZeroDimResult) };
class ZEL_EXPORT ZELIMfMonoDimResult : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfMonoDimResult) };
class ZEL_EXPORT ZELIMfBiDimResult : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfBiDimResult) };
class ZEL_EXPORT ZELIMfPoint : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfPoint) };
class ZEL_EXPORT ZELIMfPlane : public virtual ZELBaseUnknown { ZEL_INTERFACE(ZELIMfPlane) };
