#pragma once
#include "ZELJovDFeatureModelBend/src/ZELJovBendOperator.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "sheet-metal-geometry/TrimByThick.h"
#include <memory>

// Joins a bend to its walls: they lose what the bend takes the place of, its skin is thickened, and all become one sheet.
class ZEL_EXPORT ZELJovBendVolumeOperator : public ZELJovBendOperator
{
public:
  ZELJovBendVolumeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part = nullptr, ZELIn<ZELBody> skin = nullptr,
                           const double& sheetThickness = 0);

  void SetThickness(const double& millimetres) { thickness = millimetres; }
  double GetThickness() const { return thickness; }

  void Dump(ZELHVTOutput&) override;

  const ZELSmTrimByThick::Findings& GetFindings() const { return findings; }

protected:
  // What is trimmed: the part, the skins of its walls on the bend's side, and the edges of the bend that cut them.
  struct Walls
  {
    ZELBody_var part, skins;
    ZELListPtrZELSmCuttingEdge edges;

    // Made for this trim alone.
    std::vector<ZELJovWorkingBody> ownBodies;
    std::vector<std::unique_ptr<ZELSmCuttingEdge>> ownEdges;
  };
  virtual HRESULT GetBodiesIN(Walls&) = 0;
  virtual bool IsReportTransformation() const = 0;         // the maps of the walls go to the new sheet
  virtual ZELBody_var GetNotModifiedBody() const { return {}; }                // sheets of the part that are only taken over
  virtual const char* GetTrimErrorKey() const = 0;

  int RunOperator() override;
  void WriteInputValues(ZELHVTStream&) override;
  void ReadInputValues(ZELHVTStream&, short version) override;

private:
  ZELBody_var Trim();

  double thickness;
  Walls walls;                                             // of the last run; what it found speaks of their cells
  ZELSmTrimByThick::Findings findings;
};
