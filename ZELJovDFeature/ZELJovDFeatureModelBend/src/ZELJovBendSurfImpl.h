/*
 * Holds what the kinds of bend surface share, and leaves to them how the skin is made. A kind
 * supplies `ComputeSurfaceBody`, and may replace `ComputeOrientations` and `UpdateKFactorRadius`,
 * which fail here. A support travels between the methods as an element together with its side:
 * `GetSupport` reads it from the attributes and `GetFacesAsBody` finds its faces. What the methods
 * know of the bend comes through attributes connected earlier, so a surface has to be connected
 * before it is computed.
 */
#pragma once
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "sheet-metal/BaseComponent.h"
#include <source_location>

// These classes are only named in signatures here, so declarations are enough and their headers
// stay out of the files that include this one.
ZEL_DECLARE(ZELCell)
ZEL_DECLARE(ZELError)
class ZELSmUnfoldBodyOperator;

// The surface of a bend. Its kinds say how the skin between the supports comes to be. The sources are split by what they do:
// attributes, supports, unfolding.
class ZELJovBendSurfImpl : public ZELSHM_FeatForTopoStorageImpl, public virtual ZELIJovBendSurf
{
public:
  // The base is named outright, so the call goes straight to its implementation and does not come
  // back to this override.
  HRESULT GetBody(ZELBody_var& body) override { return ZELSHM_FeatForTopoStorageImpl::GetBody(body); }
  HRESULT ConnectSupportIN(const ZELISpecObject_var& bend) override;
  HRESULT GetSupportIN(ZELISpecObject_var& result) override;
  HRESULT SetOpenAngle(const double& degrees) override;
  HRESULT GetOpenAngle(double& degrees) override;
  HRESULT GetOpenAngleParm(ZELISpecObject_var& parameter) override;

  // Both readers below use the attribute connected here. `GetSmExtremities` makes new objects that
  // the caller has to delete; `GetExtremities` gives the features themselves, without nulls.
  HRESULT ConnectExtremities(const ZELISpecObject_var& bend) override;
  HRESULT GetSmExtremities(ZELListPtrZELSmExtremity& ends) override;
  HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) override;
  HRESULT ConnectThickness(const ZELISpecObject_var& bend) override;
  HRESULT GetThickness(double& millimetres) override;

  HRESULT GetFSurSupport1(ZELISpecObject_var& feature) override;
  // The sides are 1 or -1; 0 stands for a side that was never stored and makes the getters fail.
  HRESULT GetFirstOrientation(int& side) override;
  HRESULT GetFSurSupport2(ZELISpecObject_var& feature) override;
  HRESULT GetSecondOrientation(int& side) override;
  HRESULT GetBooleanOperator(ZELISpecObject_var& feature) override;

  HRESULT ConnectFirstSupport(const ZELISpecObject_var& bend) override;
  HRESULT ConnectFirstOrientation(const ZELISpecObject_var& bend) override;
  HRESULT ConnectSecondSupport(const ZELISpecObject_var& bend) override;
  HRESULT ConnectSupportTool(const ZELISpecObject_var& bend) override;
  HRESULT ConnectSecondOrientation(const ZELISpecObject_var& bend) override;

  unsigned char GetLightFlag1() override;
  unsigned char GetLightFlag2() override;
  // For kinds without a radius. A kind made by `ZELJovCanonicalBendSurfFactory` has to override
  // it, because that factory returns this status from `ConnectToBend`, and E_FAIL would fail the
  // whole connection.
  HRESULT UpdateKFactorRadius() override { return E_FAIL; }

  HRESULT GetSupportResultsFD(ZELISpecObject_var& result1, ZELISpecObject_var& result2) override;
  HRESULT GetSupportResultsFDOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2, ZELISpecObject_var& result1,
                                ZELISpecObject_var& result2) override;
  HRESULT GetSupportResultsFP(ZELISpecObject_var& result1, ZELISpecObject_var& result2) override;
  HRESULT GetSupportResultsFPOf(const ZELISpecObject_var& support1, const ZELISpecObject_var& support2, ZELISpecObject_var& result1,
                                ZELISpecObject_var& result2) override;

  unsigned char GetSupportFaces(const ZELISpecObject_var& support, const unsigned char& checksFaces) override;
  // The canonical kinds hand this body to their fillet as the part that surrounds the bend.
  HRESULT GetSupportShapesFD(const ZELGeoFactory_var&, ZELBody_var& supports) override;
  // Fails without touching its arguments, so a caller must not read the sides after a failure.
  // Kinds that can test sides against geometry override it.
  HRESULT ComputeOrientations(int&, int&) override { return E_FAIL; }
  HRESULT GetOpenAngleFromGeometry(const ZELGeoFactory_var&, const ZELTopData&, const unsigned char&, ZELBody_var& body) override;
  HRESULT GetOrientedSupports(ZELISpecObject_var& support1, int& orientation1, ZELISpecObject_var& support2, int& orientation2) override;
  HRESULT GetMaterialDirection(ZELMathPoint& point, ZELMathVector& intoSheet, int& side) override;
  HRESULT GetMaterialDirectionOfBody(ZELMathVector& intoSheet, int& side) override;
  HRESULT GetSupportDirections(ZELMathPoint& point1, ZELMathVector& normal1, ZELMathPoint& point2, ZELMathVector& normal2) override;

  HRESULT Unfold(const ZELGeoFactory_var&, const ZELTopData&, const ZELTopData& ofMovedSheets, ZELBody_var& walls, ZELBody_var& skin,
                 ZELBody_var& strip, ZELBody_var& notModified, ZELListPtrZELSmCuttingEdge& cuttingEdges) override;

  HRESULT GetFirstSupportData(ZELBody_var& faces) override;
  HRESULT GetSecondSupportData(ZELBody_var& faces) override;
  HRESULT GetFacesOfSupports(const unsigned char& withFaces, ZELISpecObject_var& result1, ZELISpecObject_var& result2,
                             ZELBody_var& supports, ZELListPtrZELFace& faces) override;
  HRESULT GetFeatureFaces(const ZELISpecObject_var& support, const int& orientation, ZELListPtrZELFace& faces,
                          ZELListPtrZELFace& opposite) override;

