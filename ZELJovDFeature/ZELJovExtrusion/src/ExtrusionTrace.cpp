/*
 * Follows the cells of a drawn profile through the journal of a sweep to the faces and edges that
 * they became in the skin. The lookups start from the children that the journal gives for a drawn
 * cell and keep what lies in the skin. FindPlace and FindArc build on the walls, with the bends
 * set aside, while FindBend looks for a bend itself. What cannot be found is answered by an
 * extrusion error or by null, depending on the method. NameEnds works the other way round and
 * rewrites reports in the journal, which this object shares by reference.
 */
#include "ZELJovExtrusion/src/ExtrusionTrace.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ExtrusionErrors.h"
#include <map>

namespace {

// Null when the faces do not meet in an edge.
ZELEdge* FindCommonEdge(const ZELFace& face, ZELIn<ZELFace> other)
{
  ZELListPtrZELCell common;
  // Asks for cells of dimension 1. Lists count from 1, and of several common edges the first is
  // taken.
  face.GetCommonCells(other, 1, 1, common);
  return common.Size() ? dynamic_cast<ZELEdge*>(common[1]) : nullptr;
}

// The report that leads to a cell.
ZELHVTJournalItem* FindOrigin(const ZELHVTJournalList& journal, ZELIn<ZELGeometry> cell)
{
  ZELListPtrZELHVTJournalItem reports;
  journal.SearchReportsAbout(cell, reports);
  // A report may also name the cell as a parent, so the cell has to be among its results.
  for (ZELHVTJournalItem* const report : reports)
    if (report->GetLastObjs().Locate(cell)) return report;
  return nullptr;
}

}

// The journal is kept as a reference and has to outlive this object.
ExtrusionTrace::ExtrusionTrace(ZELHVTJournalList& reports, const ZELBody_var& body, const ZELListPtrZELFace& rounded) :
  journal(reports), skin(body), bends(rounded) {}

ZELListPtrZELFace ExtrusionTrace::GetFaces(ZELCell& drawn) const
{
  ZELListPtrZELCell children;
  ZELMfJournalToolsBox::FindChildren(journal, drawn, children);
  ZELListPtrZELFace faces;
  for (ZELCell* const child : children)
    if (auto* const face = dynamic_cast<ZELFace*>(child); face && face->IsIn(skin)) faces.Append(face);
  return faces;
}

// Without the bends beside them, unless these have used them up.
ZELListPtrZELFace ExtrusionTrace::GetWalls(ZELCell& drawn) const
{
  const ZELListPtrZELFace all = GetFaces(drawn);
  ZELListPtrZELFace walls;
  for (ZELFace* const face : all)
    if (!bends.Locate(face)) walls.Append(face);
  return walls.Size() ? walls : all;
}

// Walls without a bend between them each have an edge there.
ZELEdge* ExtrusionTrace::FindEdge(ZELCell& drawnEnd, const ZELFace& face) const
{
  ZELListPtrZELCell children, border;
  face.GetAllCells(border, 1);
  ZELMfJournalToolsBox::FindChildren(journal, drawnEnd, children);
  for (ZELCell* const child : children)
    if (auto* const edge = dynamic_cast<ZELEdge*>(child); edge && border.Locate(edge)) return edge;
  return nullptr;
}

ExtrusionTrace::Place ExtrusionTrace::FindPlace(const ZELWire& piece, const ZELCell_var& fixedCell) const
{
  const bool isFixed = piece.IsCellIn(fixedCell);
  const ZELEdge_var fixedEdge = fixedCell;
  ZELVertex_var vertex, last;
  if (!isFixed) piece.GetExtremities(vertex, last);
  else if (fixedEdge) fixedEdge->GetVertices(vertex, last);
  else vertex = fixedCell;

  // The edge that stays, and its neighbour.
  ZELListPtrZELCell edges;
  for (int position = 1; position <= piece.GetNumberOfEdges(); ++position) {
    const ZELEdge_var edge = piece.GetEdge(position);
    const ZELListPtrZELCell ends = CellsOf(edge, 0);
    if (ends.Locate(vertex.Get())) edges.Append(edge.Get());
  }
  // The walls are taken from the first edge of the list, so a fixed edge goes to the front even
  // when its neighbour comes earlier in the piece.
  if (isFixed && fixedEdge && edges.RemoveValue(fixedEdge.Get())) edges.InsertAt(1, fixedEdge.Get());
  if (edges.Size() == 0) ThrowExtrusionError("ZELJovExtrusion_ERR_001");

  for (ZELFace* const face : GetWalls(*edges[1])) {
    // A single edge has no neighbour at this vertex, so the line swept by the vertex is taken.
    // With two edges it is the edge where the wall meets a face of the neighbour; that face may be
    // a bend, hence GetFaces and not GetWalls.
    ZELEdge* edge = edges.Size() == 1 ? FindEdge(*vertex, *face) : nullptr;
    if (edges.Size() > 1)
      for (ZELFace* const neighbour : GetFaces(*edges[2]))
        if ((edge = FindCommonEdge(*face, neighbour))) break;
    if (edge) return {face, edge, isFixed};
  }
  ThrowExtrusionError("ZELJovExtrusion_ERR_008");
}

