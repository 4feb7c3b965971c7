#include <random>

#include "engine/core/DateTime.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/Providers.h"
#include "sdk/identity/IdTokenStorage.h"
#include "sdk/identity/KestrixId.h"
#include "sdk/identity/KestrixIdApi.h"
#include "sdk/identity/Unused/EngineHttpListener.h"
#include "sdk/identity/Unused/HtmlContentProvider.h"
#include "sdk/identity/Unused/IosAuthorizer.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Identity {
namespace {

using Engine::Bridge;
using Page = LoopbackServer::Page;

constexpr const char* _tokens = R"({"access_token": "secret-access", "id_token": "secret-id", "expires_in": 3600})";

// Its login ends on a page served by the app itself, as on a computer without links into apps.
class LoopbackAuthorizer : public OidcAuthorizer {
 public:
  LoopbackAuthorizer() {
    _listener.OnRequestQueryReceived = Engine::Bind(this, [this](const QueryMembers& query) {
      HandleLoginRequest(query);
      return LocalAuthResponse{HtmlContentProvider::GetLoginSuccessHtmlContent(), ""};
    });
  }

 private:
  Engine::Routine PrepareToPresentLoginUrl() override {
    _listener.Start();
    co_await Engine::Until([this] { return _listener.IsListening() || _listener.IsFatalError(); });
  }
  std::string GetLoginRedirectUri() override { return "http://localhost:" + std::to_string(_listener.Port()) + "/"; }
  std::string GetLogoutRedirectUrl() override { return GetLoginRedirectUri(); }
  EngineHttpListener _listener;
};

struct LoginTest : StartedSdk {
  void SetUp() override {
    Start();
    // Each login sends the device's token along.
    App->FramesUntil([] { return !Get<DeviceTokenProvider>().DeviceToken.Get().empty(); });
    Engine::WebRequest::Route("https://identity.test", Server.Address() + "/id");
    Server.Serve("/id/identity/v1/auth/OKTA/authorize", Page{_tokens});
    Config = Engine::CreateAsset<KestrixIdConfig>();
    Config->_clientId = "quib";
    Config->_authorizationEndpoint = "https://sign-in.test/authorize";
    Config->_logoutUrl = "https://sign-in.test/logout?id_token_hint=ID_TOKEN";
    Config->_apiEndpoint = "https://identity.test/";
    Config->_mobileAuthUrlScheme = "quib";
    Config->_halvorApiKey = "secret-key";
    Config->_verboseLogging = true;
    KestrixIdConfig::Initialize(Config);
    Authorizer = AuthorizerFactory::Create();
  }
  void TearDown() override {  // in every case, no secret may be logged
    for (const char* secret : {"secret", "the code", "the+code", "the%20code", State.c_str()}) {
      if (*secret) EXPECT_EQ(LogText().find(secret), std::string::npos) << secret;
    }
  }
  void Login(bool forceNewSession = false) {
    Results.clear();
    Authorizer->Login([this](const AuthResult& result) { Results.push_back(result); }, forceNewSession);
    App->Frame();
  }
  // The page that is shown to the player.
  std::string Shown() {
    auto pages = Bridge::Calls("android.net.Uri.parse");
    std::string url = pages.empty() ? "" : pages.back().Arguments[0].ToText();
    auto query = HttpParser::ParseQueryString(url);
    if (query.contains("state")) State = query.at("state");
    return url;
  }
  void ComeBack(const std::string& link) {
    Engine::OpenLink(link);
    App->FramesUntil([this] { return !Results.empty(); }, 20);
  }
  std::string Result() const {
    std::string text;
    for (const AuthResult& result : Results) text += result.ToText() + result.AccessToken;
    return text;
  }
  Engine::Ref<KestrixIdConfig> Config;
  Engine::Owned<OidcAuthorizer> Authorizer;
  std::vector<AuthResult> Results;
  std::string State, Redirect;
};

TEST_F(LoginTest, TheCodeFromThePageIsExchangedForAProtectedToken) {
  Login();
  EXPECT_TRUE(
      Shown().starts_with("https://sign-in.test/authorize?response_type=code&scope=address+openid+email+profile+"
                          "phone+offline_access&redirect_uri=quib://loggedin/&client_id=quib&state="));
  ComeBack("quib://store?code=other&state=" + State);
  ComeBack("other://loggedin/?back=quib:&code=other&state=" + State);
  ComeBack("quib://loggedin/?damaged");
  EXPECT_EQ(Result(), "");
  ComeBack("QUIB://loggedin/?code=the%20code%2B=&state=" + State);
  EXPECT_EQ(Result(), "[AuthResult Success=True Error=]secret-access");
  ComeBack("quib://loggedin/?code=again&state=" + State);
  EXPECT_EQ(Results.size(), 1u);

  auto exchanges = Server.RequestsFor("/id/");
  ASSERT_EQ(exchanges.size(), 1u);
  EXPECT_EQ(exchanges[0].Target,
            "/id/identity/v1/auth/OKTA/authorize?code=the%20code%2B%3D&redirectUri=quib%3A%2F%2Floggedin%2F"
            "&state=default&halvorApiKey=secret-key");
  EXPECT_TRUE(KestrixId::IsLoggedIn());
  EXPECT_EQ(Engine::Preferences::Protected().GetText("KestrixId.IdToken"), "secret-id");
  EXPECT_FALSE(Engine::Preferences::Plain().Has("KestrixId.IdToken"));
}

TEST_F(LoginTest, AFailedLoginReportsOneErrorAndDeletesTheOldToken) {
  struct Case {
    const char* Link;
    const char* Error;
    Page Response = Page{_tokens};
  };
  const Case cases[] = {
      {"quib://loggedin/?error=access_denied&state=STATE", "OAuth authorization error: access_denied"},
      {"quib://loggedin/?code=the%20code&state=guessed", "The authorization response belongs to another login"},
      {"quib://loggedin/?code=the%20code&state=", "The authorization response belongs to another login"},
      {"quib://loggedin/?code=the%20code", "Malformed authorization response: query string was missing code or state"},
      {"quib://loggedin/", "Malformed authorization response - query string was missing"},
      {"quib://loggedin/?code=the%20code&state=STATE", "", Page{"no JSON: secret"}},
      {"quib://loggedin/?code=the%20code&state=STATE", "", Page{""}},
      {"quib://loggedin/?code=the%20code&state=STATE", "", Page{_tokens, 401}},
      {"quib://loggedin/?code=the%20code&state=STATE", "", Page{"", 302, {"Location: /elsewhere"}}},
      {"quib://loggedin/?code=the%20code&state=STATE", "", Page{_tokens, 200, {}, LoopbackServer::Fault::Closes}}};
  for (const auto& [link, error, response] : cases) {
    IdTokenStorage::SetIdToken("secret-old");
    Server.Serve("/id/identity/v1/auth/OKTA/authorize", response);
    Login();
    Shown();
    std::string url = link;
    if (size_t at = url.find("STATE"); at != std::string::npos) url.replace(at, 5, State);
    ComeBack(url);
    EXPECT_EQ(Result(), "[AuthResult Success=False Error=" + std::string(error) + "]") << link;
    EXPECT_FALSE(KestrixId::IsLoggedIn()) << link;
  }
  Bridge::SetResponder("android.net.Uri.parse",
                       [](const Engine::BridgeCall&) -> Engine::Any { throw Engine::Error("no browser"); });
  Login();
  App->Frames(3);
  EXPECT_EQ(Result(), "[AuthResult Success=False Error=no browser]");
}

TEST_F(LoginTest, ANewSessionEndsTheOneBefore) {
  Login(true);
  EXPECT_NE(Shown().find("?response_type=code&prompt=login&scope="), std::string::npos);
  IdTokenStorage::SetIdToken("secret-id");
  Login(true);
  std::string shown = Shown();
  EXPECT_TRUE(
      shown.starts_with("https://sign-in.test/logout?id_token_hint=secret-id&post_logout_redirect_uri="
                        "https%3A%2F%2Fsign-in.test%2Fauthorize%3Fresponse_type%3Dcode%26scope"));
  Config->_logoutUrl = "";
  Login(true);
  EXPECT_NE(Shown().find("&prompt=login&"), std::string::npos);
}

TEST_F(LoginTest, OnlyTheLastOfSeveralLoginsIsReported) {
  std::string reported;
  auto makeHandler = [&](const char* name) { return [&reported, name](const AuthResult&) { reported += name; }; };
  Login();
  Shown();
  std::string first = State;
  std::vector<Engine::Owned<OidcAuthorizer>> authorizers;
  for (const char* name : {"a", "b"}) {
    authorizers.push_back(AuthorizerFactory::Create());
    authorizers.back()->Login(makeHandler(name), false);
  }
  authorizers.back()->Login(makeHandler("c"), false);
  App->Frame();
  Shown();
  EXPECT_NE(State, first);
  EXPECT_EQ(Bridge::Calls("android.net.Uri.parse").size(), 2u);
  ComeBack("quib://loggedin/?code=c&state=" + State);
  EXPECT_TRUE(App->FramesUntil([&] { return !reported.empty(); }));
  App->Frames(3);
  EXPECT_EQ(reported + Result(), "c");
}

TEST_F(LoginTest, ALoginCanStartInTheCallbackOfAnother) {
  auto begin = [this](const Engine::Callback<void()>& then) {
    Authorizer = AuthorizerFactory::Create();
    Authorizer->Login(
        [this, then](const AuthResult& result) {
          Results = {result};
          then();
        },
        false);
  };
  begin([begin] { begin([] {}); });
  App->Frame();
  ComeBack("quib://loggedin/?error=cancelled");
  App->Frames(2);
  Results.clear();
  Shown();
  ComeBack("quib://loggedin/?code=c&state=" + State);
  EXPECT_EQ(Result(), "[AuthResult Success=True Error=]secret-access");
}

TEST_F(LoginTest, ALinkFromBeforeTheLoginIsIgnored) {
  Engine::OpenLink("quib://loggedin/?code=old&state=old");
  App->Frames(3);
  Login();
  App->Frames(3);
  Shown();
  ComeBack("quib://loggedin/?code=c&state=" + State);
  EXPECT_EQ(Result(), "[AuthResult Success=True Error=]secret-access");
}

TEST_F(LoginTest, SigningOutDeletesTheTokenEvenDuringALogin) {
  std::atomic<bool> isComplete = false;
  Server.Serve("/id/identity/v1/auth/OKTA/authorize", [&](const LoopbackServer::Request&) {
    while (!isComplete) usleep(1000);  // until then the code is being exchanged
    return Page{_tokens};
  });
  IdTokenStorage::SetIdToken("secret-id");
  Login();
  Shown();
  Engine::OpenLink("quib://loggedin/?code=c&state=" + State);
  App->Frame();
  Authorizer->Logout("", [&] { isComplete = true; });
  EXPECT_TRUE(isComplete);
  EXPECT_EQ(Shown(),
            "https://sign-in.test/logout?id_token_hint=secret-id&post_logout_redirect_uri=quib%3A%2F%2Floggedout%2F");
  App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });
  App->Frames(3);
  EXPECT_EQ(Result(), "");
  EXPECT_FALSE(KestrixId::IsLoggedIn());
}

