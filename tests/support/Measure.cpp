/*
 * Volume, area and length are the mass that BRepGProp integrates over solids, faces or edges,
 * while validity and counts come from a full check and a map of the shape.
 */
#include "support/Measure.h"
#include <BRepCheck_Analyzer.hxx>
#include <BRepGProp.hxx>
#include <GProp_GProps.hxx>
#include <TopExp.hxx>
#include <TopTools_IndexedMapOfShape.hxx>

double Volume(const TopoDS_Shape& shape)
{
  GProp_GProps properties;
  BRepGProp::VolumeProperties(shape, properties);
  return properties.Mass();
}

double Area(const TopoDS_Shape& shape)
{
  GProp_GProps properties;
  BRepGProp::SurfaceProperties(shape, properties);
  return properties.Mass();
}

double Length(const TopoDS_Shape& shape)
{
  GProp_GProps properties;
  BRepGProp::LinearProperties(shape, properties);
  return properties.Mass();
}

bool IsValid(const TopoDS_Shape& shape) { return BRepCheck_Analyzer(shape).IsValid(); }

int Count(const TopoDS_Shape& shape, TopAbs_ShapeEnum type)
{
  // The map holds each sub-shape once, so an edge shared by two faces counts once: a box has 12
  // edges.
  TopTools_IndexedMapOfShape found;
  TopExp::MapShapes(shape, type, found);
  return found.Extent();
}
