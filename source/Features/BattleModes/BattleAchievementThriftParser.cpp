#include "source/Features/BattleModes/BattleAchievementThriftParser.h"

#include "protocol/battle_achievements.h"

namespace Quib {

std::vector<std::shared_ptr<Battle::IBattleAchievement>> BattleAchievementThriftParser::Parse(
    const std::vector<Client::TBattleAchievement>& achievements) {
  if (achievements.empty()) return {};
  Engine::NotBuilt("BattleAchievementThriftParser::Parse");
}

}  // namespace Quib
