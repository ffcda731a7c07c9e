#pragma once
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Data.h"
#include "ZELJovDFeature_Build_Extrude/src/ZELJov_Extrude_Feature_Provider.h"

// The profile of an extrude, taken apart into the pieces that give walls and bends.
//
// It changes nothing in the part: when the profile or a limit cannot be used, the features that the extrude has generated are still as
// they were.
class ZELJov_Extrude_Sketch
{
public:
  explicit ZELJov_Extrude_Sketch(const ZELJov_Extrude_Data& extrude) : data(extrude), history(extrude.configuration) {}

  HRESULT IsValid() const;                                 // says what is wrong with the profile
  HRESULT AnalyseSketch();                                 // the pieces, each with its surface
  HRESULT StoreMiddleProfile() const;                      // on the extrude
  bool HasCorners() const;                                 // where two walls meet without a bend

  // From one wall outwards, first to the start of the profile, then to its end; a bend comes behind its supports. The wall is that of
  // the first generated feature which is one, else that of the line drawn first. It stays in place in the flat pattern.
  void OrderFrom(const ZELListValZELISpecObject_var& generated);

  const ZELListPtrZELJov_Extrude_Feature_Provider& GetProviders() const { return providers; }

private:
  using Provider = ZELJov_Extrude_Feature_Provider;

  HRESULT GetSimplifiedEdges();
  HRESULT CheckRadii() const;
  HRESULT SweepFace(Provider&);
  int FindFirstWall(const ZELListValZELISpecObject_var& generated) const;

  const ZELJov_Extrude_Data& data;
  ZELHVTJournalList history;                               // from the sketch to the edges of the pieces
  ZELJovWorkingBody simplified, middle;
  std::vector<std::unique_ptr<Provider>> pieces;           // as the profile runs
  ZELListPtrZELJov_Extrude_Feature_Provider providers;
};
