#pragma once
#include "foundation/src/ZELJovWorkingBody.h"
#include "geometry/ZELHVTJournal.h"
#include "sheet-metal-geometry/SheetBuild.h"

class ZELSmBooleanOperator;

// Builds an extrusion folded: the skin of its profile, thickened and joined to the part.
//
// The exploders make such a build too, switch its storing off, and read skin and journal as long as they have it.
class ZELJovExtrusionFDBuild : public ZELSHM_GenericThickenBuild
{
public:
  HRESULT Build() override;

  bool _StoreResult = true;                                // false: the extrusion stays as it is
  ZELJovWorkingBody _SkinBody;                             // with the joint to the part as wires; null once it is stored
  std::unique_ptr<ZELHVTJournalList> _ShapeJournal;        // leads from the profile to the skin

protected:
  HRESULT BuildMasterShape() override;
  HRESULT ReportShape() override;
  HRESULT BuildMasterResult() override;
  HRESULT ReportResult() override;

private:
  HRESULT ComputeSkin();
  HRESULT ComputeFoldedShape();
  void Warn(const ZELSmBooleanOperator&) const;
  void WarnOfPlace(const ZELSmBooleanOperator&, const ZELBody_var& part, bool isTorn) const;

  ZELISpecObject_var _Profile, _FoldedInputSpec;
  ZELJovWorkingBody _FoldedResultBody;
  std::unique_ptr<ZELHVTJournalList> _ResultJournal;
};
