#include "source/Features/Zaph/ResourceSearchZaphAchievements.h"

#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

ResourceSearchZaphAchievements::ResourceSearchZaphAchievements(ZaphEventFacade& facade) : _facade(facade) {
  const auto refresh = Engine::Bind(this, [this](const auto&) { OnReverseLookupRefresh.Raise(); });
  facade.OnZaphEventListUpdated.Add(refresh);
  facade.OnZaphEventStateUpdated.Add(refresh);
  facade.OnZaphStagesCacheUpdated.Add(refresh);
  facade.OnZaphBattleAchievementsStatusUpdated.Add(refresh);
  facade.OnAchievementClaimed.Add(refresh);
}

// Returns the rewards on the hardest stage; once they are claimed, those that can be claimed on an easier one. Null if
// there are none.
static const BattleAchievementStageRewards* FindNextRewards(const ZaphEventInfo& event, const std::string& achievement,
                                                            const ZaphEventFacade::Stages& stages) {
  const auto* statuses = event.GetCachedBattleAchievementStatusList(achievement);
  for (auto stage = stages.rbegin(); stage != stages.rend(); ++stage) {
    const std::string& stageId = (*stage)->StageId;
    const bool isDone = statuses && statuses->contains(stageId);
    const bool isClaimed = isDone && statuses->at(stageId);
    if (isClaimed || (stage != stages.rbegin() && !isDone)) continue;
    return &event.BattleAchievementsRewards.at({achievement, stageId});
  }
  return nullptr;
}

ResourceSearchZaphAchievements::Achievements ResourceSearchZaphAchievements::GetZaphAchievementsSources(
    const std::string& itemId) const {
  Achievements found;
  for (const auto& event : _facade.GetCachedEvents()) {
    if (event->State != ELiveOpsEventState::Started) continue;
    for (const auto& achievement : event->BattleAchievements) {
      const auto stages = _facade.GetSortedAchievementStagesRewardsForEvent(event, *achievement);
      const auto* rewards = FindNextRewards(*event, achievement->Id(), stages);
      if (!rewards || std::ranges::count(rewards->ItemDrops, itemId, &GIItemDropEntity::ItemId) == 0) continue;
      found.push_back(std::make_shared<ZaphAchievementCardContext>(achievement, event));
    }
  }
  return found;
}

}  // namespace Quib
