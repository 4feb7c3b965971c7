#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The settings: those of the game, and with the context "accounts" first the player's accounts elsewhere.
class GameSettingsViewModel : public ViewModel {
 public:
  static constexpr const char* CLIENT_VERSION_FORMAT = "{0}: {1} - {2}";

  PropertyBinding<std::string> PlayerIdBinding, ClientVersionBinding;
  PropertyBinding<bool> PlayerIdCopiedBinding;  // for a moment
  PropertyBinding<bool> GameSettingsTabActiveBinding, AccountTabActiveBinding;
  PropertyBinding<bool> IsExitButtonActiveBinding;  // never on a phone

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
