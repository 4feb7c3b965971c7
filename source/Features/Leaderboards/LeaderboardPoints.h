#pragma once

#include "source/Features/Rewards/RewardInjection.h"

namespace Quib {

class EventLeaderboardFacade;
class GameItemFacade;

// The points that rewards bring for events' leaderboards.
class LeaderboardPoints : public RewardInjection {
 public:
  LeaderboardPoints(Engine::Ref<GameItemFacade> gameItemFacade,
                    Engine::Ref<EventLeaderboardFacade> eventLeaderboardFacade);

 private:
  std::vector<Points> PointsFor(const std::string& rewardId) const override;

  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<EventLeaderboardFacade> _eventLeaderboardFacade;
};

}  // namespace Quib
