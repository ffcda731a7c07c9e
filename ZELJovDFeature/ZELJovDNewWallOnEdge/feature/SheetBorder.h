#pragma once
#include "foundation/src/SheetEdge.h"

// The borders of a part's skins, where walls can stand.
class SheetBorder
{
public:
  explicit SheetBorder(const ZELISpecObject_var& part);

  using End = SheetEdge::End;
  End GetEnd(ZELIn<ZELCell> edge) const { return SheetEdge::FindEnd(body, edge); }
  End GetEnd(const ZELISpecObject_var& reference) const;

  // The same end of the sheet on its other skin.
  ZELCell* GetPartner(const End& end) const { return SheetEdge::FindPartner(body, end); }      // null without one

  // From the edge on along the skin of a kind, or along a single face, until the border is closed.
  ZELListPtrZELCell Follow(ZELIn<ZELCell> edge, int kind) const;
  ZELListPtrZELCell Follow(ZELIn<ZELCell> edge, ZELIn<ZELFace>) const;

  const ZELISpecObject_var holder;
  ZELBody_var body;                                        // null when there is no part

private:
  template <class IsBorder> ZELListPtrZELCell Walk(ZELCell* edge, IsBorder) const;
};
