/*
 * Plays the device's part for the notification API and checks what reaches the game and the
 * analytics. CallFromDevice delivers a native message to the bridge object; listeners write what
 * they get into Received, while tracked events and device properties gather in Events. Calls in
 * the other direction are read back from the engine's Bridge. The order of calls matters in many
 * tests, because notifications are held until SetReadyForNotificationCallbacks and tokens until a
 * player signs in.
 */
#include "engine/assets/Scenes.h"
#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/notification/NotificationPackage.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Notification {
namespace {

using Engine::Any;
using Engine::Bridge;

// Writes device properties into the same text as the events, so one comparison covers both and
// their order.
struct EventApi : Analytics::RecordingEventApi {
  void TrackDeviceProperty(const std::string& name, const Any& value) override {
    Tracked += name + "=" + value.ToText() + ";";
  }
};

struct NotificationTest : StartedSdk {
  // The recorder is installed after Start, so whatever the start itself tracks does not appear in
  // the results.
  void SetUp() override {
    Start();
    Analytics::AnalyticsPackage::AnalyticsEventApi = Events;
  }
  static INotificationApi& Api() { return *NotificationPackage::NotificationApi; }
  static void CallFromDevice(const std::string& operation, const std::string& text) {
    EXPECT_TRUE(Engine::Scenes::Deliver("NotificationNativeBridge", "HandleNative" + operation, text));
  }
  void Listen() {
    // Builds entries such as "received R2;": the kind, R for remote or L for local, and the id,
    // which each delivered payload therefore needs.
    auto makeListener = [this](const char* kind) {
      return [this, kind](bool isRemote, const INotificationApi::Payload& payload) {
        Received += kind + std::string(isRemote ? "R" : "L") + payload.at("id").ToText() + ";";
      };
    };
    Api().OnNotificationReceived().Add(makeListener("received "));
    Api().OnNotificationOpen().Add(makeListener("opened "));
  }
  // Returns only what was tracked since the previous call, which lets a test expect the same
  // report twice in a row.
  std::string Tracked() { return Events.TakeTracked(); }
  EventApi Events;
  std::string Received;
};

TEST_F(NotificationTest, ThePushTokenIsReportedOncePerPlayer) {
  Api().OnPushTokenReceived().Add([this](const std::string& token) { Received += token + ";"; });
  auto signIn = [](const std::string& user) { CorePackage::CoreApi->SetProfileUserId(user); };
  const std::string report = R"(sys.push_token_received{"push_token":"secret-1"};)";
  // The empty token is ignored and the repeated one raises no second event. Nothing is tracked
  // yet, because a report needs a signed-in player; signing in with an empty id does not count as
  // one.
  for (const char* token : {"", "secret-1", "secret-1"}) CallFromDevice("PushToken", token);
  EXPECT_EQ(Tracked(), "");
  signIn("");
  signIn("Ann");
  signIn("Ann");
  EXPECT_EQ(Tracked(), report);
  // A new player gets a report of the token already known, whereas Ann's second sign-in gave none.
  signIn("Bob");
  EXPECT_EQ(Tracked(), report);
  CallFromDevice("PushToken", "secret-2");
  EXPECT_EQ(Tracked(), R"(sys.push_token_received{"push_token":"secret-2"};)");
  CallFromDevice("PushTokenError", "no service");
  EXPECT_EQ(Tracked(), R"(sys.push_token_error{"push_token_error":"no service"};)");
  EXPECT_EQ(Received, "secret-1;secret-2;");

  // A restart keeps the token, though not under this key of the plain preferences. The new
  // listener is told even about an unchanged token, and both tokens contain "secret", so one
  // search of the log covers them.
  Start();
  EXPECT_EQ(Api().GetPushToken(), "secret-2");
  EXPECT_FALSE(Engine::Preferences::Plain().Has("Kestrix.Analytics.PushToken"));
  Api().OnPushTokenReceived().Add([this](const std::string& token) { Received += "again " + token + ";"; });
  CallFromDevice("PushToken", "secret-2");
  EXPECT_TRUE(Received.ends_with("again secret-2;"));
  EXPECT_EQ(LogText().find("secret"), std::string::npos);
}

TEST_F(NotificationTest, EarlyNotificationsWaitForTheGame) {
  CallFromDevice("LocalNotificationReceived", R"({"id": 1})");
  CallFromDevice("RemoteNotificationReceived", R"({"id": 2})");
  CallFromDevice("LocalNotificationReceived", R"([{"id": 0}])");
  CallFromDevice("LocalNotificationReceived", R"({"id": )");
  // Of the waiting opened notifications only the latest is kept, so 4 replaces 3, and it is
  // delivered first. Received ones follow in order of arrival, without the array and the broken
  // JSON above.
  CallFromDevice("LocalNotificationOpen", R"({"id": 3})");
  CallFromDevice("RemoteNotificationOpen", R"({"id": 4})");
  Listen();
  EXPECT_EQ(Received, "");
  Api().SetReadyForNotificationCallbacks();
  EXPECT_EQ(std::exchange(Received, ""), "opened R4;received L1;received R2;");
  CallFromDevice("LocalNotificationReceived", R"({"id": 5})");
  Api().SetReadyForNotificationCallbacks();
  EXPECT_EQ(Received, "received L5;");
}

TEST_F(NotificationTest, NotificationsWithoutAListenerAreDropped) {
  CallFromDevice("LocalNotificationReceived", R"({"id": 1})");
  // Being ready without a listener uses the waiting notifications up; a second call does not bring
  // them back.
  Api().SetReadyForNotificationCallbacks();
  Listen();
  Api().SetReadyForNotificationCallbacks();
  EXPECT_EQ(Received, "");
}

TEST_F(NotificationTest, NotificationsOfThePublisherAreTracked) {
  // A listener that throws must not keep the notification from being tracked.
  Api().OnNotificationReceived().Add([](bool, const auto&) { throw Engine::Error("breaks"); });
  Api().SetReadyForNotificationCallbacks();
  // In the tracked parameters the number 7 becomes the text "7" and the metadata object becomes
  // JSON text, with its quotes escaped.
  const std::string message =
      R"({"notification_type": "remote", "metadata": {"a": [1]}, "campaign_id": "c", "message_id": 7})";
  const std::string parameters = R"({"message_id":"7","campaign_id":"c","metadata":"{\"a\":[1]}"};)";
  CallFromDevice("RemoteNotificationReceived", message);
  EXPECT_EQ(Tracked(), "sys.push_message_received" + parameters);
  CallFromDevice("RemoteNotificationOpen", message);
  EXPECT_EQ(Tracked(), "sys.push_message_clicked" + parameters);
  // None of these is tracked: the first arrives as local although its type says remote, the second
  // has only a type, and the third arrives as remote with the type local.
  CallFromDevice("LocalNotificationOpen", message);
  CallFromDevice("RemoteNotificationReceived", R"({"notification_type": "remote"})");
  CallFromDevice("RemoteNotificationReceived", R"({"notification_type": "local", "message_id": 7})");
  EXPECT_EQ(Tracked(), "");
}

