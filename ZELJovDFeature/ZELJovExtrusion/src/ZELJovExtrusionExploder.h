#pragma once
#include "ZELJovExtrusion/src/ExplodeLog.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELHVTJournal.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Factory.h"

ZEL_DECLARE(ZELIJovBend)
ZEL_DECLARE(ZELIPwuParm)

// Puts single features in the place of an extrusion that give the same sheet: a wall for each straight leg, a bend for each arc and sharp
// corner. What is neither, and what goes on from another sheet, becomes a smaller extrusion.
//
// `Run` once, take the features, and delete the extrusion, which is switched off. Unless `Run` succeeds the part is as it was.
class ZEL_EXPORT ZELJovExtrusionExploder
{
public:
  explicit ZELJovExtrusionExploder(const ZELISpecObject_var& extrusion);
  ZELJovExtrusionExploder(const ZELJovExtrusionExploder&) = delete;
  virtual ~ZELJovExtrusionExploder();

  HRESULT Run();                                           // the status holds the reason of a failure
  void GetExplodedFeatures(ZELListValZELISpecObject_var&) const;               // appends them in the order of their creation

protected:
  // With `onEdges` a leg that hangs on a bend becomes a wall on the edge of the leg before it.
  ZELJovExtrusionExploder(const ZELISpecObject_var& extrusion, bool onEdges);

private:
  // A part of the skin with the feature that takes its place.
  struct Leg
  {
    ZELFace_var face;
    ZELISpecObject_var feature;
    ZELListPtrZELCell profileEdges;
    int piece;                                             // of the profile
    std::size_t number;                                    // its place among the legs
    bool isWall = false, isArc = false, isOnEdge = false;
    ZELEdge_var partEdge{}, foot{};                        // where it goes straight on from a plate: of the plate, and of the leg
  };
  // Where a straight leg goes over into the next one.
  struct Corner
  {
    ZELMathPoint place;                                    // where the first leg ends
    ZELMathVector ahead, outwards;                         // of the first leg, from there on and out of the bend
    double turn, reach;                                    // from there to the sharp corner at which the profile was drawn
    bool isInside;                                         // this is the inner corner

    ZELMathLine GetEnd() const { return {place, ahead ^ outwards}; }
  };
  // By how much a leg is drawn longer than its flat part: up to the sharp corner where another one stands on its edge; behind an arc nearly
  // as far as both would meet, so that they reach their bend in a thinner sheet too.
  struct Gain
  {
    Corner corner;
    double length;
  };

  // The arc between two legs; null when they meet at a sharp corner.
  const Leg* FindArc(const Leg& first, const Leg& second) const
  {
    const bool isOneBetween = first.number + 2 == second.number || second.number + 2 == first.number;
    return isOneBetween ? &legs[(first.number + second.number) / 2] : nullptr;
  }

  HRESULT CreateExtrusion();
  HRESULT Explode();
  void SortLegs();
  void AddLeg(ZELCell* profileEdge, int piece);
  void ChooseArcs();
  HRESULT FindJoinedLegs();
  void FindLegOnPlate(const ZELListPtrZELCell& partEdges, const ZELListPtrZELCell& partFaces, const ZELListPtrZELCell& feet,
                      const ZELListPtrZELCell& joined);
  void FindLegsOnEdges();
  bool TouchesExtrusion(const Leg&) const;                 // a neighbour that is no single feature
  std::vector<Leg*> GetOutwards();                         // the legs, from the one that stays in place in the flat pattern
  const Leg* FindBefore(const Leg&) const;                 // the leg on the other side of the bend towards that one; null without a bend
  ZELMathVector FindDrawnSide(const Leg&) const;           // from the middle of the sheet to the profile
  Corner FindCorner(const Leg& first, const Leg& second) const;
  std::vector<Gain> FindGains(const Leg&) const;
  HRESULT CreateSubExtrusions();
  HRESULT CreateWalls();
  HRESULT CreateBends();
  HRESULT CreateWall(Leg&);
  HRESULT CreateWallOnPlate(Leg&);
  HRESULT CreateWallOnEdge(Leg&);
  HRESULT AddWallOnEdge(Leg&, const ZELISpecObject_var& edge, double angle, double length);
  HRESULT Outline(const Leg&, const ZELISpecObject_var& edge);
  HRESULT CreateSubExtrusion(const std::vector<Leg*>&);

  // A smaller extrusion gets the fixed point when it lies there, and the tears beside it: a torn sheet does not grow together.
  HRESULT HandOnPlaces(const ZELIJov_Extrude_var& smaller, const std::vector<Leg*>&) const;

  HRESULT CreateBend(const Leg& first, const Leg& second);
  HRESULT SetSupport(const ZELIJovBend_var&, const Leg&, int position) const;
  void SetEnds(const ZELListValZELISpecObject_var& ends) const;
  HRESULT SetFlatLength(const ZELISpecObject_var& bend, const Leg& first, const Leg& second, const Leg* arc) const;
  HRESULT Insert(const ZELISpecObject_var& feature);
  static void Release(const ZELIPwuParm_var& parameter);   // ends the formula with which it follows the part

  const ZELISpecObject_var extrusion;
  const ZELIJov_Extrude_var extrude;
  ZELISpecObject_var wholePart;
  ZELIJov_Factory_var factory;
  ZELJovWorkingBody foldedBody;
  std::unique_ptr<ZELHVTJournalList> journal;              // leads from the profile to the skin
  ZELListValZELISpecObject_var explodedFeatures;
  double thickness = 0;
  const bool makesWallsOnEdges;
  bool automaticBend = false;
  std::vector<Leg> legs;                                   // along the profile
  std::size_t fixed = 0;                                   // which of them stays in place in the flat pattern
  ExplodeLog log;
};

// The same with a wall on edge for each leg behind a bend, where the edge is straight and the leg a rectangle.
class ZEL_EXPORT ZELJovExtrusionNewExploder : private ZELJovExtrusionExploder
{
public:
  explicit ZELJovExtrusionNewExploder(const ZELISpecObject_var& extrusion) : ZELJovExtrusionExploder(extrusion, true) {}
  using ZELJovExtrusionExploder::GetExplodedFeatures;
  using ZELJovExtrusionExploder::Run;
};
