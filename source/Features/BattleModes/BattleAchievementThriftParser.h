#pragma once

#include <map>

#include "client/SortedMap.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

namespace Battle {
struct IBattleAchievement;
}
namespace Client {
struct TBattleAchievement;
}

// What an achievement brings on one stage.
struct BattleAchievementStageRewards {
  std::string StageId;
  GIItemDropEntity::List ItemDrops;
};

// The goals of a battle out of the server's records.
struct BattleAchievementThriftParser {
  using Records = std::vector<Client::TBattleAchievement>;
  using RewardsMap =
      std::map<std::pair<std::string, std::string>, BattleAchievementStageRewards>;  // by achievement and stage

  static std::vector<std::shared_ptr<Battle::IBattleAchievement>> Parse(const Records& achievements);
  // The records name difficulties in place of stages.
  static RewardsMap ParseAchievementsRewardsMap(const Records& achievements,
                                                const Client::SortedMap<std::string, std::string>& difficultyStages);
};

}  // namespace Quib
