// Signing in to other providers, and the player that each of those accounts belongs to.
#include "engine/device/Bridge.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Account/FacebookService.h"
#include "source/Game/Account/SocialProfileGooglePlay.h"
#include "source/Game/Account/Unused/SocialProfileGameCenter.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "tests/support/FacebookLogin.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Engine::Bridge;
using Result = ESocialProfileAuthenticationResult;

struct ProvidersTest : StartedGame {
  std::optional<bool> IsBound;
  std::string OtherOwner;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static AccountSystem& Account() { return AccountSystem::Instance(); }
  void BindFacebook(bool force) {
    IsBound.reset();
    Account().BindFacebook(force, [this](bool isSuccess, const auto&, const auto& login, const auto&) {
      IsBound = isSuccess;
      OtherOwner = login ? login->Owner : "";
    });
    ASSERT_TRUE(App->FramesUntil([this] { return IsBound.has_value(); }));
  }
  std::map<ESocialConnection, std::string> Connections() {
    std::optional<std::map<ESocialConnection, std::string>> connections;
    Account().GetSocialConnections(Account().Owner(), [&](const auto& reported) { connections = reported; });
    App->FramesUntil([&] { return connections.has_value(); });
    return connections.value_or(std::map<ESocialConnection, std::string>());
  }
};

TEST_F(ProvidersTest, AnotherPlayersAccountIsLinkedOnlyIfForced) {
  BindFacebook(false);
  EXPECT_EQ(IsBound, false);  // the player isn't signed in to Facebook
  LetIntoFacebook({"public_profile", "email"});
  BindFacebook(false);
  EXPECT_EQ(IsBound, true);
  EXPECT_EQ(Connections(), (std::map<ESocialConnection, std::string>{{ESocialConnection::FACEBOOK, "fb7"}}));

  const std::string first = Account().Owner();
  const auto ann = Server.World()->Register("ann");
  Account().SaveLogin(LoginData{ann.Id, ann.Login, ann.Password}, "", PlayerInfo{.Name = ann.Name}, true);
  App->Frames(2);
  ASSERT_TRUE(GoHome());
  ASSERT_EQ(Account().Owner(), "ann");
  BindFacebook(false);
  EXPECT_EQ(IsBound, false);
  EXPECT_EQ(OtherOwner, first);
  BindFacebook(true);
  EXPECT_EQ(IsBound, true);

  std::optional<bool> isUnbound;
  Account().UnbindFacebook({.ConnectionType = ESocialConnection::FACEBOOK, .UserId = "fb7", .AccessToken = "secret"},
                           [&](bool isSuccess) { isUnbound = isSuccess; });
  App->FramesUntil([&] { return isUnbound.has_value(); });
  EXPECT_EQ(isUnbound, true);
  EXPECT_TRUE(Connections().empty());
}

TEST_F(ProvidersTest, AfterAnAccountChangeTheOldPlayersChannelIsNotAwaited) {
  const auto listens = [] {
    return QuibPusher::Instance().IsSubscribedToChannel("private-player-" + Account().Owner());
  };
  ASSERT_TRUE(WaitInRealTime(listens));
  const auto ann = Server.World()->Register("ann");
  Account().SaveLogin(LoginData{ann.Id, ann.Login, ann.Password}, "", PlayerInfo{.Name = ann.Name}, true);
  App->Frames(2);
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(WaitInRealTime([&] { return listens() && !PusherConnectionControl::Instance().IsRefreshingPusher(); }));
  Account().RefreshToken();
  ASSERT_TRUE(WaitInRealTime([] { return Account().State() == EAccountState::Connected; }));
  EXPECT_FALSE(PusherConnectionControl::Instance().IsRefreshingPusher());
}

TEST_F(ProvidersTest, FacebookGivesTheEmailAddressOnlyWithPermission) {
  std::optional<ExternalProfileInfo> profile;
  int32_t responses = 0;
  auto load = [&](bool mayAsk) {
    responses = 0;
    Account().GetFacebookCredentials(mayAsk, [&](const auto& reported) { profile = reported, ++responses; });
    App->FramesUntil([&] { return responses > 0; });
  };
  load(false);
  EXPECT_FALSE(profile);
  EXPECT_FALSE(Bridge::Calls("Facebook.LogOut").empty());
  LetIntoFacebook({"public_profile"});
  load(false);
  ASSERT_TRUE(profile);
  EXPECT_EQ(profile->Name, "Robin R.");
  EXPECT_EQ(profile->Email, "");
  EXPECT_EQ(profile->ToString().find("secret"), std::string::npos);
  LetIntoFacebook({"email"});
  load(true);
  EXPECT_EQ(profile->Email, "robin@example.org");
}

TEST_F(ProvidersTest, EachRequestForAPlatformTokenIsAnsweredOnce) {
  SocialProfileGooglePlay profile;
  std::vector<std::string> tokens;
  std::vector<Result> results;
  profile.OnAuthenticationResult().Add([&](Result result) { results.push_back(result); });
  auto sendRequest = [&] {
    profile.GenerateNewAccessToken([&](const std::string& token) { tokens.push_back(token); });
  };
  sendRequest();
  App->Frames(3);  // there is no platform here
  EXPECT_EQ(std::exchange(tokens, {}), std::vector<std::string>{""});
  EXPECT_EQ(std::exchange(results, {}), std::vector{Result::Disabled});
  Bridge::SetResponse("PlayGames.Authenticate", "Canceled");
  sendRequest();
  App->Frames(600);  // 12 s: refused at once, then timed out
  EXPECT_EQ(tokens, std::vector<std::string>{""});
  EXPECT_EQ(results, std::vector{Result::TimedOut});
  Bridge::SetResponse("PlayGames.IsAuthenticated", true);
  Bridge::SetResponse("PlayGames.RequestServerSideAccess", "code");
  sendRequest();
  sendRequest();
  App->Frames(3);
  EXPECT_EQ(tokens, (std::vector<std::string>{"", "", "code"}));
  profile.Init();
  EXPECT_EQ(results, (std::vector{Result::TimedOut, Result::Success, Result::Disabled}));
}

TEST_F(ProvidersTest, GameCenterSignsThePlayerInOrReportsTheFailure) {
  SocialProfileGameCenter profile;
  std::vector<Result> results;
  profile.OnAuthenticationResult().Add([&](Result result) { results.push_back(result); });
  profile.Init();
  App->Frames(3);
  Bridge::SetResponse("Social.LocalUser.Authenticate", true);
  Bridge::SetResponse("Social.LocalUser.IsAuthenticated", true);
  profile.Init();
  App->Frames(3);
  profile.OnNativeError("It says: " + std::string(SocialProfileGameCenter::SOCIAL_LOGIN_DISABLED_ERROR_MESSAGE));
  profile.Init();
  App->Frames(3);
  profile.OnUserInfoRequestSuccess({.Signature = "signed"});
  App->Frames(3);
  EXPECT_EQ(results, (std::vector{Result::Failure, Result::Disabled, Result::Success}));
  EXPECT_TRUE(profile.IsAuthenticated());
  EXPECT_EQ(profile.GetSocialCredentials()->size(), 5u);
}

}  // namespace
}  // namespace Quib
