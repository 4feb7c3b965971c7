#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib::Battle {

// "CriticalDefense": "critical defense"
template <class E>
std::string NameInWords(E value) {
  std::string words;
  for (const char letter : Engine::EnumName(value)) {
    const bool isStart = letter >= 'A' && letter <= 'Z';
    if (isStart && !words.empty()) words += ' ';
    words += isStart ? char(letter - 'A' + 'a') : letter;
  }
  return words;
}

}  // namespace Quib::Battle
