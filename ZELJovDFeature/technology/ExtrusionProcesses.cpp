// How an extrusion takes part in the list of bends: with processes of its own, and by continuing those of others.
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/TechnologyAdaptors.h"
#include "technology/ZELJovExtrusionTechProcessBuilder.h"

namespace {

// Holds the folded faces of a bend and both its supports, so that a merge is worked out here first
// and reaches the bend in one go.
struct Faces
{
  ZELListPtrZELCell cells, first, second;

  HRESULT Read(const ZELStmTechnologicalBend& bend)
  {
    if (const HRESULT status = bend.GetCells(ZELMfView::Folded, cells); FAILED(status)) return status;
    if (const HRESULT status = bend.GetSupports(ZELMfView::Folded, first, second); FAILED(status)) return status;
    // A bend without faces counts as a failure. After a successful read cells[1] therefore exists,
    // as these lists count from 1.
    return cells.Size() ? S_OK : E_FAIL;
  }

  void Write(ZELStmTechnologicalBend& bend) const
  {
    // Faces of both views go, but only the folded ones are set again: the flat ones no longer
    // match once the bend has grown.
    for (const char* const view : {ZELMfView::Folded, ZELMfView::Flat}) bend.RemoveAllCell(view);
    bend.SetCell(ZELMfView::Folded, cells);
    bend.SetSupports(ZELMfView::Folded, first, second);
  }
};

// Faces of both lists that go on in one surface.
bool Continue(const ZELListPtrZELCell& faces, const ZELListPtrZELCell& others)
{
  return std::ranges::any_of(faces, [&](ZELCell* face) {
    const ZELSHMBaseSurface surface(ZELFace_var(face)->GetSurface());
    return std::ranges::any_of(others, [&](ZELCell* other) { return surface.IsSame(ZELSHMBaseSurface(ZELFace_var(other)->GetSurface())); });
  });
}

}

class ZELEJovExtrusionTechFactory : public ZELEStmTechnologicalFactory
{
public:
  HRESULT CreateTechProcess(ZELListPtrZELIStmTechnologicalProcess& created) override
  {
    return ZELJovExtrusionTechProcessBuilder(ZELISpecObject_var(this)).BuildProcesses(created, false);
  }
  HRESULT ValidForRequiredTechProcess(const ZELIID& kind, unsigned char& valid) override
  {
    valid = kind == ZELIStmBending::ClassId() || kind == ZELIStmFreeForm::ClassId() || kind == ZELIStmTechnologicalProcess::ClassId();
    return S_OK;
  }
};
ZEL_DIRECT(ZELIStmTechnologicalFactory, ZELEJovExtrusionTechFactory, "ZELJov_Extrusion")

class ZELEJovExtrusionTechnologicalModify : public virtual ZELIStmTechnologicalModify
{
public:
  HRESULT UpdateProcessCells(ZELIStmTechnologicalProcess* process, bool& affected) override
  {
    ZELStmTechnologicalProcess* const implementation = process ? process->GetImplementation() : nullptr;
    if (!implementation) return E_FAIL;
    // Set before the next return, since the extrusion's own processes and those that are no bends
    // count as unaffected, not as a failure.
    affected = false;
    const ZELISpecObject_var extrusion(this);
    if (implementation->GetAssociatedFeature() == extrusion || !dynamic_cast<ZELStmTechnologicalBend*>(implementation)) return S_OK;
    return ZELJovExtrusionTechProcessBuilder(extrusion).UpdateProcesses(affected, implementation);
  }

  // The process gets the extrusion's faces too; all its faces lie in the extrusion's result then.
  HRESULT UpdateAfterModifier(ZELIStmTechnologicalProcess* process, ZELIStmTechnologicalProcess*& modified,
                              ZELListPtrZELIStmTechnologicalProcess& others) override
  {
    // MergeContiguousBend writes to this process as well as to the copy, so it has to be known
    // before the first merge.
    kept = process ? process->GetImplementation() : nullptr;
    if (!kept) return E_FAIL;
    const ZELISpecObject_var extrusion(this);
    ZELListPtrZELIStmTechnologicalProcess added;
    const HRESULT status = ZELJovExtrusionTechProcessBuilder(extrusion).BuildProcesses(added, true);
    ZELListValZELIStmTechnologicalProcess_var owned;
    // The new processes come with a reference each. Adopting them here releases them on every way
    // out, while the plain pointers in the other list stay usable until the method ends.
    for (ZELIStmTechnologicalProcess* const one : added) owned.Append(ZELIStmTechnologicalProcess_var::Adopt(one));
    if (FAILED(status) || added.Size() == 0) return status;

    ZELStmTechnologicalBend* copy = nullptr;
    if (!kept->GetLastModifier() || FAILED(ZELStmTechnologicalBend::Clone(extrusion, kept, copy))) return E_FAIL;
    const auto clone = ZELHandle<ZELStmTechnologicalBend>::Adopt(copy);
    // A bend that was last changed by an earlier feature is brought forward to the extrusion
    // before faces are compared. Additional processes are let in before the update, because the
    // pieces of a parted bend are read from the copy below.
    if (kept->GetLastModifier() != extrusion) {
      clone->SetIgnoreAdditionalProcess(false);
      if (FAILED(clone->LocalUpdate(extrusion, kept->GetLastModifier()))) return E_FAIL;
    }
    // A merge that fails is no failure of the method: modified stays as the caller set it, and the
    // caller then does not record the extrusion as last modifier.
    if (SUCCEEDED(MergeNewProcesses(clone.Get(), added))) modified = process;
    ZELListPtrZELIStmTechnologicalProcess split;
    clone->GetAdditionalProcess(split);
    // Each further piece is tried for itself, and only those that the extrusion continues are
    // handed on.
    for (ZELIStmTechnologicalProcess* const one : split)
      if (SUCCEEDED(MergeNewProcesses(one->GetImplementation(), added))) others.Append(one);
    return S_OK;
  }

