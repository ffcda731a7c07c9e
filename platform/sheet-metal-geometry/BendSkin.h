#pragma once
#include "geometry/HistoryRecorder.h"
#include "sheet-metal-geometry/BendPatch.h"
#include "sheet-metal-geometry/SkinCut.h"

// The skin of a bend, to which its walls are added one by one.
class BendSkin
{
public:
  BendSkin(const BendPatch&, const std::vector<BendPatch::Strip>&, HistoryRecorder&);

  const TopoDS_Shape& GetBend() const { return bend; }
  TopTools_ListOfShape GetContacts(int wall) const;        // the edges on a contact line

  // A wall becomes part of the skin, or only what cuts it.
  void AddFaces(SkinCut&);
  void AddWires(const SkinCut&);
  void AddParents(const SkinCut&);                         // one face of each wall for each strip
  TopoDS_Shape Join();

  struct CuttingEdge
  {
    TopoDS_Shape edge;
    int keepSide;
  };
  const std::vector<CuttingEdge>& GetCuttingEdges() const { return cuttingEdges; }

private:
  void AddCuttingEdge(const TopoDS_Shape& edge, const TopoDS_Edge& border);

  const BendPatch& patch;
  TopoDS_Shape bend;
  TopTools_ListOfShape faces, wires;
  std::vector<CuttingEdge> cuttingEdges;
  HistoryRecorder& recorder;
};
