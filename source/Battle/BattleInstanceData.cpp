#include "source/Battle/BattleInstanceData.h"

#include <utility>

namespace Quib::Battle {

std::string BattleInput::ToString() const {
  return "{CharacterId = " + CharacterId + ", SkillId = " + SkillId + ", Team = " + Engine::EnumName(Team) + "}";
}

BattleInstanceData::BattleInstanceData(BattleTeam leftTeam, BattleTeam rightTeam, int32_t seed,
                                       std::vector<std::string> attackerInjectedSkills,
                                       std::vector<std::string> defenderInjectedSkills, std::string regionId,
                                       std::shared_ptr<IVadovDataProvider> dataProvider,
                                       std::vector<std::shared_ptr<IScoringRule>> scoringRules, EVadovGameMode gameMode,
                                       std::vector<std::shared_ptr<IBattleAchievement>> achievements)
    : LeftTeam(std::move(leftTeam)),
      RightTeam(std::move(rightTeam)),
      ScoringRules(std::move(scoringRules)),
      Achievements(std::move(achievements)),
      Seed(seed),
      AttackerInjectedSkills(std::move(attackerInjectedSkills)),
      DefenderInjectedSkills(std::move(defenderInjectedSkills)),
      RegionId(std::move(regionId)),
      DataProvider(std::move(dataProvider)),
      GameMode(gameMode) {}

}  // namespace Quib::Battle
