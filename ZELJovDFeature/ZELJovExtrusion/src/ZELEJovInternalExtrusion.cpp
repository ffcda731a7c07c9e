/*
 * Answers the interface of an extrusion by passing calls on to the sheet object that GetSheet
 * returns. In between it turns null elements into E_FAIL, converts lists of general features into
 * mechanical ones, and picks the kind of flat length that local values are meant for. The
 * geometric queries do more: they correct directions for an inverted extrusion and find the points
 * where its two sides end. Side 0 is the start and side 1 the end throughout.
 */
#include "ZELJovDFeature_Model_Extrude/src/InternalSweptSheet.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/TopQuery.h"
#include "geometry/ZELGeoFactory.h"
#include "interfaces/ZELIJovInternalExtrusion.h"
#include "knowledge/ZELIPwuParm.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "object-modeler/ZELRegistration.h"
#include "sheet-metal/ParameterManagers.h"
#include <memory>

class ZELEJovInternalExtrusion : public InternalSweptSheet, public virtual ZELIJovInternalExtrusion
{
public:
  HRESULT SetProfile(const ZELIMmiMechanicalFeature_var& profile, bool aggregate) override
  {
    return GetSheet()->SetProfile(profile, true, true, aggregate);
  }
  HRESULT GetStartLengthParm(ZELIPwuParm_var& parameter) override { return GetLengthParm(0, parameter); }
  HRESULT GetEndLengthParm(ZELIPwuParm_var& parameter) override { return GetLengthParm(1, parameter); }

  HRESULT AddTearFace(const ZELIMmiMechanicalFeature_var& face) override { return face ? GetSheet()->AddTearFace(face) : E_FAIL; }
  HRESULT RemoveTearFace(const ZELIMmiMechanicalFeature_var& face) override { return face ? GetSheet()->RemoveTearFace(face) : E_FAIL; }
  HRESULT GetTearFaces(ZELListValZELIMmiMechanicalFeature_var& faces) override
  {
    ZELListValZELISpecObject_var own;
    // GetTearFaces runs before Hand reads the list, since Hand takes its result as an argument.
    return Hand(GetSheet()->GetTearFaces(own), own, faces);
  }

  HRESULT InvertDirection() override { return GetSheet()->InvertDirection(); }
  HRESULT SetAutomaticBend(bool automatic) override { return GetSheet()->SetAutomaticBend(automatic); }
  HRESULT GetAutomaticBend(bool& automatic) override { return GetSheet()->GetAutomaticBend(automatic); }
  HRESULT SetFixedPoint(const ZELIMmiMechanicalFeature_var& point) override { return point ? GetSheet()->SetFixedPoint(point, true) : E_FAIL; }
  HRESULT GetFixedPoint(ZELIMmiMechanicalFeature_var& point) override
  {
    ZELISpecObject_var own;
    const HRESULT status = GetSheet()->GetFixedPoint(own);
    // The status stays that of the sheet, whatever the conversion to the caller's type gives.
    point = own;
    return status;
  }

  HRESULT SetLocalKFactor(const ZELIMmiMechanicalFeature_var& bend, const double& value, ZELISpecObject_var& parameter) override
  {
    // The value is stored for the kind that GetKind reports, so it is not a K factor in every
    // case.
    return bend ? GetSheet()->SetLocalKFactor(bend, value, parameter, GetKind()) : E_FAIL;
  }
  HRESULT RemoveLocalValues(const ZELIMmiMechanicalFeature_var& bend) override { return bend ? GetSheet()->RemoveLocalValues(bend) : E_FAIL; }
  HRESULT GetLocalKFactorParameters(ZELListValZELIMmiMechanicalFeature_var& bends, ZELListValZELISpecObject_var& parameters) override
  {
    ZELListValZELISpecObject_var own;
    return Hand(GetSheet()->GetLocalParameters(own, parameters, GetKind()), own, bends);
  }

  HRESULT GetBendExtremities(ZELListValZELIMmiMechanicalFeature_var& ends) override
  {
    ZELListValZELISpecObject_var own;
    const HRESULT status = GetSheet()->GetBendExtremities(own);
    // The result of Hand is not used: unlike with tear faces, an empty list leaves the status of
    // the sheet as it is.
    Hand(status, own, ends);
    return status;
  }

