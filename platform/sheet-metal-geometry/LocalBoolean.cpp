#include "sheet-metal-geometry/LocalBoolean.h"
#include "geometry/ConnectedParts.h"
#include "geometry/KernelTools.h"
#include <BOPTools_AlgoTools.hxx>
#include <BOPTools_AlgoTools3D.hxx>
#include <BRepBndLib.hxx>
#include <BRepClass3d_SolidClassifier.hxx>
#include <Bnd_Box.hxx>
#include <IntTools_Context.hxx>
#include <TopExp.hxx>
#include <TopExp_Explorer.hxx>
#include <TopTools_DataMapOfShapeInteger.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Solid.hxx>

namespace {

bool IsInside(const TopoDS_Shape& face, const TopTools_ListOfShape& solids, const Handle(IntTools_Context)& context)
{
  gp_Pnt inFace;
  gp_Pnt2d parameters;
  BOPTools_AlgoTools3D::PointInFace(TopoDS::Face(face), inFace, parameters, context);
  return std::any_of(solids.begin(), solids.end(), [&](const TopoDS_Shape& solid) {
    BRepClass3d_SolidClassifier& place = context->SolidClassifier(TopoDS::Solid(solid));
    place.Perform(inFace, Precision::Confusion());
    return place.State() == TopAbs_IN;
  });
}

TopoDS_Shape MakeSolids(const TopTools_ListOfShape& faces)
{
  TopTools_ListOfShape blocks;
  BOPTools_AlgoTools::MakeConnexityBlocks(CompoundOf(faces), TopAbs_EDGE, TopAbs_FACE, blocks);
  TopoDS_Compound solids = CompoundOf({});
  for (const TopoDS_Shape& block : blocks) {
    std::vector<TopoDS_Shape> border;
    for (TopoDS_Iterator face(block); face.More(); face.Next()) border.push_back(face.Value());
    TopoDS_Solid solid;
    BRep_Builder().MakeSolid(solid);
    BRep_Builder().Add(solid, JoinCells(border));
    BRep_Builder().Add(solids, solid);
  }
  return solids;
}

}

LocalBoolean::LocalBoolean(Operation operation, const TopTools_ListOfShape& solids, const TopoDS_Shape& tool, double resolution)
{
  Bnd_Box around;
  BRepBndLib::Add(tool, around);
  around.Enlarge(resolution);
  TopTools_ListOfShape near, ofTool, border;
  for (const TopoDS_Shape& solid : solids) {
    for (TopExp_Explorer face(solid, TopAbs_FACE); face.More(); face.Next()) {
      Bnd_Box box;
      BRepBndLib::Add(face.Current(), box);
      (box.IsOut(around) ? border : near).Append(face.Current());
    }
  }
  for (TopExp_Explorer face(tool, TopAbs_FACE); face.More(); face.Next()) ofTool.Append(face.Current());
  TopTools_ListOfShape all = near;
  for (const TopoDS_Shape& face : ofTool) all.Append(face);
  TopExp::MapShapes(CompoundOf(all), intersected);
  RunBoolean(algorithm, all, resolution);
  RestoreBorder(border);

  TopTools_ListOfShape result;
  TopTools_DataMapOfShapeInteger sides;                    // of the tool's pieces
  for (const TopoDS_Shape& face : ofTool)
    for (const TopoDS_Shape& piece : PiecesOf(face, algorithm)) sides.Bind(piece, TurnedAs(face, piece).Orientation());

  const Handle(IntTools_Context) context = new IntTools_Context;
  TopTools_ListOfShape toolSolids;
  for (TopExp_Explorer solid(tool, TopAbs_SOLID); solid.More(); solid.Next()) toolSolids.Append(solid.Current());
  for (const TopoDS_Shape& face : near) {
    for (const TopoDS_Shape& split : PiecesOf(face, algorithm)) {
      const TopoDS_Shape piece = TurnedAs(face, split);
      if (const int* const side = sides.Seek(piece)) {     // the solids touch there, or have the same border
        if ((*side == piece.Orientation()) == (operation == Join)) result.Append(piece);
        sides.UnBind(piece);
      }
      else if (!IsInside(piece, toolSolids, context)) result.Append(piece);
    }
  }
  for (const TopoDS_Shape& face : ofTool) {
    for (const TopoDS_Shape& split : PiecesOf(face, algorithm)) {
      if (!sides.IsBound(split)) continue;
      const TopoDS_Shape piece = TurnedAs(face, split);
      if (IsInside(piece, solids, context) != (operation == Cut)) continue;
      result.Append(operation == Cut ? piece.Reversed() : piece);
    }
  }
  result = Restore(result);
  TopExp::MapShapes(CompoundOf(result), kept);
  border.Append(result);
  shape = MakeSolids(border);
}

// The kernel copies the cells of the faces that it intersects, also those that it leaves as they are. The faces further away still have the
// originals.
void LocalBoolean::RestoreBorder(const TopTools_ListOfShape& farFaces)
{
  TopTools_IndexedMapOfShape farCells;
  TopExp::MapShapes(CompoundOf(farFaces), farCells);
  for (int index = 1; index <= intersected.Extent(); ++index) {
    const TopoDS_Shape& cell = intersected(index);
    if (!farCells.Contains(cell)) continue;
    for (const TopoDS_Shape& copy : algorithm.Modified(cell))
      originals->Replace(copy.Oriented(TopAbs_FORWARD), cell.Oriented(TopAbs_FORWARD));
  }
}

TopTools_ListOfShape LocalBoolean::Restore(const TopTools_ListOfShape& pieces) const
{
  TopTools_ListOfShape restored;
  for (const TopoDS_Shape& piece : pieces) restored.Append(originals->Apply(piece));
  return restored;
}

bool LocalBoolean::IsDeleted(const TopoDS_Shape& cell)
{
  if (!intersected.Contains(cell)) return false;
  const TopTools_ListOfShape pieces = PiecesOf(cell, *this);
  return std::none_of(pieces.begin(), pieces.end(), [&](const TopoDS_Shape& piece) { return kept.Contains(piece); });
}
