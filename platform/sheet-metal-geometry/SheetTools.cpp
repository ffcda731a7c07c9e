#include "sheet-metal-geometry/SheetTools.h"
#include "geometry/ZELHVTJournal.h"

HRESULT ZELSmTopoTools::GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathPoint& point, ZELMathVector& normal)
{
  ZELListPtrZELCell faces;
  if (skin) skin->GetAllCells(faces, 2);
  if (faces.Size() == 0) return E_FAIL;
  const ZELFace_var face(faces[1]);
  const ZELSurface_var surface = face->GetSurface();
  const ZELSurParam middle = surface->GetParam(0.5, 0.5);
  surface->Evaluate(middle, point);
  if (const HRESULT status = face->EvalNormal(middle, normal); FAILED(status)) return status;
  short orientation = 1;
  skin->GetOrientation(face, orientation);
  normal *= orientation;
  return S_OK;
}

HRESULT ZELSmModelJournalTools::ChangeItemCreation(ZELIn<ZELHVTJournalList> journal)
{
  if (!journal) return E_FAIL;
  for (ZELHVTJournalItem* item = journal->Next(nullptr); item; item = journal->Next(item)) {
    const int type = item->GetType();
    if (type == ZELHVTJournalItem::Modification || type == ZELHVTJournalItem::Subdivision || type == ZELHVTJournalItem::Absorption)
      item->ChangeType(ZELHVTJournalItem::Creation);
  }
  return S_OK;
}
