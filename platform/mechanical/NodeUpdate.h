#pragma once
#include "mechanical/ZELMechanicalTool.h"
#include <optional>

ZEL_DECLARE(ZELIBuild)

// An object that is being brought up to date; a feature together with its extensions and results.
class NodeUpdate
{
public:
  explicit NodeUpdate(const ZELSpecObject_var& object) : node(object) {}
  ~NodeUpdate();

  // The next object that has to be brought up to date before this one can be built; null when there is none left.
  ZELSpecObject_var GetNextInput();

  // Whatever the build does, the object is up to date afterwards. Nothing happens when it is so already, or when its turn has not come.
  void Build();

private:
  static bool IsDue(const ZELSpecObject_var&);
  ZELISpecObject_var FindPrevious() const;
  void Begin();
  void FollowPart(const ZELListValZELISpecObject_var& children);

  using Find = ZELISpecObject_var (*)(const ZELISpecObject_var& feature, const char* view);
  void Show(Find, const ZELISpecObject_var& feature);
  bool TakeErrorOfOwnInput();
  bool Build(const ZELISpecObject_var& part, bool canBuild);
  bool Run(ZELIBuild&);

  const ZELSpecObject_var node;
  std::optional<ZELSpecUpdate> update;                     // once it has begun
  ZELListValZELISpecObject_var inputs;
  int nextInput = 1;
  ZELMechanicalTool_var tool, generated;                   // that holds the feature; that holds what it generates
  ZELISpecObject_var outer;                                // what was in update in the tool before
};
