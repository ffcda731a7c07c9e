#pragma once
#include "document/ZELSpecObject.h"

// Holds the objects of a document. What a document answers beyond that is registered on the late type "ZELFeatCont".
class ZEL_EXPORT ZELFeatCont : public ZELObject, public virtual ZELIContainer
{
  ZEL_INTERFACE(ZELFeatCont)
public:
  ZELFeatCont();

  HRESULT ListMembers(const char* interfaceName, ZELListValZELBaseUnknown_var&) override;
  void RemoveAll();                                        // every object; also done at the container's end

  bool isClipSource = false;                               // holds copies for pasting

protected:
  void BeforeDestruction() override;

private:
  friend class ZELSpecObject;
  friend class ZELSpecUpdate;

  void Add(ZELSpecObject&);

  std::map<int, ZELSpecObject_var> objects;                // by identifier
  std::map<ZELUnicodeString, int> numbers;                 // of the last object of each name that types have
  int lastIdentifier = 0;
  unsigned round = 1;                                      // grows whenever an object is brought up to date
  ZELSpecObject* inUpdate = nullptr;                       // the node that is being built
};

// 0 except for a container marked as a clipboard source.
ZEL_EXPORT int ZELSpecIsClipSource(const ZELIContainer_var&);
