#pragma once
#include "geometry/Thicken.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopOperator.h"

// The solid between two distances along the normals of a skin.
//
// The journal leads from each face to its two sides, with the infos 1 and 2, and from each border edge to its side face.
class ZEL_EXPORT ZELThickenOp : public ZELTopOperator
{
public:
  ZELThickenOp(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin, double offset1, double offset2);

  void SetMitred(bool mitred) { isMitred = mitred; }       // `Thicken` says what this means

  // The images of a cell of the skin at the two offsets; null where it has none.
  void GetImages(ZELIn<ZELCell>, ZELCell_var& first, ZELCell_var& second) const;

protected:
  int RunOperator() override;

private:
  ZELBody_var skin;
  double offset1, offset2;
  bool isMitred = false;
  ThickSkin sheet;
};

ZEL_EXPORT ZELThickenOp* ZELCreateThickenOp(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> skin, double offset1,
                                            double offset2);

// Faces of a skin moved along their normals. Those given together stay together.
class ZEL_EXPORT ZELThick : public ZELTopOperator
{
public:
  ZELThick(const ZELTopData&, ZELIn<ZELBody> skin, int = 0);
  void Append(const ZELListPtrZELFace& faces, double distance) { moves.push_back({faces, distance}); }

protected:
  int RunOperator() override;

private:
  struct Move
  {
    ZELListPtrZELFace faces;
    double distance;
  };

  ZELBody_var skin;
  std::vector<Move> moves;
};
