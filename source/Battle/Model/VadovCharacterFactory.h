#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/BattleInstanceData.h"

namespace Quib::Battle {

class BattleArena;
class VadovCharacter;

// One place of a team.
struct VadovCharacterCtorData {
  EVadovTeam Team = EVadovTeam::Undefined;
  std::string CharacterId, CharacterName, RegionId;
  int32_t Level = 0, Quality = 0, Evolution = 0, PromotionLevel = 0, LostHp = 0, Power = 0;
  bool IsAlive = true;
  std::vector<std::string> InjectedSkills;
  StatBoosts BoostsMap, TotalGadgetBoostsMap;
};

// Creates the fighters in the battle's arena. Their stats, tags and skills come from the character's data and progress.
struct VadovCharacterFactory {
  static VadovCharacter& CreateCharacter(const VadovCharacterCtorData& ctorData, const IVadovDataProvider& dataProvider,
                                         EVadovGameMode gameMode, BattleArena& arena);
  static void InjectScoringRulesSkills(const std::vector<VadovCharacter*>& characters,
                                       const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
                                       const IVadovDataProvider& dataProvider, BattleArena& arena);
  static void InjectBattleAchievementSkills(VadovCharacter& character,
                                            const std::vector<std::shared_ptr<IBattleAchievement>>& battleAchievements,
                                            const IVadovDataProvider& dataProvider, BattleArena& arena);
};

}  // namespace Quib::Battle
