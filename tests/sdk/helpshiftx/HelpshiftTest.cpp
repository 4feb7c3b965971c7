#include <random>

#include "engine/assets/Scenes.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/CorePackage.h"
#include "sdk/helpshiftx/HelpshiftApi.h"
#include "sdk/helpshiftx/HelpshiftConfig.h"
#include "sdk/notification/NotificationPackage.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::HelpshiftX {
namespace {

using CustomerSupport::ICustomerSupportApi;
using Engine::Bridge;

struct HelpshiftTest : StartedSdk {
  // Starts with these build settings; `prepare` sets the device's responses.
  void Start(const std::string& settings = "", const std::function<void()>& prepare = [] {}) {
    Server.Folder.Write("Assets/BuiltIn/Kestrix/HelpshiftConfig.asset", R"({"type": "HelpshiftConfig",
        "_helpshiftAppId": "app", "_helpshiftDomain": "help.test", "_helpshiftWebAppId": "web app")" +
                                                                            settings + "}");
    StartedSdk::Start(prepare);
    Analytics::AnalyticsPackage::AnalyticsEventApi = Events;
    _known = 0;
  }
  static ICustomerSupportApi& Api() { return *CustomerSupport::CustomerSupportPackage::CustomerSupportApi; }
  static void SignIn(const std::string& userId) { CorePackage::CoreApi->SetProfileUserId(userId); }
  // Returns the library's calls since this function was last called: "Login[{"userId":"7"}];Logout[];"
  std::string Called() {
    std::string called;
    auto calls = Bridge::Calls("Helpshift.");
    for (; _known < calls.size(); ++_known) {
      called += calls[_known].Name.substr(10) + Engine::Json::Write(calls[_known].Arguments) + ";";
    }
    return called;
  }
  // The library reports on another thread.
  void RaiseEvent(const std::string& event, const Engine::ValueMap& data = {}) {
    std::thread([&] { Bridge::Raise("Helpshift.HandleHelpshiftEvent", {event, data}); }).join();
    App->Frames(1);
  }
  Analytics::RecordingEventApi Events;

 private:
  size_t _known = 0;
};

TEST_F(HelpshiftTest, TheLibraryIsInstalledWithTheSettingsOfTheBuild) {
  Start();
  EXPECT_EQ(Called(), R"(Install["app","help.test",)"
                      R"({"enableInAppNotification":true,"enableLogging":false,"screenOrientation":-1}];)");
  const std::string service = "com.kestrix.helpshift.push.HelpshiftFirebaseMessagingService.getNotifications";
  Start(R"(, "_helpshiftAndroidAppId": "android", "_enableLogging": true, "_androidScreenOrientation": 8)", [&] {
    Bridge::SetResponse(service + "IconResourceIdentifier", 5);
    Bridge::SetResponder(service + "SoundResourceIdentifier",
                         [](const auto&) -> Engine::Any { throw Engine::Error("?"); });
  });
  EXPECT_EQ(Called(), R"(Install["android","help.test",{"enableInAppNotification":true,"enableLogging":true,)"
                      R"("screenOrientation":8,"notificationIcon":5}];)");
}

TEST(HelpshiftConfigTest, TheConfigurationIsReadFromTheSettingsOfTheApp) {
  HelpshiftConfig config;
  config.Load("", Engine::ValueMap{{"HelpshiftDomain", "help.test"},
                                   {"HelpshiftAppId", "app"},
                                   {"HelpshiftWebAppId", "web"},
                                   {"HelpshiftProductName", "game"}});
  EXPECT_EQ(config.HelpshiftDomain() + " " + config.HelpshiftWebAppId() + " " + config.HelpshiftProductName(),
            "help.test web game");
  EXPECT_EQ(config.HelpshiftAndroidAppId(), "app");  // the settings contain no separate id for Android
  EXPECT_TRUE(config.EnableInAppNotification());
}

