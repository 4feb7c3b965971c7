#pragma once

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

// A temporary folder for one test, which is deleted afterwards.
struct TestFolder {
  TestFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
    Path = mkdtemp(name.data());
  }
  ~TestFolder() { std::filesystem::remove_all(Path); }
  std::string Write(const std::string& name, const std::string& content) const {
    std::filesystem::path file = std::filesystem::path(Path) / name;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << content;
    return file.string();
  }
  std::string Path;
};
