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

// The rewards for an achievement on one stage.
struct BattleAchievementStageRewards {
  std::string StageId;
  GIItemDropEntity::List ItemDrops;
};

// Makes a battle's achievements from the server's records.
struct BattleAchievementThriftParser {
  using Records = std::vector<Client::TBattleAchievement>;
  using RewardsMap =
      std::map<std::pair<std::string, std::string>, BattleAchievementStageRewards>;  // by achievement and stage

  static std::vector<std::shared_ptr<Battle::IBattleAchievement>> Parse(const Records& achievements);
  // `difficultyStages`: the records name difficulties, and this gives the stage of each.
  static RewardsMap ParseAchievementsRewardsMap(const Records& achievements,
                                                const Client::SortedMap<std::string, std::string>& difficultyStages);
};

}  // namespace Quib
