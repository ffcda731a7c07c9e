/*
 * Gives a geometry object a text that is saved and loaded with it. Create registers the
 * identifier, makes the note through it and fills in the text; On reads the text back from an
 * object.
 */
#pragma once
#include "geometry/ZELGeometry.h"
#include "geometry/ZELMathStream.h"

// An attribute as a library would add it: a text on a cell or body.
class NoteAttribute : public ZELHVTStreamAttribute
{
public:
  static inline ZELHVTAttrId _UAID;

  static void Register()
  {
    // The base identifier comes first, since it is handed on as the parent of this one.
    ZELHVTStreamAttribute::ZELHVTAttrIdSecureInit();
    _UAID.SecureInit("NoteAttribute", "TESTNOTE", ZELHVTStreamAttribute::_UAID, 1,
                     []() -> ZELHVTAttribute* { return new NoteAttribute; });
  }

  static NoteAttribute* Create(const std::string& text)
  {
    Register();
    auto* const note = static_cast<NoteAttribute*>(ZELHVTAttribute::CreateAttribute(_UAID));
    note->text = text;
    return note;
  }

  static std::string On(const ZELGeometry_var& object)
  {
    const auto* const note = static_cast<NoteAttribute*>(object->GetAttribute(_UAID));
    // An empty text may mean an object without a note as well as a note without words.
    return note ? note->text : "";
  }

  const ZELHVTAttrId* GetHVTAttrId() const override { return &_UAID; }

  void Stream(ZELMathStream& stream) const override
  {
    ZELHVTStreamAttribute::Stream(stream);
    stream.WriteString(text);
  }

  void UnStream(ZELMathStream& stream) override
  {
    ZELHVTStreamAttribute::UnStream(stream);
    stream.ReadString(text);
  }

  std::string text;
};
