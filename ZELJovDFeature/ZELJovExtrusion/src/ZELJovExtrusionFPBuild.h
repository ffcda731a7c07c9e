#pragma once
#include "sheet-metal-geometry/SheetBuild.h"
#include "sheet-metal-geometry/SheetJoint.h"
#include "sheet-metal-geometry/SkinUnfolding.h"

// Builds the flat pattern of an extrusion: lays its skin flat, beginning at a sheet that it goes on from, or else at its fixed point;
// thickens it; and joins it to the part's flat pattern again. The other sheets that it touches follow it.
class ZELJovExtrusionFPBuild : public ZELSHM_GenericThickenBuild
{
protected:
  HRESULT BuildSlaveShape() override;
  HRESULT BuildSlaveResult() override;

private:
  // Where the extrusion goes on from a sheet of the part.
  struct Connection
  {
    std::vector<ZELEdge_var> joint;                        // folded, on the skin that runs through
    ZELCell* flatFace;                                     // of the part's flat pattern
    ZELCell *skinEdge, *skinFace;                          // of the extrusion
    ZELDomain_var flatSheet;
    ZELIMapAnalytic_var map;                               // of the flat face, as it was before the extrusion
    ZELMathTransformation turn;                            // brings the extrusion into the plane of the sheet when it goes on nearly straight
  };
  // Where a connected sheet of the flat pattern goes.
  struct Place
  {
    ZELDomain_var sheet;
    ZELMathTransformation motion;
    ZELIMapGraph_var graph;
  };

  void ReadPositioning();
  HRESULT FindConnections();
  HRESULT ComputeDomainTransformations(SkinUnfolding&, const ZELDomain_var& shell);
  HRESULT LayFrom(SkinUnfolding&, const Connection&, const Place&);
  HRESULT GetBendLength(ZELIn<ZELFace> bend, double radius, double angle, double& length) const;
  const Place* FindPlace(const ZELDomain_var& flatSheet) const;
  static void AddMaps(const SkinUnfolding&, const ZELDomain& shell, const ZELIMapGraph_var&);
  void BeginGraph(const SkinUnfolding&, const ZELDomain& shell);

  ZELBody_var CarryFlatPart(ZELListPtrZELCell& coveredFaces);
  HRESULT CompareWithFolded(const ZELSmBooleanOperator&);

  ZELISpecObject_var foldedInput, flatInput;
  ZELBody_var foldedShape;
  ZELListPtrZELCell fixedEdges, kFactorFaces, narrowFaces; // the last ones are those of the part at the joint
  ZELRawColldouble kFactors;
  std::vector<Connection> connections;
  std::vector<Place> places;
  ZELCell* referenceFace = nullptr;                        // keeps its place when the extrusion touches no sheet
  ZELIMapGraph_var ownGraph;
};
