#include "source/Game/Inventory/LevelUpRequestQueueCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

struct LevelUpEnabledConstraint : SharedConstraint<LevelUpEnabledConstraint> {
  bool Check() const override { return TutorialStatus::AllowsLevelUp(); }
};

static Engine::Ref<InventoryFacade> Inventory() {
  return Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>(true);
}

LevelUpRequestQueueCommand::LevelUpRequestQueueCommand(std::shared_ptr<GIRecipeUpgradePlayerLevel> recipe)
    : BaseQueueCommand(EQueuePriority::UIState_LevelUpRequest, false, true), _recipe(std::move(recipe)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
  AddConstraint(LevelUpEnabledConstraint::Instance());
}

bool LevelUpRequestQueueCommand::IsValid() {
  const auto& experience = Inventory()->PlayerExperience;
  return experience.CurrentLevelXp >= experience.TargetLevelXp && BaseQueueCommand::IsValid();
}

void LevelUpRequestQueueCommand::Execute() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::LEVEL_UP_POPUP,
                                             LevelUpData{Inventory()->PlayerExperience.Level + 1});
  Inventory()->ExecuteLevelUp(*_recipe);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
