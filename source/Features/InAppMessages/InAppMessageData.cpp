/*
 * Copies the template properties of an in-app message into typed fields, once, at construction.
 * Each property is looked up by name through Find, and some texts accept an older name as well.
 * The icon's duration and the end date are converted to milliseconds, the unit of server time, so
 * that they can be compared with it.
 */
#include "source/Features/InAppMessages/InAppMessageData.h"

#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

// Returns the message's property with that name, or the one with the older name if there is none.
static Engine::Any Find(const Engine::ValueMap& properties, const char* name, const char* olderName = "") {
  auto found = properties.find(name);
  if (found == properties.end()) found = properties.find(olderName);
  return found == properties.end() ? Engine::Any() : found->second;
}

InAppMessageData::InAppMessageData(std::shared_ptr<Kestrix::Messaging::InAppMessage> message)
    : Message(std::move(message)) {
  const auto value = [&](const char* name) { return Find(Message->TemplateProperties, name); };
  // A property that isn't a string reads as empty text; the older name isn't tried then, since the
  // first one was found.
  const auto text = [&](const char* name, const char* olderName = "") {
    const Engine::Any found = Find(Message->TemplateProperties, name, olderName);
    return found.Is<std::string>() ? found.Get<std::string>() : "";
  };
  BackgroundImageUrl = text("background_image", "custom_background_url");
  IconImageUrl = text("icon_url");
  DeepLink = text("deep_link");
  DeepLinkAction = text("deep_link_action");
  IsFullscreen = value("fullscreen").ToBool();
  TitleLocKey = text("title_loc_key", "title_key");
  DescriptionLocKey = text("description_loc_key", "description_key");
  ButtonLocKey = text("button_loc_key");
  BackgroundColor1 = text("background_color_1");
  BackgroundColor2 = text("background_color_2");
  BackgroundColor3 = text("background_color_3");
  ProductId = text("product_id");
  BadgeDescriptionKey = text("badge_description_key");
  TimerWarningColor = text("timer_warning_color");
  TimerStandardColor = text("timer_standard_color");
  WarningColorTime = int32_t(value("warning_color_time").ToInt());
  UseCustomBackground = value("use_custom_background").ToBool();
  HasBadge = value("has_badge").ToBool();
  HasHomeIcon = value("has_home_icon").ToBool();
  HomeIconTitleKey = text("home_icon_title_key");
  HomeIconImageUrl = text("home_icon_image_url");
  // Given in seconds: 3600 becomes 3,600,000.
  HomeIconDuration = value("home_icon_duration").ToInt() * 1000;
  MaxPurchases = value("max_purchases").ToInt();
  // The cast drops fractions of a second and makes the product 64 bits wide, which the
  // milliseconds of a present date need. -1 stands for no end date.
  const int64_t end = Message->EndDate ? int64_t(Message->EndDate->UnixSeconds()) * 1000 : -1;
  EndDateTimestamp = end > 0 ? end : -1;
}

bool InAppMessageData::IsEndDateStillValid(const GlobalTimeFacade& time) const {
  // The date is tested first, so the -1 of a message without one is never taken for a time in the
  // past.
  return !Message->EndDate || time.GetDifferenceInSeconds(EndDateTimestamp) > 0;
}

}  // namespace Quib
