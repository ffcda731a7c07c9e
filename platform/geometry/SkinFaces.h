#pragma once
#include <TopTools_ListOfListOfShape.hxx>
#include <TopTools_ListOfShape.hxx>
#include <TopoDS_Compound.hxx>
#include <TopoDS_Shell.hxx>

// Faces grouped into skins; each keeps its orientation.
TopoDS_Shell ShellOf(const TopTools_ListOfShape& faces);
TopTools_ListOfListOfShape ConnectedFaces(const TopTools_ListOfShape& faces);
TopoDS_Compound ShellsOf(const TopTools_ListOfShape& faces);                   // one for each connected part

TopoDS_Compound EmptyCompound();
