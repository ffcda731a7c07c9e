// Of the inputs of a wall on an edge, its edge can be replaced.
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ReplaceFamily.h"

// Shared by address by the four classes below that take a table, so it must live as long as they
// do; static storage sees to that. Its one row names the attribute that holds the edge.
static const ZELSmReplaceTable kInputs{
  .rows = {{"WallOnEdge_Edge", true,
            {&ZELIMfMonoDimResult::ClassId(), &ZELIMfRedge::ClassId(), &ZELIBorderREdge::ClassId(), &ZELEdge::ClassId(),
             &ZELCurve::ClassId(), &ZELWire::ClassId()},
            {&ZELIREdge::ClassId(), &ZELIMfRedge::ClassId()}}}};

// The registration names a class and passes no arguments, so the table is bound in a default
// constructor.
struct ZELJovWallOnEdgeReplaceAbilityImpl : ZELSHMReplaceAbility { ZELJovWallOnEdgeReplaceAbilityImpl() : ZELSHMReplaceAbility(&kInputs) {} };
struct ZELJovWallOnEdgeReplaceAttrBehaviorImpl : ZELSHMReplaceAttrBehavior
{
  ZELJovWallOnEdgeReplaceAttrBehaviorImpl() : ZELSHMReplaceAttrBehavior(&kInputs) {}
};
struct ZELJovWallOnEdgeReplaceUIImpl : ZELSHMReplaceUI { ZELJovWallOnEdgeReplaceUIImpl() : ZELSHMReplaceUI(&kInputs) {} };
struct ZELJovWallOnEdgeReplaceImpl : ZELSHMReplace { ZELJovWallOnEdgeReplaceImpl() : ZELSHMReplace(&kInputs) {} };
// Takes no table and adds nothing to its base.
struct ZELJovWallOnEdgeReplaceUdfExternalViewImpl : ZELSHMUdfExternalView {};

// The type name must be the one under which the factory instantiates the feature.
ZEL_DIRECT(ZELIReplacable, ZELJovWallOnEdgeReplaceAbilityImpl, "ZELJov_WallOnEdge")
ZEL_DIRECT(ZELIAttrBehavior, ZELJovWallOnEdgeReplaceAttrBehaviorImpl, "ZELJov_WallOnEdge")
ZEL_DIRECT(ZELIReplaceUI, ZELJovWallOnEdgeReplaceUIImpl, "ZELJov_WallOnEdge")
ZEL_DIRECT(ZELIReplace, ZELJovWallOnEdgeReplaceImpl, "ZELJov_WallOnEdge")
ZEL_DIRECT(ZELIUdfExternalView, ZELJovWallOnEdgeReplaceUdfExternalViewImpl, "ZELJov_WallOnEdge")
