#include "source/Battle/DataImport/DataFiles.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>

namespace Quib::Battle {

bool IsFileName(std::string_view id) {
  static constexpr std::string_view separators("/\\\0", 3);
  return id.find_first_of(separators) == std::string_view::npos && id.find("..") == std::string_view::npos;
}

std::optional<std::string> ReadFile(const std::string& path) {
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(path, ignored)) return std::nullopt;
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  std::string text(size_t(std::max(std::streamoff(file.tellg()), std::streamoff(0))), '\0');
  file.seekg(0);
  file.read(text.data(), std::streamsize(text.size()));
  if (!file) throw Engine::FileError("The file can't be read.", path, std::error_code(errno, std::generic_category()));
  return text;
}

std::string ReadRequiredFile(const std::string& path) {
  std::optional<std::string> text = ReadFile(path);
  if (text) return std::move(*text);
  throw Engine::FileError("The file doesn't exist.", path, std::make_error_code(std::errc::no_such_file_or_directory));
}

}  // namespace Quib::Battle
