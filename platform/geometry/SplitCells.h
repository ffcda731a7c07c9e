#pragma once
#include "geometry/PlanarRegion.h"
#include "geometry/ZELMath.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRep_Tool.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <TopoDS_Vertex.hxx>
#include <gp_Cylinder.hxx>
#include <gp_Pln.hxx>
#include <array>
#include <memory>
#include <optional>
#include <set>
#include <vector>

// The corners, edges and faces of shapes that split each other, with the questions that IntersectShapes asks of them. They answer for lines,
// circles, planes and cylinders.
namespace SplitCells {

struct Unclear {};                                         // thrown where the kernel has to look itself

constexpr double Exact = 1e-7, Angle = 1e-6;

// The kernel would close the gap between points that are neither in one place nor clearly apart.
bool AreTouching(double distance, double reach);

struct Corner
{
  TopoDS_Vertex vertex;
  int shape;                                               // to which it belongs
  gp_Pnt point;
  int first;                                               // of all corners in this place
  double tolerance = BRep_Tool::Tolerance(vertex);
};

// Of an edge, between two corners.
struct Piece
{
  int shape, from, to;
  gp_Pnt middle;
  gp_Vec direction;                                        // there
  TopoDS_Edge edge;
};

struct Edge
{
  struct Stop
  {
    double parameter;
    int corner;
  };
  struct Part
  {
    int piece;
    bool isTurned;
  };

  Edge(const TopoDS_Edge& forward, int itsShape);

  bool IsStraight() const { return curve.GetType() == GeomAbs_Line; }
  bool IsRound() const { return curve.GetType() == GeomAbs_Circle; }
  std::optional<double> FindParameter(const gp_Pnt&) const;                    // where it is nearest to; nothing for the ends and beyond
  bool RunsThrough(const gp_Pnt&, double reach) const;                         // or would if it were longer

  TopoDS_Edge edge;
  int shape;
  double tolerance = BRep_Tool::Tolerance(edge);
  BRepAdaptor_Curve curve;
  ZELMathBox box;
  std::vector<Stop> stops;                                 // the corners on it, from its start to its end
  std::vector<Part> parts;
};

struct Face
{
  Face(const TopoDS_Face& forward, int itsShape);

  bool IsPlane() const { return plane.has_value(); }
  bool IsCylinder() const { return cylinder.has_value(); }
  const gp_Cylinder& GetCylinder() const;
  bool GoesRound() const { return bounds[1] - bounds[0] > 2 * M_PI - Angle; }
  gp_Ax1 GetAxis() const { return IsPlane() ? plane->Axis() : GetCylinder().Axis(); }
  double DistanceToSurface(const gp_Pnt&) const;
  gp_Pnt GetMiddle(const gp_Pnt& start, const gp_Pnt& end) const;              // along a line or circle on the surface
  std::pair<double, double> GetParameters(const gp_Pnt&) const;                // on a cylinder

  // Whether a point of the surface is in the face and not on its border. Of cylinders this takes the whole rectangle around the border.
  bool Contains(const gp_Pnt&) const;

  TopoDS_Face face;
  int shape;
  std::optional<gp_Pln> plane;                             // on which it lies, or
  std::optional<gp_Cylinder> cylinder;
  ZELMathBox box;
  std::array<double, 4> bounds{};
  mutable std::shared_ptr<PlanarRegion> region;            // made for the first point
  std::set<int> border, corners, inner;                    // pieces around it, their corners, and pieces that split it
};

}
