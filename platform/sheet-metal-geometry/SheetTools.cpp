/*
 * Answers questions about the skins, edges and vertices of a sheet, and follows through journals
 * and names what became of its faces. The normal queries share NormalInBody, which evaluates the
 * face at the nearest place and turns the normal by the face's orientation in the body.
 * ReportTransformation fills gaps in a journal, so it belongs after the operators that write their
 * own reports. FindShapeFaceInResultOUT leads from a face of a source to one of a result, first by
 * labels and then by names.
 */
#include "sheet-metal-geometry/SheetTools.h"
#include "geometry/TopCreation.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELTransfoManager.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include <memory>

namespace {

// The oriented normal of a face where it is nearest to the point.
HRESULT NormalInBody(ZELBody& body, ZELFace& face, const ZELMathPoint& point, ZELMathVector& normal)
{
  // This normal knows nothing of the body: where the body holds the face with -1, (0, 0, 1)
  // becomes (0, 0, -1) below.
  if (const HRESULT status = ZELSHMBaseFace(face).GetNormal(point, normal); FAILED(status)) return status;
  short orientation = 1;
  body.GetOrientation(face, orientation);
  normal *= orientation;
  return S_OK;
}

bool AreSamePoint(ZELGeoFactory& factory, const ZELVertex_var& first, const ZELVertex_var& second)
{
  ZELMathPoint point1, point2;
  return first && second && SUCCEEDED(first->GetPoint(point1)) && SUCCEEDED(second->GetPoint(point2)) &&
         point1.DistanceTo(point2) <= factory.GetResolution();
}

}

HRESULT ZELSmTopoTools::GetBoundedFaces(ZELIn<ZELBody> body, ZELIn<ZELCell> edge, ZELListPtrZELCell& faces, int onlySkins)
{
  ZELListPtrZELCell skins, others;
  if (!body || !edge) return E_FAIL;
  const HRESULT status = ZELSHMBody(body).GetSkinAndSideFaces(edge, skins, others);
  // Skins go in first. GetShellMathNormalAtVertex takes the first face of the list and so gets a
  // skin when the vertex has one.
  faces.Append(skins);
  if (!onlySkins) faces.Append(others);
  return status;
}

HRESULT ZELSmTopoTools::GetOrientation(ZELIn<ZELBody> body, ZELIn<ZELCell> cell, short& orientation)
{
  return body && cell ? body->GetOrientation(cell, orientation) : E_FAIL;
}

HRESULT ZELSmTopoTools::GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathPoint& point, ZELMathVector& normal)
{
  ZELListPtrZELCell faces;
  // Without a skin the list stays empty, so the next test covers a missing body as well as one
  // without faces.
  if (skin) skin->GetAllCells(faces, 2);
  if (faces.Size() == 0) return E_FAIL;
  const ZELFace_var face(faces[1]);
  face->GetPoint(point);
  return NormalInBody(*skin, *face, point, normal);
}

HRESULT ZELSmTopoTools::GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathVector& normal)
{
  ZELMathPoint point;
  return GetShellMathNormal(skin, point, normal);
}

HRESULT ZELSmTopoTools::GetShellMathNormalAtVertex(ZELIn<ZELBody> skin, ZELIn<ZELVertex> vertex, ZELMathVector& normal)
{
  ZELMathPoint point;
  ZELListPtrZELCell faces;
  if (!skin || !vertex || FAILED(vertex->GetPoint(point)) || FAILED(GetBoundedFaces(skin, vertex, faces)) || faces.Size() == 0)
    return E_FAIL;
  return NormalInBody(*skin, *ZELFace_var(faces[1]), point, normal);
}

bool ZELSmTopoTools::VerticesAreConfused(ZELIn<ZELGeoFactory> factory, ZELIn<ZELCell> first, ZELIn<ZELCell> second)
{
  // A cell that is no vertex turns into null here and compares as false.
  return factory && AreSamePoint(*factory, ZELVertex_var(first.Get()), ZELVertex_var(second.Get()));
}

bool ZELSmTopoTools::CompareExtremities(ZELIn<ZELGeoFactory> factory, ZELIn<ZELCell> edge1, ZELIn<ZELCell> edge2)
{
  const ZELEdge_var first(edge1.Get()), second(edge2.Get());
  ZELVertex_var start1, end1, start2, end2;
  if (!factory || !first || !second || FAILED(first->GetVertices(start1, end1)) || FAILED(second->GetVertices(start2, end2))) return false;
  // Just the ends count, so an arc and its chord compare as equal.
  return (AreSamePoint(*factory, start1, start2) && AreSamePoint(*factory, end1, end2)) ||
         (AreSamePoint(*factory, start1, end2) && AreSamePoint(*factory, end1, start2));
}

HRESULT ZELSmTopoTools::Copy(ZELIn<ZELDomain> domain, ZELIn<ZELBody> target, const ZELTopData& topData)
{
  return domain && target ? target->AddDomain(domain) : E_FAIL;
}