TEST_F(HelpshiftTest, TheCurrentPlayerIsLoggedIn) {
  Start();
  Called();
  for (const char* user : {"7", "7", "8", ""}) SignIn(user);
  EXPECT_EQ(Called(), R"(Login[{"userId":"7"}];Logout[];Login[{"userId":"8"}];Logout[];)");
  SignIn("9");
  Called();
  Api().AddUserInfo("Ann", "a@b.c");
  EXPECT_EQ(Called(), R"(Logout[];Login[{"userId":"9","userEmail":"a@b.c","userName":"Ann"}];)");
  Start();
  EXPECT_NE(Called().find(R"(Login[{"userId":"9"}];)"), std::string::npos);
  EXPECT_EQ(LogText().find("a@b.c"), std::string::npos);
}

TEST_F(HelpshiftTest, TicketsContainTheDataOfTheGame) {
  Start();
  SignIn("7");
  Called();
  Api().ShowHelp();
  EXPECT_EQ(Called(), R"(ShowFAQs[{"customMetadata":{"api_key":"test-key","user_id":"7"}}];)");

  for (const char* key : {"api_key", "user_id", "none"}) Api().RemoveCustomMetadata(key);
  Api().ShowFAQ("12");
  EXPECT_EQ(Called(), R"(ShowSingleFAQ["12",{}];)");

  for (const char* gold : {"1", "2"}) Api().AddCustomMetadata("gold", gold);
  for (const char* tag : {"vip", "new", "vip"}) Api().AddTag(tag);
  Api().RemoveTag("new");
  Api().AddCustomField("level", "n", "1");
  Api().AddCustomField("level", "number", "5");
  Api().AddCustomField("gone", "n", "1");
  Api().RemoveCustomField("gone");
  Api().SetContactUsVisibility(false);
  const std::string carried = R"({"customMetadata":{"gold":"2"},"cifs":{"level":{"type":"number","value":"5"}},)"
                              R"("tags":["vip"],"enableContactUs":"NEVER")";
  Api().StartSupportConversation("Where is my gold?");
  EXPECT_EQ(Called(), "ShowConversation[" + carried + R"(,"initialUserMessage":"Where is my gold?"}];)");
  EXPECT_EQ(Engine::Json::Write(Bridge::Raise("Helpshift.getLocalApiConfig")), carried + "}");

  Api().GetExtension<IHelpshiftCustomerSupportExtension>()->SetEnableContactUs(EnableContactUs::AfterViewingFAQs);
  Api().ShowFAQSection("3");
  EXPECT_NE(Called().find(R"("enableContactUs":"AFTER_VIEWING_FAQS")"), std::string::npos);
  Api().SetContactUsVisibility({});
  Api().ShowHelp();
  EXPECT_EQ(Called().find("enableContactUs"), std::string::npos);
}

// The vendor's library reads the ticket data while the game changes them.
TEST_F(HelpshiftTest, TicketDataIsConsistentWhileTheGameChangesIt) {
  Start();
  std::atomic<bool> isOver = false;
  std::thread library([&] {
    while (!isOver) {
      auto fields = Bridge::Raise("Helpshift.getLocalApiConfig")["cifs"];
      if (!fields.IsNone()) EXPECT_EQ(fields["a"]["type"], fields["a"]["value"]);
    }
  });
  for (int32_t round = 0; round < 5000; ++round) {
    std::string text = std::to_string(round);
    Api().AddCustomField("a", text, text);
    Api().AddCustomMetadata(text, text);
    Api().RemoveCustomMetadata(text);
  }
  isOver = true;
  library.join();
}

TEST_F(HelpshiftTest, APlayerIsVerifiedWithATokenFromTheGame) {
  Start(R"(, "_enableUserVerification": true)");
  Called();
  SignIn("7");
  EXPECT_EQ(Called(), "");  // the login waits for a token from the game

  std::vector<ICustomerSupportApi::TokenCallback> callbacks;
  std::string requested;
  Api().SetOnAuthTokenRequested(
      [&](const CustomerSupport::IAuthTokenArgs& args, ICustomerSupportApi::TokenCallback callback) {
        const auto& player = dynamic_cast<const HelpshiftAuthTokenArgs&>(args);
        requested += player.UserId + player.UserEmail + ";";
        callbacks.push_back(callback);
      });
  EXPECT_THROW(callbacks.at(0)(""), Engine::ArgumentError);
  SignIn("8");
  callbacks.at(0)("token of 7");
  EXPECT_EQ(Called(), "");
  callbacks.at(1)("token of 8");
  callbacks.at(1)("token of 8");
  EXPECT_EQ(Called(), R"(Login[{"userId":"8","userAuthToken":"token of 8"}];)");

  Api().AddUserInfo("Bob", "b@c.d");
  SignIn("");  // before the game has responded
  callbacks.at(2)("token of 8");
  EXPECT_EQ(Called(), "Logout[];");
  EXPECT_EQ(requested, "7;8;8b@c.d;");
  EXPECT_EQ(LogText().find("token of"), std::string::npos);
}

