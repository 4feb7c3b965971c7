#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The settings of the game. With the context "accounts" the tab with the player's accounts is open first.
class GameSettingsViewModel : public ViewModel {
 public:
  static constexpr const char* CLIENT_VERSION_FORMAT = "{0}: {1} - {2}";

  PropertyBinding<std::string> PlayerIdBinding, ClientVersionBinding;
  PropertyBinding<bool> PlayerIdCopiedBinding;  // true for a moment after copying
  PropertyBinding<bool> GameSettingsTabActiveBinding, AccountTabActiveBinding;
  PropertyBinding<bool> IsExitButtonActiveBinding;  // stays false: a phone has its own way out

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override { OpenTab(); }
  void ActivateGameSettingsTab() { ShowTab(false); }
  void ActivateAccountTab() { ShowTab(true); }
  void OnCloseButtonPressed();
  void HandleCopyPlayerIdButtonPressed();
  void OnExitGameButtonPressed();
  void OnDeleteAccountButtonClick();

 private:
  void OpenTab();
  void ShowTab(bool isAccounts);

  bool _opensAccounts = false;
  DESCRIBED(GameSettingsViewModel)
};

}  // namespace Quib