TEST_F(NotificationTest, AChangedPermissionIsReportedWhenThePlayerReturns) {
  Api().OnPushNotificationStatusChanged().Add([this](bool isApproved) { Received += isApproved ? "+" : "-"; });
  // The first false changes nothing, true gives "+", the second true is silent, and false gives
  // "-". The unreadable status "?" then counts as refused and is reported although nothing
  // changed, hence "+--".
  for (bool isEnabled : {false, true, true, false}) {
    Bridge::SetResponse("com.kestrix.engine.AndroidNativeInfo.getPushEnabled", isEnabled);
    Engine::Application::SetFocus(false);
    Engine::Application::SetFocus(true);
  }
  CallFromDevice("NotificationStatus", "?");
  EXPECT_EQ(Received, "+--");
  EXPECT_EQ(Tracked(), "sys.push_enabled=True;sys.push_enabled=False;sys.push_enabled=False;");
}

TEST_F(NotificationTest, LocalNotificationsAreScheduledAndPermissionIsRequested) {
  const std::string proxy = "com.kestrix.notification.engine.NotificationEngineProxy.";
  Api().ScheduleLocalNotification({.Message = "Your energy is full", .SecondsUntilShown = 60});
  Api().ScheduleLocalNotification({.Title = "War", .ChannelId = "w", .ExtraDataKeys = {"k"}, .ExtraDataValues = {"v"}});
  // One key without a value is refused before the device is called, so only two calls are found
  // below.
  EXPECT_THROW(Api().ScheduleLocalNotification({.Title = "", .ExtraDataKeys = {"k"}}), Engine::ArgumentError);
  auto scheduled = Bridge::Calls(proxy + "scheduleLocalNotification");
  ASSERT_EQ(scheduled.size(), 2u);
  // Members left out reach the device as empty values, not as empty texts or lists.
  EXPECT_EQ(scheduled[0].Arguments, (std::vector<Any>{{}, "Your energy is full", int32_t(60), {}, {}, {}}));
  EXPECT_EQ(scheduled[1].Arguments[4], Any(std::vector<std::string>{"k"}));

  CorePackage::CoreApi->SetReadyForDeepLinks();
  // Only the first link may ask for permission; the others differ in path or in scheme.
  for (const char* link : {"kestrixsdk://tryNotificationsApproval", "kestrixsdk://other", "quib://store"}) {
    CorePackage::DeepLinkBroadcaster->NotifyDeeplink(link);
  }
  EXPECT_EQ(Bridge::Calls(proxy + "tryToApproveNotifications").size(), 1u);
}

}  // namespace
}  // namespace Kestrix::Notification
