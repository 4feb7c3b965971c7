#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class EventLeaderboardInfo;

// The standings of events.
class EventLeaderboardFacade : public Engine::Object {
 public:
  std::shared_ptr<EventLeaderboardInfo> GetEventLeaderboardInfo(const std::string& /*instanceId*/) const {
    Engine::NotBuilt("EventLeaderboardFacade::GetEventLeaderboardInfo");  // null: not known
  }

 protected:
  EventLeaderboardFacade() = default;
};

}  // namespace Quib
