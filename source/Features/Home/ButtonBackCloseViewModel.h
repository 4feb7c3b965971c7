#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

class StoreLinkFacade;
class UiFlowFacade;

// The buttons above all main screens: home, with the number of what waits elsewhere, and back for whoever has been sent
// to a screen by another one.
class ButtonBackCloseViewModel : public InitializableViewModel {
 public:
  // In a state of the game with levels of its own the button may first lead up one of them. Its feature tells so, from
  // its own file:
  //   static const ButtonBackCloseViewModel::LevelAbove _map(GameState::AllianceWars, &IsBelowMap, &GoToMap);
  struct LevelAbove {
    LevelAbove(GameState state, bool (*isThere)(), void (*go)());
  };
  // Once, in place of going home from a screen of home's own.
  static inline Engine::Callback<void()> OnHomeButtonClickOverride;

  PropertyBinding<bool> IsHomeEnabled, ActivateLeftDefender, ActivateClose;
  PropertyBinding<std::vector<std::string>> Notification;  // one text, or none
  PropertyBinding<int32_t> HomeIconType;                   // 0 home, 1 the level above

  void Initialize() override;
  void OnShow() override;
  void HandleFrame() override;

  void BtnClose();
  void BtnBackDefender();

 private:
  void CheckNotifications();
  void UpdateButtons();
  bool HasWayHome() const;
  bool ComesFromMatch() const;  // he sets the defenders of the crate that he has won

  bool _showNotifications = false;
  std::vector<std::string> _screensWithoutHome;  // main screens that have no button home
  Engine::Ref<UiFlowFacade> _uiFacade;
  Engine::Ref<StoreLinkFacade> _storeLink;
  Engine::Ref<QuibStateManager> _stateManager;
  DESCRIBED(ButtonBackCloseViewModel)
};

}  // namespace Quib
