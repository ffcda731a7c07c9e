#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendVolumeOperator.h"

// Joins an unfolded bend to its flat walls. In which direction its skin is thickened can only be seen on the folded bodies.
class ZEL_EXPORT ZELJovBendFPOperator : public ZELJovBendVolumeOperator
{
public:
  ZELJovBendFPOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);
  ZELJovBendFPOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> walls, ZELIn<ZELBody> strip, const double& thickness,
                       ZELIn<ZELBody> foldedBend, ZELIn<ZELBody> foldedPart, ZELIn<ZELBody> skin,
                       const ZELListPtrZELSmCuttingEdge& cuttingEdges, ZELIn<ZELBody> notModified);

  using ZELJovBendOperator::GetMaterialDirection;
  HRESULT GetMaterialDirection(ZELMathPoint& point, ZELMathVector& intoSheet, int& side) const override
  {
    return GetMaterialDirection(bodyFD, shapeBodyFD, point, intoSheet, side);
  }

  // The skin of the flat walls on which the strip lies.
  void SetSkinBody(ZELIn<ZELBody> body) { skin = ZELBody_var(body.Get()); }
  const ZELBody_var& GetSkinBody() const { return skin; }

  // Joined to the result as it is.
  void SetNotModifiedBody(ZELIn<ZELBody> body) { notModified = ZELBody_var(body.Get()); }

  void SetShapeBodyFD(ZELIn<ZELBody> body) { shapeBodyFD = ZELBody_var(body.Get()); }
  const ZELBody_var& GetShapeBodyFD() const { return shapeBodyFD; }
  void SetBodyFD(ZELIn<ZELBody> body) { bodyFD = ZELBody_var(body.Get()); }
  const ZELBody_var& GetBodyFD() const { return bodyFD; }

  // The records stay the caller's.
  void SetCuttingEdges(const ZELListPtrZELSmCuttingEdge& edges) { cuttingEdges = edges; }
  void GetCuttingEdges(ZELListPtrZELSmCuttingEdge& edges) const { edges = cuttingEdges; }

  void Dump(ZELHVTOutput&) override;
  void RequireDefinitionOfInputAndOutputObjects() override;

protected:
  HRESULT GetBodiesIN(Walls&) override;
  bool IsReportTransformation() const override { return true; }
  ZELBody_var GetNotModifiedBody() const override { return notModified; }
  const char* GetTrimErrorKey() const override { return "ZELJovD_Bend_Error_ERR_0018"; }

  void WriteInputValues(ZELHVTStream&) override;
  void ReadInputValues(ZELHVTStream&, short version) override;

private:
  ZELBody_var skin, notModified, shapeBodyFD, bodyFD;
  ZELListPtrZELSmCuttingEdge cuttingEdges;
  std::vector<std::unique_ptr<ZELSmCuttingEdge>> readEdges;                    // of a record
};
