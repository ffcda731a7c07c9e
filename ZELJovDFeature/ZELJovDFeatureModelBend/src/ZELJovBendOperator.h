#pragma once
#include "sheet-metal-geometry/SheetOperator.h"

// Base of the operators that work on the skin of a bend and the part that it joins.
class ZEL_EXPORT ZELJovBendOperator : public ZELSmBendTopoOperator
{
public:
  ZELJovBendOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> part = nullptr, ZELIn<ZELBody> skin = nullptr);

  void SetBody3D(ZELIn<ZELBody> part) { body3D = ZELBody_var(part.Get()); }
  const ZELBody_var& GetBody3D() const { return body3D; }
  void SetShapeBody(ZELIn<ZELBody> skin) { shapeBody = ZELBody_var(skin.Get()); }
  const ZELBody_var& GetShapeBody() const { return shapeBody; }

  // Where the skin touches the part: a point, and the way from there into the sheet. The side is 1 when the oriented normal of the
  // skin goes that way too, else -1.
  virtual HRESULT GetMaterialDirection(ZELMathPoint& point, ZELMathVector& intoSheet, int& side) const
  {
    return GetMaterialDirection(body3D, shapeBody, point, intoSheet, side);
  }

  void RequireDefinitionOfInputAndOutputObjects() override;
  ZELIHVTStreamFactory* GetStreamFactory() override;

protected:
  static HRESULT GetMaterialDirection(const ZELBody_var& part, const ZELBody_var& skin, ZELMathPoint& point, ZELMathVector& intoSheet,
                                      int& side);

  ZELCell* ChooseContinued(const ZELListPtrZELCell& walls, ZELCell* edge) const;         // by the bend, of those at its edge

  void WriteInputValues(ZELHVTStream&) override;
  void ReadInputValues(ZELHVTStream&, short version) override;

private:
  ZELBody_var body3D, shapeBody;
};

// Makes a recorded operator again.
template <class Operator> ZELTopOperator* LoadBendOperator(ZELHVTStream& stream, short version)
{
  auto loaded = ZELTopOperator::LoadRecorded(
    stream, [](const ZELGeoFactory_var& factory, const ZELTopData& topData) { return new Operator(factory, topData); });
  loaded->ReadInput(stream, version);
  return stream.HasFailed() ? nullptr : loaded.release();
}