protected:
  // A copy of what the attributes hold. Changing it does not change the bend, which lets
  // `ComputeOrientations` try other sides without storing them.
  struct Support
  {
    ZELISpecObject_var element;                            // a feature, or a face of one; null when the bend does not have it
    // 1 or -1 once a side is stored, 0 before.
    int orientation = 0;
  };
  Support GetSupport(int number);                          // 1 or 2

  // The skin between the faces of two supports, oriented into the sheet; the edges that cut the supports know which side stays. There
  // are no faces of a support that the bend does not have.
  virtual HRESULT ComputeSurfaceBody(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& faces1, const ZELBody_var& faces2,
                                     ZELBody_var& body) { return E_FAIL; }

  ZELISpecObject_var GetBend();
  // Takes a support and not its number, so that faces can also be found for a side that is being
  // tried and is not the stored one.
  HRESULT GetFacesAsBody(const Support&, ZELBody_var& faces);
  // The default location has to stay in this declaration: it is evaluated where `Fail` is called,
  // and so points to the check that failed. The returned status lets callers write `return
  // Fail(...)`.
  HRESULT Fail(const char* key, const std::vector<ZELUnicodeString>& details = {},       // in the bend's words
               std::source_location = std::source_location::current());

private:
  // The keys come as functions and not as values, because each one is looked up on the very object
  // that holds the attribute.
  HRESULT Connect(ZELJovAttributes::Key own, const ZELISpecObject_var& bend, ZELJovAttributes::Key followed);
  HRESULT GetInput(const char* view, ZELISpecObject_var& result);              // the part before the bend
  HRESULT GetResults(const char* view, const ZELISpecObject_var& support1, const ZELISpecObject_var& support2, ZELISpecObject_var& result1,
                     ZELISpecObject_var& result2);

  HRESULT CheckWalls();
  HRESULT CheckThickness();
  HRESULT FailOnSick(const ZELListValZELISpecObject_var& supports);
  HRESULT TakeOpenAngle(const ZELBody_var& body);
  bool IsInFlatSheet(const Support&);

  HRESULT DescribeSheet(ZELSmUnfoldBodyOperator&);
  HRESULT DescribeWalls(ZELSmUnfoldBodyOperator&);
  HRESULT FindFlatFaces(const Support&, ZELListPtrZELCell& folded, ZELListPtrZELCell& flat);
  HRESULT Explain(const ZELError_var& unfolding);
};
