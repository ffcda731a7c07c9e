// What a wall on an edge tells other products about itself.
#include "interfaces/ZELIJovCylindricalBend.h"
#include "interfaces/ZELIJov_WallOnEdge.h"
#include "mechanical/ZELMfBRep.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/Generative.h"

namespace {

// Asks the feature behind an extension for its edge. The result is a null handle when the feature
// does not answer the interface or has no edge, so callers test it before use.
ZELISpecObject_var EdgeOf(const ZELBaseUnknown* extension)
{
  ZELISpecObject_var edge;
  if (const ZELIJov_WallOnEdge_var wall{extension}) wall->GetEdge(edge);
  return edge;
}

// Gives the bend that the feature has generated, or a null handle as long as there is none.
ZELISpecObject_var BendOf(const ZELBaseUnknown* extension)
{
  ZELISpecObject_var bend;
  if (const ZELIJov_WallOnEdge_var wall{extension}) wall->GetBend(bend);
  return bend;
}

}

class ZELJov_GenerativeWallOnEdgeImpl : public ZELSHM_NewGenerativeImpl {};

ZEL_DIRECT(ZELISHM_NewGenerative, ZELJov_GenerativeWallOnEdgeImpl, "ZELJov_WallOnEdge")

class ZELJov_WallOnEdgeAncestry : public virtual ZELIAncestry
{
public:
  using ZELIAncestry::GetParents;
  HRESULT GetParents(ZELListValZELBaseUnknown_var& parents) override
  {
    // The list is added to and not emptied, so parents that a caller has already gathered stay in
    // it.
    parents.Append(EdgeOf(this));
    return S_OK;
  }
};

ZEL_DIRECT(ZELIAncestry, ZELJov_WallOnEdgeAncestry, "ZELJov_WallOnEdge")

class ZELJovWallOnEdgeVisibleChild : public virtual ZELISpecVisibleChild
{
public:
  HRESULT IsVisibleChild(const ZELISpecObject_var&, const ZELISpecObject_var& child, int& visibility) override
  {
    // Without a child there is nothing to judge, and visibility keeps the caller's value.
    if (!child) return E_FAIL;
    // Three answers are possible: 2 for a generating tool, 1 for the wall's own edge or a relay,
    // and 0 for another child.
    if (child->IsOfLateType("SHM_NewGenTool")) visibility = 2;
    else visibility = child == EdgeOf(this) || child->IsOfLateType("SHM_NewRelay");
    return S_OK;
  }
};

ZEL_DIRECT(ZELISpecVisibleChild, ZELJovWallOnEdgeVisibleChild, "ZELJov_WallOnEdge")

class ZELJovWallOnEdgeShapeFeatureProperties : public ZELESmShapeFeaturePropertiesAdaptor
{
public:
  using ZELESmShapeFeaturePropertiesAdaptor::GiveMeYourBRepSpecifications;
  ZELUnicodeString GetPolarity() override
  {
    const ZELISpecAttrAccess_var access(this);
    ZELISpecAttrKey* const polarity = access->GetAttrKey("Polarity");
    // A feature whose type has no such attribute counts as one that adds material.
    return polarity ? access->GetString(polarity) : "Add";
  }
  HRESULT GiveMeYourBRepSpecifications(ZELListValZELIMmiUseMfBRep_var& references) override
  {
    // Emptied first, so that after a failure the caller holds an empty list and not the references
    // of an earlier call.
    references.RemoveAll();
    const ZELIMmiUseMfBRep_var edge = EdgeOf(this);
    if (edge) references.Append(edge);
    return edge ? S_OK : E_FAIL;
  }
  ZELListValZELISpecObject_var GiveMeYourBRepSpecifications() override
  {
    const ZELISpecObject_var edge = EdgeOf(this);
    // A null edge gives an empty list; otherwise callers would get a list with one null element in
    // it.
    return edge ? ZELListValZELISpecObject_var{edge} : ZELListValZELISpecObject_var();
  }
};

ZEL_DIRECT(ZELIShapeFeatureProperties, ZELJovWallOnEdgeShapeFeatureProperties, "ZELJov_WallOnEdge")
ZEL_FORWARDING(ZELIShapeFeaturePropertiesPro, ZELJovWallOnEdgeShapeFeatureProperties, "ZELJov_WallOnEdge")

class ZELEJovWallOnEdgeFeatureToPattern : public ZELSmFeatureToPatternAdapter
{
public:
  HRESULT IsPatternSupported(unsigned char& supported) override { return supported = 1, S_OK; }
  // True just for a bend whose radius can be read and is exactly 0. The order of the tests
  // matters: radius has no value until GetCylinderData has succeeded. A wall without a bend
  // answers 0.
  unsigned char HasNullRadius() override
  {
    const ZELIJovCylindricalBend_var bend = BendOf(this);
    double radius;
    return bend && SUCCEEDED(bend->GetCylinderData(radius)) && radius == 0;
  }
};

ZEL_FORWARDING(ZELISmFeatureToPattern, ZELEJovWallOnEdgeFeatureToPattern, "ZELJov_WallOnEdge")

class ZELJovWallOnEdgeReadValuesImpl : public virtual ZELISmFeatureReadValues
{
public:
  HRESULT GetKFactor(double& kFactor, const ZELISpecObject_var& context, ZELIn<ZELFace> face) override
  {
    // The wall has no K factor of its own and passes the question on to its bend. Without a bend
    // the call fails and kFactor stays as it was.
    const ZELISmFeatureReadValues_var bend = BendOf(this);
    return bend ? bend->GetKFactor(kFactor, context, face) : E_FAIL;
  }
};

ZEL_DIRECT(ZELISmFeatureReadValues, ZELJovWallOnEdgeReadValuesImpl, "ZELJov_WallOnEdge")
