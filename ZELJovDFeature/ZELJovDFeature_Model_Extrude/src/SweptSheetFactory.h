#pragma once
#include "knowledge/ZELIPwuParm.h"
#include "sheet-metal/FeatureFactory.h"
#include "sheet-metal/PartParameters.h"

// Fills a new extrude, rolled wall or extrusion with what the three have in common: the thickness of the part, the two lengths, and
// the relation by which the end length can follow the start length.
//
// Each of their factories instantiates its feature into `created`. Then come these steps in their order, with its own parameters
// (bend radius, K factor) between the types and the last one. A rolled wall and an extrusion are in the part by then.
class SweptSheetFactory : public ZELSHM_ForAllFactory
{
public:
  // The part's sheet-metal parameters, and the container that holds its features.
  SweptSheetFactory(const ZELISpecObject_var& parameters, const ZELIContainer_var& container);

  HRESULT LinkThicknessToSheetMetalParameters();
  HRESULT CreateLitterals(double largest = 1'000'000, int kindOfBound = ZELPwuRange::Included);        // lengths, to both sides of 0
  HRESULT SetDefaultTypes();
  HRESULT InitFromDefaultValues();                         // needs the others

protected:
  ZELSmSMParameters GetPartParameters() const;             // as they apply to the feature

  ZELIContainer_var container;
  ZELISpecObject_var parameters, created;
};
