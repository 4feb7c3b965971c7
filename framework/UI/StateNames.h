#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Morvent {

// The state names listed in a text such as "HOME, SHOP". The text is parsed on first use, and again after a change.
class StateNames {
 public:
  const std::vector<std::string>& Of(const std::string& text) const;

 private:
  mutable std::string _used;
  mutable std::vector<std::string> _names;
};

}  // namespace Morvent
