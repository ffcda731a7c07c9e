// By these the application reaches its own services for every feature that makes bends.
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "technology/ZELITerTechResGenerator.h"

class ZELJovInternalTechnologicalBendFactory : public ZELEStmInternalTechnologicalBendFactoryAdpt {};
ZEL_DIRECT(ZELIStmInternalTechnologicalFactory, ZELJovInternalTechnologicalBendFactory, "ZELJov_Bend", "ZELJov_Extrusion",
           "ZELJov_NewWallOnEdge")

class ZELEJovTRGeneratorBend : public ZELESmTRGeneratorBendAdapter, public virtual ZELITerTechResGenerator {};
ZEL_DIRECT(ZELITerTechResGenerator, ZELEJovTRGeneratorBend, "ZELJov_Bend", "ZELJov_Extrusion", "ZELSHMOrderProcess", "ZELJov_NewWallOnEdge")

ZEL_INTERFACE_IDENTIFIER(ZELITerTechResGenerator)
