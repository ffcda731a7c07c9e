#pragma once
#include <filesystem>
#include <fstream>
#include <stdlib.h>

// An empty folder, which is removed with all its files at the end.
class TemporaryFolder
{
public:
  TemporaryFolder()
  {
    std::string pattern = std::filesystem::temp_directory_path() / "test-XXXXXX";
    path = mkdtemp(pattern.data());
  }
  ~TemporaryFolder() { std::filesystem::remove_all(path); }
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  const std::filesystem::path& GetPath() const { return path; }

  // The whole path of the new file.
  std::string Write(const std::string& name, std::string_view content) const
  {
    std::ofstream(path / name, std::ios::binary) << content;
    return path / name;
  }

private:
  std::filesystem::path path;
};
