#pragma once
#include "ZELJovDNewWallOnEdge/edges/ZELJovNewWallOnEdgeDataMembers.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include <optional>

ZEL_DECLARE(ZELHVTJournalList)

// Answers questions about the geometry of one wall on edge, while it is built. Bodies that it hands out are the caller's.
//
// An edge is given by its number, from 1. A feature without a list has one record, whatever the number.
class ZEL_EXPORT ZELJovNewWallOnEdgeBuildTools
{
public:
  explicit ZELJovNewWallOnEdgeBuildTools(ZELIJovNewWallOnEdge*);
  virtual ~ZELJovNewWallOnEdgeBuildTools();

  void ActivePreviewContext() { isPreview = true; }
  void SetNewWallOnEdgeData(ZELJovNewWallOnEdgeDataMembers* other) { data = other; }               // both stay the caller's
  void SetNewWallOnEdgeGlobalData(ZELJovNewWallOnEdgeGlobalDataMembers* other) { globalData = other; }
  void SetThickness(double millimetres) { thickness = millimetres; }

  ZELJovNewWallOnEdgeDataMembers* GetData(int edge) const;
  HRESULT GetNewWallOnEdgeType(ZELIJovNewWallOnEdge::ZELSmNewWallOnEdgeType&);

  // Whether the part has to be lengthened to the bend, how far, from which side and in which direction. The last flag tells that this
  // happens on the skin opposite to the picked one.
  HRESULT GetExtrapolationData(unsigned char& required, double& length, int& side, ZELMathDirection&, unsigned char& isOpposite, int edge);

  ZELListValZELISpecObject_var GetEdges() const;           // as the designer picked them
  unsigned char IsItNecessaryToInvert(int edge = 1);       // the ends of its bend

  // The planes between which a wall is drawn: that of the wall itself, the one at its foot, and those at its other ends.
  HRESULT CreatePlaneFromEdge(ZELBody_var&, ZELMathPlane&, int edge);
  HRESULT CreatePlaneFromSelectedEdgeOnWall(ZELISpecObject_var reference, ZELBody_var&, ZELMathPlane&, int edge);
  HRESULT CreatePlaneForHeightLimit(ZELBody_var&, int edge);
  HRESULT CreatePlaneForWidthLimit(ZELBody_var&, int side, int edge);

  // The plane that stands for a limit: that of a planar face, or one through a vertex. A height limit has the planes of the wall and of its
  // foot; without them the limit of a width is meant, and the plane runs across the edge. There is none for other elements; the caller
  // then takes them as they are. The journal tells which cell the plane's face comes from; it is the caller's.
  HRESULT SimplifyBodyToPlane(ZELISpecObject_var limit, ZELBody_var& plane, ZELHVTJournalList*& journal, unsigned char& isInfinite,
                              ZELBody* wallPlane, ZELBody* footPlane, int edge);

  // Where two bodies meet; null when they do not.
  ZELBody_var IntersectBodyBody(ZELBody_var, ZELBody_var);
  unsigned char GetIntersectionPoint(ZELBody_var&, ZELBody_var&, ZELMathPoint&);
  HRESULT CreateBodyFromCells(ZELListPtrZELCell&, ZELBody_var&);
  HRESULT CreateInfiniteIntersectingLine(ZELListPtrZELCell& edges, ZELVertex* end, ZELBody_var& line);           // on from its first edge

  // The faces of the part on which the bends lie: one under each edge. A wall that rises from the picked skin has its bend on the other one.
  HRESULT GetShellSupportOnResultIn(ZELListPtrZELCell& faces, unsigned char allEdges);
  HRESULT GetSupportOfEdge(const ZELISpecObject_var& edge, ZELFace_var& support, ZELFace_var& side);
  HRESULT GetSupportOfEdge(const ZELISpecObject_var& edge, bool isRisen, ZELFace_var& support, ZELFace_var& side);
  HRESULT GetShellSupportForProfileBased(ZELISpecObject_var& edge, ZELListPtrZELCell& faces);

  // Where a profile begins at an edge, and the way to the end of its first line or arc. The part may have had another thickness when it was
  // drawn: so it may begin above or below the edge, by less than that way. Bends beside the edge make it shorter: so it may begin beyond its end.
  struct ProfileFoot
  {
    ZELMathPoint drawn, onEdge;
    ZELMathVector onwards;
    double beyond = 0;
  };
  std::optional<ProfileFoot> FindFoot(const ZELISpecObject_var& edge, const ZELISpecObject_var& profile);

  // The edges in the order in which the profile runs along them. It stands on the first one. When the others do not
  // follow, this is the only one.
  struct ProfileChain
  {
    ProfileFoot foot;
    ZELMathPoint start;                                    // the end of the first edge at which the chain begins
    ZELListValZELISpecObject_var edges;
    ZELListPtrZELCell border;                              // of the part, along them
  };
  std::optional<ProfileChain> FindChain();                 // nothing when the profile stands on none of the edges

  // The border of the part that goes on from an edge, away from a point at its one end.
  HRESULT EdgePropagation(ZELISpecObject_var& edge, ZELBody_var& support, ZELListValZELISpecObject_var&, ZELMathPoint& start,
                          ZELListPtrZELCell& chain);

