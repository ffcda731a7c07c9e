#pragma once
#include "document/ZELIBuild.h"
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"
#include "sheet-metal-geometry/FoldMap.h"
#include <memory>

class ZELHVTJournalList;

// Builds one state of a sheet-metal feature: first its own shape, a skin, then the part after the feature. Both are named and stored
// after their step. A build overrides the two steps of its state: `Master` is the folded one, `Slave` the flat one.
//
// A step that fails ends the build; its status or error says why.
class ZEL_EXPORT ZELSHMBaseBuild : public virtual ZELIBuild
{
public:
  ZELSHMBaseBuild();
  ~ZELSHMBaseBuild() override;

  HRESULT Build() override;

  // The maps of the shape's faces go to the faces of the result.
  void SetReportTransformation(bool report) { reportsMaps = report; }

protected:
  virtual HRESULT Init();
  virtual HRESULT BuildShape();
  virtual HRESULT BuildMasterShape() { return S_OK; }
  virtual HRESULT BuildSlaveShape() { return S_OK; }
  virtual HRESULT ReportShape();
  virtual HRESULT BuildResult();
  virtual HRESULT BuildMasterResult() { return S_OK; }
  virtual HRESULT BuildSlaveResult() { return S_OK; }
  virtual HRESULT ReportResult();
  virtual void Clean();                                    // also after a failure

  // What the steps read.
  ZELISpecObject_var _Feature, _Extension;
  ZELSoftwareConfiguration_var _Configuration;
  bool isNewConfiguration = false;                         // it is stored on the feature at the end
  ZELGeoFactory_var _Factory;
  std::unique_ptr<ZELMapContainer> _MapFactory;
  double _Thickness = 0;

  // What they write. Of a result the first inputs lie in the body, the second ones are what it was made from; of a shape all are
  // what it was made from. The current specification holds the body that is stored.
  ZELBody_var _ShapeBody, _ResultBody;
  std::unique_ptr<ZELHVTJournalList> _Journal;
  ZELISpecObject_var _CurrentSpec;
  ZELListValZELBaseUnknown_var _FirstInputs, _SecondInputs;

private:
  void FollowThickness();                                  // the feature is built again when it changes
  HRESULT Report(const ZELBody_var&, bool isResult);

  bool isFlat = false, reportsMaps = false;
};

// A build that makes its geometry by itself.
class ZEL_EXPORT ZELSHMBuild : public virtual ZELIBuild
{
public:
  HRESULT Build() override;                                // the steps in this order, up to the first that fails

protected:
  virtual HRESULT CheckSpec() { return S_OK; }
  virtual HRESULT BuildSpec() = 0;
  virtual HRESULT BuildGeometry() = 0;
  virtual HRESULT CheckResult() { return S_OK; }
  virtual HRESULT ValidateResult() { return S_OK; }
};

// The solid between two distances along the normals of a skin. Its faces know which skin they belong to: the first one is at the first
// distance. A mitred skin ends in oblique planes, and so does its solid.
ZEL_EXPORT HRESULT ZELThickenSheet(ZELIn<ZELBody> skin, double first, double second, const ZELTopData&, ZELBody_var& result,
                                   bool isMitred = false);

class ZEL_EXPORT ZELSHM_GenericThickenBuild : public ZELSHMBaseBuild
{
protected:
  // The same, reported in the build's journal.
  HRESULT BuildThickenResult(double first, double second, const ZELBody_var& skin, ZELBody_var& result);

  // Thickens the shape; the result is this sheet beside those of a part, which may be null.
  HRESULT BuildSheetBeside(const ZELBody_var& part, double first, double second);
};
