#pragma once
#include "document/ZELSpecObject.h"
#include "geometry/ZELBody.h"

class ZELHVTJournalList;
class ZELTopData;
ZEL_DECLARE(ZELSoftwareConfiguration)
ZEL_DECLARE(ZELIMapGraph)
ZEL_DECLARE(ZELIMapTransformation)
ZEL_DECLARE(ZELIMapAnalytic)
ZEL_DECLARE(ZELIMapCylindric)
ZEL_DECLARE(ZELIMapRigid)
ZEL_DECLARE(ZELISHMMapCylindric)
ZEL_DECLARE(ZELISHMMapTransformation)
ZEL_DECLARE(ZELISHMTransformation)

// How faces of the folded part get to their place in the flat pattern. A map is bound to the flat faces that it has laid. Once it
// is done it never changes: whoever moves flat faces gives them new maps.
class ZEL_EXPORT ZELIMapTransformation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMapTransformation)
public:
  virtual HRESULT SetInput(ZELIn<ZELBody> folded, int = 0) { return E_NOTIMPL; }
  virtual HRESULT Run(const ZELTopData&, int = 0, int = 10, void* = nullptr) { return E_NOTIMPL; }
  virtual ZELBody_var GetImage(ZELIn<ZELBody> folded, int = 0, int = 0) { return {}; }
  virtual HRESULT AddCell(ZELIn<ZELCell> flat, int = 0) { return E_NOTIMPL; }          // binds the map to it
  virtual void SetDone(bool) {}

  // The flat sheet that the map belongs to. A wall that no bend has connected yet belongs to none.
  virtual HRESULT GetGraph(ZELIMapGraph_var& sheet) { return E_NOTIMPL; }
  virtual long GetIdentifier() { return 0; }               // of that sheet; 0 without one
};

// A map that a transformation describes: the one with which its faces begin, and the one with which their neighbours go on.
class ZEL_EXPORT ZELIMapAnalytic : public virtual ZELIMapTransformation
{
  ZEL_INTERFACE(ZELIMapAnalytic)
public:
  virtual HRESULT SetTransformation(const ZELMathTransformation& entry) { return E_NOTIMPL; }
  virtual HRESULT GetTransformation(ZELMathTransformation& exit) { return E_NOTIMPL; }

  // With which a sheet goes on that touches the faces along the line through this point of their skin.
  virtual HRESULT GetTransformationAt(const ZELMathPoint& folded, ZELMathTransformation& motion) { return E_NOTIMPL; }
};

// Moves planar faces; both transformations are the same.
class ZEL_EXPORT ZELIMapRigid : public virtual ZELIMapAnalytic
{
  ZEL_INTERFACE(ZELIMapRigid)
};

// Unrolls a bend into the plane that touches it at its entry line, then moves that plane.
//
// The axis frame stands on the bend's axis: the third direction runs along it, the first one leads to the entry line, and the bend
// goes on from there against the second one.
class ZEL_EXPORT ZELIMapCylindric : public virtual ZELIMapAnalytic
{
  ZEL_INTERFACE(ZELIMapCylindric)
public:
  virtual HRESULT SetAxis(const ZELMathAxis&) { return E_NOTIMPL; }
  virtual HRESULT GetAxis(ZELMathAxis&) { return E_NOTIMPL; }
  virtual HRESULT SetAngle(double) { return E_NOTIMPL; }   // of the bend; 0 is flat
  virtual double GetAngle() { return 0; }
  virtual HRESULT SetLength(double) { return E_NOTIMPL; }  // of the flat strip between entry and exit
  virtual double GetLength() { return 0; }

  // The faces on the surface follow the map. The plane is that in which they come to lie.
  virtual HRESULT AddSurface(ZELIn<ZELSurface>, ZELIn<ZELSurface> plane) { return E_NOTIMPL; }
};

class ZEL_EXPORT ZELISHMMapTransformation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMMapTransformation)
public:
  virtual HRESULT GetMappedCells(ZELIn<ZELBody>, ZELListPtrZELCell& cells, int = 2) { return E_NOTIMPL; }      // of the bound ones
};

