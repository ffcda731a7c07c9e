#pragma once
#include "ZELJovDFeature_Model_Extrude/src/RolledProfile.h"

class ZELHVTJournalList;

// Corrects what is reported of a rolled wall, so that its cells get names of their own.
class ZELJov_RolledWall_Map_Topo_Tools
{
public:
  // The two faces of the folded shape may come from one arc, and the edges at its limits from none: they are numbered as the profile
  // runs.
  static void RattrapageJournalOfShape_Basic(ZELIn<ZELBody> shape, const RolledProfile&, ZELHVTJournalList&);

  // A tube has one edge where it is opened. In the flat pattern two are created from it, one at each end.
  static void RattrapageJournalOfShape_CaseCircle(ZELHVTJournalList&);
};