// Players, their data and the game's tokens change in random order.
TEST_F(HelpshiftTest, OnlyTheCurrentPlayerIsLoggedInWithTheirOwnToken) {
  Start(R"(, "_enableUserVerification": true)");
  std::vector<std::pair<std::string, ICustomerSupportApi::TokenCallback>> requests;
  auto provider = [&](const CustomerSupport::IAuthTokenArgs& args, ICustomerSupportApi::TokenCallback callback) {
    requests.emplace_back(dynamic_cast<const HelpshiftAuthTokenArgs&>(args).UserId, callback);
  };
  std::string currentPlayer, loggedIn;
  size_t checked = 0;
  auto checkCalls = [&] {
    auto calls = Bridge::Calls("Helpshift.Log");  // logins and logouts
    for (; checked < calls.size(); ++checked) {
      bool isLogin = calls[checked].Name == "Helpshift.Login";
      EXPECT_EQ(loggedIn.empty(), isLogin);
      loggedIn = isLogin ? calls[checked].Arguments[0]["userId"].ToText() : "";
      if (isLogin) EXPECT_EQ(calls[checked].Arguments[0]["userAuthToken"].ToText(), "token of " + currentPlayer);
    }
    EXPECT_TRUE(loggedIn.empty() || loggedIn == currentPlayer);
  };
  auto respond = [&](size_t request) {
    auto [user, callback] = requests[request];
    callback("token of " + user);
  };
  std::mt19937 random(7);
  for (int32_t step = 0; step < 2000; ++step) {
    switch (random() % 6) {
      case 0:
        SignIn(currentPlayer = std::vector{"", "7", "8"}[random() % 3]);
        break;
      case 1:
        Api().AddUserInfo("Ann", "a@b.c");
        break;
      case 2:
        Api().SetOnAuthTokenRequested(provider);
        break;
      default:
        if (!requests.empty()) respond(requests.size() - 1 - random() % std::min<size_t>(requests.size(), 4));
    }
    checkCalls();
    if (step % 100 || requests.empty()) continue;
    respond(requests.size() - 1);
    checkCalls();
    EXPECT_EQ(loggedIn, currentPlayer);
  }
}

TEST_F(HelpshiftTest, EventsOfTheHelpPagesAreReported) {
  Start();
  std::string received;
  Api().OnSessionStarted.Add([&] { received += Engine::IsMainThread() ? "started " : "elsewhere "; });
  Api().OnSessionEnded.Add([&] { received += "ended "; });
  Called();
  EXPECT_EQ(Api().GetPendingNotificationsCount([&](int32_t count) { received += std::to_string(count) + " "; }), 0);
  EXPECT_EQ(Called(), "RequestUnreadMessageCount[true];");
  for (const Engine::Any& count :
       {Engine::Any("3"), Engine::Any("many"), Engine::Any(int64_t(1) << 32), Engine::Any()}) {
    RaiseEvent("receivedUnreadMessageCount", {{"count", count}});
  }
  for (const char* event : {"helpshiftSessionStarted", "conversationStart", "messageAdd", "unheard-of", "csatSubmit"})
    RaiseEvent(event);
  RaiseEvent("csatSubmit", {{"rating", 5}});
  RaiseEvent("helpshiftSessionEnded");
  EXPECT_EQ(received, "3 started ended ");
  EXPECT_EQ(Api().GetPendingNotificationsCount(), 3);
  EXPECT_EQ(Events.Tracked,
            R"(helpshift{"faq_opened":true};helpshift{"unique_conversation_started":true};)"
            R"(helpshift{"user_responded":true};helpshift{"accepted_resolution":true};)"
            R"(helpshift{"accepted_resolution":true};helpshift{"survey_score":5};helpshift{"faq_closed":true};)");
}

