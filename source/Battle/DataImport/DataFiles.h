#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Error.h"

// Battle data in files that are named after ids. Some of the ids come from players' clients.

namespace Quib::Battle {

bool IsFileName(std::string_view id);                          // false for a name that would lead out of its folder
std::optional<std::string> ReadFile(const std::string& path);  // nullopt: no such file; FileError: can't be read
std::string ReadRequiredFile(const std::string& path);         // throws FileError also for one that is not there

// Parses the text of a file. Any error names the file as its subject.
template <class Parse>
auto ParseTextOf(const std::string& path, const std::string& text, Parse parse) {
  try {
    return parse(text);
  } catch (Engine::Error& error) {
    error.Subject = path;
    throw;
  }
}
template <class Parse>
auto ParseFileAt(const std::string& path, Parse parse) {
  return ParseTextOf(path, ReadRequiredFile(path), parse);
}

}  // namespace Quib::Battle