// Carries single points, also those beside the skin: they keep their distance from it.
class ZEL_EXPORT ZELISHMMapCylindric : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMMapCylindric)
public:
  virtual HRESULT GetImage(const ZELMathPoint& folded, ZELMathPoint& flat) { return E_NOTIMPL; }
};

// A flat sheet: the maps whose faces lie in one plane and hang together.
class ZEL_EXPORT ZELIMapGraph : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIMapGraph)
public:
  virtual HRESULT Add(ZELIn<ZELIMapTransformation>) { return E_NOTIMPL; }
  virtual HRESULT SetPlane(const ZELMathPlane&) { return E_NOTIMPL; }
  virtual HRESULT GetPlane(ZELMathPlane&) { return E_NOTIMPL; }
  virtual HRESULT GetObjects(ZELIn<ZELCell> flat, ZELListValZELIMapTransformation_var& maps) { return E_NOTIMPL; }
  virtual HRESULT Record(const ZELListValZELIMapTransformation_var&) { return E_NOTIMPL; }
};

// The maps of a feature, as they are at its place in the tree: each feature sees its own and those of its flat input.
class ZEL_EXPORT ZELISHMTransformation : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELISHMTransformation)
public:
  virtual HRESULT CreateMap(const char* kind, ZELIMapTransformation_var&) { return E_NOTIMPL; }

  // Of a folded face or a flat one.
  virtual HRESULT GetMap(ZELIn<ZELCell> face, ZELIMapTransformation_var&) { return E_NOTIMPL; }
  HRESULT GetMap(ZELIn<ZELCell> face, ZELIn<ZELBody>, ZELIMapTransformation_var& map) { return GetMap(face, map); }
  virtual HRESULT GetMapAndSide(ZELIn<ZELCell>, ZELIMapTransformation_var&, int& side) { return E_NOTIMPL; }

  virtual HRESULT Reset() { return E_NOTIMPL; }            // forgets the maps of the feature's own shape
  virtual HRESULT GetRoot(ZELIMapGraph_var&) { return E_NOTIMPL; }             // a new sheet, for the first feature of a part
  virtual HRESULT GetGraph(ZELIMapGraph_var&) { return E_NOTIMPL; }            // the sheet of the feature's own shape
  virtual HRESULT Update(const ZELListValZELIMapTransformation_var&) { return E_NOTIMPL; }
  virtual HRESULT Finish(void*, void*) { return S_OK; }
};

// Makes maps, and finds those bound to a cell.
class ZEL_EXPORT ZELMapContainer
{
public:
  HRESULT CreateMap(const char* kind, ZELIMapTransformation_var&);
  HRESULT GetMapObjects(ZELIn<ZELCell> flat, ZELListValZELIMapTransformation_var&);
  HRESULT GetGraph(ZELIMapGraph_var& sheet);               // a new one

  // A flat face with the map that leads to it.
  struct Laid
  {
    ZELCell* face = nullptr;
    ZELIMapTransformation_var map = {};
  };

  // Of the flat faces that carry a folded one's name. Where walls cover each other it also names pieces that others have laid there.
  static Laid FindLaid(ZELIn<ZELCell> folded, const ZELListPtrZELCell& flat);

  // Null for a bend. Its ends are torn, so they need no cut.
  static ZELIMapRigid_var GetRigidMap(ZELIn<ZELCell> flat);

  // Whether walls that touch at this place of the flat pattern lie apart when folded: then the sheet needs a cut between them.
  static bool NeedCut(ZELIn<ZELCell> wall, ZELIn<ZELCell> other, const ZELMathPoint& place, double thickness);

  static void Unbind(ZELIn<ZELCell> flat);                 // from all its maps

  // Gives the maps to all images that the journal tells of.
  static void Follow(ZELIn<ZELHVTJournalList>);
};

ZEL_EXPORT ZELMapContainer* ZELCreateMapContainer(ZELIn<ZELGeoFactory>, ZELIn<ZELSoftwareConfiguration>);
