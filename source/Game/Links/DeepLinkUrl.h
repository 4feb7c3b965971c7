#pragma once

#include <map>
#include <string>
#include <vector>

namespace Quib {

// A link into the game, taken apart: fablorn://host/path/path?key=value&key=value#fragment
struct DeepLinkUrl {
  static constexpr const char* BaseAppUri = "fablorn://";

  std::string RawLink;
  std::string Host;  // empty: the link leads nowhere
  std::vector<std::string> Path;
  std::map<std::string, std::string> Query;  // empty if any part of it is invalid
  std::string Fragment;

  std::string FirstPart() const;                        // of the path, in small letters
  std::string Parameter(const std::string& key) const;  // "" if it has none

  static DeepLinkUrl Parse(const std::string& link);
  bool operator==(const DeepLinkUrl& other) const = default;
};

}  // namespace Quib
