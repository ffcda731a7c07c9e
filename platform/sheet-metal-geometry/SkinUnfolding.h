#pragma once
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMapObjects.h"
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>
#include <functional>

// Lays a skin flat by a walk over its faces: each goes on where the one before it ends. Planes, cylinders, cones and skins that a free
// curve sweeps can be laid.
class ZEL_EXPORT SkinUnfolding
{
public:
  // The developed length of a bend of the skin, from its inner radius and angle.
  using Length = std::function<HRESULT(ZELIn<ZELFace>, double radius, double angle, double& length)>;

  // The two distances are those at which the skin is thickened.
  SkinUnfolding(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin, double first, double second, const Length&);

  // Begins with a face, or at an edge, to which the motion belongs; or with a face that has its map. May run again for the next connected
  // piece. After a failure the piece is not there, and the status holds the error.
  HRESULT Run(ZELIn<ZELCell> start, const ZELMathTransformation& motion);
  HRESULT Run(ZELIn<ZELCell> startFace, ZELIn<ZELIMapTransformation>);

  ZELBody_var GetFlatSkin() const { return flat; }         // the caller's, with its maps bound to the flat faces; null before the first run

  // Null for a face that was not laid.
  ZELIMapTransformation_var GetMap(ZELIn<ZELCell> foldedFace) const;
  ZELCell_var GetFlatFace(ZELIn<ZELCell> foldedFace) const;

private:
  struct Laid
  {
    ZELHandle<FoldMap> map;
    TopoDS_Shape image;
  };

  ZELHandle<FoldMap> MakeMap(const TopoDS_Face&, TopoDS_Edge entry, const ZELMathTransformation& motion) const;
  ZELHandle<FoldMap> GoOn(const TopoDS_Face& from, const TopoDS_Edge& hinge, const TopoDS_Face& to) const;
  double GetNeutralRadius(const TopoDS_Face&, const class ZELSmRevolFace&) const;
  HRESULT Walk(const std::function<ZELHandle<FoldMap>(TopoDS_Face& start)>& begin);
  void Finish(const std::vector<TopoDS_Face>& piece, const TopTools_IndexedDataMapOfShapeListOfShape& images);

  ZELGeoFactory* factory;
  ZELTopData topData;
  ZELBody_var skin, flat;
  double first, second;
  Length getLength;
  TopTools_IndexedDataMapOfShapeListOfShape facesAt;       // the edges of the skin
  NCollection_DataMap<TopoDS_Shape, Laid, TopTools_ShapeMapHasher> laid;
  Unrolling unrolling;
};
