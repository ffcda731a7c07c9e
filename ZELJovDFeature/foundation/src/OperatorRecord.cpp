/*
 * Writes the values of operators as labelled text: a framed title, then one line per call, with
 * geometry shown by its persistent tag. A null object leaves no line at all, an empty list leaves
 * its label alone.
 */
#include "foundation/src/OperatorRecord.h"

void DumpTitle(ZELHVTOutput& output, const char* title)
{
  const std::string line(51, '-');
  output << line << " \n                " << title << '\n' << line << '\n';
}

void DumpTag(ZELHVTOutput& output, const char* label, ZELIn<ZELGeometry> object)
{
  if (object) output << label << object->GetPersistentTag() << '\n';
}

void DumpTags(ZELHVTOutput& output, const char* label, const ZELListPtrZELGeometry& objects)
{
  output << label;
  for (int position = 1; position <= objects.Size(); ++position)
    output << (position > 1 ? ", " : "") << objects[position]->GetPersistentTag();
  output << '\n';
}

void DumpSimplifyMode(ZELHVTOutput& output, short mode)
{
  output << "Simplify mode : " << (mode != 0 ? "Yes" : "No") << '\n';
}
