#pragma once
#include "geometry/ZELMathStream.h"
#include "sheet-metal-geometry/FoldMap.h"
#include <memory>

class ZELCloneManager;

// What the maps of all kinds share: their sheet, the cells that they are bound to, and how they are stored.
class FoldMap : public virtual ZELIMapTransformation, public virtual ZELISHMMapTransformation
{
public:
  // A new map of a kind, given by its interface's name; null for an unknown kind.
  static ZELIMapTransformation_var Create(std::string_view kind);

  HRESULT AddCell(ZELIn<ZELCell> flat, int) override;
  HRESULT GetGraph(ZELIMapGraph_var& sheet) override;
  long GetIdentifier() override;
  HRESULT GetMappedCells(ZELIn<ZELBody>, ZELListPtrZELCell& cells, int) override;

  void SetGraph(const ZELIMapGraph_var& owner) { graph = owner; }

  virtual const char* GetKind() const = 0;
  virtual void Stream(ZELMathStream&) const = 0;
  virtual void UnStream(ZELMathStream&) = 0;

private:
  ZELIMapGraph_var graph;
};

class RigidMap : public FoldMap, public virtual ZELIMapRigid
{
public:
  HRESULT SetInput(ZELIn<ZELBody> folded, int) override;
  HRESULT Run(const ZELTopData&, int, int, void*) override;
  ZELBody_var GetImage(ZELIn<ZELBody> folded, int, int) override;
  HRESULT SetTransformation(const ZELMathTransformation& other) override { return transformation = other, S_OK; }
  HRESULT GetTransformation(ZELMathTransformation& other) override { return other = transformation, S_OK; }

  const char* GetKind() const override { return ZELIMapRigid::ClassName(); }
  void Stream(ZELMathStream& stream) const override { stream.WriteTransformation(transformation); }
  void UnStream(ZELMathStream& stream) override { stream.ReadTransformation(transformation); }

private:
  ZELMathTransformation transformation;
  ZELBody_var input, image;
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
