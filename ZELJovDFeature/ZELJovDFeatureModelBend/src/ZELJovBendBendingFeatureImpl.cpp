// The ends of a bend, and the faces of its walls beside it.
#include "foundation/src/ZELJovWorkingBody.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "mechanical/ZELMfResult.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/BendingFeature.h"

class ZELJovBendBendingFeatureImpl : public ZELSmBendingFeatureImpl
{
public:
  HRESULT GetExtremitiesOfFace(ZELIn<ZELCell>, ZELListValZELISpecObject_var& ends, unsigned char& ordered) override
  {
    // Set before the bend is asked, so the caller gets a value on failure too.
    ordered = 1;
    const ZELIJovBend_var bend(this);
    return bend ? bend->GetExtremities(ends) : E_FAIL;
  }
  HRESULT GetExtremitiesOfBodies(ZELIn<ZELCell> face, ZELIn<ZELBody>, ZELIn<ZELBody>, ZELListValZELISpecObject_var& ends) override
  {
    // This form of the call has no place for the flag, so it is dropped.
    unsigned char ordered;
    return GetExtremitiesOfFace(face, ends, ordered);
  }
  HRESULT RetrieveBendingCells(ZELIn<ZELCell>, ZELListPtrZELCell& first, ZELListPtrZELCell& second) override
  {
    // Emptied first, so old cells never remain when the call fails below.
    first.RemoveAll();
    second.RemoveAll();
    ZELISpecObject_var feature;
    if (const ZELIJovBend_var bend{this}) bend->GetSurface(feature);
    const ZELIJovBendSurf_var surface = feature;
    if (!surface) return E_FAIL;
    ZELBody_var found1, found2;
    surface->GetFirstSupportData(found1);
    surface->GetSecondSupportData(found2);
    // The bodies are those the surface gives for its supports. Their faces belong to the part
    // before the bend and have to be followed to the result.
    const ZELJovWorkingBody faces1(found1), faces2(found2);
    FollowFaces(faces1, first);
    FollowFaces(faces2, second);
    return S_OK;
  }

private:
  // From the part before the bend to the part with it.
  void FollowFaces(const ZELBody_var& support, ZELListPtrZELCell& descendants)
  {
    const ZELISpecObject_var bend(this);
    ZELListPtrZELCell faces;
    // A missing body leaves the list empty, and nothing is followed from it. The 2 asks for cells
    // of dimension two, the faces.
    if (support) support->GetAllCells(faces, 2);
    // The search goes from the input of the bend to its result in the folded view, so the
    // descendants are faces of the part as it is after the bend.
    GetResultCellsSon(faces, ZELMfResult::InputOf(bend, ZELMfView::Folded), ZELMfResult::ResultOf(bend, ZELMfView::Folded), descendants);
  }
};

ZEL_DIRECT(ZELISmBendingFeature, ZELJovBendBendingFeatureImpl, "ZELJov_Bend")
