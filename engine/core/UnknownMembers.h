#pragma once

#include <string>

namespace Engine {

// Whoever reads authored data hears of the members that a record doesn't have: an author has misspelt them. Elsewhere
// they are passed over, since a newer version may have written them.
struct UnknownMembers {
  virtual ~UnknownMembers() = default;
  virtual void HandleUnknown(const std::string& member) const = 0;
  static thread_local const UnknownMembers* Reader;  // none: nobody listens
};

}  // namespace Engine
