#include "sdk/helpshiftx/HelpshiftService.h"

#include <limits>

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "sdk/analytics/AnalyticsPackage.h"

namespace Kestrix::HelpshiftX {

using Engine::Bridge;

DESCRIBE(HelpshiftService, Engine::Object, GetLocalApiConfig, HandleHelpshiftEvent);

// ---- The vendor's library

// Adds the icon or the sound of notifications.
static void AddResource(Engine::ValueMap& config, const std::string& name, const std::string& operation) {
  auto service = Engine::JavaObject::Class("com.kestrix.helpshift.push.HelpshiftFirebaseMessagingService");
  try {
    if (auto id = service.Call<std::optional<int32_t>>(operation)) config[name] = *id;
  } catch (const Engine::Error&) {}  // a build without push notifications doesn't have this class
}

HelpshiftService::HelpshiftService() {
  _auth.DedicatedLoginAction = Engine::Bind<&HelpshiftService::HandleLogin>(this);
  _auth.DedicatedLogoutAction = Engine::Bind<&HelpshiftService::HandleLogout>(this);

  Engine::ValueMap config{{"enableInAppNotification", _config.EnableInAppNotification()},
                          {"enableLogging", _config.EnableLogging()},
                          {"screenOrientation", int32_t(_config.AndroidScreenOrientation())}};
  AddResource(config, "notificationIcon", "getNotificationsIconResourceIdentifier");
  AddResource(config, "notificationSoundId", "getNotificationsSoundResourceIdentifier");
  Bridge::Listen("Helpshift", this);
  Bridge::Call("Helpshift.Install", {_config.HelpshiftAndroidAppId(), _config.HelpshiftDomain(), config});
}

void Track(const std::string& what, const Engine::Any& value) {
  auto events = Analytics::AnalyticsPackage::AnalyticsEventApi;
  if (events) events->TrackCustomEvent("helpshift", {{what, value}}, Analytics::EventPriority::High);
}

void HelpshiftService::HandleHelpshiftEvent(const std::string& eventName, const Engine::ValueMap& eventData) {
  Engine::RunOnMainThread(Engine::Bind(this, [this, eventName, eventData] { HandleEvent(eventName, eventData); }));
}

static std::optional<int32_t> CountIn(const Engine::Any& value) {
  int64_t count = value.ToInt(-1);
  if (count < 0 || count > std::numeric_limits<int32_t>::max()) return {};
  return int32_t(count);
}

void HelpshiftService::HandleEvent(const std::string& name, const Engine::Any& data) {
  if (name == "receivedUnreadMessageCount") {
    auto count = CountIn(data["count"]);
    if (!count) return;
    _unreadMessageCount = *count;
    _onMessageCountChange(*count);
  } else if (name == "helpshiftSessionStarted") {
    Track("faq_opened");
    OnSessionStarted.Raise();
  } else if (name == "helpshiftSessionEnded") {
    Track("faq_closed");
    OnSessionEnded.Raise();
  } else if (name == "conversationStart") {
    Track("unique_conversation_started");
  } else if (name == "messageAdd") {
    Track("user_responded");
  } else if (name == "csatSubmit") {
    Track("accepted_resolution");
    if (auto rating = CountIn(data["rating"])) Track("survey_score", *rating);
  }
}

// ---- The player

void HelpshiftService::AddUserInfo(const std::string& userName, const std::string& userEmail) {
  _auth.AddUserInfo(userName, userEmail);
}
void HelpshiftService::HandleLogin(const HelpshiftAuthHandler::UserAuthData& user) {
  Engine::ValueMap login;
  auto add = [&](const char* key, const std::string& value) {
    if (!value.empty()) login[key] = value;
  };
  add("userId", user.UserId);
  add("userEmail", user.UserEmail);
  add("userName", user.UserName);
  add("userAuthToken", user.UserAuthToken);
  Bridge::Call("Helpshift.Login", {login});
}
void HelpshiftService::HandleLogout() { Bridge::Call("Helpshift.Logout"); }

void HelpshiftService::RegisterPushToken(const std::string& token) {
  Bridge::Call("Helpshift.RegisterPushToken", {token});
}
int32_t HelpshiftService::GetPendingNotificationsCount(Engine::Callback<void(int32_t)> callback) {
  _onMessageCountChange = std::move(callback);
  Bridge::Call("Helpshift.RequestUnreadMessageCount", {true});  // from the server; raises an event
  return _unreadMessageCount;
}

// ---- Help pages

void HelpshiftService::ShowHelp() { Bridge::Call("Helpshift.ShowFAQs", {GetLocalApiConfig()}); }
void HelpshiftService::ShowFAQ(const std::string& faqId) {
  Bridge::Call("Helpshift.ShowSingleFAQ", {faqId, GetLocalApiConfig()});
}
void HelpshiftService::ShowFAQSection(const std::string& sectionId) {
  Bridge::Call("Helpshift.ShowFAQSection", {sectionId, GetLocalApiConfig()});
}
void HelpshiftService::StartSupportConversation(const std::string& initialMessage) {
  Engine::ValueMap config = GetLocalApiConfig();
  if (!initialMessage.empty()) config["initialUserMessage"] = initialMessage;
  Bridge::Call("Helpshift.ShowConversation", {config});
}
void HelpshiftService::StartProactiveSupport(const std::string& supportLink) {
  Bridge::Call("Helpshift.HandleProactiveLink", {supportLink});
}
void HelpshiftService::SetLanguage(const std::string& languageCode) {
  Bridge::Call("Helpshift.SetSDKLanguage", {languageCode});
}
void HelpshiftService::LeaveBreadcrumb(const std::string& breadcrumb) {
  Bridge::Call("Helpshift.LeaveBreadcrumb", {breadcrumb});
}
void HelpshiftService::ClearBreadcrumbs() { Bridge::Call("Helpshift.ClearBreadcrumbs"); }

// ---- Ticket data

void HelpshiftService::AddCustomMetadata(const std::string& key, const std::string& value) {
  std::lock_guard lock(_lock);
  _tickets.CustomMetadata[key] = value;
}
void HelpshiftService::RemoveCustomMetadata(const std::string& key) {
  std::lock_guard lock(_lock);
  _tickets.CustomMetadata.erase(key);
}
void HelpshiftService::AddTag(const std::string& tag) {
  std::lock_guard lock(_lock);
  _tickets.Tags.insert(tag);
}
void HelpshiftService::RemoveTag(const std::string& tag) {
  std::lock_guard lock(_lock);
  _tickets.Tags.erase(tag);
}
void HelpshiftService::AddCustomField(const std::string& fieldName, const std::string& fieldType,
                                      const std::string& fieldValue) {
  std::lock_guard lock(_lock);
  _tickets.CustomFields[fieldName] = Engine::ValueMap{{"type", fieldType}, {"value", fieldValue}};
}
void HelpshiftService::RemoveCustomField(const std::string& fieldName) {
  std::lock_guard lock(_lock);
  _tickets.CustomFields.erase(fieldName);
}

void HelpshiftService::SetContactUsVisibility(std::optional<bool> isVisible) {
  SetEnableContactUs(ContactUsOf(isVisible));
}
void HelpshiftService::SetEnableContactUs(std::optional<EnableContactUs> enableContactUs) {
  std::lock_guard lock(_lock);
  _tickets.EnableContactUs = enableContactUs;
}

const char* ToConfigString(EnableContactUs value) {
  static constexpr const char* texts[] = {"ALWAYS", "AFTER_VIEWING_FAQS", "AFTER_MARKING_ANSWER_UNHELPFUL", "NEVER"};
  if (size_t(value) >= std::size(texts)) throw Engine::ArgumentError("Unknown option.", "value");
  return texts[size_t(value)];
}
std::optional<EnableContactUs> ContactUsOf(std::optional<bool> isVisible) {
  if (!isVisible) return {};
  return *isVisible ? EnableContactUs::Always : EnableContactUs::Never;
}

Engine::ValueMap HelpshiftService::GetLocalApiConfig() const {
  std::lock_guard lock(_lock);
  Engine::ValueMap config;
  if (!_tickets.CustomMetadata.empty()) config["customMetadata"] = _tickets.CustomMetadata;
  if (!_tickets.CustomFields.empty()) config["cifs"] = _tickets.CustomFields;
  if (!_tickets.Tags.empty()) config["tags"] = std::vector<std::string>(_tickets.Tags.begin(), _tickets.Tags.end());
  if (_config.EnableFullPrivacy()) config["fullPrivacy"] = "true";
  if (_tickets.EnableContactUs) config["enableContactUs"] = ToConfigString(*_tickets.EnableContactUs);
  return config;
}

}  // namespace Kestrix::HelpshiftX
