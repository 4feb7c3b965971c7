#include "source/Battle/Model/VadovCharacterFactory.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

BattleGadget::BattleGadget(std::string rarityId, std::string setId, int32_t level, EStatBoostType primaryStatType,
                           const std::map<int32_t, int32_t>& tGadgetStatBoosts) {
  Engine::NotBuilt("BattleGadget::BattleGadget");
}
BattleGadgetSetBonus::BattleGadgetSetBonus(std::string setId, int32_t quantity,
                                           std::vector<std::string> activatedInjectableSkills,
                                           const std::map<int32_t, int32_t>& tActivatedSetStatBoosts) {
  Engine::NotBuilt("BattleGadgetSetBonus::BattleGadgetSetBonus");
}
std::unique_ptr<VadovCharacter> VadovCharacterFactory::CreateCharacter(const VadovCharacterCtorData& ctorData,
                                                                       const IVadovDataProvider& dataProvider,
                                                                       EVadovGameMode gameMode) {
  Engine::NotBuilt("VadovCharacterFactory::CreateCharacter");
}
void VadovCharacterFactory::InjectScoringRulesSkills(const std::vector<std::unique_ptr<VadovCharacter>>& characters,
                                                     const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
                                                     const IVadovDataProvider& dataProvider) {
  Engine::NotBuilt("VadovCharacterFactory::InjectScoringRulesSkills");
}
void VadovCharacterFactory::InjectBattleAchievementSkills(
    VadovCharacter& character, const std::vector<std::shared_ptr<IBattleAchievement>>& battleAchievements,
    const IVadovDataProvider& dataProvider) {
  Engine::NotBuilt("VadovCharacterFactory::InjectBattleAchievementSkills");
}

}  // namespace Quib::Battle
