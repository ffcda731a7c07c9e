#pragma once
#include "foundation/src/OperatorRecord.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include <source_location>

// The skin of one wall on an edge: a face between a plane at its foot and three limits, moved to the outer skin of the sheet. Where the
// part is too short for the bend, a strip that lengthens it comes with the wall, as the second domain.
class ZEL_EXPORT ZELJovNewWallOnEdgeOperator : public RecordedOperator<ZELJovNewWallOnEdgeOperator>
{
public:
  // The edge is a body of one wire.
  ZELJovNewWallOnEdgeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> edge, double thickness);

  void SetResultINBody(const ZELBody_var& other) { part = other; }
  void SetBodyFromPlane(const ZELBody_var&, const ZELMathPoint& origin, const ZELMathVector& first, const ZELMathVector& second);
  void SetPlaneFromEdgeOnWallBody(const ZELBody_var& other) { foot.body = other; }

  // A limit that the designer chose cuts the wall where its inner (0) or outer (1) skin meets it. It names the wall's border, unless it
  // is to be named as a limit of the wall itself.
  void SetHeightLimitBody(const ZELBody_var&, double offset, unsigned char isChosen, int skin, unsigned char names);
  void SetWidthLimit1Body(const ZELBody_var&, double offset, unsigned char isChosen, int skin, unsigned char names);
  void SetWidthLimit2Body(const ZELBody_var&, double offset, unsigned char isChosen, int skin, unsigned char names);

  void SetTranslation(unsigned char moves, const ZELMathTransformation& motion) { isMoved = moves != 0, translation = motion; }
  void SetInvertOrientation(unsigned char inverts) { isInverted = inverts != 0; }

  // The strip runs along the whole edge and the wall (0) or only beside the wall (1). With the last flag it lies on the skin opposite to the edge.
  void SetExtrapolationData(unsigned char extrapolates, int basis, const ZELMathDirection&, double length, unsigned char isOpposite);

  // The surface of the part that a wall in its plane continues.
  void SetTangentWallData(unsigned char isTangent, const ZELSurface_var& plane) { isTangentWall = isTangent != 0, tangentPlane = plane; }
  void SetSimplifyMode(const short& mode) { simplifyMode = mode; }
  void SetWireOnlyMode(unsigned char only) { isWireOnly = only != 0; }           // the outline is enough
  virtual void SetWallProfile(const ZELBody_var&, const ZELMathTransformation&) {}

  const ZELBody_var& GetWallShape() const { return wallShape; }
  const ZELBody_var& GetWallShapeWire() const { return outline.Get(); }        // begins at the foot, from limit 2 to limit 1
  ZELListPtrZELBody GetListOfBodyForWallShape() const;     // where the foot, limit 1, the height and limit 2 cut the wall's plane

  // These are deleted with the operator, unless somebody takes them over.
  ZELJovWorkingBody HandOutWire() { return std::move(outline); }
  std::vector<ZELJovWorkingBody> HandOutLimitWires() { return std::move(limitWires); }

  virtual void GetEndVertices(ZELVertex_var& first, ZELVertex_var& last);      // of the foot
  virtual HRESULT CheckWallShapeWire();

  // The first failure stays.
  void SetDiagnosis(HRESULT status) { if (SUCCEEDED(diagnosis)) diagnosis = status; }
  HRESULT GetDiagnosis() const { return diagnosis; }

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  static constexpr short recordedVersion = 3;
  template <class Record> void Exchange(Record&);

protected:
  struct Limit
  {
    ZELBody_var body;
    double offset = 0;
    bool isChosen = false, names = false;
    int skin = 0;
  };

  int RunOperator() override;

  // Values that stand together in the records of all walls.
  template <class Record> void ExchangePlane(Record& record)
  {
    record(part);
    record(tangentPlane);
    record(planeOrigin);
    record(firstDirection);
    record(secondDirection);
  }
  template <class Record> void ExchangePlace(Record& record)
  {
    record(isMoved);
    record(translation);
    record(isInverted);
    record(extrapolates);
    record(extrapolationBasis);
    record(isOnOppositeSkin);
    record(extrapolationDirection);
    record(extrapolationLength);
  }

  // Makes the face in the wall's plane, and reports which cell comes from which limit.
  virtual HRESULT DrawWall(ZELJovWorkingBody& face, ZELHVTJournalList&);

  ZELBody_var TransformBody(const ZELBody_var&, const ZELMathTransformation&, ZELHVTJournalList* = nullptr) const;
  HRESULT BuildShellFromWire(ZELJovWorkingBody& shell, ZELHVTJournalList&) const;
  HRESULT ShareTangentPlane(ZELJovWorkingBody& shell, ZELHVTJournalList&) const;
  ZELBody_var ComputeSupportExtrapolation(ZELHVTJournalList&);
  HRESULT GetEdgeExtremityPoints(ZELMathPoint& start, ZELMathPoint& end) const;
  ZELFace_var GetSideFace() const;                         // the part's narrow face beside the edge
  ZELMathDirection GetPlaneNormal() const { return firstDirection ^ secondDirection; }
  HRESULT Fail(const char* key, std::source_location = std::source_location::current()) const;

  ZELBody_var edge, part, plane;
  ZELMathPoint planeOrigin;
  ZELMathVector firstDirection = {1, 0, 0}, secondDirection = {1, 0, 0};
  Limit foot, height, width1, width2;
  double thickness = 0;
  bool isMoved = false, isInverted = false, isWireOnly = false, isTangentWall = false;
  ZELMathTransformation translation;
  ZELSurface_var tangentPlane;
  short simplifyMode = 0;

  bool extrapolates = false, isOnOppositeSkin = false;
  int extrapolationBasis = 0;
  ZELMathDirection extrapolationDirection;
  double extrapolationLength = 0;

  std::vector<ZELJovWorkingBody> limitWires;
  ZELJovWorkingBody outline;
  ZELBody_var wallShape;

private:
  HRESULT CutPlane(const ZELBody_var& body, const ZELMathVector& shift, ZELJovWorkingBody& line) const;
  HRESULT CutLimits();
  HRESULT BuildWall(ZELHVTJournalList&);

  HRESULT diagnosis = S_OK;
};

ZEL_EXPORT ZELJovNewWallOnEdgeOperator* ZELJovCreateNewWallOnEdgeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&, ZELIn<ZELBody> edge,
                                                                          double thickness);
