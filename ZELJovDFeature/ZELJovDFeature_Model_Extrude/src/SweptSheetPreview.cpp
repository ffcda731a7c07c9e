// Shows the sheet of an extrude or a rolled wall while its dialog is open.
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/TopOffset.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/FeatureDescription.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/Settings.h"

class ZELJovExtrudePreview : public ZELSmPreviewAdaptor
{
public:
  HRESULT ComputePreview(const ZELUnicodeString&, ZELBody_var& body) override
  {
    body = nullptr;
    const ZELIJov_Extrude_var sheet(this);
    ZELGeoFactory_var factory;
    ZELISpecObject_var profile;
    ZELBody_var drawn, swept;
    double thickness = 0;
    int side = -1;
    if (!sheet || FAILED(GetGeoFactory(factory)) || FAILED(sheet->GetProfile(profile)) || !profile) return E_FAIL;
    if (FAILED(sheet->GetThickness(thickness)) || FAILED(sheet->GetExtrudeType(side))) return E_FAIL;
    ZELSmModelTools::GetBodyFromSpec(profile, drawn);
    const HRESULT status = sheet->CreateSkeletonBodyFromSpecifications(factory, drawn, nullptr, swept);
    if (FAILED(status) || !swept) return FAILED(status) ? status : E_FAIL;

    ZELJovWorkingBody skeleton(swept);
    if (ThickenSkeleton(skeleton, side, thickness, body)) return S_OK;
    // Where there is room on one side only, the sheet goes there.
    const int other = side == ZELIJov_Extrude::Top ? ZELIJov_Extrude::Bottom : ZELIJov_Extrude::Top;
    if (side != ZELIJov_Extrude::Middle && ThickenSkeleton(skeleton, other, thickness, body)) return sheet->SetExtrudeType(other);
    body = skeleton.HandOut();
    return E_FAIL;
  }

private:
  // An arc that is too narrow for the sheet loses a side.
  static bool KeepsBothSides(const ZELThickenOp& thicken, const ZELBody& skeleton)
  {
    return std::ranges::all_of(CellsOf(&skeleton, 2), [&](ZELCell* face) {
      ZELCell_var first, second;
      thicken.GetImages(face, first, second);
      return first && second;
    });
  }

  // A little thinner than the sheet, so that both can be shown together.
  bool ThickenSkeleton(const ZELBody_var& skeleton, int side, double thickness, ZELBody_var& body) const
  {
    double start = side == ZELIJov_Extrude::Top ? 0 : side == ZELIJov_Extrude::Bottom ? -thickness : -thickness / 2;
    double end = start + thickness;
    const double margin = ZELExtremeScaleServices::ScaleTheValue(0.01, ZELBaseUnknown_var(this));
    if (thickness > 3 * margin) start += margin, end -= margin;
    try {
      const std::unique_ptr<ZELThickenOp> thicken(ZELCreateThickenOp(skeleton->GetFactory(), ZELTopData(), skeleton, start, end));
      ZELJovWorkingBody sheet(thicken->Run() == 0 ? thicken->GetResult() : nullptr);
      if (sheet && KeepsBothSides(*thicken, *skeleton)) body = sheet.HandOut();
    }
    catch (const ZELError_var&) {                          // the surface itself is shown then
    }
    return static_cast<bool>(body);
  }
};

ZEL_DIRECT(ZELISmPreview, ZELJovExtrudePreview, "ZELJov_Extrude", "ZELJov_RolledWall")
