#pragma once
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopoDS_Shape.hxx>
#include <array>
#include <gp_Pln.hxx>
#include <optional>

// The planes in which a skin ends that was swept along a line, where they stand obliquely to it, as between mitred walls.
class MitredEnds
{
public:
  // Nothing for every other skin.
  static std::optional<MitredEnds> Of(const TopoDS_Shape& skin);

  // That in which an edge or vertex lies; null for an edge that runs along the sweep.
  const gp_Pln* Find(const TopoDS_Shape& cell) const;

  gp_Pnt SlideInto(const gp_Pln& end, const gp_Pnt&) const;                    // along the sweep

private:
  bool Read(const TopoDS_Shape& skin);
  bool AddFace(const TopoDS_Shape& face);

  gp_Dir along;
  TopTools_DataMapOfShapeInteger ends;
  std::array<gp_Pln, 2> planes;                            // one of them may be at right angles
};
