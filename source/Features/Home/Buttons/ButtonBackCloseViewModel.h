#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

class StoreLinkFacade;
class UiFlowFacade;

// The buttons above all main screens: home, with the number of notifications on other screens, and back, for a player
// whom another screen has sent here.
class ButtonBackCloseViewModel : public InitializableViewModel {
 public:
  // In a game state with screens on several levels the home button may first lead one level up. The state's feature
  // registers this in its own file:
  //   static const ButtonBackCloseViewModel::LevelAbove _map(GameState::AllianceWars, &IsBelowMap, &GoToMap);
  struct LevelAbove {
    LevelAbove(GameState state, bool (*isThere)(), void (*go)());
  };
  // Replaces going home, when the button is tapped on a screen of the home state. Used only once.
  static inline Engine::Callback<void()> OnHomeButtonClickOverride;

  PropertyBinding<bool> IsHomeEnabled, ActivateLeftDefender, ActivateClose;
  PropertyBinding<std::vector<std::string>> Notification;  // one text, or an empty list
  PropertyBinding<int32_t> HomeIconType;                   // 0: home, 1: the level above

  void Initialize() override;
  void OnShow() override;
  void HandleFrame() override;

  void BtnClose();
  void BtnBackDefender();

 private:
  void CheckNotifications();
  void UpdateButtons();
  bool CanGoHome() const;
  bool ComesFromMatch() const;  // the player chooses defenders for a crate won in a battle

  bool _showNotifications = false;
  std::vector<std::string> _screensWithoutHome;  // main screens without a home button
  Engine::Ref<UiFlowFacade> _uiFacade;
  Engine::Ref<StoreLinkFacade> _storeLink;
  Engine::Ref<QuibStateManager> _stateManager;
  DESCRIBED(ButtonBackCloseViewModel)
};

}  // namespace Quib
