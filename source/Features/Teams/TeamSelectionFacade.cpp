#include "source/Features/Teams/TeamSelectionFacade.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<TeamSelectionFacade> _entry(33);

TeamSelectionFacade::TeamSelectionFacade() : _playerTeam(std::make_shared<Team>()) {}

void TeamSelectionFacade::OpenAttackScreen(std::shared_ptr<SetAttackerTeamSelectionContext> context) {
  SetupContext(context);
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::SET_ATTACKERS);
}
void TeamSelectionFacade::OpenDefenseScreen(std::shared_ptr<SetDefendersTeamSelectionContext> context) {
  SetupContext(context);
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::SET_DEFENDERS);
}

void TeamSelectionFacade::FinishSetAttackersSelection() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::LOADING_01, Engine::Any(true));
}

// The characters that the mode brings along stand in the first places.
void TeamSelectionFacade::SetupContext(std::shared_ptr<TeamSelectionContext> context) {
  _currentContext = std::move(context);
  _playerTeam->Clear();
  int32_t slot = 0;
  for (const auto& attacker : _currentContext->PredefinedAttackers) _playerTeam->PutCharacterInSlot(slot++, attacker);
  AnalyticsSelection = slot > 0 ? EAnalyticsSelection::Loaded : EAnalyticsSelection::New;
}

std::string TeamSelectionFacade::GetAnalyticsSelection() const {
  static constexpr std::array texts{"default_prior_selection", "amended_prior_selection", "loaded_saved_team",
                                    "customized_saved_team", "new_selection"};
  return texts.at(size_t(AnalyticsSelection));
}

Battle::EVadovGameMode TeamSelectionFacade::GameMode() const {
  const auto context = CurrentContext();
  return context ? context->GameMode() : Battle::EVadovGameMode::None;
}

}  // namespace Quib
