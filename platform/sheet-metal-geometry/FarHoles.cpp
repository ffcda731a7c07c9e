#include "sheet-metal-geometry/FarHoles.h"
#include "geometry/Boxes.h"
#include "geometry/KernelTools.h"
#include "geometry/PlanarRegion.h"
#include <BRepAdaptor_Surface.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Iterator.hxx>
#include <algorithm>

// A hole may touch the border of the face in which it lies.
static bool Contains(const PlanarRegion& region, const TopoDS_Shape& hole)
{
  // The first point off the border decides, be it an edge's middle or its first vertex. A hole
  // whose tested points all lie on the border counts as outside.
  for (TopExp_Explorer edge(hole, TopAbs_EDGE); edge.More(); edge.Next())
    for (const gp_Pnt& point : {gp_Pnt(MiddleOf(TopoDS::Edge(edge.Current()))), BRep_Tool::Pnt(TopExp::FirstVertex(TopoDS::Edge(edge.Current())))})
      if (const TopAbs_State place = region.Find(point); place != TopAbs_ON) return place == TopAbs_IN;
  return false;
}

TopoDS_Shape FarHoles::Leave(const TopoDS_Shape& face)
{
  if (face.NbChildren() == 1 && !leavesBorder) return face;
  const RelievedFace* const before = known ? known->faces.Seek(face) : nullptr;
  const RelievedFace relief = before ? *before : Relieve(face.Oriented(TopAbs_FORWARD));
  // An empty relief is kept too, so a face with nothing to leave out is not examined again.
  if (known && !before) known->faces.Bind(face, relief);
  if (relief.standIn.IsNull()) return face;
  standIns.Bind(face, relief.standIn);
  relieved.push_back(relief);
  return relief.standIn.Oriented(face.Orientation());
}

RelievedFace FarHoles::Relieve(const TopoDS_Shape& face) const
{
  if (BRepAdaptor_Surface(TopoDS::Face(face), false).GetType() != GeomAbs_Plane) return {};
  // The relief is kept for later work anywhere in the known place, so it must spare what is near
  // that, not just what is near this object's smaller place.
  const ZELMathBox& near = known ? known->place : place;
  RelievedFace relief{face, face.EmptyCopied(), {}, {}};
  for (TopoDS_Iterator wire(face); wire.More(); wire.Next()) {
    if (face.NbChildren() == 1 || LooseBox(wire.Value()).IsMeeting(near)) BRep_Builder().Add(relief.standIn, wire.Value());
    else relief.holes.Append(wire.Value());
  }
  // FarBorder takes a face with one wire, so a single hole near the place keeps the whole border.
  if (leavesBorder && relief.standIn.NbChildren() == 1) relief.border = FarBorder::Find(TopoDS::Face(relief.standIn), near);
  if (relief.border) relief.standIn = relief.border->GetStandIn();
  else if (relief.holes.IsEmpty() || relief.standIn.NbChildren() == 0) return {};
  return relief;
}

TopTools_ListOfShape FarHoles::Leave(const TopTools_ListOfShape& faces)
{
  TopTools_ListOfShape left;
  for (const TopoDS_Shape& face : faces) left.Append(Leave(face));
  return left;
}

TopoDS_Shape FarHoles::GetStandIn(const TopoDS_Shape& cell) const
{
  const TopoDS_Shape* const standIn = standIns.Seek(cell);
  return standIn ? standIn->Oriented(cell.Orientation()) : cell;
}

bool FarHoles::CanReturn(const GetPieces& getPieces) const
{
  return std::ranges::all_of(relieved, [&](const RelievedFace& relief) {
    // A hole goes to whichever piece contains it, but a border cannot be shared out: one piece
    // must have all its lines.
    return !relief.border || relief.border->IsWholeIn(getPieces(relief.standIn));
  });
}

void FarHoles::Return(const GetPieces& getPieces)
{
  for (const auto& [face, standIn, holes, border] : relieved) {
    const TopTools_ListOfShape pieces = getPieces(standIn);
    if (pieces.First().IsSame(standIn)) {
      wholes.Bind(standIn, face.Oriented(TopAbs_FORWARD));
      continue;
    }
    for (const TopoDS_Shape& split : pieces) {
      const TopoDS_Shape piece = split.Oriented(TopAbs_FORWARD);
      const bool isTurned = TurnedAs(standIn, piece).Orientation() == TopAbs_REVERSED;
      const TopoDS_Shape bordered = border ? border->ReturnTo(piece) : piece;
      const bool isJoined = wholes.IsBound(piece);         // faces may have become one
      if (!isJoined) {
        wholes.Bind(piece, piece.EmptyCopied());
        for (TopoDS_Iterator wire(bordered); wire.More(); wire.Next()) BRep_Builder().Add(wholes(piece), wire.Value());
      } else {
        if (known) known->faces.UnBind(wholes(piece));
        if (border) wholes(piece) = border->ReturnTo(wholes(piece));
      }
      TopTools_ListOfShape itsHoles;
      if (!holes.IsEmpty()) {
        // Holes are sought within the returned border, as they may lie beyond the lines that
        // replaced it.
        const PlanarRegion region(bordered);
        for (const TopoDS_Shape& hole : holes)
          if (Contains(region, hole)) itsHoles.Append(isTurned ? hole.Reversed() : hole);
      }
      for (const TopoDS_Shape& hole : itsHoles) BRep_Builder().Add(wholes(piece), hole);
      // Next time the piece itself can stand in for the whole face, with no new search.
      if (known && !isJoined) known->faces.Bind(wholes(piece), {wholes(piece), piece, itsHoles, bordered.IsSame(piece) ? nullptr : border});
    }
  }
}

TopoDS_Shape FarHoles::GetWhole(const TopoDS_Shape& piece) const
{
  const TopoDS_Shape* const whole = wholes.Seek(piece);
  return whole ? whole->Oriented(piece.Orientation()) : piece;
}

TopTools_ListOfShape FarHoles::GetWhole(const TopTools_ListOfShape& pieces) const
{
  TopTools_ListOfShape restored;
  for (const TopoDS_Shape& piece : pieces) restored.Append(GetWhole(piece));
  return restored;
}
