#include "sdk/notification/NotificationAnalytics.h"

#include "engine/core/Json.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/Providers.h"
#include "sdk/notification/PushProviders.h"

namespace Kestrix::Notification {

using Analytics::AnalyticsPackage;

static void Track(const std::string& event, const Analytics::Parameters& parameters) {
  if (auto events = AnalyticsPackage::AnalyticsEventApi) events->TrackCustomEvent(event, parameters);
}

static void TrackPushToken() {
  auto& token = KestrixServiceFactory::GetService<PushTokenProvider>().PushToken;
  Track("sys.push_token_received", {{"push_token", token.Get()}});
  if (auto analytics = AnalyticsPackage::AnalyticsApi) analytics->Flush();
}

static void TrackPushStatus(PushNotificationStatus status) {
  auto events = AnalyticsPackage::AnalyticsEventApi;
  if (events) events->TrackDeviceProperty("sys.push_enabled", status == PushNotificationStatus::Approved);
}

NotificationAnalytics::NotificationAnalytics() {
  auto& token = KestrixServiceFactory::GetService<PushTokenProvider>();
  token.PushToken.Changed().Add(Engine::Bind<&NotificationAnalytics::HandlePushToken>(this));
  token.OnPushTokenError.Add(
      [](const std::string& error) { Track("sys.push_token_error", {{"push_token_error", error}}); });
  KestrixServiceFactory::GetService<PushNotificationStatusProvider>().Status.Changed().Add(&TrackPushStatus);
  KestrixServiceFactory::GetService<UserIdProvider>().UserId.Changed().Add(
      Engine::Bind<&NotificationAnalytics::HandleUserId>(this));
}

void NotificationAnalytics::HandlePushToken(const std::string&) {
  _isPushTokenSet = true;
  if (_isUserIdSet) TrackPushToken();
}
void NotificationAnalytics::HandleUserId(const std::string& userId) {
  if (userId.empty()) return;
  _isUserIdSet = true;
  if (!_isPushTokenSet || userId == _userId) return;
  _userId = userId;
  TrackPushToken();
}

void NotificationAnalytics::TrackPushMessage(const Engine::ValueMap& payload, bool isClicked) const {
  if (!payload.contains("message_id")) return;
  Analytics::Parameters parameters;
  for (const char* name : {"message_id", "campaign_id", "execution_id", "subcampaign_id"}) {
    if (payload.contains(name)) parameters[name] = payload.at(name).ToText();
  }
  if (payload.contains("metadata")) parameters["metadata"] = Engine::Json::Write(payload.at("metadata"));
  Track(isClicked ? "sys.push_message_clicked" : "sys.push_message_received", parameters);
}

}  // namespace Kestrix::Notification
