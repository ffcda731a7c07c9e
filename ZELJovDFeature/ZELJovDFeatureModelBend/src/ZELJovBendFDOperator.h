#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendVolumeOperator.h"

// Joins a folded bend to its walls.
class ZEL_EXPORT ZELJovBendFDOperator : public ZELJovBendVolumeOperator
{
public:
  ZELJovBendFDOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);
  ZELJovBendFDOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part, ZELIn<ZELBody> skin, const double& thickness,
                       const ZELListPtrZELFace& inverseFaces);

  // The sheets that hold these faces exchange their skins: one skin runs through the whole sheet.
  void SetInverseFaces(const ZELListPtrZELFace& faces) { inverseFaces = faces; }
  void GetInverseFaces(ZELListPtrZELFace& faces) const { faces = inverseFaces; }

  void Dump(ZELHVTOutput&) override;

protected:
  HRESULT GetBodiesIN(Walls&) override;
  bool IsReportTransformation() const override { return false; }
  const char* GetTrimErrorKey() const override { return "ZELJovD_Bend_Error_ERR_0017"; }

  void WriteInputValues(ZELHVTStream&) override;
  void ReadInputValues(ZELHVTStream&, short version) override;

private:
  HRESULT InverseFaces(Walls&);

  ZELListPtrZELFace inverseFaces;
};
