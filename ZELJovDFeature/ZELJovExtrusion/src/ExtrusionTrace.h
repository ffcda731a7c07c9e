#pragma once
#include "geometry/ZELHVTJournal.h"

// Finds in the skin of an extrusion what became of its profile.
class ExtrusionTrace
{
public:
  ExtrusionTrace(ZELHVTJournalList&, const ZELBody_var& skin, const ZELListPtrZELFace& bends);

  // Where a piece of the profile stays in place in the flat pattern: a face, and its edge at the fixed cell, or at the start of a piece
  // without that.
  struct Place
  {
    ZELFace* face;
    ZELEdge* edge;
    bool isFixed;                                          // the fixed cell lies in this piece
  };
  Place FindPlace(const ZELWire& piece, const ZELCell_var& fixedCell) const;

  ZELFace* FindArc(ZELCell& drawnArc) const;
  ZELFace* FindBend(const ZELBody_var& profile, const ZELCell_var& corner) const;        // null when the profile is smooth there

  // Names the edges at both ends of the sweep after their lines and arcs, so that their faces keep their names whatever ends the sweep.
  void NameEnds() const;

private:
  ZELListPtrZELFace GetFaces(ZELCell& drawn) const;
  ZELListPtrZELFace GetWalls(ZELCell& drawn) const;
  ZELEdge* FindEdge(ZELCell& drawnEnd, const ZELFace&) const;

  ZELHVTJournalList& journal;
  ZELBody_var skin;
  ZELListPtrZELFace bends;
};
