#pragma once

#include <string>

namespace Quib {

// Returns the text that a map has for a key, or "" if there is none.
template <class Map, class Key>
std::string TextIn(const Map& texts, const Key& key) {
  auto text = texts.find(key);
  return text == texts.end() ? "" : text->second;
}

}  // namespace Quib
