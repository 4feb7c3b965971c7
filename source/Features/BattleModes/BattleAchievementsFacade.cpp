#include "source/Features/BattleModes/BattleAchievementsFacade.h"

#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<BattleAchievementsFacade> _entry(45);

std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> BattleAchievementsFacade::GetBattleAchievementsContexts(
    bool isVictory, float animationDeltaDelay, float initialDelay) const {
  std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> contexts;
  const auto& battle = _endMatchSystem->LastBattle;
  if (!battle) return contexts;
  const Battle::BattleAchievementModule& module = *battle->VadovModel->BattleAchievementModule;
  float delay = initialDelay;
  for (const std::string& id : module.CompletedAchievementsList) {
    const auto found = module.BattleAchievementsCompletedMap.find(id);
    if (found == module.BattleAchievementsCompletedMap.end()) continue;
    const Battle::BattleAchievementOutcome& outcome = *found->second;
    delay += animationDeltaDelay;
    contexts.push_back(std::make_shared<BattleAchievementFeedbackContext>(
        outcome.TitleKey, outcome.RibbonImage, outcome.RibbonColor, outcome.RelatedToons, isVictory, delay));
  }
  return contexts;
}

}  // namespace Quib