  // One merge is enough for success: fail, success, fail gives S_OK, while two failures give the
  // code of the second. The target is read anew each time, so a later process may join through
  // faces that an earlier one has just added. An empty list fails.
  HRESULT MergeNewProcesses(ZELStmTechnologicalProcess* target, const ZELListPtrZELIStmTechnologicalProcess& added)
  {
    HRESULT last = E_FAIL;
    bool merged = false;
    for (ZELIStmTechnologicalProcess* const process : added) {
      last = MergeContiguousBend(target, process->GetImplementation());
      merged = merged || SUCCEEDED(last);
    }
    return merged ? S_OK : last;
  }

  // Joins two bends of the same context whose faces meet on one cylinder. All checks come before
  // the first write, so a refused merge leaves both bends as they were.
  HRESULT MergeContiguousBend(ZELStmTechnologicalProcess* target, ZELStmTechnologicalProcess* process)
  {
    auto* const bend = dynamic_cast<ZELStmTechnologicalBend*>(target);
    const auto* const continuing = dynamic_cast<ZELStmTechnologicalBend*>(process);
    Faces faces, added;
    if (!bend || !continuing || bend->GetContext() != continuing->GetContext()) return E_FAIL;
    if (FAILED(faces.Read(*bend)) || FAILED(added.Read(*continuing))) return E_FAIL;
    // The two bends may be described on opposite skins of the sheet, where no faces would ever
    // touch. The added ones then move to the other skin, supports included, so that all lists
    // speak of the same side.
    if (SheetSkins::GetKind(faces.cells[1]) != SheetSkins::GetKind(added.cells[1]))
      for (ZELListPtrZELCell* const list : {&added.cells, &added.first, &added.second}) ReplaceByLinkedFaces(*list);

    const auto touches = [&](ZELCell* face) {
      return std::ranges::any_of(added.cells, [&](ZELCell* other) {
        return SUCCEEDED(ZELJovExtrusionTechProcessBuilder::AreContiguousOnSameCylinder(ZELFace_var(face), ZELFace_var(other)));
      });
    };
    if (std::ranges::none_of(faces.cells, touches)) return E_FAIL;

    // The profile may run either way. It goes on across the bend, from one wall to the next, or along it beside both walls.
    const auto beginsOnBend = [&](const ZELListPtrZELCell& supports) {
      return std::ranges::any_of(supports, [&](ZELCell* face) { return faces.cells.Locate(face) != 0; });
    };
    // Brings the added supports into the order of the bend: afterwards the first list is the one
    // that starts on the bend's own face or goes on from its first wall.
    if (beginsOnBend(added.second) || Continue(faces.first, added.second)) std::swap(added.first, added.second);
    Faces all = faces;
    all.cells.Append(added.cells);
    // Across the bend, its own face is no outer support any more. With walls A and B beside the
    // bend, and an added bend from the bend's face to wall C, the result lies between A and C.
    // Otherwise both sides keep the supports of both bends.
    if (beginsOnBend(added.first)) all.second = added.second;
    else {
      all.first = added.first;
      all.second = added.second;
      all.first.Append(faces.first);
      all.second.Append(faces.second);
      all.first.RemoveDuplicates();                        // the plate goes on below both
      all.second.RemoveDuplicates();
    }
    all.Write(*bend);
    // The caller's process gets the same lists, because it is the one handed back as modified, not
    // the copy.
    if (auto* const original = dynamic_cast<ZELStmTechnologicalBend*>(kept)) all.Write(*original);
    return S_OK;
  }

  // A list without any linked face stays as it is.
  static HRESULT ReplaceByLinkedFaces(ZELListPtrZELCell& faces)
  {
    // Once one linked face is found, the faces without one drop out: of three faces with two
    // links, two remain.
    ZELListPtrZELCell linkedFaces;
    for (ZELCell* const face : faces) {
      ZELFace_var linked;
      if (SUCCEEDED(ZELSmExtractTools::GetLinkedFace(ZELFace_var(face), linked)) && linked) linkedFaces.Append(linked.Get());
    }
    if (linkedFaces.Size() == 0) return E_FAIL;
    faces = linkedFaces;
    return S_OK;
  }

private:
  ZELStmTechnologicalProcess* kept = nullptr;              // the caller's, whose faces are changed with those of its copy
};
ZEL_DIRECT(ZELIStmTechnologicalModify, ZELEJovExtrusionTechnologicalModify, "ZELJov_Extrusion")
