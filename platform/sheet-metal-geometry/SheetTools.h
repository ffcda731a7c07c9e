#pragma once
#include "document/ZELSpecObject.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetSkins.h"

class ZELHVTJournalList;

// Questions about skins and sheets. The oriented normal of a face points into the matter.
class ZEL_EXPORT ZELSmTopoTools
{
public:
  // The faces that an edge bounds or lies on.
  static HRESULT GetBoundedFaces(ZELIn<ZELBody>, ZELIn<ZELCell> edge, ZELListPtrZELCell& faces, int onlySkins = 0);
  static HRESULT GetOrientation(ZELIn<ZELBody>, ZELIn<ZELCell>, short& orientation);

  // The oriented normal of a skin's first face, and the point where it was taken; or that of the face at a vertex.
  static HRESULT GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathPoint& point, ZELMathVector& normal);
  static HRESULT GetShellMathNormal(ZELIn<ZELBody> skin, ZELMathVector& normal);
  static HRESULT GetShellMathNormalAtVertex(ZELIn<ZELBody> skin, ZELIn<ZELVertex>, ZELMathVector& normal);

  static bool VerticesAreConfused(ZELIn<ZELGeoFactory>, ZELIn<ZELCell>, ZELIn<ZELCell>);
  static bool CompareExtremities(ZELIn<ZELGeoFactory>, ZELIn<ZELCell> edge1, ZELIn<ZELCell> edge2);            // both ends, in any order

  static HRESULT Copy(ZELIn<ZELDomain>, ZELIn<ZELBody> target, const ZELTopData&);
  static HRESULT CreateBodyLineFromVertex(ZELIn<ZELGeoFactory>, ZELIn<ZELBody> start, ZELIn<ZELBody> end, ZELBody_var& line,
                                          const ZELTopData& = {});

  // The face of the kind in a result that a face of the source became, such as the skin that was thickened from a face of a feature's
  // shape. Null when there is none. What lies further away, such as a bend on that face, is another feature's.
  static ZELFace_var FindShapeFaceInResultOUT(const ZELISpecObject_var& source, const ZELISpecObject_var& result, ZELIn<ZELFace>,
                                              ZELSmFaceType);

  // Reports as kept what no report tells of, as long as it lives.
  static HRESULT ReportTransformation(ZELIn<ZELBody>, const ZELTopData&, int = 0, int = 0);
};

class ZEL_EXPORT ZELSmNewTopoTools : public ZELSmTopoTools
{
public:
  explicit ZELSmNewTopoTools(ZELIn<ZELSoftwareConfiguration> = nullptr) {}

  // Out of the sheet, where the face is nearest to the point.
  HRESULT GetVectorInverseMatter(ZELIn<ZELFace>, const ZELMathPoint&, ZELIn<ZELBody>, ZELMathVector& outwards) const;
};

class ZEL_EXPORT ZELSmBody
{
public:
  explicit ZELSmBody(ZELIn<ZELBody> wrapped, ZELIn<ZELSoftwareConfiguration> = nullptr) : body(wrapped.Get()) {}
  HRESULT GetNormalFaceInShell(ZELIn<ZELFace>, ZELMathVector& normal) const;

private:
  ZELBody_var body;
};

class ZEL_EXPORT ZELSmModelJournalTools
{
public:
  // Changes become creations: the images get new names instead of those of their originals.
  static HRESULT ChangeItemCreation(ZELIn<ZELHVTJournalList>);
  static void DumpHVTJournal(ZELIn<ZELHVTJournalList>, const char* title = "") {}
};