TEST_F(LoginTest, ATokenIsValidForTwoHoursAndAnOldOneIsMadeProtected) {
  IdTokenStorage::SetIdToken("secret-id");
  auto start = Engine::Time::Utc();
  for (auto [age, expected] : {std::pair(7199, "secret-id"), {7201, ""}, {-60, "secret-id"}, {60, "secret-id"}}) {
    Engine::Time::SetUtc(start + Engine::TimeSpan::Seconds(age));
    EXPECT_EQ(IdTokenStorage::IdToken(), expected) << age;
  }
  Engine::Preferences::Protected().RemoveAll();
  Engine::Preferences::Plain().SetText("KestrixId.IdToken", "secret-old");
  EXPECT_EQ(IdTokenStorage::IdToken(), "secret-old");
  EXPECT_FALSE(Engine::Preferences::Plain().Has("KestrixId.IdToken"));
  Engine::Preferences::Plain().SetText("KestrixId.IdTokenTime", "damaged");
  EXPECT_EQ(IdTokenStorage::IdToken(), "");
}

// Logins, logouts, links and responses in random order: each login gets at most one result, and only with its own
// token.
TEST_F(LoginTest, EachLoginGetsOnlyItsOwnResultInAnyOrder) {
  std::mt19937 random(16);
  auto below = [&](size_t count) { return size_t(random() % count); };
  auto exchange = [](const LoopbackServer::Request& request) -> Page {
    size_t code = request.Target.find("code=") + 5;
    std::string login = request.Target.substr(code, request.Target.find('&', code) - code);
    if (login.ends_with('1')) return {"", 503};
    if (login.ends_with('2')) usleep(2000);
    return {R"({"id_token": "secret-id", "access_token": "secret-)" + login + "\"}"};
  };
  std::vector<std::string> responses, states;
  auto begin = [&](OidcAuthorizer& authorizer) {
    size_t login = responses.size();
    responses.emplace_back();
    authorizer.Login([&responses, login](const AuthResult& result) { responses[login] += result.AccessToken + "."; },
                     false);
    App->Frames(2);
    Shown();
    states.push_back(State);
  };
  auto comeBack = [&](size_t login) {
    Engine::OpenLink("quib://loggedin/?code=" + std::to_string(login) + "&state=" + states[login]);
  };
  for (int32_t round = 0; round < 100; ++round) {
    Server.Serve("/id/identity/v1/auth/OKTA/authorize", exchange);
    std::array authorizers{AuthorizerFactory::Create(), AuthorizerFactory::Create()};
    begin(*authorizers[0]);
    for (int32_t step = 0; step < 12; ++step) {
      auto& authorizer = authorizers[below(2)];
      const std::function<void()> steps[] = {
          [&] { begin(*authorizer); },
          [&] { comeBack(states.size() - 1); },
          [&] { comeBack(below(states.size())); },
          [&] { authorizer->Logout(); },
          [&] { authorizer = AuthorizerFactory::Create(); },
          [] { Engine::OpenLink("quib://loggedin/?error=cancelled"); },
          [&] { App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }); }};
      steps[below(std::size(steps))]();
      App->Frames(int32_t(below(3)));
    }
    App->FramesUntil([] { return Engine::PendingWork::Count() == 0; });
    App->Frames(3);
    for (size_t login = 0; login < responses.size(); ++login) {
      bool isRight = responses[login] == "" || responses[login] == "." ||
                     responses[login] == "secret-" + std::to_string(login) + ".";
      EXPECT_TRUE(isRight) << round << ": " << login << " " << responses[login];
    }
    Server.Serve("/id/identity/v1/auth/OKTA/authorize", Page{_tokens});
    begin(*authorizers[0]);
    comeBack(states.size() - 1);
    EXPECT_TRUE(App->FramesUntil([&] { return !responses.back().empty(); }, 20)) << round;
    EXPECT_EQ(std::exchange(responses.back(), ""), "secret-access.") << round;
  }
}

