/*
 * Appends to a file what an operator needs to run again, and makes the operator anew from such an
 * entry. A recorder is the current one of its thread while it lives; `Record` does nothing without
 * one. `Replay` goes the other way: `Find` reads the entry, `FindLoadFunction` looks up the
 * library's function, and this builds the operator from the restored factory and input.
 */
#include "geometry/ZELHVTRecorder.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"
#include "object-modeler/ZELOMModule.h"
#include "runtime/ZELMsgCatalog.h"
#include <dlfcn.h>
#include <fstream>
#include <sstream>

// One for each thread, so a recorder does not see operators that run on other threads.
static thread_local ZELHVTRecorder* current = nullptr;

static ZELUnicodeString Text(const char* key, const std::vector<ZELUnicodeString>& parameters)
{
  return ZELMsgCatalog::BuildMessage("ZELGeometryError", key, parameters);
}

ZELHVTRecorder::ZELHVTRecorder(const ZELUnicodeString& filePath) : path(filePath), outer(current)
{
  // Opening empties an existing file. The throw has to come before `current` is set, because no
  // destructor would run to reset it.
  if (!std::ofstream(path)) ZELError::Throw(ZELMake<ZELInputError>("RecordNotWritten", "ZELGeometryError", std::vector{path}));
  current = this;
}

ZELHVTRecorder::~ZELHVTRecorder()
{
  // Recorders must die in the reverse order of their making, or `current` would point to a dead
  // one.
  current = outer;
}

namespace {

// What the file holds of one run.
struct Entry
{
  ZELUnicodeString library, operatorId, factory, input;
  short version = 0;

  void Write(ZELMathStream& stream) const
  {
    stream.OpenWriteStreamHeader(1);
    for (const ZELUnicodeString& text : {library, operatorId, factory, input}) stream.WriteString(text);
    stream.WriteShort(version);
    stream.CloseWriteStreamHeader();
  }

  void Read(ZELMathStream& stream)
  {
    // The same order as in `Write`. `Find` has already opened the header.
    for (ZELUnicodeString* const text : {&library, &operatorId, &factory, &input}) stream.ReadString(*text);
    stream.ReadShort(version);
  }
};

// False with the reason when the file has no such entry.
bool Find(const ZELUnicodeString& path, int position, Entry& entry, ZELUnicodeString& message)
{
  std::ostringstream content;
  content << std::ifstream(path, std::ios::binary).rdbuf();
  ZELMathStream stream(content.str());
  // For position 3 this opens and closes entries 1 and 2, so that the next header is the wanted
  // one.
  for (int skipped = 1; skipped < position && stream.OpenReadStreamHeader(); ++skipped) stream.CloseReadStreamHeader();
  const bool found = position > 0 && stream.OpenReadStreamHeader();
  if (found) entry.Read(stream);
  if (found && !stream.HasFailed()) return true;
  message = Text(found ? "DamagedRecord" : "NoRecord", {path, std::to_string(position)});
  return false;
}

using LoadFunction = ZELTopOperator* (*)(ZELHVTStream&, void*, short version);

// Null with the reason when the library cannot make the operator.
LoadFunction FindLoadFunction(const Entry& entry, ZELUnicodeString& message)
{
  const ZELOMModule* const module = ZELOMModule::Load(entry.library, message);
  Dl_info file;
  if (!module || !dladdr(module->Info().begin, &file)) return nullptr;
  // The module is loaded already; `RTLD_NOLOAD` only gets a handle to it, by the file name found
  // from its address.
  void* const library = dlopen(file.dli_fname, RTLD_LAZY | RTLD_NOLOAD);
  // The operator id `Pad` asks for the function `ZELLoadPad`.
  void* const function = library ? dlsym(library, ("ZELLoad" + entry.operatorId).c_str()) : nullptr;
  if (!function) message = Text("UnknownOperator", {entry.operatorId, entry.library});
  return reinterpret_cast<LoadFunction>(function);
}

}

void ZELHVTRecorder::Record(ZELTopOperator& recorded)
{
  if (!current) return;
  short level = 0;
  Entry entry;
  const auto owner = ZELIHVTStreamFactory_var::Adopt(recorded.IsRecordable(level, entry.version));
  if (!owner) return;
  entry.operatorId = recorded.GetOperatorId();
  char* buffer = nullptr;
  // The buffer is the caller's to delete, hence the owning pointer.
  const std::unique_ptr<char[]> library(owner->GetLibraryName(entry.operatorId.c_str(), buffer));
  if (library) entry.library = library.get();

  std::ostringstream factory;
  recorded.GetFactory()->Save(factory);
  entry.factory = factory.str();
  ZELHVTStream input(recorded.GetFactory());
  recorded.WriteInput(input);
  entry.input = input.GetData();

  ZELMathStream stored;
  entry.Write(stored);
  // Appending keeps the earlier entries. The temporary stream closes with this statement, so the
  // entry is written out before `Record` returns.
  std::ofstream(current->path, std::ios::app | std::ios::binary) << stored.GetData();
}

ZELTopOperator* ZELHVTRecorder::Replay(const ZELUnicodeString& path, int position, ZELGeoFactory_var& factory,
                                       ZELUnicodeString& message)
{
  Entry entry;
  const LoadFunction load = Find(path, position, entry, message) ? FindLoadFunction(entry, message) : nullptr;
  if (!load) return nullptr;
  try {
    std::istringstream saved(entry.factory);
    // The input is read against this factory, so it comes first. The caller's factory is replaced
    // even when the operator then cannot be made.
    factory = ZELGeoFactory::Load(saved);
    ZELHVTStream input(factory, entry.input);
    std::unique_ptr<ZELTopOperator> loaded(load(input, nullptr, entry.version));
    if (loaded && !input.HasFailed()) {
      loaded->replayed = true;
      return loaded.release();
    }
    message = Text("DamagedRecord", {path, std::to_string(position)});
  }
  catch (const ZELError_var& error) {
    message = error->GetNLSMessage();
  }
  return nullptr;
}
