#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace Quib {

// Texts by their keys. A key without a text is its own text.
class BaseLocalizationService : public Engine::Object {
 public:
  virtual std::string Localize(std::string_view key) = 0;
  virtual void Dispose() = 0;
};

}  // namespace Quib
