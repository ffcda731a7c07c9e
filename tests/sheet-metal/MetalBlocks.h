#pragma once
#include "object-modeler/ZELOMModule.h"
#include "sheet-metal/PartParameters.h"
#include "support/BlockPart.h"
#include <gtest/gtest.h>

// A part of blocks that follow its sheet-metal parameters.
struct MetalBlocks : BlockPart
{
  MetalBlocks()
  {
    ZELUnicodeString message;
    EXPECT_TRUE(ZELOMModule::Load("ZELTestSheetMetal", message)) << message;
    EXPECT_EQ(parameters->CreateParameters(), S_OK);
  }

  const ZELISmParameter_var parameters = GetPart();
};
