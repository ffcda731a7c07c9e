#pragma once
#include "document/ZELSpecObject.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELHVTJournal.h"

class ZELJov_Extrude_Feature_Provider;
using ZELListPtrZELJov_Extrude_Feature_Provider = ZELList<ZELJov_Extrude_Feature_Provider*>;

// An edge, and how the profile runs along it.
struct ZELJov_Extrude_Element
{
  ZELEdge_var edge;
  short orientation = 1;
};

// One piece of an extrude's profile, and the feature that the extrude generates for it: a wall for a line, a bend for an arc.
class ZELJov_Extrude_Feature_Provider
{
public:
  enum Kind { Wall = 0, Bend = 1 };

  Kind kind = Wall;
  ZELJov_Extrude_Element element;                          // in the middle of the sheet for an extrude of the type `Middle`
  ZELListPtrZELCell drawn;                                 // the edges of the sketch that it stands for: several when they lie in one line

  // The surface of the feature, with its journal. It leads from the edges of the sketch.
  ZELJovWorkingBody face;
  std::unique_ptr<ZELHVTJournalList> journal;

  ZELISpecObject_var feature;                              // null until it exists

  // The pieces on whose features a bend stands; a bend at the end of the profile has one.
  ZELJov_Extrude_Feature_Provider *firstSupport = nullptr, *secondSupport = nullptr;
};
