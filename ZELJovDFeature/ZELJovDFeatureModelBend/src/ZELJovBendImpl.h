/*
 * Declares one object that holds the data of a bend, tracks its two supports and builds its folded
 * and flat volumes. Data enters through the setters and CreateSurface, and the volume methods take
 * factory, bodies and topological data from the caller. The public methods come in first and
 * second pairs, while the private ones take a Side, so that one body of code can serve both.
 * Except for CreateSurface, what depends on the kind of bend needs a surface to be there.
 */
#pragma once
#include "foundation/src/ZELJovAttributes.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovBendSurf.h"
#include "sheet-metal/LightPreview.h"

// A forward declaration is enough, as this header uses the type only in a list of pointers.
ZEL_DECLARE(ZELCell)

// A bend. What its geometry says it asks of its surface. The sources are split by what they do: attributes, supports, volumes.
class ZELJovBendImpl : public ZELJovLightBendAdapter, public virtual ZELIJovBend
{
public:
  // Drops nulls from the list before it is stored.
  HRESULT SetExtremities(const ZELListValZELISpecObject_var& ends) override;
  // Takes the parameter feature, not a number; GetThickness reads the value stored under the same
  // attribute.
  HRESULT SetThickness(const ZELISpecObject_var& parameter) override;
  // The class name is needed in this forwarding call: without it the method would call itself
  // until the stack ran out. The same holds for the two RSur methods below.
  HRESULT GetSurface(ZELISpecObject_var& surface) override { return ZELJovLightBendAdapter::GetSurface(surface); }
  // Accepts the cylindrical, conical and offset kinds and fails for others. On failure the bend
  // has its former surface again, so a caller may go on using it.
  HRESULT CreateSurface(const int& kind, const unsigned char& useDefaults) override;
  unsigned char BuildFilletShape(const ZELIBRepAccess_var& picked) override;
  HRESULT GetThickness(double& millimetres) override;
  // Fails if no end is left once nulls are removed, so success means at least one.
  HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) override;

  HRESULT GetFSurSupport1(ZELISpecObject_var& feature) override;
  HRESULT GetRSurSupport1(ZELISpecObject_var& support) override { return ZELJovLightBendAdapter::GetRSurSupport1(support); }
  HRESULT GetFirstOrientation(int& side) override;
  HRESULT GetFSurSupport2(ZELISpecObject_var& feature) override;
  HRESULT GetRSurSupport2(ZELISpecObject_var& support) override { return ZELJovLightBendAdapter::GetRSurSupport2(support); }
  HRESULT GetSecondOrientation(int& side) override;

  HRESULT SetFirstSupport(const ZELISpecObject_var& support) override;
  HRESULT SetFirstSupportBRep(const ZELIBRepAccess_var& picked) override;
  HRESULT SetFirstOrientation(const int& side) override;
  HRESULT InvertFirstOrientation() override;
  HRESULT SetSecondSupport(const ZELISpecObject_var& support) override;
  HRESULT SetSecondSupportBRep(const ZELIBRepAccess_var& picked) override;
  HRESULT SetSecondOrientation(const int& side) override;
  HRESULT InvertSecondOrientation() override;
  HRESULT ComputeOrientations() override;
  HRESULT UpdateOrientations() override;
  HRESULT CheckFirstSupport() override;
  HRESULT CheckSecondSupport() override;

  // In degrees, and fails without a surface. A surface fresh from its factory starts at 90.
  HRESULT GetOpenAngle(double& degrees) override;
  HRESULT SetOpenAngle(const double& degrees) override;
  // Records the length, and adds the formula only on the first call for a cylindrical bend. Later
  // calls change the value alone.
  HRESULT CreateDeductionFormula(double millimetres) override;
  // Fails until CreateDeductionFormula has recorded a deduction, and again after a change to a
  // kind that has none.
  HRESULT GetDeductionParm(ZELISpecObject_var& parameter) override;

  unsigned char GetSupportFaces(const ZELISpecObject_var& candidate, const unsigned char& checksFaces) override;
  unsigned char GetResultFaces(const ZELISpecObject_var& candidate) override;
  HRESULT ComputeVolumeFD(const ZELGeoFactory_var&, const ZELTopData&, ZELBody_var& part, ZELISpecObject_var& result1,
                          ZELISpecObject_var& result2) override;
  HRESULT ComputeVolumeFP(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& walls, const ZELBody_var& skin,
                          const ZELBody_var& strip, const ZELBody_var& notModified, const ZELListPtrZELSmCuttingEdge& cuttingEdges,
                          ZELBody_var& part) override;
  HRESULT GetBendFaces(const ZELISpecObject_var& support, const int& orientation, int& side) override;
  HRESULT ComputeVolumeFDWithJournal(const ZELGeoFactory_var&, const ZELTopData&, const int& mode, ZELBody_var& bend) override;
  // Returns no operator, only a status: it upgrades the one that the bend already offers, and
  // fails if the bend offers none.
  HRESULT GetBooleanOperator() override;
  HRESULT IsOnSecondarySheetMetalParameters(const ZELISpecObject_var& parameters) override;

private:
  struct Side;                                             // what the bend keeps of one of its supports
  // Shared by all bends, so they may hold only what tells the sides apart, not the state of one
  // bend. They are defined where Side is complete.
  static const Side first, second;

  // Reads the attribute on each call, so a result kept across CreateSurface may refer to a surface
  // that has since been removed.
  ZELIJovBendSurf_var GetBendSurface();                    // null before it is created
  // Stores the surface and appends it to the bend. The former one is left to the caller.
  HRESULT SetSurface(const ZELISpecObject_var& surface);
  // Call it only once the new surface is attached, because it judges the kind by the current
  // surface.
  void FollowKind();                                       // of a new surface

  HRESULT GetOrientation(const Side&, int& orientation);
  HRESULT InvertOrientation(const Side&);
  HRESULT GetSupport(const Side&, ZELISpecObject_var& support);
  HRESULT GetMakerOfSupport(const Side&, ZELISpecObject_var& feature);
  HRESULT SetSupport(const Side&, const ZELISpecObject_var& support);
  HRESULT SetSupportBRep(const Side&, const ZELIBRepAccess_var& picked);
  HRESULT CheckSupport(const Side&);
  static bool AreValidSupportFaces(const ZELListPtrZELCell&);

  // Adds to the public overload a skin given by the caller and the choice whether to warn.
  HRESULT ComputeVolumeFD(const ZELGeoFactory_var&, const ZELTopData&, const ZELBody_var& skin, ZELBody_var& part,
                          ZELISpecObject_var& result1, ZELISpecObject_var& result2, bool warns);
  bool AreOnOtherSkins();
};
