// A host in small: loads the sheet-metal module and lists what it answers.
#include "object-modeler/ZELFillDictionary.h"
#include "object-modeler/ZELOMModule.h"
#include <iostream>

int main()
{
  ZELUnicodeString message;
  if (!ZELOMModule::Load("ZELJovDFeature", message)) {
    std::cerr << message << '\n';
    return 1;
  }
  for (const auto& [type, interface] : ZELFillDictionary::Entries()) std::cout << type << " answers " << interface << '\n';
}
