#pragma once
#include "geometry/ZELMathStream.h"
#include "sheet-metal-geometry/FoldMap.h"
#include "sheet-metal-geometry/Unrolling.h"
#include <memory>

class ZELCloneManager;

// What the maps of all kinds share: the transformation with which they begin, their sheet, the cells that they are bound to, and how they
// are stored.
class FoldMap : public virtual ZELIMapAnalytic, public virtual ZELISHMMapTransformation
{
public:
  // A new map of a kind, given by its interface's name; null for an unknown kind.
  static ZELIMapTransformation_var Create(std::string_view kind);

  HRESULT SetInput(ZELIn<ZELBody> folded, int) override;
  HRESULT Run(const ZELTopData&, int, int, void*) override;
  ZELBody_var GetImage(ZELIn<ZELBody> folded, int, int) override;              // hands it out: only once
  HRESULT SetTransformation(const ZELMathTransformation& other) override { return entry = other, S_OK; }
  HRESULT GetTransformation(ZELMathTransformation& exit) override { return exit = entry, S_OK; }
  HRESULT GetTransformationAt(const ZELMathPoint&, ZELMathTransformation& motion) override { return GetTransformation(motion); }

  HRESULT AddCell(ZELIn<ZELCell> flat, int) override;
  HRESULT GetGraph(ZELIMapGraph_var& sheet) override;
  long GetIdentifier() override;
  HRESULT GetMappedCells(ZELIn<ZELBody>, ZELListPtrZELCell& cells, int) override;

  void SetGraph(const ZELIMapGraph_var& owner) { graph = owner; }

  // The flat place of a face of the skin.
  virtual TopoDS_Face Lay(const TopoDS_Face&, Unrolling&) const = 0;

  // A new map that does the same and moves the flat faces after that. It belongs to no sheet.
  virtual ZELIMapTransformation_var FollowedBy(const ZELMathTransformation& motion) const = 0;

  virtual const char* GetKind() const = 0;
  virtual void Stream(ZELMathStream& stream) const { stream.WriteTransformation(entry); }
  virtual void UnStream(ZELMathStream& stream) { stream.ReadTransformation(entry); }

protected:
  const ZELMathTransformation& GetEntry() const { return entry; }

  // The flat copy of a body. Its cells have the attributes of those that they come from; the journal may be null.
  virtual ZELBody_var Lay(ZELBody& folded, ZELHVTJournalList*) const = 0;

  template <class Map> static ZELIMapTransformation_var Copy(const Map& map, const ZELMathTransformation& motion)
  {
    const ZELHandle<Map> copy = ZELMake<Map>(map);
    copy->entry = motion * map.entry;
    copy->graph = nullptr;
    copy->input = copy->image = nullptr;
    return copy;
  }

private:
  ZELMathTransformation entry;
  ZELIMapGraph_var graph;
  ZELBody_var input, image;
};

class RigidMap : public FoldMap, public virtual ZELIMapRigid
{
public:
  ZELIMapTransformation_var FollowedBy(const ZELMathTransformation& motion) const override { return Copy(*this, motion); }
  const char* GetKind() const override { return ZELIMapRigid::ClassName(); }

  TopoDS_Face Lay(const TopoDS_Face&, Unrolling&) const override;

private:
  ZELBody_var Lay(ZELBody& folded, ZELHVTJournalList*) const override;
};

// The attribute that binds maps to a flat face. A face may have several: it may be merged from faces of several walls.
class BoundMaps : public ZELHVTStreamAttribute
{
public:
  static ZELHVTAttrId Id;

  const ZELHVTAttrId* GetHVTAttrId() const override { return &Id; }
  std::unique_ptr<ZELHVTAttribute> Copy(ZELIn<ZELGeoFactory>) const override;
  void Stream(ZELMathStream&) const override;
  void UnStream(ZELMathStream&) override;

  ZELListValZELIMapTransformation_var maps;
};
