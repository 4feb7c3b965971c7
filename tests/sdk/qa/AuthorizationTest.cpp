// Tests the sign-in of a tester with the browser, and the stored token.
#include "sdk/qa/Unused/Authorization.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "engine/net/WebRequest.h"
#include "sdk/qa/AutomationConfigProvider.h"
#include "sdk/qa/Unused/AuthorizationUtils.h"
#include "sdk/qa/Unused/TresselOktaOAuth2.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Pandrel {

using Engine::Preferences;

// Has the shape the checks want: three parts divided by dots, the first two starting with "eyJ".
// The last part is the word TearDown searches the log for.
static const std::string _token = "eyJhead.eyJbody.secret";

struct AuthorizationTest : StartedSdk {
  // The settings must be written before Start, which reads them. Port 0 lets the system choose a
  // free port, so Begin takes the real one from the opened address.
  void SetUp() override {
    Server.Folder.Write("Assets/BuiltIn/Glimmet Settings.asset",
                        R"({ "type": "PandrelSettings", "_tresselUrl": "https://identity.test",
                             "_tresselRedirectPort": 0, "_awsDeviceFarmAuthToken": "farm" })");
    Start();
    Handler = Engine::SceneObject::Create("Tool").Add<AuthorizationHandler>();
  }
  void TearDown() override { EXPECT_EQ(LogText().find("secret"), std::string::npos); }

  // Turns the outcome of LogIn into text. Ended stays empty while the login is still waiting,
  // which the tests use as their condition to stop.
  Engine::Routine SignIn() {
    Ended = "";
    try {
      co_await AuthorizationHandler::LogIn();
      Ended = "signed in";
    } catch (const Engine::Error& error) { Ended = error.what(); }
  }
  // Opens the page like the identity service in the browser.
  void Begin() {
    Engine::Routines::Start(SignIn());
    const std::string shown = Engine::Bridge::Calls("App.OpenAddress").back().Arguments[0].ToText();
    ASSERT_TRUE(shown.starts_with("https://identity.test/oauth2/auth?redirect_uri=http%3A%2F%2Flocalhost%3A")) << shown;
    const auto requested = AuthorizationUtils::ParseQueryString(shown.substr(shown.find('?')));
    // The length of a SHA-256 hash in Base64 without padding: 256 bits at 6 per character round up
    // to 43.
    EXPECT_EQ(requested.at("code_challenge").size(), 43u);
    State = requested.at("state");
    Page = Engine::UnescapeUrl(requested.at("redirect_uri"));
    Engine::WebRequest::Route("http://localhost:", "http://127.0.0.1:");
  }
  // Runs frames while it waits, since the login being tested needs them too, and gives up after
  // 1000.
  std::string Call(const std::string& method, const std::string& path, const std::string& body = "") {
    Engine::WebRequest request(method, Page + path);
    request.Body.assign(body.begin(), body.end());
    const auto sent = request.Send();
    App->FramesUntil([&] { return sent.IsDone(); }, 1000);
    return sent.IsDone() ? sent.Result().Text() : "no response";
  }
  std::string AccessToken() {
    try {
      return AuthorizationHandler::GetAccessToken();
    } catch (const HttpRequestError& error) { return error.what(); }
  }
  Engine::Ref<AuthorizationHandler> Handler;
  std::string Ended, State, Page;
};

TEST_F(AuthorizationTest, TheTokenFromTheBrowserSurvivesARestart) {
  Begin();
  // A browser may ask for an icon first; this request must not end the login.
  Call("GET", "favicon.ico");
  EXPECT_NE(Call("GET", "").find("window.location.href"), std::string::npos);
  // Browsers do not send the part after "#" to a server, so the page's script has to post its
  // whole address back. This call does the same.
  Call("POST", "", Page + "#access_token=" + _token + "&expires_in=3600&state=" + State);
  App->Frames(2);
  EXPECT_EQ(Ended, "signed in");
  EXPECT_EQ(AccessToken(), "Bearer " + _token);
  EXPECT_EQ(Preferences::Protected().GetText("TresselAccessToken"), _token);
  EXPECT_FALSE(Preferences::Plain().Has("TresselAccessToken"));

  Start();
  EXPECT_EQ(AccessToken(), "Bearer " + _token);
  // 3700 seconds is just past the 3600 the token was granted.
  Engine::Time::SetUtc(Engine::Time::Utc() + Engine::TimeSpan::Seconds(3700));
  EXPECT_EQ(AccessToken(), "Your session has expired, please try again");
  AuthorizationHandler::LogOut();
  EXPECT_FALSE(Preferences::Protected().Has("TresselAccessToken") || Preferences::Plain().Has("TresselExpirationTime"));
}

TEST_F(AuthorizationTest, AnInvalidTokenSignsNobodyIn) {
  // A body ending in "state=" gets the right state added below, so it passes that check and fails
  // at its own fault. The row with "other" keeps its wrong state.
  for (const auto& [body, warning] : std::vector<std::pair<std::string, std::string>>{
           {"", "No client data was sent with the request"},
           {"access_token=" + _token + "&expires_in=60&state=other", "States are different"},
           {"access_token=" + _token + "&expires_in=soon&state=", "Error parsing token seconds"},
           {"access_token=" + _token + "&expires_in=1e300&state=", "Error parsing token seconds"},
           {"access_token=eyJ.secret&expires_in=60&state=", "Access Token has different parts number than expected: 2"},
           {"access_token=a.b.secret&expires_in=60&state=", "Parts startings is not the expected one"}}) {
    Begin();
    Call("GET", "");
    Call("POST", "", body.ends_with("state=") ? body + State : body);
    EXPECT_EQ(Engine::Log::Lines().back().Text, warning);
    EXPECT_FALSE(AuthorizationHandler::IsLoggedIn());
  }
  // A rejected token does not end the login; it waits for a better one until its time is up.
  App->FramesUntil([this] { return !Ended.empty(); }, 10'000);
  EXPECT_EQ(Ended, "Cannot log in, timeout reached");
}

TEST_F(AuthorizationTest, AFailedLoginReportsItsError) {
  Begin();
  Call("GET", "?error=access_denied");
  EXPECT_EQ(Ended, "OAuth authorization error: access_denied");
  Begin();
  // Here the page was never requested, so the error differs from the timeout after a page was
  // served.
  App->FramesUntil([this] { return !Ended.empty(); }, 10'000);
  EXPECT_EQ(Ended, "Timeout interval elapsed to get context");
}

struct FarmConfigProvider : MobileAutomationConfigProvider {
  std::string LoadAutomationConfigUrl() override { return "https://farm.test"; }
};
TEST_F(AuthorizationTest, OnATestFarmNoLoginIsNeeded) {
  AutomationConfigProvider::SetActiveProvider(Engine::Owned<IAutomationConfigProvider>(new FarmConfigProvider()));
  // The token of the settings is returned as it is, without "Bearer " in front.
  EXPECT_EQ(AccessToken(), "farm");
}

TEST(AuthorizationUtilsTest, ParametersAreParsedFromTheFragmentOfAnAddress) {
  // With a "#" present the query before it is ignored, so x is missing. Spaces and the "?" around
  // a name are removed, "alone" is skipped for lack of a "=", and the two values of b are joined
  // as "c,d".
  const auto read = AuthorizationUtils::ParseQueryString("http://a/?x=1#access_token=t& ?b = c &alone&b=d");
  EXPECT_EQ(read, (std::map<std::string, std::string>{{"access_token", "t"}, {"b", "c,d"}}));
}

}  // namespace Kestrix::Pandrel
