#pragma once
#include "technology/ZELIStmTechnologicalFactory.h"
#include <optional>

// Finds how the curved faces of one extrusion are manufactured: a cylinder is a bend, any other curved face a free form.
//
// An extrusion may continue a bend that another feature has made. Such a face belongs to the other feature's process; a rolled wall has
// none.
class ZEL_EXPORT ZELJovExtrusionTechProcessBuilder
{
public:
  explicit ZELJovExtrusionTechProcessBuilder(const ZELISpecObject_var& extrusion);
  virtual ~ZELJovExtrusionTechProcessBuilder() = default;

  // Appends a process for each curved face of the extrusion alone, or with the flag for each that continues a bend.
  HRESULT BuildProcesses(ZELListPtrZELIStmTechnologicalProcess& created, bool continuedBends);

  // Whether the extrusion continues the bend of the process; of any other feature, without a process.
  HRESULT UpdateProcesses(bool& affected, ZELStmTechnologicalProcess*);

  // "Extrusion.1.2(Line.1)(Line.2)": the labels of what the face was made from.
  HRESULT GetProcessName(const ZELISpecObject_var& shape, ZELIn<ZELFace>, ZELUnicodeString& name) const;

  HRESULT IsBendExtendedByOtherFeature(ZELIn<ZELFace> inResult, bool& extended) const;
  static HRESULT AreContiguousOnSameCylinder(ZELIn<ZELFace>, ZELIn<ZELFace>);

private:
  // What an arc at the end of the profile joins: by face of the shape, a face of the part.
  struct Joint
  {
    ZELListPtrZELCell partFaces, shapeEdges, shapeFaces;
  };
  HRESULT FindJoint(Joint&) const;
  HRESULT FindSupports(ZELIn<ZELFace> bend, ZELListPtrZELCell& first, ZELListPtrZELCell& second);
  HRESULT FindSupportInPart(ZELIn<ZELFace> bend, ZELListPtrZELCell& support);
  ZELFace_var FindInResult(ZELIn<ZELFace> ofShape, bool onEitherSkin) const;
  ZELListPtrZELCell GetForeignNeighbours(ZELIn<ZELFace> inResult) const;       // bends beside it that others have made

  const ZELISpecObject_var feature;
  ZELISpecObject_var shape, input, output;                 // folded; the first feature of a part has no input
  ZELBody_var shapeBody, inputBody, outputBody;
  std::optional<Joint> joint;
};
