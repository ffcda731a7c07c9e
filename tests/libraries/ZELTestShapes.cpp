// A small library of classes in each form of registration; tests load it at run time.
#include "object-modeler/ZELRegistration.h"
#include "support/TestShapes.h"

ZEL_MODULE(ZELTestShapes)

class DirectArea : public virtual ZELTestArea
{
public:
  int GetArea() override { return 1; }
};
ZEL_DIRECT(ZELTestArea, DirectArea, "TestSquare", "TestCircle")

class ChainedShape : public virtual ZELTestName, public virtual ZELTestShape
{
public:
  int Next() override { return ++calls; }

private:
  int calls = 0;
};
ZEL_CHAINED(ZELTestName, ChainedShape, "TestSquare")
ZEL_CHAINED(ZELTestShape, ChainedShape, "TestSquare")

class KeptShape : public virtual ZELTestShape
{
public:
  // The object is still whole when what it keeps ends.
  ~KeptShape() override { ZELTestArea_var(this)->GetArea(); }
  int Next() override { return ++calls; }

private:
  int calls = 0;
};
ZEL_KEPT(ZELTestShape, KeptShape, "TestCircle")

class OnlyRound : public virtual ZELTestName
{
public:
  static bool CanExtend(const ZELObject& object) { return object.IsOfLateType("TestCircle"); }
};
ZEL_FORWARDING(ZELTestName, OnlyRound, "TestRoot")

class NamedShape : public virtual ZELTestShape
{
public:
  explicit NamedShape(int first) : next(first) {}
  int Next() override { return next++; }

private:
  int next;
};
ZEL_BY_NAME(NamedShape, 7)
ZEL_COMPONENT(ZELTestShape, NamedShape)
