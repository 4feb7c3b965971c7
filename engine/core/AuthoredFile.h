#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace Engine {

// An authored file that is being read.
struct AuthoredFile {
  virtual ~AuthoredFile() = default;
  // Reports a member that the record doesn't have, probably a spelling mistake. Data from elsewhere may contain unknown
  // members, since a newer version may have written them.
  virtual void HandleUnknown(const std::string& member) const = 0;
  virtual std::optional<Color> FindColor(const std::string& name) const = 0;
  static thread_local const AuthoredFile* Reader;  // null: the data comes from elsewhere
};

}  // namespace Engine
