#pragma once
#include "mechanical/ZELMfScope.h"
#include <deque>
#include <set>
#include <unordered_map>
#include <unordered_set>

// All names of a part. They are never deleted, so that a reference finds its cells again after an undone change.
class NameTable
{
public:
  using Names = std::vector<ZELMfName*>;                   // in order of age, each once

  ~NameTable();

  ZELMfName* GetName(const ZELISpecObject_var& feature, int number, int dimension, const ZELListPtrZELMfName& components);
  ZELMfName* GetBorderName(int dimension, const ZELListPtrZELMfName& faces) { return GetName({}, 0, dimension, faces); }

  const Names& GetNamesBy(const ZELISpecObject_var& feature) { return byFeature[feature.Get()]; }

  // When cells take the place of others: the names that come in place of those of all that was made from the others. Given a maker, of
  // what it made from them and what came from that.
  using Successors = std::unordered_map<ZELMfName*, ZELMfName*>;
  Successors GetDescendants(const Successors& parents, const ZELISpecObject_var& maker);

  // The one list of these names that all cells share.
  const Names& GetList(Names);

private:
  struct Hash
  {
    std::size_t operator()(const ZELMfName*) const;
  };
  struct IsSame
  {
    bool operator()(const ZELMfName*, const ZELMfName*) const;
  };

  std::deque<ZELMfName> names;                             // in order of age
  std::unordered_set<ZELMfName*, Hash, IsSame> known;
  std::unordered_map<const ZELISpecObject*, Names> byFeature;
  std::set<Names> lists;
};
