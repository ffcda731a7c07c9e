#pragma once
#include "mechanical/NameTable.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfScope.h"

// By what a reference finds its cells. The copy of a reference has the same.
struct CellMeaning
{
  ZELListPtrZELMfName names;                               // the oldest first
  ZELListPtrZELMfName around;                              // of the faces around an edge, or a cell among several with all these names
  ZELListPtrZELMfName start;                               // of the faces where an edge started: its line may be drawn anew from the other end
  int sense = 0;                                           // of the edge around its faces; it tells the start when these do not
  short dimension = 0;
  bool isInResult = false;                                 // picked in the result of a feature, not in a sketch or shape
  bool staysInSupport = false;
};

// The object behind `ZELIMfBRep`. It keeps the names of a cell and looks them up whenever it is asked.
class CellReference : public ZELSpecObject, public virtual ZELIMfBRep, public virtual ZELIGeometricalElement,
                      public virtual ZELIMmiUseMfBRep, public virtual ZELIMove, private CellMeaning
{
public:
  // To a cell of the element's result; null when it does not lie there.
  static ZELISpecObject_var Make(ZELIn<ZELCell>, const ZELISpecObject_var& element);

  // Puts what uses it out of date when it finds other cells than last time. No link leads to the part in which it looks below a
  // shape feature, so the feature asks this when it gets its input.
  void Follow();

  const ZELListPtrZELMfName& GetNames() const { return names; }
  bool Replace(const NameTable::Successors&);              // looks for these names from now on; false when it knows none of the others

  int IsSolvable(const ZELISpecObject_var& element) override { return FindCells(element).Size() > 0; }
  ZELListPtrZELCell* GetCells(const ZELISpecObject_var& element) override { return new ZELListPtrZELCell(FindCells(element)); }
  ZELBody_var GetBody() override;
  ZELISpecObject_var GetFeature() override;
  ZELISpecObject_var GetSupport() override;
  ZELListPtrZELIRSur* GetSupportSurfaces(const ZELISpecObject_var& element, int side) override;
  bool IsSame(const ZELISpecObject_var& other) override;
  ZELISpecObject_var Copy() override;
  HRESULT ReFeaturize(const ZELIBRepAccess_var&, const ZELISpecObject_var& support, int mode) override;
  HRESULT StartAt(ZELIn<ZELCell> vertex) override;
  HRESULT StayInSupport() override;

  ZELBody_var GetBodyResult() override { return GetBody(); }
  ZELMfScope* GetScope() override { return FindScope({}); }

  HRESULT GetRelatedObjects(ZELListValZELISpecObject_var&) override;

protected:
  CellReference(const ZELIContainer_var&, const char* startUp);

  ZELListPtrZELCell FindCells(const ZELISpecObject_var& element);

  bool Needs(const ZELISpecObject_var& support) const override;
  void OnRemoved() override;

private:
  static ZELHandle<CellReference> Create(const ZELIContainer_var&, short dimension, bool isInWire);

  HRESULT Mean(ZELIn<ZELCell>, const ZELISpecObject_var& element);

  ZELISpecObject_var FindFeatureAbove() const;
  ZELISpecObject_var FindElement(const ZELISpecObject_var& given);
  ZELMfScope* FindScope(const ZELISpecObject_var& given);
  void SetStart(ZELEdge&, const ZELMfScope&);
  bool RunsBackwards(ZELEdge&, const ZELMfScope&);

  std::vector<unsigned long> followed;                     // the tags of the cells
  std::weak_ptr<ZELMfScope> seenIn;                        // for which the body was made
  ZELBody_var body;
};
