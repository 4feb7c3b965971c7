/*
 * Translates requests for a background into a RegionSelectedMessage, which
 * ZanrickBackgroundViewModel turns into a visible one. Nothing is kept here, and both event
 * variants mark themselves with the region id "event".
 */
#include "source/Features/Home/ZanrickBackgroundHelper.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/BgColorSet.h"
#include "source/Game/Screens/ScreenMessages.h"

namespace Quib {

using Morvent::MessageRouter;

void ZanrickBackgroundHelper::ChangeBackgroundColor(const std::string& topColor, const std::string& centerColor,
                                                    const std::string& bottomColor) {
  MessageRouter::RaiseMessage(RegionSelectedMessage{.RegionId = "event",
                                                    .TopEventBgColor = topColor,
                                                    .CenterEventBgColor = centerColor,
                                                    .BottomEventBgColor = bottomColor});
}
void ZanrickBackgroundHelper::ChangeBackgroundColor(const BgColorSet& colorSet) {
  // The message carries its own copy of the set, so the caller's may go away once this returns.
  MessageRouter::RaiseMessage(
      RegionSelectedMessage{.RegionId = "event", .BackgroundColorSet = std::make_shared<const BgColorSet>(colorSet)});
}
void ZanrickBackgroundHelper::SetDefaultBackground() {
  // The receiver tests this flag before the region id and the colours, which can stay unset.
  MessageRouter::RaiseMessage(RegionSelectedMessage{.EnableDefaultBackground = true});
}

}  // namespace Quib