HRESULT ZELSmTopoTools::CreateBodyLineFromVertex(ZELIn<ZELGeoFactory> factory, ZELIn<ZELBody> start, ZELIn<ZELBody> end, ZELBody_var& line,
                                                 const ZELTopData& topData)
{
  line = nullptr;
  ZELListPtrZELCell vertices;
  if (start) start->GetAllCells(vertices, 0);
  if (end) end->GetAllCells(vertices, 0);
  // Both bodies fill one list, start first, which gives the line its direction. A start with one
  // vertex and an end with two make 3 and fail.
  if (!factory || vertices.Size() != 2) return E_FAIL;
  ZELMathPoint first, last;
  vertices[1]->GetPoint(first);
  vertices[2]->GetPoint(last);
  // Points within the resolution would give a line without length.
  if (first.DistanceTo(last) <= factory->GetResolution()) return E_FAIL;
  const std::unique_ptr<ZELTopOperator> make(ZELCreateTopLine(factory, topData, first, last));
  make->Run();
  line = make->GetResult();
  return line ? S_OK : E_FAIL;
}

HRESULT ZELSmTopoTools::ReportTransformation(ZELIn<ZELBody> body, const ZELTopData& topData, int, int)
{
  ZELHVTJournalList* const journal = topData.GetJournal();
  if (!body || !journal) return E_FAIL;
  ZELListPtrZELCell cells;
  body->GetAllCells(cells);
  for (ZELCell* const cell : cells) {
    ZELListPtrZELHVTJournalItem reports;
    // A cell that an operator has reported keeps that report; a second one saying that it was kept
    // would contradict it.
    journal->SearchReportsAbout(cell, reports);
    if (reports.Size() == 0) journal->ReportKeeping(cell);
  }
  return S_OK;
}

HRESULT ZELSmNewTopoTools::GetVectorInverseMatter(ZELIn<ZELFace> face, const ZELMathPoint& point, ZELIn<ZELBody> body,
                                                  ZELMathVector& outwards) const
{
  if (!face || !body) return E_FAIL;
  const HRESULT status = NormalInBody(*body, *face, point, outwards);
  // The oriented normal points into the matter, so its opposite leads out. When the status is a
  // failure the vector has no meaning.
  outwards = -outwards;
  return status;
}

HRESULT ZELSmBody::GetNormalFaceInShell(ZELIn<ZELFace> face, ZELMathVector& normal) const
{
  ZELMathPoint point;
  if (!body || !face || FAILED(face->GetPoint(point))) return E_FAIL;
  return NormalInBody(*body, *face, point, normal);
}

HRESULT ZELSmModelJournalTools::ChangeItemCreation(ZELIn<ZELHVTJournalList> journal)
{
  if (!journal) return E_FAIL;
  for (ZELHVTJournalItem* item = journal->Next(nullptr); item; item = journal->Next(item)) {
    // Reports of other types stay as they are. The type changes in place, so the item can still
    // lead to the next one.
    const int type = item->GetType();
    if (type == ZELHVTJournalItem::Modification || type == ZELHVTJournalItem::Subdivision || type == ZELHVTJournalItem::Absorption)
      item->ChangeType(ZELHVTJournalItem::Creation);
  }
  return S_OK;
}

ZELFace_var ZELSmTopoTools::FindShapeFaceInResultOUT(const ZELISpecObject_var& source, const ZELISpecObject_var& result, ZELIn<ZELFace> face,
                                                     ZELSmFaceType kind)
{
  const auto ofKind = [&](const ZELListPtrZELCell& cells) {
    // Several faces may come from one: the first of the wanted kind is taken, and null stands for
    // none.
    const auto found = std::ranges::find_if(cells, [&](ZELCell* cell) { return ZELFace_var(cell) && SheetSkins::GetKind(cell) == kind; });
    return found == cells.end() ? ZELFace_var() : ZELFace_var(*found);
  };
  ZELListPtrZELCell same;
  ZELMfBRepServices::GetCellsOfSameLabel(face, source, result, same);
  if (const ZELFace_var found = ofKind(same)) return found;

  ZELMfScope *from = nullptr, *to = nullptr;
  ZELListPtrZELMfName names;
  if (FAILED(ZELMfGNServices::GetScope(source, from)) || FAILED(ZELMfGNServices::GetScope(result, to)) || FAILED(from->GetNames(face, names)))
    return nullptr;
  // One step of GetMade is followed, not what was made from those names in turn. Names of another
  // dimension leave the list empty, for which ofKind gives null.
  for (const ZELMfName* const name : names)
    for (const ZELMfName* const made : name->GetMade()) {
      ZELListPtrZELCell cells;
      if (made->GetDimension() == 2) to->GetCells(made, cells);
      if (const ZELFace_var found = ofKind(cells)) return found;
    }
  return nullptr;
}
