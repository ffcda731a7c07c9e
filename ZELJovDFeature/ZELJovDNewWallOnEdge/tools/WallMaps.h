#pragma once
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "sheet-metal-geometry/FoldMap.h"

// How the folded shape of a wall on edges gets into the flat pattern: from the part outwards, one face after the other.
class WallMaps
{
public:
  // The part is that before the feature, folded as well.
  WallMaps(const ZELIJovNewWallOnEdge_var& wall, const ZELBody_var& folded, const ZELBody_var& part, double sheetThickness) :
    feature(wall), shape(folded), foldedPart(part), thickness(sheetThickness) {}

  HRESULT Create();

  // Each map with the faces that it lays, beginning at the part.
  struct LaidFaces
  {
    ZELIMapTransformation_var map;
    ZELListPtrZELCell faces;
  };
  const std::vector<LaidFaces>& GetLaidFaces() const { return laidFaces; }

private:
  HRESULT LeaveInPlace();
  HRESULT LayFrom(const ZELFace_var& support, const ZELEdge_var& entry, ZELListPtrZELCell& done);
  HRESULT GetMotionOfSupport(const ZELFace_var& support, const ZELEdge_var& entry, ZELMathTransformation&, ZELIMapGraph_var& sheet) const;
  HRESULT GetDevelopedLength(const ZELFace_var& bend, double sweptAngle, double& length) const;

  ZELIJovNewWallOnEdge_var feature;
  ZELBody_var shape, foldedPart;
  double thickness;
  std::vector<LaidFaces> laidFaces;
};
