#include "source/Features/Leaderboards/LeaderboardPoints.h"

#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/GILeaderboardPoint.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<RewardInjection, LeaderboardPoints> _entry(27);

LeaderboardPoints::LeaderboardPoints(Engine::Ref<GameItemFacade> gameItemFacade,
                                     Engine::Ref<EventLeaderboardFacade> eventLeaderboardFacade)
    : _gameItemFacade(std::move(gameItemFacade)), _eventLeaderboardFacade(std::move(eventLeaderboardFacade)) {}

static std::shared_ptr<GIModel> ItemOf(const EventLeaderboardInfo& leaderboard, GameItemFacade& catalogue) {
  if (auto existing = catalogue.GetGameItemById<GILeaderboardPoint>(leaderboard.InstanceId)) return existing;
  Client::TMaterial record;
  record.Id = record.Name = leaderboard.InstanceId;
  record.AssetsMap[Client::TEAssetType::ICON] = leaderboard.Config->ScoreIcon;
  auto item = MakeItem<GILeaderboardPoint>(std::move(record));
  catalogue.AddClientSideGameItem(item);
  return item;
}

std::vector<RewardInjection::Points> LeaderboardPoints::PointsFor(const std::string& rewardId) const {
  std::vector<Points> found;
  if (rewardId.empty()) return found;
  EventLeaderboardFacade::Leaderboards leaderboards;
  _eventLeaderboardFacade->GetEventLeaderboards(leaderboards, false, true);
  for (const auto& leaderboard : leaderboards) {
    if (leaderboard->State != EEventLeaderboardState::Started || !leaderboard->Config) continue;
    const auto points = leaderboard->Config->RewardScoreMap.find(rewardId);
    if (points == leaderboard->Config->RewardScoreMap.end()) continue;
    found.push_back({ItemOf(*leaderboard, *_gameItemFacade), leaderboard->Config->ScoreIcon, points->second});
  }
  return found;
}

}  // namespace Quib
