#pragma once
#include "geometry/ZELBody.h"
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Edge.hxx>
#include <gp_Lin.hxx>
#include <gp_Pln.hxx>
#include <deque>
#include <memory>
#include <optional>
#include <vector>

class PlanarRegion;

// The faces of a skin that lie in one plane: what a bend can join.
class BendWall
{
public:
  static std::vector<BendWall> FindIn(ZELIn<ZELBody> skin);

  const gp_Pln& GetPlane() const { return plane; }         // its normal points into the matter
  const TopTools_ListOfShape& GetFaces() const { return faces; }               // as they are oriented in the skin

  // A stretch of a line on the wall, by the line's parameters.
  struct Span
  {
    double low = 0, high = 0;
    double GetLength() const { return high - low; }
  };
  // In the line's order, with an end at every edge that the line meets: those that meet a given stretch. A border along the line belongs to
  // the wall.
  static Span Everywhere();
  std::vector<Span> GetSpans(const gp_Lin&, double resolution, const Span& where = Everywhere()) const;

  // How far a face goes from the line's origin, and back; none where there is no wall. With all faces that follow each other it may be further.
  std::optional<Span> GetReach(const gp_Lin&, double resolution) const;
  std::optional<Span> GetReachOverFaces(const gp_Lin&, double resolution) const;

  // Only those from which the wall goes on in the direction, unless it ends at the line everywhere.
  std::vector<Span> GetBorders(const gp_Lin&, const gp_Dir& onwards, double resolution) const;

  std::vector<gp_Pnt> GetCorners(const gp_Dir&) const;     // of the border, and where its arcs turn back as seen in this direction
  std::vector<TopoDS_Edge> GetBordersAt(const gp_Pnt&, double resolution) const;         // straight ones

  struct Edge;                                             // of the border

private:
  bool Contains(const gp_Pnt&) const;
  const std::deque<Edge>& GetEdges() const;

  gp_Pln plane;
  TopTools_ListOfShape faces;
  mutable std::shared_ptr<const std::deque<PlanarRegion>> regions;             // of the faces, made for the first point
  mutable std::shared_ptr<const std::deque<Edge>> edges;                       // made for the first line
};
