#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

struct AllianceWarsEventData;

// The game's side of the wars between alliances.
class AllianceWarsFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const;  // null outside a war
};

}  // namespace Quib