// The platform reports neither that a page didn't open nor that it was closed.
TEST_F(LoginTest, ALoginEndsIfItsPageNeverOpensOrIsLeft) {
  Login();
  App->Frames(200);
  EXPECT_EQ(Result(), "");
  App->Frames(100);
  EXPECT_EQ(Result(), "[AuthResult Success=False Error=The page didn't open]");

  for (const bool hasAnswer : {true, false}) {
    Login();
    Shown();
    App->SetPause(true);
    App->Frames(1000);
    App->SetPause(false);
    App->Frame(60);  // the frame lasts as long as the player was away
    EXPECT_EQ(Result(), "");
    if (hasAnswer) {
      ComeBack("quib://loggedin/?code=c&state=" + State);
    } else {
      App->Frames(100);
    }
    EXPECT_EQ(Result(), hasAnswer ? "[AuthResult Success=True Error=]secret-access"
                                  : "[AuthResult Success=False Error=The player has returned without signing in]");
  }
}

TEST_F(LoginTest, ACodeMayHoldAQuestionMark) {
  Login();
  Shown();
  ComeBack("quib://loggedin/?code=a?b&state=" + State);
  EXPECT_EQ(Result(), "[AuthResult Success=True Error=]secret-access");
  EXPECT_NE(Server.RequestsFor("/id/")[0].Target.find("code=a%3Fb&"), std::string::npos);
}