ZELFace* ExtrusionTrace::FindArc(ZELCell& drawnArc) const
{
  const ZELListPtrZELFace faces = GetWalls(drawnArc);
  if (faces.Size() == 0) ThrowExtrusionError("ZELJovExtrusion_ERR_008");
  return faces[1];
}

ZELFace* ExtrusionTrace::FindBend(const ZELBody_var& profile, const ZELCell_var& corner) const
{
  ZELListPtrZELCell edges;
  corner->GetBoundedCells(profile, edges);
  if (edges.Size() != 2 || !IsSharp(corner, ZELEdge_var(edges[1]), ZELEdge_var(edges[2]))) return nullptr;
  const ZELListPtrZELFace second = GetFaces(*edges[2]);
  // A bend is listed under both drawn edges of its corner; a bend at the far end of one edge is
  // not among the faces of the other.
  for (ZELFace* const face : GetFaces(*edges[1]))
    if (bends.Locate(face) && second.Locate(face)) return face;
  return nullptr;
}

// The border of the skin runs along the one end, a line swept by an end of the profile, the other end and again such a line. The sweep
// has numbered its ends; the edges of bends get the number of those that they touch.
void ExtrusionTrace::NameEnds() const
{
  journal.Tass();
  struct End
  {
    ZELCell* edge;
    ZELFace* face;
    ZELHVTJournalItem* origin;
    int number;
  };
  std::vector<End> ends;
  for (ZELCell* const edge : CellsOf(skin, 1)) {
    ZELListPtrZELCell faces;
    edge->GetBoundedCells(skin, faces);
    ZELHVTJournalItem* const origin = FindOrigin(journal, edge);
    if (faces.Size() != 1 || !origin) continue;
    const ZELListPtrZELGeometry& parents = origin->GetFirstObjs();
    if (parents.Size() == 1 && dynamic_cast<ZELVertex*>(parents[1])) continue;           // swept by an end of the profile
    const ZELHVTJournalInfo* const info = origin->GetAssociatedInfo();
    ends.push_back({edge, dynamic_cast<ZELFace*>(faces[1]), origin, info ? info->GetNumber() : 0});
  }

  std::multimap<ZELCell*, End*> atVertices;
  std::vector<End*> numbered;
  // The pointers stored here lead into ends, which must not grow any more.
  for (End& end : ends) {
    ZELListPtrZELCell vertices = CellsOf(end.edge, 0);
    for (ZELCell* const vertex : vertices) atVertices.emplace(vertex, &end);
    if (end.number) numbered.push_back(&end);
  }
  // The list grows while it is walked, hence the index. With numbers 1, 0, 2 in a row and 1
  // visited first, the middle edge gets 1, and 2 finds nothing left to name. Swept lines are not
  // in ends, so no number crosses to the other end of the sweep.
  for (std::size_t next = 0; next < numbered.size(); ++next) {
    for (ZELCell* const vertex : CellsOf(numbered[next]->edge, 0))
      for (auto [place, last] = atVertices.equal_range(vertex); place != last; ++place)
        if (End& end = *place->second; !end.number) {
          end.number = numbered[next]->number;
          numbered.push_back(&end);
        }
  }

  struct Name
  {
    ZELListPtrZELGeometry parents;
    End end;
  };
  std::vector<Name> names;
  // The parents are copied before the first report changes, because FindOrigin reads the same
  // journal that the next loop alters.
  for (const End& end : ends)
    if (const ZELHVTJournalItem* const ofFace = FindOrigin(journal, end.face)) names.push_back({ofFace->GetFirstObjs(), end});
  for (const auto& [parents, end] : names) {
    end.origin->SetActiveMode(0);
    journal.ReportCreation(parents, {end.edge}, new ZELHVTJournalInfo(end.number));
  }
  journal.Tass();
}
