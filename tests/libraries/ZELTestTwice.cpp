// Registration lines that cannot count; tests read what is said of them.
#include "object-modeler/ZELRegistration.h"
#include "support/TestShapes.h"

ZEL_MODULE(ZELTestTwice)

class FirstName : public virtual ZELTestName {};
ZEL_DIRECT(ZELTestName, FirstName, "TestTwice")

class SecondName : public virtual ZELTestName {};
ZEL_DIRECT(ZELTestName, SecondName, "TestTwice")

class Movable : public virtual ZELTestArea, public virtual ZELTestShape {};
ZEL_DIRECT(ZELTestArea, Movable, "TestOne")
ZEL_DIRECT(ZELTestShape, Movable, "TestTwo")