TEST_F(LoginTest, AServiceThatStallsEndsTheLogin) {
  PublisherConfig::GetConfig().StallSeconds = 0.1f;
  Server.Serve("/id/identity/v1/auth/OKTA/authorize",
               Page{.Body = _tokens, .Then = LoopbackServer::Fault::Stalls, .Sent = 2});
  Login();
  Shown();
  Engine::OpenLink("quib://loggedin/?code=c&state=" + State);
  EXPECT_TRUE(App->FramesUntil([this] { return !Results.empty(); }));
  EXPECT_EQ(Result(), "[AuthResult Success=False Error=]");
}

TEST_F(LoginTest, SecretsInLinksAreNeverLogged) {
  Config->_logoutUrl = "quib://logout?id_token_hint=ID_TOKEN";
  Bridge::SetResponder("android.net.Uri.parse", [](const Engine::BridgeCall& call) -> Engine::Any {
    throw Engine::Error("No activity for " + call.Arguments[0].ToText() + " was found");
  });
  IdTokenStorage::SetIdToken("secret-id");
  Login(true);
  App->Frames(3);
  ASSERT_EQ(Results.size(), 1u);
  EXPECT_EQ(Results[0].Error.find("secret"), std::string::npos);
  Bridge::SetResponse("android.net.Uri.parse", Engine::Any());
  Login();
  Engine::OpenLink("quib://loggedin/#id_token=secret-id");
  App->Frames(3);
  Engine::OpenAddress("quib://logout?id_token_hint=secret-id");
}

