#pragma once
#include "geometry/ZELBody.h"

// What the flat pattern needs to know of an extrusion's skin: where it stays in place, and which bends have a K factor of their own. The
// extrusion operator puts it on the skin.
//
// The operations append to the lists that they are given.
class ZEL_EXPORT ZELJovExtrusionPositioningAttribute : public ZELHVTStreamAttribute
{
public:
  ZELJovExtrusionPositioningAttribute() = default;
  ZELJovExtrusionPositioningAttribute(const ZELListPtrZELCell& refFaces, const ZELListPtrZELCell& fixedEdges) :
    refFacesList(refFaces), fixedEdgesList(fixedEdges) {}

  static short ZELHVTAttrIdSecureInit();                   // registers the identifier, once
  static const ZELHVTAttrId& GetId() { return _UAID; }
  static const ZELJovExtrusionPositioningAttribute* Of(const ZELBody_var& skin);         // null when it has none
  const ZELHVTAttrId* GetHVTAttrId() const override { return &_UAID; }

  // The faces that keep their place, and the edge of each at the fixed point. Edges stand in the order of the skins; of the faces the
  // first one belongs to the skin with the fixed point.
  void GetPositioning(ZELListPtrZELCell& refFaces, ZELListPtrZELCell& fixedEdges) const;

  // One value for each face. A null face stands for a corner that is no bend.
  void SetFacesForKFactor(const ZELListPtrZELCell& faces, const ZELRawColldouble& values);
  void GetFacesForKFactor(ZELListPtrZELCell& faces, ZELRawColldouble& values) const;

  void SetNonPlanarFaces(const ZELListPtrZELCell&);
  void GetNonPlanarFaces(ZELListPtrZELCell&) const;

  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;
  void Dump(ZELHVTOutput&) const override;

private:
  static ZELHVTAttrId _UAID;
  static short registered;

  ZELListPtrZELCell refFacesList, fixedEdgesList, kFactorFacesList, nonPlanarFacesList;
  ZELRawColldouble kFactorList;
};