  // The sketch of a drawn wall, and the profile that is swept along edges.
  enum SketchFault { OnWrongSide = 1, SeveralOutlines = 2 };    // the reason why a sketch is not on the valid side
  HRESULT SketchIsOnTheValidSide(ZELISpecObject_var edge, ZELISpecObject_var sketch, int& reason);
  HRESULT SketchHaveAutoIntersection(ZELISpecObject_var sketch);
  HRESULT ComputeTransfoOfProfileToPlane(ZELMathTransformation&);
  HRESULT CheckProfileVerticesPosition(const ZELBody_var& profile, const ZELMathAxis&, int&, int&);
  HRESULT CheckArcProfileValidity(ZELBody_var& profile, ZELBody_var& reference, int& reason);
  unsigned char IsEdgeAnArc(ZELEdge_var);
  HRESULT IsFirstorLastProfileEdgeAnArc(unsigned char& first, unsigned char& last, ZELEdge_var&);
  HRESULT ProcessArcProfile(ZELBody_var& profile, ZELTopData*, ZELBody_var& processed);
  HRESULT ExtrapolateProfile(ZELBody_var& profile, ZELVertex* end, ZELBody_var& limit, ZELEdge_var&, ZELBody_var& extrapolated);
  ZELBody* ExtrudeProfile(ZELISpecObject_var edge, ZELISpecObject_var sketch);
  ZELBody* FillProfile(ZELISpecObject_var profile);
  HRESULT CloseOutline(const ZELBody_var& drawn, const ZELTopData&, ZELJovWorkingBody& closed);
  HRESULT GetTransformedSketchProfile(ZELTopData&, unsigned char, ZELISpecObject_var& source, ZELBody_var profile, ZELMathPoint& sourcePoint,
                                      ZELISpecObject_var& target, ZELBody_var& moved, ZELMathPoint& targetPoint);
  HRESULT SortSelectedProfileEdges(ZELListPtrZELCell& chain, ZELListValZELISpecObject_var& sorted, unsigned char& hasOthers);

  // Nothing in the module calls what follows: it belongs to the interface that callers outside know.
  HRESULT GetCharacteristicFaces();                        // finds them anew, for the feature's first edge
  ZELMathDirection GetLateralNormalDirection() const { return lateralNormal; }
  HRESULT GetBendExtremities(ZELListPtrZELSmExtremity&, int edge = 1);         // new, the caller's; in the order that the bend wants
  HRESULT GetBendExtremities(ZELListValZELISpecObject_var&, int edge = 1);
  HRESULT CreateProfilePlane(ZELBody_var&, int edge);
  HRESULT CreateTransformations(ZELBody* shape);           // maps a folded shape into the flat pattern; the second form does the same
  HRESULT CreateTransformationsforPropagate(ZELBody* shape) { return CreateTransformations(shape); }
  HRESULT SetProfileArcRadiusData(ZELRawColldouble& radii, ZELListPtrZELFace& faces);            // only checked: the maps measure the arcs

  // The sheets of the flat part that a folded shape touches, and the faces there.
  ZELBody* ComputeNecessaryBodyForMergeOperation(ZELBody_var shape, ZELListPtrZELFace& faces);

  unsigned char AnalyzeValidityOfEdge(ZELISpecObject_var& edge, ZELISpecObject_var& profile);
  HRESULT CheckIfOtherSideIsValidEdge(ZELISpecObject_var& edge, ZELISpecObject_var& other, int& reason);
  unsigned char IsACylindricalFace(ZELFace_var&);
  HRESULT RetrieveFaceandEdgeData(ZELEdge_var&, ZELBody_var&, ZELMathDirection& intoFace, ZELMathVector& normal, ZELMathDirection& tangent);
  double GetAngleBetweenNormalAndSketchPlane(ZELISpecObject_var sketch);
  unsigned char CheckArcInProfile();

  // About the journal and the pieces of a profile with arcs: only while ProcessArcProfile runs there are any.
  HRESULT CheckForModifiedCellsFromJournal(ZELCell_var&, ZELCell_var& modified);
  unsigned char CheckIfEdgeHasExtrapolated(ZELEdge_var&);
  HRESULT CheckEdgeToRemoveFromDomainsToAssemble(ZELEdge_var&);

private:
  ZELBody* CreatePlaneFromMathPlane(const ZELMathPlane&);
  HRESULT CreatePlane(const ZELMathAxis&, ZELBody_var&, ZELMathPlane&);
  HRESULT CreatePlaneAtVertex(const ZELCell& vertex, ZELBody* wallPlane, ZELBody* footPlane, int edge, ZELBody_var& plane);
  HRESULT CreatePlaneAcrossEdge(const ZELCell& vertex, int edge, ZELBody_var& plane);
  bool Crosses(const ZELBody_var& wall, const ZELBody_var& plane);
  HRESULT ProlongOverArcs(const ZELWire_var& profile, int position, ZELJovWorkingBody& line);

  ZELIJovNewWallOnEdge_var feature;
  ZELISpecObject_var specification;
  ZELSoftwareConfiguration_var configuration;
  ZELGeoFactory_var factory;
  double resolution = 0, thickness = 0;
  bool isPreview = false, isMultiEdge = false;
  ZELISpecObject_var foldedInput, flatInput;
  ZELBody_var foldedBody, flatBody;
  ZELJovNewWallOnEdgeDataMembers* data = nullptr;
  ZELJovNewWallOnEdgeGlobalDataMembers* globalData = nullptr;

  double limitDistance = 0;                                // of the vertex limit above the foot of the first wall
  ZELMathDirection lateralNormal;

  ZELHVTJournalList* arcJournal = nullptr;                 // both only while ProcessArcProfile runs
  ZELListPtrZELBody workBodies;
};