TEST_F(LoginTest, ASystemSessionReportsItsResult) {
  auto& receiver = Engine::SceneObject::Create("Receiver").Add<IosAuthReceiver>();
  receiver.HandleAuthResult("quib://loggedin/");  // there is no listener
  std::string reported;
  receiver.AuthResultHandler = [&](const std::string& url, const std::optional<NativeAuthError>& error) {
    reported += url;
    if (error) reported += std::to_string(error->NativeErrorCode) + "=" + error->NativeLocalizedErrorDescription;
    reported += ";";
  };
  for (const char* text : {"quib://loggedin/", "NativeError:5:No: window", "NativeError:?:", "NativeError:1:Cancel"}) {
    receiver.HandleAuthResult(text);
  }
  EXPECT_EQ(reported, "quib://loggedin/;5=No: window;0=;1=Cancel;");

  Authorizer = Engine::MakeOwned<IosAuthorizer>();
  Login();
  App->Frames(3);
  EXPECT_EQ(Result(), "[AuthResult Success=False Error=Unable to open browser for authentication]");
}

struct Host : Engine::Object, IAnalytics {
  void TrackLoginStart() override { Reported += "login;"; }
  void TrackLoginEnd(bool success) override { Reported += success ? "in;" : "failed;"; }
  void TrackLogoutStart() override { Reported += "logout;"; }
  void TrackLogoutEnd(bool) override { Reported += "out;"; }
  std::string DeviceToken() const override { return "secret device"; }
  std::string GameUserId() const override { return "secret&user"; }
  std::string Reported;
};

TEST_F(LoginTest, TheSecondFactorCanBeReadAddedAndRemoved) {
  KestrixIdApi::GetMfaStatus("secret-jwt", {});
  App->FramesUntil([this] { return !Server.RequestsFor("/id/").empty(); });
  EXPECT_EQ(Server.RequestsFor("/id/").at(0).Target, "/id/identity/v1/users/OKTA/mfa?halvorApiKey=secret-key");
  Host host;
  KestrixId::SetAnalytics(host);
  Server.Serve("/id/identity/v1/users/OKTA/mfa", [](const LoopbackServer::Request& request) {
    if (request.Headers.find("authorization: Bearer secret-jwt") == std::string::npos) return Page{"", 401};
    return request.Method == "GET" ? Page{R"({"provider": "OKTA", "mfa": true, "more": 1})"} : Page{"", 204};
  });
  std::string responses;
  KestrixIdApi::GetMfaStatus("secret-jwt",
                             [&](const auto& status) { responses += status->provider + (status->mfa ? "+" : "-"); });
  auto note = [&](const std::optional<GenericResponse>& response) { responses += response->Success ? "+" : "-"; };
  App->FramesUntil([&] { return responses.size() == 5; });
  KestrixIdApi::AddMfa("secret-jwt", note);
  App->FramesUntil([&] { return responses.size() == 6; });
  KestrixIdApi::RemoveMfa("other", note);
  App->FramesUntil([&] { return responses.size() == 7; });
  Server.Serve("/id/identity/v1/users/OKTA/mfa", Page{.Body = "{}", .Then = LoopbackServer::Fault::Closes});
  KestrixIdApi::AddMfa("secret-jwt", note);
  App->FramesUntil([&] { return responses.size() == 8; });
  EXPECT_EQ(responses, "OKTA++--");
  EXPECT_EQ(Server.RequestsFor("/id/").back().Target,
            "/id/identity/v1/users/OKTA/mfa?halvorDeviceId=secret%20device&halvorUserId=secret%26user"
            "&halvorApiKey=secret-key");
  Login();
  ComeBack("quib://loggedin/?error=cancelled");
  EXPECT_EQ(host.Reported, "login;failed;");
}

