#pragma once
#include "technology/ZELIStmTechnologicalFactory.h"

// A bend as manufacturing sees it: faces of the folded part, and the K factor of the flat pattern.
struct BendProcess
{
  ZELListPtrZELCell faces, firstSupports, secondSupports;
  double kFactor = 0;
  ZELUnicodeString name;
};

// Appends it as a process of the feature. The list holds the reference.
HRESULT AddBendProcess(const ZELISpecObject_var& feature, const BendProcess&, ZELListPtrZELIStmTechnologicalProcess&);

// Why the feature has no process: its own update error, when it could not be built.
HRESULT FailWithoutProcess(const ZELISpecObject_var& feature);
