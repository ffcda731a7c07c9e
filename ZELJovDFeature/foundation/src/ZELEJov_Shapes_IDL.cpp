// The generated features of an extrude or a wall on an edge, for scripts.
#include "automation/ZELBaseCollection.h"
#include "document/ZELSpecObject.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/Generative.h"

// Offers the generated features as a collection that is read afresh from the generator at each
// call. Count, enumeration and access by index all go through GetShapes, so they agree as long as
// the feature does not change in between; a position kept across an update may mean another shape.
class ZELEJov_Shapes_IDL : public ZELBaseCollection
{
public:
  HRESULT get_Parent(ZELBaseUnknown_var& parent) override
  {
    parent = MORVABody_var(this);
    return parent ? S_OK : E_NOINTERFACE;
  }
  // The name becomes a variant, so access by name takes the same path as access by number.
  HRESULT GetItem(const ZELUnicodeString& name, MORVAShape_var& shape) override { return Item(name, shape); }
  HRESULT get_Name(ZELUnicodeString& name) override { return name = MORVAShapes::ClassName(), S_OK; }
  HRESULT get_Count(int& count) override;
  HRESULT get__NewEnum(IEnumVARIANT_var&) override;
  HRESULT Item(const ZELAutomationVariant& index, MORVAShape_var&) override;

private:
  HRESULT GetShapes(ZELListValZELBaseUnknown_var&) const;
};

ZEL_CHAINED(MORVAShapes, ZELEJov_Shapes_IDL, "SHM_NewGenerative")

HRESULT ZELEJov_Shapes_IDL::GetShapes(ZELListValZELBaseUnknown_var& shapes) const
{
  // An object without the generator interface fails here, which is different from a generator
  // without features: that gives S_OK and an empty list.
  const ZELISHM_NewGenerative_var generator(this);
  if (!generator) return E_FAIL;
  ZELListValZELISpecObject_var features;
  if (const HRESULT status = generator->GetGeneratedFeatures(MORVAShape::ClassName(), features); FAILED(status)) return status;
  for (const ZELISpecObject_var& feature : features) shapes.Append(feature);
  return S_OK;
}

HRESULT ZELEJov_Shapes_IDL::get_Count(int& count)
{
  ZELListValZELBaseUnknown_var shapes;
  const HRESULT status = GetShapes(shapes);
  // On failure count keeps the caller's value.
  if (SUCCEEDED(status)) count = shapes.Size();
  return status;
}

HRESULT ZELEJov_Shapes_IDL::get__NewEnum(IEnumVARIANT_var& walk)
{
  // Cleared first, so a failing call leaves no enumerator behind. The new one walks the list
  // gathered here.
  walk = nullptr;
  ZELListValZELBaseUnknown_var shapes;
  if (const HRESULT status = GetShapes(shapes); FAILED(status)) return status;
  walk = ZELMake<ZELEnumDisp>(shapes);
  return S_OK;
}

HRESULT ZELEJov_Shapes_IDL::Item(const ZELAutomationVariant& index, MORVAShape_var& shape)
{
  shape = nullptr;
  ZELListValZELBaseUnknown_var shapes;
  int position;
  if (const HRESULT status = GetShapes(shapes); FAILED(status)) return status;
  // Turns a number or a name into a position in this list, and fails when nothing matches.
  if (const HRESULT status = GetSpecObjectByVariantIndex(index, shapes, position); FAILED(status)) return status;

  shape = MORVAConstRadEdgeFillet_var(shapes[position]);   // a fillet tells scripts more than a plain shape
  // Each assignment asks for an interface and gives null when the shape lacks it, so the variable
  // radius is tried only after the constant one, and the plain shape last.
  if (!shape) shape = MORVAVarRadEdgeFillet_var(shapes[position]);
  if (!shape) shape = shapes[position];
  return S_OK;
}