TEST_F(LoginTest, ThePageCanReturnToALocalServer) {
  Authorizer = Engine::MakeOwned<LoopbackAuthorizer>();
  auto open = [this](const std::string& path) {
    Engine::WebRequest request("GET", Redirect + path);
    auto operation = request.Send();
    EXPECT_TRUE(App->FramesUntil([&] { return operation.IsDone(); }));
    return request.Reply();
  };
  for (bool isRight : {true, false}) {
    size_t before = Bridge::Calls("App.OpenAddress").size();
    Login();
    while (Bridge::Calls("App.OpenAddress").size() == before) App->Frame(), usleep(1000);
    Engine::Application::SetFocus(false);  // the player is on the page
    auto query = HttpParser::ParseQueryString(Bridge::Calls("App.OpenAddress").back().Arguments[0].ToText());
    State = query.at("state");
    Redirect = query.at("redirect_uri");
    Engine::WebRequest::Route(Redirect, "http://127.0.0.1" + Redirect.substr(Redirect.rfind(':')));
    EXPECT_EQ(open("favicon.ico").Status, 404);
    auto page = open("?code=a.b&state=" + (isRight ? State : "guessed"));
    EXPECT_NE(page.Text().find("You have been logged in! You may close this browser tab."), std::string::npos);
    EXPECT_TRUE(App->FramesUntil([this] { return !Results.empty(); }));
    EXPECT_EQ(Results.at(0).Success, isRight);
  }

  {
    EngineHttpListener abandoned;  // the object that started the sign-in no longer exists
    abandoned.Start();
    while (!abandoned.IsListening() && !abandoned.IsFatalError()) usleep(1000);
    Engine::WebRequest::Route(Redirect, "http://127.0.0.1:" + std::to_string(abandoned.Port()));
    const auto page = open("?code=the%20code&state=" + State);
    EXPECT_EQ(page.Status, 500);
    EXPECT_NE(page.Text(), "");
  }

  // Part of this test, since the listeners share five fixed ports, which another test could use at the same time.
  // Another program on this machine may use one of them, too.
  std::set<int32_t> ports;
  std::array<EngineHttpListener, 6> listeners;
  const auto start = [](EngineHttpListener& listener) {
    listener.Start();
    while (!listener.IsListening() && !listener.IsFatalError()) usleep(1000);
    return listener.IsListening();
  };
  for (EngineHttpListener& listener : listeners) {
    if (start(listener)) EXPECT_TRUE(ports.insert(listener.Port()).second);
  }
  EXPECT_GE(ports.size(), 3u);
  EXPECT_TRUE(listeners[5].IsFatalError());
  listeners[2].Stop();
  EXPECT_FALSE(listeners[2].IsListening());
  const int32_t port = listeners[2].Port();
  EXPECT_TRUE(start(listeners[2]));
  usleep(100'000);  // by then, the stopped one has ended, too
  EXPECT_TRUE(listeners[2].IsListening());
  // Its old port, or one that the other program has released.
  EXPECT_TRUE(listeners[2].Port() == port || !ports.contains(listeners[2].Port())) << listeners[2].Port();
}

}  // namespace
}  // namespace Kestrix::Identity
