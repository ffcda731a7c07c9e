#pragma once
#include "sheet-metal-geometry/FarBorder.h"
#include <NCollection_DataMap.hxx>
#include <TopTools_DataMapOfShapeShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopTools_ShapeMapHasher.hxx>
#include <functional>
#include <vector>

// A face and what stands in for it; null when nothing of it is far away.
struct RelievedFace
{
  TopoDS_Shape face, standIn;
  TopTools_ListOfShape holes;
  std::shared_ptr<const FarBorder> border;
};

// When things happen one after the other at one place of a part, what is far away is found once, not again for what became of a face.
struct RelievedFaces
{
  ZELMathBox place;
  NCollection_DataMap<TopoDS_Shape, RelievedFace, TopTools_ShapeMapHasher> faces = {};
};

// Sheets may have many holes, and all would take part in what happens at one place of a face. A face without the holes elsewhere stands in
// for it meanwhile; its pieces get them back.
class FarHoles
{
public:
  explicit FarHoles(const ZELMathBox& whereThingsHappen) : place(whereThingsHappen) {}

  // A long outer border is left out too, if the pieces are then asked whether it can return. The known faces may be null.
  FarHoles(const ZELMathBox& whereThingsHappen, RelievedFaces* knownFaces) :
    place(whereThingsHappen), leavesBorder(true), known(knownFaces && knownFaces->place.IsContaining(place) ? knownFaces : nullptr) {}
  const ZELMathBox& GetPlace() const { return place; }

  // The stand-in, or the face itself when nothing is to be left out. Only planar faces are relieved.
  TopoDS_Shape Leave(const TopoDS_Shape& face);
  TopTools_ListOfShape Leave(const TopTools_ListOfShape& faces);
  TopoDS_Shape GetStandIn(const TopoDS_Shape& cell) const; // or the cell itself

  using GetPieces = std::function<TopTools_ListOfShape(const TopoDS_Shape& standIn)>;
  bool CanReturn(const GetPieces&) const;
  void Return(const GetPieces&);
  TopoDS_Shape GetWhole(const TopoDS_Shape& piece) const;  // once the holes are back
  TopTools_ListOfShape GetWhole(const TopTools_ListOfShape& pieces) const;

private:
  RelievedFace Relieve(const TopoDS_Shape& face) const;

  ZELMathBox place;
  bool leavesBorder = false;
  RelievedFaces* known = nullptr;
  std::vector<RelievedFace> relieved;
  TopTools_DataMapOfShapeShape standIns, wholes;
};
