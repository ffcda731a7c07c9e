#pragma once
#include "geometry/ZELMath.h"
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Edge.hxx>
#include <TopoDS_Face.hxx>
#include <memory>
#include <vector>

// A large face has a long border, and the kernel walks over all of it wherever something happens. Away from that place a few lines inside
// the face stand in for the border. They touch nothing, so a piece that they bound gets the edges back as they were.
class FarBorder
{
public:
  // Of a planar face with one wire, oriented forward. Nothing when its border cannot be shortened or has few edges.
  static std::shared_ptr<const FarBorder> Find(const TopoDS_Face&, const ZELMathBox& whereThingsHappen);

  const TopoDS_Shape& GetStandIn() const { return standIn; }
  bool IsWholeIn(const TopTools_ListOfShape& pieces) const;                    // whether one piece has all of the lines
  TopoDS_Shape ReturnTo(const TopoDS_Shape& piece) const;  // or the piece itself when the lines do not bound it

private:
  bool IsLine(const TopoDS_Shape& edge) const;

  TopoDS_Shape standIn;
  std::vector<TopoDS_Edge> edges, lines;                   // turned as they follow each other
};
