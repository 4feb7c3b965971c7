// What the rewards ask of events' leaderboards: their points are a reward like others.

#include "source/Common/Localization/Localized.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/GILeaderboardPoint.h"
#include "source/Features/Rewards/ItemFacts.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

static std::shared_ptr<GIModel> ItemOf(const EventLeaderboardInfo& leaderboard, GameItemFacade& catalogue) {
  if (auto known = catalogue.GetGameItemById<GILeaderboardPoint>(leaderboard.InstanceId)) return known;
  Client::TMaterial record;
  record.Id = record.Name = leaderboard.InstanceId;
  record.AssetsMap[Client::TEAssetType::ICON] = leaderboard.Config->ScoreIcon;
  auto item = MakeItem<GILeaderboardPoint>(std::move(record));
  catalogue.AddClientSideGameItem(item);
  return item;
}

std::vector<RewardInjection::Points> RewardInjection::PointsFor(const std::string& rewardId) const {
  std::vector<Points> found;
  const auto events = rewardId.empty() ? nullptr : The<EventLeaderboardFacade>();
  if (!events) return found;
  EventLeaderboardFacade::Leaderboards leaderboards;
  events->GetEventLeaderboards(leaderboards, false, true);
  for (const auto& leaderboard : leaderboards) {
    if (leaderboard->State != EEventLeaderboardState::Started || !leaderboard->Config) continue;
    const auto points = leaderboard->Config->RewardScoreMap.find(rewardId);
    if (points == leaderboard->Config->RewardScoreMap.end()) continue;
    found.push_back({ItemOf(*leaderboard, *_gameItemFacade), leaderboard->Config->ScoreIcon, points->second});
  }
  return found;
}

ItemFacts ItemFacts::OfLeaderboardPoint(const GIModel& item) {
  const auto& point = dynamic_cast<const GILeaderboardPoint&>(item);
  const auto leaderboards = The<EventLeaderboardFacade>();
  const std::string title = point.GetEventTitleLocalizationKey(*leaderboards);
  return {.Name = title.empty() ? "" : Localized(title),
          .Description = Localized(GILeaderboardPoint::DescriptionKey),
          .Count = std::to_string(std::max(0, point.GetCompetitorScore(*leaderboards)))};
}

}  // namespace Quib
