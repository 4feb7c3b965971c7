#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class PlayerNameConfig;

// The popup in which the player buys a new name. The number of changes in a period is limited.
class EditPlayerNameViewModel : public ViewModel {
 public:
  PropertyBinding<bool> Loading, ConfirmVisible, ConfirmEnabled, EditEnabled, IsFree, LimitExceeded, HasTimer;
  PropertyBinding<std::string> Name, TimeToReset;
  PropertyBinding<int32_t> CostAmount;

  void OnShow() override;
  void OnHide() override;
  void PlayerNameChanged(const std::string& text);
  void OnConfirmButtonPressed();
  void ClosePopup() { ReturnToCard(false); }

 private:
  void Refresh();
  void UpdatePopupInfo(const PlayerNameConfig& config);
  void OnGetConfigError();
  void UpdateConfirmButton();
  void ReturnToCard(bool isChanged);

  bool _isInitialized = false;  // from then on Name holds what the player has typed
  ServerCountdown _reset{TimeToReset, Engine::Bind<&EditPlayerNameViewModel::Refresh>(this)};
  DESCRIBED(EditPlayerNameViewModel)
};

}  // namespace Quib
