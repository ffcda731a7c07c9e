#pragma once
#include "runtime/ZELExport.h"
#include <TopTools_DataMapOfShapeShape.hxx>
#include <TopoDS_Shape.hxx>

// What became of a skin that was thickened or moved. The keys of the images are the faces, edges and vertices of the skin.
struct ZEL_EXPORT ThickSkin
{
  TopoDS_Shape shape;                                      // a solid, or a compound of them; of a skin merely moved its shells
  TopTools_DataMapOfShapeShape first, second;              // the images at the two distances; a cell may have none
  TopTools_DataMapOfShapeShape sides;                      // border edge -> side face
};

// The solid between two distances along the oriented normals of a skin: a face, a shell, or a compound of them. Equal distances
// give the skin moved by them. The skin stays as it is, and the result shares nothing with it.
//
// A cylinder whose radius is used up towards its axis has no image there. Throws Standard_Failure when the skin does not allow
// the distances.
//
// Borders become side faces at right angles to the skin. Only a mitred skin, which was swept along a line and ends in oblique planes,
// gets a sheet that ends in the same planes.
ZEL_EXPORT ThickSkin Thicken(const TopoDS_Shape& skin, double distance1, double distance2, bool isMitred = false);
