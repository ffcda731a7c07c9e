#pragma once
#include "geometry/ZELBody.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELUpdateEngine.h"
#include "support/Drawing.h"
#include "support/FeatureResults.h"
#include "support/TestBlocks.h"

// A block on a face: its size along the face, in whose middle it stands, and its height.
struct Pad
{
  double length, width, height;
  TestJoint joint = TestJoint::Joined;
};

// A part whose features are blocks.
class BlockPart : public ZELPrtDocument
{
public:
  BlockPart();

  ZELISpecObject_var AddBlock(const Drawing&, double height, TestJoint = TestJoint::Apart, const SketchPlane& = {});
  ZELISpecObject_var AddPad(const ZELISpecObject_var& face, const Pad&);
  ZELISpecObject_var AddRow(const ZELListValZELISpecObject_var& blocks);       // generates them from now on

  int Update() { return ZELUpdateEngine::Update(GetPart()); }

private:
  ZELISpecObject_var MakeFeature(const char* type);
};

void SetHeight(const ZELISpecObject_var& block, double);
int CountBuilds(const ZELISpecObject_var& block);
