#include "geometry/ZELHVTRecorder.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELMathStream.h"
#include "object-modeler/ZELOMModule.h"
#include "runtime/ZELMsgCatalog.h"
#include <dlfcn.h>
#include <fstream>
#include <sstream>

static thread_local ZELHVTRecorder* current = nullptr;

static ZELUnicodeString Text(const char* key, const std::vector<ZELUnicodeString>& parameters)
{
  return ZELMsgCatalog::BuildMessage("ZELGeometryError", key, parameters);
}

ZELHVTRecorder::ZELHVTRecorder(const ZELUnicodeString& filePath) : path(filePath), outer(current)
{
  if (!std::ofstream(path)) ZELError::Throw(ZELMake<ZELInputError>("RecordNotWritten", "ZELGeometryError", std::vector{path}));
  current = this;
}

ZELHVTRecorder::~ZELHVTRecorder()
{
  current = outer;
}

void ZELHVTRecorder::Record(ZELTopOperator& recorded)
{
  short level = 0, version = 0;
  const ZELIHVTStreamFactory_var owner = current ? ZELIHVTStreamFactory_var::Adopt(recorded.IsRecordable(level, version)) : nullptr;
  if (!owner) return;
  char* buffer = nullptr;
  const std::unique_ptr<char[]> library(owner->GetLibraryName(recorded.GetOperatorId().c_str(), buffer));

  std::ostringstream factory;
  recorded.GetFactory()->Save(factory);
  ZELHVTStream input(recorded.GetFactory());
  recorded.WriteInput(input);

  ZELMathStream entry;
  entry.OpenWriteStreamHeader(1);
  entry.WriteString(library ? library.get() : "");
  entry.WriteString(recorded.GetOperatorId());
  entry.WriteShort(version);
  entry.WriteString(factory.str());
  entry.WriteString(input.GetData());
  entry.CloseWriteStreamHeader();
  std::ofstream(current->path, std::ios::app | std::ios::binary) << entry.GetData();
}

// A function that the module exports, null when there is none of that name.
static void* FindFunction(const ZELOMModule& module, const ZELUnicodeString& name)
{
  Dl_info library;
  if (!dladdr(module.Info().begin, &library)) return nullptr;
  void* const handle = dlopen(library.dli_fname, RTLD_LAZY | RTLD_NOLOAD);
  return handle ? dlsym(handle, name.c_str()) : nullptr;
}

static ZELUnicodeString ReadFile(const ZELUnicodeString& path)
{
  std::ostringstream content;
  content << std::ifstream(path, std::ios::binary).rdbuf();
  return content.str();
}

ZELTopOperator* ZELHVTRecorder::Replay(const ZELUnicodeString& path, int position, ZELGeoFactory_var& factory,
                                       ZELUnicodeString& message)
{
  using LoadFunction = ZELTopOperator* (*)(ZELHVTStream&, void*, short version);

  ZELMathStream record(ReadFile(path));
  for (int skipped = 1; skipped < position && record.OpenReadStreamHeader(); ++skipped) record.CloseReadStreamHeader();
  ZELUnicodeString library, operatorId, storedFactory, input;
  short version = 0;
  if (position < 1 || !record.OpenReadStreamHeader()) {
    message = Text("NoRecord", {path, std::to_string(position)});
    return nullptr;
  }
  record.ReadString(library);
  record.ReadString(operatorId);
  record.ReadShort(version);
  record.ReadString(storedFactory);
  record.ReadString(input);
  if (record.HasFailed()) {
    message = Text("DamagedRecord", {path, std::to_string(position)});
    return nullptr;
  }

  const ZELOMModule* const module = ZELOMModule::Load(library, message);
  if (!module) return nullptr;
  const auto load = reinterpret_cast<LoadFunction>(FindFunction(*module, "ZELLoad" + operatorId));
  if (!load) {
    message = Text("UnknownOperator", {operatorId, library});
    return nullptr;
  }
  try {
    std::istringstream stored(storedFactory);
    factory = ZELGeoFactory::Load(stored);
    ZELHVTStream stream(factory, input);
    std::unique_ptr<ZELTopOperator> loaded(load(stream, nullptr, version));
    if (loaded && !stream.HasFailed()) {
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
