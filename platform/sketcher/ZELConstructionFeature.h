#pragma once
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include <functional>

class TopoDS_Shape;
ZEL_DECLARE(ZELGeoFactory)

// What other features are built on: a sketch, a plane, fixed curves. It makes its own geometry from nothing.
class ZELConstructionFeature : public ZELSpecObject, public virtual ZELIBuild
{
public:
  // A type of the platform's catalogue.
  ZELConstructionFeature(const ZELIContainer_var&, const char* startUp);

  HRESULT Build() final;                                   // errors name the feature

protected:
  virtual void Compute() {}
  ZELGeoFactory_var GetGeoFactory();

  // What the feature follows. A parameter, or a reference to a cell, that belongs to nobody becomes the feature's own, and is
  // deleted when another takes its place.
  HRESULT SetInput(const char* name, const ZELISpecObject_var&);
  ZELISpecObject_var GetInput(const char* name);

  // Makes the shape the feature's result. Its cells are named by numbers, the same one for the same thing in every update; without
  // a function they are counted.
  void Store(const TopoDS_Shape&, std::function<int(const TopoDS_Shape&)> number = {});
};
