#pragma once
#include "interfaces/ZELIJovInternalSweptSheet.h"
#include "interfaces/ZELIJov_Extrude.h"

// Answers for other products what all swept sheets answer alike.
class InternalSweptSheet : public virtual ZELIJovInternalSweptSheet
{
public:
  HRESULT GetProfile(ZELIMmiMechanicalFeature_var& profile) override;
  HRESULT GetExtrudeType(int& type) override;
  HRESULT SetExtrudeType(int type) override;

  HRESULT GetStartLength(double& length) override { return GetSheet()->GetLength(0, length); }
  HRESULT SetStartLength(const double& length) override { return GetSheet()->SetLength(0, length); }
  HRESULT GetStartLimit(ZELIMmiMechanicalFeature_var& limit) override { return GetLimit(0, limit); }
  HRESULT SetStartLimit(const ZELIMmiMechanicalFeature_var& limit) override { return GetSheet()->SetLimit(0, limit); }
  HRESULT GetStartLimitType(int& type) override { return GetLimitType(0, type); }
  HRESULT SetStartLimitType(int type) override { return SetLimitType(0, type); }

  HRESULT GetEndLength(double& length) override { return GetSheet()->GetLength(1, length); }
  HRESULT SetEndLength(const double& length) override { return GetSheet()->SetLength(1, length); }
  HRESULT GetEndLimit(ZELIMmiMechanicalFeature_var& limit) override { return GetLimit(1, limit); }
  HRESULT SetEndLimit(const ZELIMmiMechanicalFeature_var& limit) override { return GetSheet()->SetLimit(1, limit); }
  HRESULT GetEndLimitType(int& type) override { return GetLimitType(1, type); }
  HRESULT SetEndLimitType(int type) override { return SetLimitType(1, type); }

  HRESULT IsMirroredExtent(bool& mirrored) override;
  HRESULT SetMirroredExtent(bool mirrored) override
  {
    return GetSheet()->SetMirroredExtent(mirrored ? ZELIJov_Extrude::Mirrored : ZELIJov_Extrude::OfItsOwn);
  }

  HRESULT GetMaterialSideDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2]) override;

protected:
  ZELIJov_Extrude_var GetSheet() const { return ZELIJov_Extrude_var(this); }

private:
  HRESULT GetLimit(int side, ZELIMmiMechanicalFeature_var&) const;
  HRESULT GetLimitType(int side, int& type) const;
  HRESULT SetLimitType(int side, int type) const;
};
