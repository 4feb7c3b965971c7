/*
 * Splits a comma-separated text into trimmed names and keeps the result until a different text is
 * passed.
 */
#include "framework/UI/StateNames.h"

namespace Morvent {

const std::vector<std::string>& StateNames::Of(const std::string& text) const {
  if (text == _used) return _names;
  _used = text;
  _names.clear();
  for (size_t start = 0; start <= text.size();) {
    size_t end = std::min(text.find(',', start), text.size());
    std::string_view name = std::string_view(text).substr(start, end - start);
    size_t first = name.find_first_not_of(" \t\r\n");
    if (first != std::string_view::npos) {
      _names.emplace_back(name.substr(first, name.find_last_not_of(" \t\r\n") + 1 - first));
    }
    // At the last name end equals text.size(), so start passes it and the loop stops.
    start = end + 1;
  }
  return _names;
}

}  // namespace Morvent
