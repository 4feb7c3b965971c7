#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/JoinOffer.h"

namespace Quib {

// The popup in which the player asks to join an alliance. It closes before its callbacks are called.
class AllianceRequestToJoinViewModel : public ViewModelOf<AllianceRequestToJoinContext> {
 public:
  PropertyBinding<std::string> AllianceName, RequestMessage;
  PropertyBinding<bool> SendRequestButtonActive;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceIcon;

  void OnShow() override;
  void SendRequestClicked();
  void ClosePopupClicked() { End(&AllianceRequestToJoinContext::CancelSendRequest); }

 private:
  void ShowSuccess();
  void End(Engine::Callback<void()> AllianceRequestToJoinContext::* choice);
  DESCRIBED(AllianceRequestToJoinViewModel)
};

}  // namespace Quib
