#include "source/Game/Queue/ExecutionConstraints.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

bool AtGameStateConstraint::Check() const {
  return Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>()->AreScenesLoadedForGameState(_state);
}
bool AtHomeScreenStateConstraint::Check() const { return UIManagerUtils::IsAtHomeScreenUIStateOnly(); }

bool AtOneOfTheseUiStatesConstraint::Check() const { return UIManagerUtils::IsAtOneOfTheseStatesOnly(_states); }
bool NotAtOneOfTheseUiStatesConstraint::Check() const { return !UIManagerUtils::IsAtOneOfTheseStates(_states); }
bool NotInUIStatesConstraint::Check() const {
  return std::ranges::any_of(Morvent::UIManager::Instance().CurrentStates(),
                             [](const std::string& state) { return UIManagerUtils::IsAtStateOnly(state); }) &&
         !UIManagerUtils::IsAtOneOfTheseStates(_states);
}

const std::shared_ptr<const NotInUIStatesConstraint>& NotInUIStatesConstraint::ForInterstitials() {
  static constexpr const auto& states = UIStateConstants::INTERSTITIAL_PROHIBITED_STATES;
  static const auto constraint =
      std::make_shared<const NotInUIStatesConstraint>(std::vector<std::string>(states.begin(), states.end()));
  return constraint;
}

bool NotAtVadovGameState::Check() const {
  return !Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()->IsInVadovState();
}

// The first tutorial isn't a contextual one.
bool NotInContextualTutorialConstraint::Check() const {
  return !TutorialStatus::IsOnRailsCompleted() || (TutorialStatus::IsCompleted() && !TutorialStatus::IsStepActive());
}
bool TutorialFinishedConstraint::Check() const {
  return TutorialStatus::IsCompleted() && !TutorialStatus::IsStepActive();
}

}  // namespace Quib
