#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Morvent {

// The state names in an authored text, "HOME, SHOP". It is taken apart when first asked, and again when it has changed.
class StateNames {
 public:
  const std::vector<std::string>& Of(const std::string& text) const;

 private:
  mutable std::string _used;
  mutable std::vector<std::string> _names;
};

}  // namespace Morvent