TEST_F(HelpshiftTest, ATappedReplyOpensTheConversation) {
  Start();
  Notification::NotificationPackage::NotificationApi->SetReadyForNotificationCallbacks();
  Called();
  auto& opened = Notification::NotificationPackage::NotificationApi->OnNotificationOpen();
  opened.Raise(false, {{"origin", "helpshift"}});
  for (const Engine::Any& origin : {Engine::Any("shop"), Engine::Any(3), Engine::Any()})
    opened.Raise(true, {{"origin", origin}});
  EXPECT_EQ(Called(), "");
  opened.Raise(true, {{"origin", "helpshift"}});
  EXPECT_TRUE(Called().starts_with("ShowConversation["));

  for (const char* token : {"", "secret-push"}) {
    EXPECT_TRUE(Engine::Scenes::Deliver("NotificationNativeBridge", "HandleNativePushToken", token));
  }
  EXPECT_NE(Called().find(R"(RegisterPushToken["secret-push"];)"), std::string::npos);
  Api().StartProactiveSupport("link");
  Api().SetLanguage("de");
  Api().LeaveBreadcrumb("gate");
  Api().ClearBreadcrumbs();
  EXPECT_EQ(Called(),
            R"(HandleProactiveLink["link"];SetSDKLanguage["de"];LeaveBreadcrumb["gate"];ClearBreadcrumbs[];)");
  EXPECT_EQ(LogText().find("secret-push"), std::string::npos);
}

TEST_F(HelpshiftTest, WithoutTheLibraryTheGameContinuesWithoutSupport) {
  Start("", [] {
    Bridge::SetResponder("Helpshift.Install", [](const auto&) -> Engine::Any { throw Engine::Error("No such class"); });
  });
  SignIn("7");
  Api().ShowHelp();
  Api().AddUserInfo("Ann");
  bool isCalled = false;
  EXPECT_EQ(Api().GetPendingNotificationsCount([&](int32_t) { isCalled = true; }), -1);
  App->Frames(3);
  EXPECT_FALSE(isCalled);
  EXPECT_FALSE(Api().GetExtension<IHelpshiftCustomerSupportExtension>());
  EXPECT_EQ(Bridge::Calls("Helpshift.").size(), 1u);
}

TEST_F(HelpshiftTest, InABrowserHelpOpensAsAWebPage) {
  struct Case {
    const char *Settings, *Help, *Faq;
  };
  const Case cases[] = {
      {R"(, "_kestrixSupportHost": "kestrix.test")",
       "https://kestrix.test/customer-support/?userId=7%267&appId=web%20app&lang=de",
       "https://kestrix.test/customer-support/?userId=7%267&appId=web%20app&lang=de&faqId=a%2Fb"},
      {R"(, "_helpshiftProductName": "the game")", "https://help.test/hc/de/the%20game",
       "https://help.test/hc/de/the%20game/faq/a%2Fb"},
      {R"(, "_helpshiftProductName": "game", "_helpshiftDomain": "", "_defaultDomain": "default.test")",
       "https://default.test/hc/de/game", "https://default.test/hc/de/game/faq/a%2Fb"}};
  for (const auto& [settings, help, faq] : cases) {
    Start(settings, [] { Engine::Device().Platform = Engine::Platform::Web; });
    int32_t sessions = 0;
    Api().OnSessionStarted.Add([&] { ++sessions; });
    SignIn("7&7");
    Api().SetLanguage("de");
    Api().ShowHelp();
    Api().ShowFAQ("a/b");
    auto opened = Bridge::Calls("App.OpenAddress");
    ASSERT_EQ(opened.size(), 2u);
    EXPECT_EQ(sessions, 2);
    EXPECT_EQ(opened[0].Arguments[0].ToText(), help);
    EXPECT_EQ(opened[1].Arguments[0].ToText(), faq);
    EXPECT_EQ(Events.TakeTracked(), R"(helpshift{"faq_opened":true};helpshift{"faq_opened":true};)");
  }
}

}  // namespace
}  // namespace Kestrix::HelpshiftX
