#pragma once

#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// What the war's own message tells: the context of ALLIANCE_WARS_GENERIC_POPUP. Its ConfirmationButtonText stands on the
// button that calls OnOkButtonClick.
struct AllianceWarsGenericPopupData : GenericMessagePopupData {
  std::string TopMessage, ConfirmationButtonText;
  std::string PlayerName;  // "": it is about nobody
  int32_t PlayerLevel = 0;
};

}  // namespace Quib
