#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// The Zaph events of the player's alliance.
class ZaphEventFacade : public Engine::Object {
 public:
  void OpenZaphHub() { Engine::NotBuilt("ZaphEventFacade::OpenZaphHub"); }
  void OpenZaphEvent(const std::string& /*eventId*/) { Engine::NotBuilt("ZaphEventFacade::OpenZaphEvent"); }

 protected:
  ZaphEventFacade() = default;
};

}  // namespace Quib
