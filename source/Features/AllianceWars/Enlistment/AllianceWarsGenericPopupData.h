#pragma once

#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// The context of ALLIANCE_WARS_GENERIC_POPUP. ConfirmationButtonText is the label of the button that calls
// OnOkButtonClick.
struct AllianceWarsGenericPopupData : GenericMessagePopupData {
  std::string TopMessage, ConfirmationButtonText;
  std::string PlayerName;  // "": the message is about no member
  int32_t PlayerLevel = 0;
};

}  // namespace Quib
