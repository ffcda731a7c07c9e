#pragma once
#include "interfaces/ZELIJov_Extrude.h"

ZEL_DECLARE(ZELIPwuRelation)

// What extrude, rolled wall and extrusion have in common: profile, limits, lengths and the side of the material. All of it is
// attributes of the feature, which have the same names in the three.
//
// Each of them decides which profiles it takes (`SetProfile`) and what else it has.
class SweptSheet : public virtual ZELIJov_Extrude
{
public:
  // Answers of getters that no setter takes back.
  static constexpr int kUnknown = 99, kNotClassified = 100;
  static bool IsMarker(int value) { return value == kUnknown || value == kNotClassified; }

  HRESULT InitFromDefaultValues() override;                // the lengths
  HRESULT SaveAsDefaultValues() override;
  HRESULT GetThickness(double& thickness) override;

  HRESULT GetProfile(ZELISpecObject_var& profile) override;
  HRESULT GetProfileNormal(ZELMathVector& normal) override;                    // of a sketch; 0 for any other profile

  HRESULT GetLength(int side, double& length) override;
  HRESULT SetLength(int side, double length) override;
  HRESULT GetLengthParm(int side, ZELISpecObject_var& parameter) override;
  HRESULT GetMirroredExtent(int& mode) override;
  HRESULT SetMirroredExtent(int mode) override;

  HRESULT GetLimit(int side, ZELISpecObject_var& element) override;
  HRESULT SetLimit(int side, const ZELISpecObject_var& element) override;
  HRESULT GetLimitType(int side, int& type) override;
  HRESULT SetLimitType(int side, int type) override;
  HRESULT GetExtrudeType(int& type) override;
  HRESULT SetExtrudeType(int type) override;

  HRESULT GetExtremityDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2]) override;
  HRESULT GetProfileExtremities(ZELMathPoint (&ends)[2], ZELMathVector (&tangents)[2]) override;

protected:
  // Stores the profile and gives the former one back to the part.
  HRESULT ReplaceProfile(const ZELISpecObject_var& profile, bool aggregate);

  // Of two limit elements, the new one gets an owner and the old one leaves the feature.
  HRESULT ReplaceAggregatedFeature(const ZELISpecObject_var& old, const ZELISpecObject_var& element);

private:
  HRESULT FindSymmetry(ZELIPwuRelation_var& relation);
};
