#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace Quib {

// Finds texts by their keys. If a key has no text, returns the key itself.
class BaseLocalizationService : public Engine::Object {
 public:
  virtual std::string Localize(std::string_view key) = 0;
  virtual void Dispose() = 0;
};

}  // namespace Quib
