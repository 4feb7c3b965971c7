#pragma once

#include <memory>
#include <string>

#include "sdk/messaging/InAppMessage.h"

namespace Quib {

class GlobalTimeFacade;

struct InAppMessageAction {  // where the player saw a message, and which button was pressed
  std::string ScreenId, ScreenName, ButtonId, ButtonName, ButtonCategory;
};

// A message from the publisher, as the game shows it. Texts that it doesn't have are empty.
struct InAppMessageData {
  std::shared_ptr<Kestrix::Messaging::InAppMessage> Message;
  std::string BackgroundImageUrl, IconImageUrl, DeepLink, DeepLinkAction;
  bool IsFullscreen = false;
  std::string TitleLocKey, DescriptionLocKey, ButtonLocKey;
  std::string BackgroundColor1, BackgroundColor2, BackgroundColor3;
  std::string ProductId;  // the product that the message sells
  std::string BadgeDescriptionKey, TimerWarningColor, TimerStandardColor;
  int32_t WarningColorTime = 0;
  bool UseCustomBackground = false, HasBadge = false;
  std::string Placement;  // the moment for which the message was chosen
  InAppMessageAction Action;
  int64_t EndDateTimestamp = -1;  // Unix milliseconds; -1: it has no end
  bool HasHomeIcon = false;
  std::string HomeIconTitleKey, HomeIconImageUrl;
  int64_t HomeIconDuration = 0;  // milliseconds
  int64_t MaxPurchases = 0;

  explicit InAppMessageData(std::shared_ptr<Kestrix::Messaging::InAppMessage> message);
  bool IsContextualOffer() const { return !ProductId.empty(); }
  bool IsEndDateStillValid(const GlobalTimeFacade& time) const;
};

}  // namespace Quib
