#pragma once
#include "geometry/ZELMath.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "sheet-metal/Generative.h"
#include <array>
#include <optional>
#include <source_location>
#include <vector>

ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELIJovBend)

inline constexpr char kWallOnEdgeErrors[] = "ZELJovD_WallOnEdge_Error";

// Keeps the wall and the bend that the feature generates in step with it, for one build. The sources are split by what they do: the
// corners of the profile, its sketch, the generated features.
class ZELJov_WallOnEdge_BuildToolsImpl
{
public:
  explicit ZELJov_WallOnEdge_BuildToolsImpl(const ZELISpecObject_var& feature);

  // In this order: the height of the wall depends on its bend.
  HRESULT CheckEdge() const;
  HRESULT UpdateClearance() const;
  HRESULT PrepareBend() const;
  HRESULT PlaceWall() const;
  HRESULT PlaceBend() const;

private:
  // In the frame of the wall: u along the edge, v up the wall. Two lie on the edge's side, two above them.
  using Corner = std::array<double, 2>;
  using Corners = std::array<Corner, 4>;

  // How a wall leans outwards from the edge on which its bend begins.
  struct Leaning
  {
    int position = 1, material = 1;
    double turn = 0;                                       // from the part, in radians
    double radius = 0, thickness = 0;

    double GetDepth() const { return thickness / std::sin(turn); }             // of the sheet, along the part
  };
  std::optional<Leaning> FindLeaning() const;              // nothing for any other wall

  HRESULT ComputeProfilePoints(const ZELMathAxis& frame, Corners&) const;
  double ComputeFoot() const;
  HRESULT ComputeHeight(double& height) const;
  HRESULT LimitSide(short side, const ZELMathAxis& frame, Corner& low, Corner& high) const;
  HRESULT LimitSideOnPlane(const ZELMathAxis& frame, const ZELISpecObject_var& plane, Corner& low, Corner& high) const;

  ZELISpecObject_var CreateWallSketch(const ZELMathAxis& frame, const Corners&) const;
  HRESULT UpdateWallSketch(const ZELISpecObject_var& sketch, const ZELMathAxis& frame, const Corners&) const;
  ZELISpecObject_var CreateSupport(const ZELMathAxis& frame) const;

  ZELISpecObject_var CreateGeneratedWall() const;
  HRESULT CreateGeneratedBend(ZELISpecObject_var& bend) const;
  HRESULT CheckBendBegin() const;
  std::array<bool, 2> FindLongEnds(const ZELMathDirection& along, const ZELMathVector& toFirst) const;
  HRESULT CheckTouchingSheet() const;
  HRESULT FindSupport(const ZELIJovBend_var&, ZELISpecObject_var& support) const;
  HRESULT LinkRadius(const ZELIJovBend_var&) const;
  bool GetBendRadius(double& radius) const;                // false without a bend

  HRESULT Fail(const char* key, const std::vector<double>& values = {}, std::source_location = std::source_location::current()) const;

  const ZELISpecObject_var feature;
  const ZELIJov_WallOnEdge_var wallOnEdge;
  const ZELISHM_NewGenerative_var generator;
  const ZELGeoFactory_var factory;
  ZELISpecObject_var edge;
};
