#pragma once
#include "document/ZELSpecObject.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELTopData.h"

// How a tangent wall joins the sheet that it lies on, the same in both states: its shape is thickened and the sheet trimmed to it.
struct TangentTrim
{
  // Finds the skin on which the shape's edges lie, from the kind of the first face under them. Without such a face there is no skin.
  HRESULT ExtractSkin(const ZELISpecObject_var& support, int side, double thickness, const ZELTopData&);

  // Warns the wall's designer of sheets that it covers when flat, or runs into when folded.
  HRESULT Run(const ZELISpecObject_var& wall, const ZELBody_var& support, const ZELBody_var& shape, int materialDirection, bool isFlat,
              const ZELTopData&, ZELBody_var& result) const;

  ZELJovWorkingBody skin;                                  // of the support, a shell for each domain
  double first = 0, second = 0;                            // between these distances the sheet lies on it
  ZELListPtrZELCell edges;                                 // of the shape, lying on the skin
  ZELRawCollint sides;
  bool simplified = false;                                 // faces on one surface become one

private:
  ZELShell_var ShellUnder(ZELCell& edge) const;
};
