#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

// What a designer picks in the folded state after a feature: the face, edge or vertex nearest to the point, as a reference.
ZELISpecObject_var PickFace(const ZELISpecObject_var& feature, const ZELMathPoint&);
ZELISpecObject_var PickEdge(const ZELISpecObject_var& feature, const ZELMathPoint&);
ZELISpecObject_var PickVertex(const ZELISpecObject_var& feature, const ZELMathPoint&);

// The part after a feature.
ZELBody_var Folded(const ZELISpecObject_var& feature);
ZELBody_var Flat(const ZELISpecObject_var& feature);

// What the designer reads on a feature; empty while it has no error.
ZELUnicodeString ErrorOf(const ZELISpecObject_var& feature);
ZELListValZELUnicodeString WarningsOf(const ZELISpecObject_var& feature);
