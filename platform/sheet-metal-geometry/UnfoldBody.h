#pragma once
#include "sheet-metal-geometry/SheetOperator.h"

// Unfolds a bend between two flat walls: unrolls its strip beside the wall that stays, and moves the other wall with its whole sheet
// to the strip's end.
//
// The top data's journal tells of the strip, that of the move top data of the sheets that were moved.
class ZEL_EXPORT ZELSmUnfoldBodyOperator : public ZELSmBendTopoOperator
{
public:
  using ZELSmBendTopoOperator::ZELSmBendTopoOperator;

  // The skin of the folded bend, and the part before it, folded and flat.
  void SetBodies(ZELIn<ZELBody> foldedBend, ZELIn<ZELBody> foldedPart, ZELIn<ZELBody> flatPart);

  // The faces of the wall that stays and of the one that moves, on the skin on which the bend lies. The flat faces stand at the
  // places of the folded ones.
  void SetFixFacesFD(const ZELListPtrZELCell& faces) { fixed.folded = faces; }
  void SetMoveFacesFD(const ZELListPtrZELCell& faces) { moved.folded = faces; }
  void SetFixFacesFP(const ZELListPtrZELCell& faces) { fixed.flat = faces; }
  void SetMoveFacesFP(const ZELListPtrZELCell& faces) { moved.flat = faces; }

  void SetThickness(double millimetres) { thickness = millimetres; }
  void SetKFactor(double factor) { kFactor = factor; }
  void SetMoveTopData(const ZELTopData& topData) { moveTopData = topData; }

  // The edges of the folded bend that cut the walls.
  void SetEdges(const ZELListPtrZELSmRootTransfoEdge& cutting) { edges = cutting; }
  void SetRemoveSimilarEdges(bool remove) { removesSimilarEdges = remove; }    // of two edges in one place only the first cuts

  // Flat faces that several maps have laid, each with the map that counts.
  void SetMultiTransfoFaceData(const ZELListPtrZELCell& faces, const ZELListValZELIMapTransformation_var& maps);

  // The result is the flat strip with the wires that cut the walls. These are the sheets of both walls in their new places, the
  // skin on which the strip lies, and the part's other sheets, null when there are none. New bodies, the caller's.
  HRESULT GetBodiesResult(ZELBody_var& walls, ZELBody_var& skin, ZELBody_var& notModified) const;

  // The images of the given edges, each with the shell that it cuts. New records, the caller's.
  HRESULT GetResultEdges(ZELListPtrZELSmCuttingEdge&) const;

protected:
  int RunOperator() override;

private:
  struct Wall
  {
    ZELListPtrZELCell folded, flat;
  };

  ZELIMapTransformation_var FindMap(const Wall&) const;
  ZELIMapTransformation_var MakeMap() const;               // of the strip, before it has its place
  ZELCell* FindContact(const ZELFace& strip, const Wall&) const;
  void PlaceWalls(const ZELMathTransformation& exit, const ZELIMapGraph_var& sheet);
  ZELDomain_var Move(const ZELDomain_var& sheet, const ZELMathTransformation&, const ZELIMapGraph_var& owner);
  ZELBody_var LayBend(const ZELIMapTransformation_var& strip, const ZELMathTransformation& entry, const ZELMathTransformation& exit);
  void LayEdges();
  bool IsOnMovedWall(const ZELCell& edge) const;

  ZELBody_var bend, flatPart;
  Wall fixed, moved;
  double thickness = 0, kFactor = 0;
  ZELTopData moveTopData;
  ZELListPtrZELSmRootTransfoEdge edges;
  bool removesSimilarEdges = false;
  ZELListPtrZELCell facesOfSeveralMaps;
  ZELListValZELIMapTransformation_var mapsOfThese;

  ZELBody_var walls, skin, notModified;
  std::vector<ZELSmCuttingEdge> resultEdges;
};

class ZEL_EXPORT ZELSmCylindricalUnfoldBodyOperator : public ZELSmUnfoldBodyOperator
{
public:
  using ZELSmUnfoldBodyOperator::ZELSmUnfoldBodyOperator;
};

class ZEL_EXPORT ZELSmConicalUnfoldBodyOperator : public ZELSmUnfoldBodyOperator
{
public:
  using ZELSmUnfoldBodyOperator::ZELSmUnfoldBodyOperator;
};
