#pragma once

#include <string>
#include <vector>

#include "engine/core/Random.h"

// Returns a document's text with one to three damaged places. The damage is of the kinds that disks and servers cause.
inline std::string DamagedText(std::string text) {
  static const std::vector<std::string> parts = {"null",        "-1",
                                                 "1e999",       "\"\"",
                                                 "[]",          "{}",
                                                 "[[[",         "{\"properties\": 5}",
                                                 "{\"id\": 5}", "\"",
                                                 "}",           ",",
                                                 "\xFF",        "9999999999999999999",
                                                 "[null]",      std::string(100'000, '[')};
  for (int32_t i = Engine::Random::Range(1, 4); i > 0; --i) {
    size_t at = size_t(Engine::Random::Range(0, int32_t(text.size())));
    size_t length = size_t(Engine::Random::Range(0, 30));
    text.replace(at, length, parts[size_t(Engine::Random::Range(0, int32_t(parts.size())))]);
  }
  return text;
}
