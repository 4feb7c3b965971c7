#include "source/Features/BattleModes/BattleAchievementsFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Features/BattleView/Feedback/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Facade = BattleAchievementsFacade;

static const InitializeInventoryFacade::Entry<Facade> _entry(45);

Facade::BattleAchievementsFacade() {
  Morvent::MessageRouter::AddListener<EndMatchMessage>(Engine::Bind(
      this, [this](const EndMatchMessage& message) { _lastBattleInstance = message.EndedBattleInstance; }));
}

std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> Facade::GetBattleAchievementsContexts(
    bool isVictory, float animationDeltaDelay, float initialDelay) const {
  std::vector<std::shared_ptr<BattleAchievementFeedbackContext>> contexts;
  if (!_lastBattleInstance) return contexts;
  const Battle::BattleAchievementModule& module = *_lastBattleInstance->VadovModel->BattleAchievementModule;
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
