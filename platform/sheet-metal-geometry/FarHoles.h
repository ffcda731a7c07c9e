#pragma once
#include "sheet-metal-geometry/FarBorder.h"
#include <TopTools_DataMapOfShapeShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <functional>
#include <vector>

// Sheets may have many holes, and all would take part in what happens at one place of a face. A face without the holes elsewhere stands in
// for it meanwhile; its pieces get them back.
class FarHoles
{
public:
  // A long outer border may be left out too, if the pieces are then asked whether it can return.
  explicit FarHoles(const ZELMathBox& whereThingsHappen, bool withBorder = false) : place(whereThingsHappen), leavesBorder(withBorder) {}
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
  struct Relieved
  {
    TopoDS_Shape face, standIn;
    TopTools_ListOfShape holes;
    std::optional<FarBorder> border;
  };

  ZELMathBox place;
  bool leavesBorder;
  std::vector<Relieved> relieved;
  TopTools_DataMapOfShapeShape standIns, wholes;
};
