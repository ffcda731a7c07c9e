#pragma once
#include "geometry/ZELBody.h"
#include "object-modeler/ZELList.h"

ZEL_DECLARE(ZELISpecObject)
class ZELJov_Extrude_Data;

// What the builds of swept sheets need, also those of other products.
class ZEL_EXPORT ZELJov_Extrude_Tools
{
public:
  explicit ZELJov_Extrude_Tools(const ZELJov_Extrude_Data& extrude) : data(extrude) {}

  // New features for an extrude, not yet in their place. A bend gets the surface on which it lies.
  HRESULT CreateWall(ZELISpecObject_var& wall) const;
  HRESULT CreateEmptyBend(ZELISpecObject_var& bend) const;
  HRESULT CompleteBend(const ZELISpecObject_var& bend, const ZELISpecObject_var& surface) const;

  // Fails for an extrude that has generated features but no software configuration: it comes from a release before the first one that
  // kept it. Only done while the setting "JOV_EXTRUDE_CHECK_VERSION" is there.
  static HRESULT IsExtrudeVersionValid(const ZELISpecObject_var& extrude);

  static HRESULT UpdateFeature(const ZELISpecObject_var&); // a status in place of the feature's error
  static HRESULT GetPlaneImplementation(const ZELISpecObject_var& element, ZELPlane_var&);     // of its first planar face

  // Closer than the tolerance or, when that is 0.001 mm or less, than the resolution.
  static bool AreVertexEqual(ZELIn<ZELGeoFactory>, ZELIn<ZELVertex>, ZELIn<ZELVertex>, double tolerance = 0);

  // Turns a wire round when its edge runs against the parallel one of the reference wire, at this distance. 1 when it was turned.
  static HRESULT SetConsistentOrientationBetweenParallelWires(ZELIn<ZELGeoFactory>, const ZELWire_var& reference,
                                                              const ZELEdge_var& referenceEdge, double distance, const ZELWire_var& wire,
                                                              const ZELEdge_var& edge, int& inverted);

private:
  const ZELJov_Extrude_Data& data;
};
