#pragma once
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Feature_Provider.h"

// The profile of an extrude whose sheet has the drawn profile in its middle. Its walls and bends lie half the thickness to the left of
// what was drawn, and are thickened to the right.
class ZELJov_Extrude_MiddleProfileTools
{
public:
  explicit ZELJov_Extrude_MiddleProfileTools(const ZELJov_Extrude_Data& extrude) : data(extrude) {}

  // Moves the edges of the pieces, which stand in the order of the profile. Walls that meet at a corner are moved each by itself.
  HRESULT ComputeMiddleThicknessProfile(const ZELTopData&, const std::vector<std::unique_ptr<ZELJov_Extrude_Feature_Provider>>& pieces,
                                        ZELBody_var& moved) const;

  // The extrude keeps the profile under the attribute "Extrude_MiddleThicknessProfile". A null one empties it.
  HRESULT StoreMiddleThicknessProfile(const ZELBody_var& profile, const ZELHVTJournalList& fromSketch) const;

private:
  HRESULT TopParallelize(const ZELTopData&, const ZELListPtrZELCell& edges, const ZELRawCollint& orientations, double distance,
                         ZELBody_var& moved) const;

  const ZELJov_Extrude_Data& data;
};