  // An inverted extrusion keeps its sheet on the same side.
  HRESULT GetMaterialSideDirections(ZELMathPoint (&ends)[2], ZELMathVector (&directions)[2]) override
  {
    // The sign stays 1 when the sheet does not write it.
    int sign = 1;
    GetSheet()->GetInvertDirection(sign);
    const HRESULT status = InternalSweptSheet::GetMaterialSideDirections(ends, directions);
    // With a sign of -1 a direction (0, 0, 1) becomes (0, 0, -1).
    for (ZELMathVector& direction : directions) direction *= sign;
    return status;
  }

  HRESULT GetLimitReference(ZELMathPoint& start, ZELMathPoint& end, ZELMathVector& startDirection, ZELMathVector& endDirection) override
  {
    ZELMathVector normal, across[2];
    ZELMathPoint ends[2];
    GetSheet()->GetProfileNormal(normal);
    if (const HRESULT status = GetSheet()->GetExtremityDirections(ends, across); FAILED(status)) return status;
    // FindReference hands this vector out as a direction and uses it as the step to the second
    // point of its line, so it is brought to length 1: (0, 0, 5) becomes (0, 0, 1).
    normal.Normalize();
    // The start lies against the normal and the end along it, both seen from the same end of the
    // profile. When the second side fails, the values of the first have already been written.
    if (const HRESULT status = FindReference(0, ends[0], -normal, start, startDirection); FAILED(status)) return status;
    return FindReference(1, ends[0], normal, end, endDirection);
  }

private:
  HRESULT GetLengthParm(int side, ZELIPwuParm_var& parameter) const
  {
    ZELISpecObject_var length;
    const HRESULT status = GetSheet()->GetLengthParm(side, length);
    // Without a length the caller's parameter is left untouched, so the status alone does not tell
    // whether there is one.
    if (length) parameter = length;
    return status;
  }

  int GetKind() const
  {
    const ZELISmRootManageKFactor_var manager(this);
    // An extrusion without this manager counts as one developed by K factor.
    return manager ? manager->GetDevelopType() : ZELISmRootManageKFactor::ByKFactor;
  }

  static HRESULT Hand(HRESULT status, const ZELListValZELISpecObject_var& own, ZELListValZELIMmiMechanicalFeature_var& elements)
  {
    // Appends without clearing the caller's list, also when the status is a failure. An empty list
    // gives E_FAIL even if the sheet reported success.
    for (const ZELISpecObject_var& element : own) elements.Append(element);
    return own.Size() ? status : E_FAIL;
  }

  // A side that ends at a length is measured from the profile. Otherwise the line through the profile's start meets the limit, and the
  // direction stays as it is.
  HRESULT FindReference(int side, const ZELMathPoint& from, const ZELMathVector& outwards, ZELMathPoint& point, ZELMathVector& direction) const
  {
    // When the type cannot be read, the side counts as one that ends at a length.
    int type = ZELIJov_Extrude::Dimension;
    GetSheet()->GetLimitType(side, type);
    if (type == ZELIJov_Extrude::Dimension || type == ZELIJov_Extrude::MidPlane) {
      point = from;
      direction = outwards;
      return S_OK;
    }
    ZELSurface_var surface;
    GetSheet()->GetLimitSurface(side, surface);
    const ZELGeoFactory_var factory = GetFeatureGeoFactory(this);
    if (!surface || !factory) return E_FAIL;
    const ZELLine_var line = factory->CreateLine(from, from + outwards);
    const std::unique_ptr<ZELGeoPoints> meeting(ZELCreateIntersection(factory, nullptr, line, surface));
    try {
      meeting->Run();
      // A limit that the line misses is a failure. If it is met several times, the first point
      // counts.
      if (meeting->GetNumberOfPoints() == 0) return E_FAIL;
      line->Evaluate(meeting->GetParamOnCurve(1), point);
      return S_OK;
    }
    catch (const ZELError_var& error) {
      // Errors thrown by the intersection leave as a status, so callers need no handler of their
      // own.
      return ZELError::GetReturn(2, error);
    }
  }
};

ZEL_DIRECT(ZELIJovInternalExtrusion, ZELEJovInternalExtrusion, "ZELJov_Extrusion")
