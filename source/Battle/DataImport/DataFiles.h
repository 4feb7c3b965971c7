#pragma once

#include <optional>
#include <string>
#include <string_view>

// Battle data in files that are named after ids. Some of the ids come from players' clients.

namespace Quib::Battle {

bool IsFileName(std::string_view id);                          // false for one that would lead out of its folder
std::optional<std::string> ReadFile(const std::string& path);  // none: no such file; FileError: can't be read

}  // namespace Quib::Battle
