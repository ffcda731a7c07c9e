/*
 * Wraps a picked cell, together with the element in whose result it lies, in an access object
 * whose class tells the kind of cell. ZELBRepDecode chooses the class by dimension, and for an
 * edge by the number of faces it bounds in the body. An access only points at the cell as it is
 * now; Featurize goes on from there to a lasting reference.
 */
#include "mechanical/ZELBRepAccess.h"
#include "document/ZELSpecObject.h"
#include "mechanical/CellReference.h"
#include "mechanical/StoredResult.h"
#include "mechanical/ZELMechanicalTool.h"

namespace {

class Access : public virtual ZELIBRepAccess, public virtual ZELIFeaturize
{
public:
  Access(ZELCell& picked, const ZELISpecObject_var& where) : cell(&picked), element(where) {}

  HRESULT GetCells(ZELListPtrZELCell& cells) override
  {
    cells.Append(cell.Get());
    return S_OK;
  }
  ZELISpecObject_var GetElement() override { return element; }
  ZELISpecObject_var GetFeature() override
  {
    ZELListPtrZELMfName names;
    ZELIGeometricalElement_var(element)->GetScope()->GetNames(cell, names);
    // Names count from 1; a cell without any has no feature.
    return names.Size() ? names[1]->GetFeature() : nullptr;
  }
  ZELISpecObject_var Featurize(int) override { return CellReference::Make(cell, element); }

protected:
  const ZELCell_var cell;
  const ZELISpecObject_var element;
};

class FaceAccess : public Access, public virtual ZELIRSur
{
public:
  using Access::Access;

  HRESULT GetFaces(ZELListPtrZELFace& faces) override
  {
    // The cast holds because a FaceAccess is made only for cells of dimension 2 or for those that
    // an edge bounds.
    faces.Append(static_cast<ZELFace*>(cell.Get()));
    return S_OK;
  }
};

class EdgeAccess : public Access, public virtual ZELIREdge
{
public:
  using Access::Access;

  HRESULT GetSupport(int side, ZELIRSur_var& surface) override
  {
    ZELListPtrZELCell faces;
    cell->GetBoundedCells(ZELIGeometricalElement_var(element)->GetBodyResult(), faces);
    // Sides count from 1. With one face, side 2 clears `surface` and gives E_FAIL.
    surface = side >= 1 && side <= faces.Size() ? ZELMake<FaceAccess>(*faces[side], element) : ZELHandle<FaceAccess>();
    return surface ? S_OK : E_FAIL;
  }
};

class BorderEdgeAccess : public EdgeAccess, public virtual ZELIBorderREdge
{
public:
  using EdgeAccess::EdgeAccess;
};

// Has no GetSupport, unlike a border edge, since no face lies at a wire.
class WireEdgeAccess : public Access, public virtual ZELIWireREdge
{
public:
  using Access::Access;
};

ZELIBRepAccess_var MakeEdgeAccess(ZELCell& edge, const ZELBody_var& body, const ZELISpecObject_var& element)
{
  ZELListPtrZELCell faces;
  edge.GetBoundedCells(body, faces);
  if (faces.Size() == 0) return ZELMake<WireEdgeAccess>(edge, element);
  if (faces.Size() == 1) return ZELMake<BorderEdgeAccess>(edge, element);
  return ZELMake<EdgeAccess>(edge, element);
}

}

ZELIBRepAccess_var ZELBRepDecode(ZELIn<ZELCell> cell, const ZELIGeometricalElement_var& given, int, int)
{
  // A shape feature shows its folded result.
  ZELISpecObject_var element = given;
  // From here on the access names the result as its element, not the feature, while the body is
  // still asked of what was given.
  if (ZELMechanicalTool::IsShapeFeature(element)) element = ZELMfResult::ResultOf(element, ZELMfView::Folded);
  const ZELBody_var body = given ? given->GetBodyResult() : nullptr;
  // Without an element there is no body, so that case ends here too.
  if (!cell || !body || !body->IsCellIn(cell)) return {};
  if (cell->GetDimension() == 2) return ZELMake<FaceAccess>(*cell, element);
  if (cell->GetDimension() == 1) return MakeEdgeAccess(*cell, body, element);
  // A vertex gets the plain access, and a cell of dimension 3 gets none.
  return cell->GetDimension() == 0 ? ZELMake<Access>(*cell, element) : ZELHandle<Access>();
}

ZELIBRepAccess_var ZELBRepDecodeCellInBody(ZELIn<ZELCell> cell, ZELIn<ZELBody> body)
{
  const auto scope = ZELMfScope::Of(body);
  return scope ? ZELBRepDecode(cell, scope->GetLastHolder()) : nullptr;
}
