#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

class ZELTopData;
class ZELHVTJournalList;

// The kinds of faces of a sheet. As a mask of kinds 3 means both skins.
enum ZELSmFaceType : short
{
  ZELSmSideFace = 0,                                       // the narrow faces around the sheet
  ZELSmFirstSkin = 1,                                      // where the thickening began; goes with side +1
  ZELSmSecondSkin = 2                                      // where it ended; goes with side -1
};

// The kind is an attribute of the face. A face that a body takes over has it already.
namespace SheetSkins {

ZEL_EXPORT void SetKind(ZELIn<ZELCell> face, ZELSmFaceType);
ZEL_EXPORT ZELSmFaceType GetKind(ZELIn<ZELCell> face);
ZEL_EXPORT void Exchange(ZELIn<ZELCell> face);             // a skin becomes the other one
ZEL_EXPORT bool IsAtBend(ZELIn<ZELBody>, const ZELCell& edge);                 // whether one of the skins that it bounds is round

// The faces of one kind, as the domain orients them, in a shell that every body may take over.
ZEL_EXPORT ZELShell_var GetSkin(ZELIn<ZELDomain>, ZELSmFaceType);              // null when there is none

// Gives the kinds to all images that the journal tells of.
ZEL_EXPORT void Follow(ZELIn<ZELHVTJournalList>);

}

// Facing faces are computed: a line from inside the one into the matter meets the other first.
class ZEL_EXPORT ZELSmExtractTools
{
public:
  static HRESULT GetFaceType(ZELIn<ZELCell> face, ZELSmFaceType&);
  static HRESULT GetFaceType(ZELIn<ZELBody>, ZELIn<ZELCell> face, ZELSmFaceType& type) { return GetFaceType(face, type); }
  static HRESULT GetFaces(const ZELISpecObject_var& holder, ZELSmFaceType, ZELListPtrZELFace&);

  // The face on the other skin. The first form fails unless there is exactly one.
  static HRESULT GetLinkedFace(ZELIn<ZELFace>, ZELFace_var& linked);
  static HRESULT GetLinkedFaces(ZELIn<ZELFace>, ZELListPtrZELCell& linked);

  // The skin on one side (+1 or -1) of a result, one shell for each of its domains, made of the result's own faces. The two
  // distances are those between which a shape on that skin is thickened.
  static HRESULT Extract2DBody(const ZELISpecObject_var& holder, int side, double thickness, const ZELTopData&, ZELBody_var& skin,
                               double& first, double& second, bool = false);
};
