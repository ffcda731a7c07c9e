#pragma once
#include "foundation/src/OperatorRecord.h"
#include "geometry/ZELHVTJournal.h"
#include <memory>

// Puts the flat shape of a wall on edges together: its faces and the lines beside its bends, which maps have laid one by one. Tells which
// of its edges cut the flat part, and on which side the part stays.
class ZEL_EXPORT ZELJovNewWallOnEdgeFPShapeOperator : public RecordedOperator<ZELJovNewWallOnEdgeFPShapeOperator>
{
public:
  ZELJovNewWallOnEdgeFPShapeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);

  void SetWithBendAttribut(bool other) { hasBend = other; }
  void SetWallTangentAttribut(bool other) { isTangent = other; }
  void SetFDShape(const ZELBody_var& folded) { foldedShape = folded; }
  void SetFDandFPWireShapes(const ZELBody_var& folded, const ZELBody_var& flat) { foldedWires = folded, flatWires = flat; }
  void SetFDandFPShellShapes(const ZELBody_var& folded, const ZELBody_var& flat) { foldedShells = folded, flatShells = flat; }
  void SetContainerBody(const ZELBody_var& foldedPart) { container = foldedPart; }
  void SetTargetBody(const ZELBody_var& flatPart) { target = flatPart; }
  void SetMappingJournal(ZELHVTJournalList* other) { mapping = other; }        // from the folded cells to the laid ones
  void SetSimplifyMode(const short& mode) { simplifyMode = mode; }
  void SetFDSimplifiedFaces(const ZELListPtrZELCell& faces) { simplifiedFaces.Append(faces); }
  void SetNecessaryBodyForMerge(const ZELBody_var& flatSheets) { sheets = flatSheets; }
  void SetCoveredFaces(const ZELListPtrZELFace& faces) { coveredFaces.Append(faces); }
  void SetNullRadiusOption(bool& other) { hasNoRadius = other; }
  void SetWOEPropagateAttribute(bool& other) { isMultiEdge = other; }

  const ZELListPtrZELGeometry& GetListEdgePoseSur() const { return lyingEdges; }
  const ZELRawCollint& GetSideList() const { return sides; }

  void SetDiagnosis(HRESULT status) { if (SUCCEEDED(diagnosis)) diagnosis = status; }
  HRESULT GetLastError() const { return diagnosis; }

  void RequireDefinitionOfInputAndOutputObjects() override;
  void Dump(ZELHVTOutput&) override;

  static constexpr short recordedVersion = 5;
  template <class Record> void Exchange(Record&);

protected:
  int RunOperator() override;

private:
  bool hasBend = false, isTangent = false, changesTangentPlane = false, hasNoRadius = false, isMultiEdge = false;
  ZELBody_var foldedShape, foldedWires, flatWires, foldedShells, flatShells, container, target, sheets;
  ZELHVTJournalList* mapping = nullptr;
  std::unique_ptr<ZELHVTJournalList> readMapping;          // of a record
  short simplifyMode = 0;
  ZELListPtrZELFace coveredFaces;
  ZELListPtrZELCell simplifiedFaces;

  ZELListPtrZELGeometry lyingEdges;
  ZELRawCollint sides;
  HRESULT diagnosis = S_OK;
};

ZEL_EXPORT ZELJovNewWallOnEdgeFPShapeOperator* ZELJovCreateNewWallOnEdgeFPShapeOperator(ZELIn<ZELGeoFactory>, const ZELTopData&);
