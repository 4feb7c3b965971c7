#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

class EventLeaderboardInfo;

// The standings of events.
class EventLeaderboardFacade : public Engine::Object {
 public:
  using Leaderboards = std::vector<std::shared_ptr<EventLeaderboardInfo>>;

  std::shared_ptr<EventLeaderboardInfo> GetEventLeaderboardInfo(const std::string& /*instanceId*/) const {
    Engine::NotBuilt("EventLeaderboardFacade::GetEventLeaderboardInfo");  // null: not known
  }
  // In place of what the list held. How many leagues' leaderboards stand at its front.
  virtual int32_t GetEventLeaderboards(Leaderboards& /*leaderboards*/, bool /*includeCompetitiveLeaderboards*/,
                                       bool /*includeZaphRelatedLeaderboard*/) const {
    Engine::NotBuilt("EventLeaderboardFacade::GetEventLeaderboards");
  }

 protected:
  EventLeaderboardFacade() = default;
};

}  // namespace Quib
