#pragma once
#include "geometry/ZELBody.h"

ZEL_DECLARE(ZELISpecObject)

// The borders of a part's skins, where walls can stand.
class SheetBorder
{
public:
  explicit SheetBorder(const ZELISpecObject_var& part);

  // An edge at the end of the sheet, with the only skin face and the only narrow face there.
  struct End
  {
    ZELCell* edge = nullptr;
    ZELFace* skin = nullptr;
    ZELFace* side = nullptr;
  };
  End GetEnd(ZELIn<ZELCell> edge) const;                   // empty for an edge elsewhere
  End GetEnd(const ZELISpecObject_var& reference) const;

  // The same end of the sheet on its other skin.
  ZELCell* GetPartner(const End&) const;                   // null without one

  // From the edge on along the skin of a kind, or along a single face, until the border is closed.
  ZELListPtrZELCell Follow(ZELIn<ZELCell> edge, int kind) const;
  ZELListPtrZELCell Follow(ZELIn<ZELCell> edge, ZELIn<ZELFace>) const;

  const ZELISpecObject_var holder;
  ZELBody_var body;                                        // null when there is no part

private:
  template <class IsBorder> ZELListPtrZELCell Walk(ZELCell* edge, IsBorder) const;
};
