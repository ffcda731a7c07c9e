/*
 * Gathers faces into shells, either all in one or one for each group that hangs together by edges.
 */
#include "geometry/SkinFaces.h"
#include <BOPTools_AlgoTools.hxx>
#include <BRep_Builder.hxx>
#include <TopTools_IndexedDataMapOfShapeListOfShape.hxx>

TopoDS_Shell ShellOf(const TopTools_ListOfShape& faces)
{
  TopoDS_Shell shell;
  BRep_Builder().MakeShell(shell);
  for (const TopoDS_Shape& face : faces) BRep_Builder().Add(shell, face);
  return shell;
}

TopTools_ListOfListOfShape ConnectedFaces(const TopTools_ListOfShape& faces)
{
  TopTools_ListOfListOfShape skins;
  TopTools_IndexedDataMapOfShapeListOfShape connections;
  // The kernel wants a single shape, so the faces go in as one shell, connected or not. Faces that
  // meet only in a vertex come out in different skins.
  BOPTools_AlgoTools::MakeConnexityBlocks(ShellOf(faces), TopAbs_EDGE, TopAbs_FACE, skins, connections);
  return skins;
}

TopoDS_Compound ShellsOf(const TopTools_ListOfShape& faces)
{
  TopoDS_Compound shells = EmptyCompound();
  for (const TopTools_ListOfShape& skin : ConnectedFaces(faces)) BRep_Builder().Add(shells, ShellOf(skin));
  return shells;
}

TopoDS_Compound EmptyCompound()
{
  TopoDS_Compound compound;
  BRep_Builder().MakeCompound(compound);
  return compound;
}
