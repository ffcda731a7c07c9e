#pragma once
#include "document/ZELSpecObject.h"
#include <functional>

// Gives a feature other elements than before. All that takes in elements does it this way.
//
// A reference to faces or edges looks in the part as the feature above it gets it, so each feature has its own: a new one becomes its
// child, and of one that belongs to another feature it gets a copy. One that it no longer holds belongs to nobody. Other elements stay
// where they are. What lies in another part is refused.
//
// `store` writes the feature's attributes, with the feature's own references in place of the given ones. When it fails, it has to leave
// the attributes as they were. A feature may call this in its constructor, where it cannot be asked for interfaces yet.
ZEL_EXPORT HRESULT ZELMfGiveElements(const ZELSpecObject_var& feature, const ZELListValZELISpecObject_var& given,
                                     const std::function<HRESULT(const ZELListValZELISpecObject_var& own)>& store);

// Deletes a reference that belongs to nobody any more, and leaves any other object alone.
ZEL_EXPORT void ZELMfDeleteUnused(const ZELISpecObject_var& reference);
