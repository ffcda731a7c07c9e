#pragma once
#include "ZELJovDFeature_Build_Wall/src/TangentTrim.h"
#include "sheet-metal-geometry/SheetBuild.h"

// What the folded and the flat build of a wall have in common: how the sheet comes from the shape.
class WallBuild : public ZELSHM_GenericThickenBuild
{
protected:
  // Thickens the shape and puts it beside the part's sheets, or joins it to the one on which it lies. The result is reported on the
  // part before the wall.
  HRESULT BuildSheet(const char* view, const ZELISpecObject_var& input, int materialDirection, bool reportMaps);

  // The face of the part on which the shape lies, of those to which the wall is tangent, and the edges that lie on such faces.
  ZELFace_var FindSupport(const ZELBody_var& shape, const ZELBody_var& part, ZELListPtrZELCell& lyingEdges) const;

  [[noreturn]] void ThrowUpdateError(const char* defaultKey);

  bool isTangent = false;
  TangentTrim trim;

private:
  bool WillBeBent() const;
  HRESULT ThickenAlone(const ZELBody_var& input, int materialDirection);
};
