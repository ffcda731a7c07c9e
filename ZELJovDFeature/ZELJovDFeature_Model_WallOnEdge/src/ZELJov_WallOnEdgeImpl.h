/*
 * Declares the object through which the rest of the program reads, changes and places a wall on an
 * edge. It has no data members, so two objects on the same feature see the same values, and a
 * change made through one shows in the other at once. The placing methods combine the edge with
 * the stored angle, offset and signs, and the length methods combine the stored length with a
 * thickness that the caller supplies.
 */
#pragma once
#include "interfaces/ZELIJov_WallOnEdge.h"

// The wall on an edge: everything that it knows is an attribute of the feature. The sources are split by what they do: attributes,
// place, length.
class ZELJov_WallOnEdgeImpl : public virtual ZELIJov_WallOnEdge
{
public:
  HRESULT GetEdge(ZELISpecObject_var& edge) override;
  // Takes a null edge to clear the reference.
  HRESULT SetEdge(const ZELISpecObject_var& edge) override;

  HRESULT GetLength(double& length) override;
  HRESULT GetLengthParm(ZELISpecObject_var& parameter) override;
  HRESULT SetLengthParm(const ZELISpecObject_var& parameter) override;
  HRESULT GetAngle(double& angle) override;
  HRESULT GetAngleParm(ZELISpecObject_var& parameter) override;
  HRESULT SetAngleParm(const ZELISpecObject_var& parameter) override;
  HRESULT GetOffset(double& offset) override;
  HRESULT GetOffsetParm(ZELISpecObject_var& parameter) override;
  HRESULT SetOffsetParm(const ZELISpecObject_var& parameter) override;
  // For all methods with a side, the sides are numbered 1 and 2.
  HRESULT GetLimit(double& limit, short side) override;
  HRESULT GetLimitParm(ZELISpecObject_var& parameter, short side) override;
  HRESULT SetLimitParm(const ZELISpecObject_var& parameter, short side) override;

  HRESULT GetRefPlane(ZELISpecObject_var& plane, short side) override;
  // A plane without a father becomes a child of the wall.
  HRESULT SetRefPlane(const ZELISpecObject_var& plane, short side) override;
  HRESULT GetRefLimit(int& mode, short side) override;
  HRESULT SetRefLimit(int mode, short side) override;

  HRESULT GetClearance(bool& applies) override;
  HRESULT SetClearance(bool applies) override;
  HRESULT GetWithBend(bool& withBend) override;
  HRESULT SetWithBend(bool withBend) override;
  // Used as a factor for directions, and therefore a sign and not a flag.
  HRESULT GetMaterialDir(int& sign) override;
  HRESULT SetMaterialDir(int sign) override;
  HRESULT GetPosition(int& sign) override;
  HRESULT SetPosition(int sign) override;
  HRESULT GetReference(int& reference) override;
  HRESULT SetReference(int reference) override;
  HRESULT GetLengthCotation(int& cotation) override;
  HRESULT SetLengthCotation(int cotation) override;

  HRESULT GetWall(ZELISpecObject_var& wall) override;
  // Test the handle as well as the status: a wall that has no bend yet may give null.
  HRESULT GetBend(ZELISpecObject_var& bend) override;
  HRESULT GetBRepOwnerFeature(const ZELISpecObject_var& element, ZELISpecObject_var& owner) override;

  // The origin is the middle of the edge, moved aside by a clearance. The directions run along the
  // edge, up the wall and across it, in this order.
  HRESULT ComputeWallAxis(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELMathAxis& axis) override;
  HRESULT GetEdgeSupportFaces(const ZELISpecObject_var& feature, const ZELISpecObject_var& edge, ZELIRSur_var& skin, ZELFace_var& skinFace,
                              ZELMathDirection& skinDirection, ZELIRSur_var& side, ZELFace_var& sideFace,
                              ZELMathDirection& sideDirection) override;
  HRESULT GetEdgeExtremities(const ZELISpecObject_var& edge, ZELMathPoint& start, ZELMathPoint& end) override;
  bool IsEdgeCurveOfType(ZELIn<ZELEdge> edge) override;

  HRESULT ConvertLengthToWallLength(double thickness) override;
  // Takes the same thickness as the conversion that it undoes.
  HRESULT ConvertWallLengthToLength(double thickness) override;
  // Leaves the parameter alone, unlike the two conversions above.
  HRESULT ComputeWallLength(double& wallLength, double thickness) override;

private:
  // Writes into the existing parameter, which therefore remains the one that the attribute refers
  // to.
  HRESULT StoreLength(double length);
};
