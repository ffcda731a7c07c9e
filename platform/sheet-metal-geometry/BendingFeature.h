#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"
#include "geometry/ZELTopData.h"

ZEL_DECLARE(ZELISmBendingFeature)

// What a feature tells of its bends and their ends; answered by features that have some.
class ZEL_EXPORT ZELISmBendingFeature : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISmBendingFeature)
public:
  virtual HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }             // in their order

  // The ends of the bend to which the face belongs; null asks for those of the feature. The flag says whether they are in the order of
  // the feature's own ends.
  virtual HRESULT GetExtremitiesOfFace(ZELIn<ZELCell> face, ZELListValZELISpecObject_var& ends, unsigned char& ordered) { return E_NOTIMPL; }

  // The same for a bend between two bodies: the first end stands where the bend's axis points.
  virtual HRESULT GetExtremitiesOfBodies(ZELIn<ZELCell> face, ZELIn<ZELBody> first, ZELIn<ZELBody> second,
                                         ZELListValZELISpecObject_var& ends) { return E_NOTIMPL; }

  // The faces of the part, after the feature, on both sides of the bend.
  virtual HRESULT RetrieveBendingCells(ZELIn<ZELCell> face, ZELListPtrZELCell& first, ZELListPtrZELCell& second) { return E_NOTIMPL; }

  // The faces that a feature has in a result about the same axis as the given one: of the second skin, then of the first.
  virtual HRESULT GetFeatureBendingFaces(const ZELISpecObject_var& madeBy, const ZELISpecObject_var& inResult, ZELIn<ZELFace> bend,
                                         ZELListPtrZELFace& second, ZELListPtrZELFace& first) { return E_NOTIMPL; }

  // Lets the feature change a new bend where it runs into the part. A null result leaves the bend and its splitting edges as they are.
  virtual HRESULT ResolveIntersections(ZELIn<ZELGeoFactory>, const ZELTopData&, int isFinal, ZELIn<ZELBody> part, ZELIn<ZELBody> support1,
                                       ZELIn<ZELBody> support2, ZELIn<ZELBody> bend, const ZELListPtrZELCell& splitting,
                                       const ZELRawCollint& sides, const ZELISpecObject_var& input, const ZELISpecObject_var& context,
                                       ZELBody_var& changed, ZELListPtrZELCell& newSplitting, ZELRawCollint& newSides) { return E_NOTIMPL; }

  // How other features cut and part the bends, by default.
  virtual HRESULT GetDefaultCuttingMode(short& mode) { return E_NOTIMPL; }
  virtual HRESULT GetDefaultRelimitMode(short& mode) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELSmBendingFeatureImpl : public virtual ZELISmBendingFeature
{
public:
  HRESULT GetExtremities(ZELListValZELISpecObject_var& ends) override;
  HRESULT GetFeatureBendingFaces(const ZELISpecObject_var& madeBy, const ZELISpecObject_var& inResult, ZELIn<ZELFace> bend,
                                 ZELListPtrZELFace& second, ZELListPtrZELFace& first) override;
  HRESULT ResolveIntersections(ZELIn<ZELGeoFactory>, const ZELTopData&, int, ZELIn<ZELBody>, ZELIn<ZELBody>, ZELIn<ZELBody>, ZELIn<ZELBody>,
                               const ZELListPtrZELCell&, const ZELRawCollint&, const ZELISpecObject_var&, const ZELISpecObject_var&,
                               ZELBody_var& changed, ZELListPtrZELCell&, ZELRawCollint&) override { return changed = nullptr, S_OK; }
  HRESULT GetDefaultCuttingMode(short& mode) override { return mode = 0, S_OK; }
  HRESULT GetDefaultRelimitMode(short& mode) override { return mode = 0, S_OK; }

protected:
  // What became of the cells from one result to a later one, by their names.
  static HRESULT GetResultCellsSon(const ZELListPtrZELCell& cells, const ZELISpecObject_var& from, const ZELISpecObject_var& to,
                                   ZELListPtrZELCell& descendants);
};
