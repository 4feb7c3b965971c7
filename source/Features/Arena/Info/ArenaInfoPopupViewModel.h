#pragma once

#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Game/Screens/ReturnableTabControllerViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The popup that explains a tournament, with tabs. Each page gets the tournament.
class ArenaInfoPopupViewModel : public ReturnableTabControllerViewModel {
 public:
  PropertyBinding<bool> RulesTabActive, SpecialMechanicsTabActive, RewardsTabActive, RequirementsTabActive,
      MilestonesTabActive;
  PropertyBinding<bool> HasMilestones, ShowTimer;
  PropertyBinding<Engine::Color> BgColor, RibbonColor;  // invisible until the art is loaded
  PropertyBinding<std::string> TitleLocKey, Timer, TimerLabel;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void ActivateTabs(int32_t tabId) override;
  Engine::Any GetContext() override;  // includes the open tab, so that the player comes back to it
  Engine::Any GetContext(int32_t tabId) override;

  void OnRulesTabClicked();
  void OnSpecialMechanicsTabClicked();
  void OnRewardsTabClicked();
  void OnMilestonesTabClicked();
  void OnRequirementsTabClicked();
  void DismissPopup();

 protected:
  std::string _infoPopupUiState() const override;
  std::string _backtrackUiState() const override;

 private:
  void HandleStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                             const Engine::Any& context);

  ArenaInfoPopupContext _popupData;
  int32_t _previousActiveTabIds = 0;  // the open tab when another popup took over; 0: none did
  TournamentArt _art;
  ServerCountdown _clock{Timer, Engine::Bind<&ArenaInfoPopupViewModel::DismissPopup>(this)};
  DESCRIBED(ArenaInfoPopupViewModel)
};

}  // namespace Quib
