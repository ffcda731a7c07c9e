#pragma once
#include "geometry/ZELBody.h"
#include "runtime/ZELUnicodeString.h"
#include <memory>

ZEL_DECLARE(ZELIGeometricalElement)
ZEL_DECLARE(ZELISpecObject)
class CellNames;
class NameTable;
class StoredResult;
class ZELMfName;
using ZELListPtrZELMfName = ZELList<ZELMfName*>;

// Says how a cell came to be: which feature made it, with which number, from which other cells. Equal construction gives the same
// name at every update and in both views. A name lives as long as its part.
//
// An edge or vertex also has border names, which no feature gave: they tell between which faces it lies.
class ZEL_EXPORT ZELMfName
{
public:
  void GetComponents(ZELListPtrZELMfName&) const;          // the names of what it was made from, the oldest first
  const std::vector<ZELMfName*>& GetMade() const { return made; }              // the names of which it is a component
  const std::vector<ZELCell*>& GetCells() const { return cells; }              // the living ones of all results that got it first
  HRESULT GetLabel(ZELUnicodeString&) const;               // for people: "Wall.2.1"

  ZELISpecObject_var GetFeature() const;                   // of a border name that of its youngest face
  bool IsBorder() const { return !feature; }
  int GetDimension() const { return dimension; }
  int GetAge() const { return age; }                       // smaller for an older name

private:
  friend class CellNames;
  friend class NameTable;

  ZELISpecObject_var feature;
  int number = 0, dimension = 0;
  ZELListPtrZELMfName components;
  int age = 0;
  std::vector<ZELMfName*> made;
  std::vector<ZELCell*> cells;
};

// The names of a body's faces, edges and vertices. It lives as long as a result holds the body; then the body leaves the part.
class ZEL_EXPORT ZELMfScope
{
public:
  ZELMfScope(ZELIn<ZELBody>, const std::shared_ptr<NameTable>&);
  ~ZELMfScope();
  ZELMfScope(const ZELMfScope&) = delete;
  ZELMfScope& operator=(const ZELMfScope&) = delete;

  // A body has one scope, whatever results hold it. Null while none does.
  static std::shared_ptr<ZELMfScope> Of(ZELIn<ZELBody>);
  static std::shared_ptr<ZELMfScope> Make(ZELIn<ZELBody>, const std::shared_ptr<NameTable>&);

  const ZELBody_var& GetBody() const { return body; }

  // The oldest first, border names last.
  HRESULT GetNames(ZELIn<ZELCell>, ZELListPtrZELMfName&) const;

  // All that a feature ever gave; the body may have no such cell.
  HRESULT GetNamesBy(const ZELISpecObject_var& feature, ZELListPtrZELMfName&) const;

  HRESULT GetCells(const ZELMfName*, ZELListPtrZELCell&) const;

  // The oldest names of the faces at a cell and next to it: they tell apart cells that have the same names.
  HRESULT GetNamesAround(ZELIn<ZELCell>, ZELListPtrZELMfName&) const;

  ZELIGeometricalElement_var GetLastHolder() const;        // the last result that got the body

  // For accesses that are handed out without their reference.
  void Keep(const ZELBaseUnknown_var& access) { kept.Append(access); }

private:
  friend class StoredResult;

  const ZELBody_var body;
  const std::shared_ptr<NameTable> table;
  std::vector<StoredResult*> holders;                      // in the order in which they got it
  ZELListValZELBaseUnknown_var kept;
};
