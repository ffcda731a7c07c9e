#pragma once
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Feature_Provider.h"

// The edges of the sketch on which a generated feature lies. It keeps references to them, and so finds its piece of the profile again
// after every edit.
class ZELJov_Extrude_LyingOnEdges
{
public:
  ZELJov_Extrude_LyingOnEdges(const ZELJov_Extrude_Data& extrude, const ZELISpecObject_var& generated);

  // The free piece on the first of the edges that are still there; null when there is none.
  ZELJov_Extrude_Feature_Provider* GetMatchingProvider(const ZELListPtrZELJov_Extrude_Feature_Provider&) const;

  // From now on the feature lies on these edges. Those on which it lay before come first.
  HRESULT ValuateLyingOnEdges(const ZELListPtrZELCell& edges);

  ZELListPtrZELCell GetValidLyingOnEdges() const;

private:
  ZELListValZELISpecObject_var GetLyingOnFeatures() const;
  ZELCell_var GetEdgeOfBRep(const ZELISpecObject_var& reference) const;

  const ZELJov_Extrude_Data& data;
  const ZELISpecObject_var feature;
  ZELISpecAttrKey* key;                                    // of the list of references
};
