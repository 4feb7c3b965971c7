#include "source/Features/AllianceWars/Enlistment/AllianceWarsGenericPopupViewModel.h"

#include "source/Features/AllianceWars/Enlistment/AllianceWarsGenericPopupData.h"

namespace Quib {

DESCRIBE(AllianceWarsGenericPopupViewModel, GenericMessagePopupViewModel, ShowTopMessage, ShowPlayerInfo, TopMessage,
         PlayerName, ConfirmationButtonText, PlayerLevel);

void AllianceWarsGenericPopupViewModel::SetData(const Engine::Any& data) {
  const auto* popup = data.As<AllianceWarsGenericPopupData>();
  const AllianceWarsGenericPopupData shown = popup ? *popup : AllianceWarsGenericPopupData();
  GenericMessagePopupViewModel::SetData(GenericMessagePopupData(shown));
  ShowTopMessage = !shown.TopMessage.empty();
  TopMessage = shown.TopMessage;
  ShowPlayerInfo = !shown.PlayerName.empty();
  PlayerName = shown.PlayerName;
  PlayerLevel = shown.PlayerLevel;
  ConfirmationButtonText = shown.ConfirmationButtonText.empty() ? OkButtonText : shown.ConfirmationButtonText;
}

}  // namespace Quib
