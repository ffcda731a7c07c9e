#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELBody)
ZEL_DECLARE(ZELGeoFactory)
ZEL_DECLARE(ZELIBRepAccess)
ZEL_DECLARE(ZELIJovBend)
ZEL_DECLARE(ZELSmCuttingEdge)
class ZELTopData;

// The surfaces on which a bend can lie. A given surface comes from another feature.
enum ZELJovBendKind { ZELJovCylindricalBend = 2, ZELJovConicalBend = 3, ZELJovOffsetBend = 4 };

// Joins two supports, walls or faces of them, along a bend surface.
//
// An orientation, 1 or -1, is the side of its support on which the bend lies. The open angle is in degrees, 180 is flat; to invert an
// orientation turns it into 180 minus it. Lengths are millimetres.
class ZEL_EXPORT ZELIJovBend : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIJovBend)
public:
  virtual HRESULT SetExtremities(const ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }
  virtual HRESULT SetThickness(const ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual HRESULT GetSurface(ZELISpecObject_var& surface) { return E_NOTIMPL; }
  virtual HRESULT CreateSurface(const int& kind, const unsigned char& useDefaults) { return E_NOTIMPL; }       // instead of the present one
  virtual unsigned char BuildFilletShape(const ZELIBRepAccess_var& picked) { return 0; } // whether a bend can stand on the picked face
  virtual HRESULT GetThickness(double& millimetres) { return E_NOTIMPL; }
  virtual HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }             // fails when there are none

  // The supports. Those of the first form are features, also where the bend stands on a single face.
  virtual HRESULT GetFSurSupport1(ZELISpecObject_var& feature) { return E_NOTIMPL; }
  virtual HRESULT GetRSurSupport1(ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT GetFirstOrientation(int& side) { return E_NOTIMPL; }
  virtual HRESULT GetFSurSupport2(ZELISpecObject_var& feature) { return E_NOTIMPL; }
  virtual HRESULT GetRSurSupport2(ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT GetSecondOrientation(int& side) { return E_NOTIMPL; }

  // A reference to a face becomes the bend's own, and goes when another support takes its place.
  virtual HRESULT SetFirstSupport(const ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT SetFirstSupportBRep(const ZELIBRepAccess_var& picked) { return E_NOTIMPL; }
  virtual HRESULT SetFirstOrientation(const int& side) { return E_NOTIMPL; }
  virtual HRESULT InvertFirstOrientation() { return E_NOTIMPL; }
  virtual HRESULT SetSecondSupport(const ZELISpecObject_var& support) { return E_NOTIMPL; }
  virtual HRESULT SetSecondSupportBRep(const ZELIBRepAccess_var& picked) { return E_NOTIMPL; }
  virtual HRESULT SetSecondOrientation(const int& side) { return E_NOTIMPL; }
  virtual HRESULT InvertSecondOrientation() { return E_NOTIMPL; }
  virtual HRESULT ComputeOrientations() { return E_NOTIMPL; }                  // finds the sides on which the bend fits
  virtual HRESULT UpdateOrientations() { return E_NOTIMPL; }                   // the same for two supports of one part

  // Fail while the support cannot be found; one that is lost for good is taken away.
  virtual HRESULT CheckFirstSupport() { return E_NOTIMPL; }
  virtual HRESULT CheckSecondSupport() { return E_NOTIMPL; }

  virtual HRESULT GetOpenAngle(double& degrees) { return E_NOTIMPL; }
  virtual HRESULT SetOpenAngle(const double& degrees) { return E_NOTIMPL; }
  virtual HRESULT CreateDeductionFormula(double millimetres) { return E_NOTIMPL; }       // of a cylindrical bend; others only get the value
  virtual HRESULT GetDeductionParm(ZELISpecObject_var& parameter) { return E_NOTIMPL; }
  virtual bool IsEnabled() { return true; }

  // Whether a feature can be a support: as a whole, or with each of its faces.
  virtual unsigned char GetSupportFaces(const ZELISpecObject_var& candidate, const unsigned char& checksFaces) { return 0; }
  virtual unsigned char GetResultFaces(const ZELISpecObject_var& candidate) { return 0; }

  // The part with the bend, folded; with the features that hold the part before it.
  virtual HRESULT ComputeVolumeFD(const ZELGeoFactory_var&, const ZELTopData&, ZELBody_var& part, ZELISpecObject_var& result1,
                                  ZELISpecObject_var& result2) { return E_NOTIMPL; }

  // The same laid out, from what the bend surface has unfolded.
  virtual HRESULT ComputeVolumeFP(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& walls, const ZELBody_var& skin,
                                  const ZELBody_var& strip, const ZELBody_var& notModified,
                                  const ZELListPtrZELSmCuttingEdge& cuttingEdges, ZELBody_var& part) { return E_NOTIMPL; }

  // The side of a support as the part before the bend has it: a bend in between may have exchanged the skins.
  virtual HRESULT GetBendFaces(const ZELISpecObject_var& support, const int& orientation, int& side) { return E_NOTIMPL; }

  // Before the bend is built: its skin for a mode up to 2, else the sheet between its walls. A new body, the caller's.
  virtual HRESULT ComputeVolumeFDWithJournal(const ZELGeoFactory_var&, const ZELTopData&, const int& mode, ZELBody_var& bend)
  {
    return E_NOTIMPL;
  }
  virtual HRESULT GetBooleanOperator() { return E_NOTIMPL; }                   // brings it up to date

  // Puts the bend under these parameters.
  virtual HRESULT IsOnSecondarySheetMetalParameters(const ZELISpecObject_var& parameters) { return E_NOTIMPL; }
};

// The surface on which a bend lies. Null for an object that is no bend.
inline ZELISpecObject_var ZELJovBendSurfaceOf(const ZELIJovBend_var& bend)
{
  ZELISpecObject_var surface;
  if (bend) bend->GetSurface(surface);
  return surface;
}
