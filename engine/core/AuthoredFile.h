#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace Engine {

// A file that an author has written, while its fields are filled.
struct AuthoredFile {
  virtual ~AuthoredFile() = default;
  // A member that a record doesn't have: the author has misspelt it. Elsewhere it is passed over, since a newer version
  // may have written it.
  virtual void HandleUnknown(const std::string& member) const = 0;
  virtual std::optional<Color> FindColor(const std::string& name) const = 0;
  static thread_local const AuthoredFile* Reader;  // none: the data come from elsewhere
};

}  // namespace Engine
