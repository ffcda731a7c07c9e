/*
 * Computes the preview body of a wall on edges: the builder draws the shape and thickens it, then
 * the wires among the shape's domains are added to that same body, so one body carries both the
 * sheet and the lines.
 */
#include "ZELJovDNewWallOnEdge/builds/ZELJovNewWallOnEdge.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/FeatureDescription.h"

// What the designer sees while he changes a wall on edges: the thick walls, and the lines that cut the part.
class ZELEJovNewWallOnEdgePreview : public ZELSmPreviewAdaptor
{
public:
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var& preview) override
  {
    preview = nullptr;
    const ZELISpecObject_var feature(this);
    const ZELIJovNewWallOnEdge_var wall(this);
    if (!feature || !wall) return E_FAIL;
    ZELJovNewWallOnEdge builder(feature->GetFeatContainer(), wall.Get(), "ZELJov_NewWallOnEdge_ExtFD");
    builder.ActivePreviewContext();
    if (const HRESULT status = builder.Initialize(); FAILED(status)) return status;
    if (const HRESULT status = builder.BuildShape(0); FAILED(status)) return status;
    if (const HRESULT status = builder.ThickenPreview(preview); FAILED(status)) return status;
    const ZELBody_var& shape = builder.GetWallOnEdgeSurfacicShape();
    // Domains are numbered from 1. A domain that is no wire gives a null handle and is passed
    // over; without a shape the loop does not start.
    for (int position = 1; shape && position <= shape->GetNumberOfDomains(); ++position)
      if (const ZELWire_var wire = shape->GetDomain(position)) preview->AddDomain(wire);
    return S_OK;
  }
};

ZEL_DIRECT(ZELISmPreview, ZELEJovNewWallOnEdgePreview, "ZELJov_NewWallOnEdge")
