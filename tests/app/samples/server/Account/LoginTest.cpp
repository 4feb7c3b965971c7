// The player keeps the same account, even if logins fail.
#include "app/samples/server/Accounts.h"
#include "engine/device/Bridge.h"
#include "protocol/account.h"
#include "protocol/external_login.h"
#include "protocol/player_accounts.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

struct LoginTest : StartedGame {
  static constexpr const char* Login = "/authentication/v2/login";

  static AccountSystem& Account() { return AccountSystem::Instance(); }
  bool Until(EAccountState state) {
    return App->FramesUntil([state] { return Account().State() == state; }, 2000);
  }
  static void LetIntoGooglePlay() {
    Engine::Bridge::SetResponse("PlayGames.Authenticate", "Success");
    Engine::Bridge::SetResponse("PlayGames.IsAuthenticated", true);
    Engine::Bridge::SetResponse("PlayGames.UserId", "robin@play");
    Engine::Bridge::SetResponse("PlayGames.RequestServerSideAccess", "code");
  }
};

TEST_F(LoginTest, AnExpiredLoginIsRenewedWithTheStoredCredentials) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string owner = Account().Owner();
  const size_t players = Server.World()->Players.size();
  Server.EndLogins();
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Account().Owner(), owner);
  EXPECT_EQ(Server.Count(Login), 2);
  EXPECT_EQ(Server.World()->Players.size(), players);

  Server.EndLogins();
  Account().RefreshToken();  // during the game
  EXPECT_NE(Account().State(), EAccountState::Connected);
  ASSERT_TRUE(Until(EAccountState::Connected));
  EXPECT_EQ(Account().Owner(), owner);
  EXPECT_EQ(Server.Count(Login), 3);
}

// The server answers the old login with a new player's.
TEST_F(LoginTest, APlayerDeletedWhilePlayingRestartsAsANewPlayer) {
  Start();
  ASSERT_TRUE(GoHome());
  const LoginData robin = Account().AccountData.value();
  Server.AlterResponses([this](Client::TBase& record) {
    auto* login = dynamic_cast<Client::TLoginV2Response*>(&record);
    if (!login) return;
    const auto world = Server.World();
    const auto& somebody = world->Register("somebody");
    login->Credentials->Owner = somebody.Id;
    login->Credentials->Login = somebody.Login;
    login->Credentials->Password = somebody.Password;
    login->AccessToken->Key = world->LogIn(somebody);
  });
  Server.EndLogins();
  const auto game = Locator().Resolve<QuibSceneManager>();
  Account().ChangePlayerName("Robin the First", {});
  EXPECT_TRUE(App->FramesUntil([&] { return !game; }, 2000));
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Account().Owner(), "somebody");
  EXPECT_EQ(Server.World()->Players.at("somebody").Name, "somebody");

  Server.AlterResponses({});
  const int32_t starts = Server.Count("/tos/version");
  Account().SaveLogin(robin, "", PlayerInfo{.Name = "Robin"}, true);
  App->Frames(2);
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Server.Count("/tos/version"), starts + 1) << "an account change must restart the game once";
}

// A guest can only be identified by the data stored on the device.
TEST_F(LoginTest, LoginDataMissingInAResponseIsKept) {
  using Client::TLoginV2Response;
  Start();
  ASSERT_TRUE(GoHome());
  const std::string owner = Account().Owner(), name = Account().Name();
  const size_t players = Server.World()->Players.size();
  const std::pair<const char*, void (*)(TLoginV2Response&)> cases[] = {
      {"all but the token",
       [](auto& reported) {
         TLoginV2Response rest;
         rest.AccessToken = reported.AccessToken;
         reported = rest;
       }},
      {"each word", [](auto& reported) { reported.Credentials = Client::TCredentials(); }},
      {"the owner", [](auto& reported) { reported.Credentials->Owner = ""; }},
      {"the login", [](auto& reported) { reported.Credentials->Login = ""; }},
      {"the password", [](auto& reported) { reported.Credentials->Password = ""; }},
      {"most of another player's",
       [](auto& reported) { reported.Credentials->Owner = "ann", reported.Credentials->Password = ""; }}};
  for (const auto& [missing, leaveOut] : cases) {
    SCOPED_TRACE(missing);
    Server.AlterResponses([leaveOut](Client::TBase& record) {
      if (auto* login = dynamic_cast<TLoginV2Response*>(&record)) leaveOut(*login);
    });
    for (int32_t start = 0; start < 2; ++start) {
      Server.EndLogins();
      Start();
      ASSERT_TRUE(GoHome());
      Server.AlterResponses({});
    }
    EXPECT_EQ(Account().Owner(), owner);
    EXPECT_EQ(Account().Name(), name);
    EXPECT_EQ(Server.World()->Players.size(), players);
  }
}

TEST_F(LoginTest, AResponseWithoutATokenIsAFailedLogin) {
  const auto forgetToken = [](Client::TBase& record) {
    if (auto* login = dynamic_cast<Client::TLoginV2Response*>(&record)) login->AccessToken = Client::TAccessToken();
  };
  Server.AlterResponses(forgetToken);
  Start();
  EXPECT_FALSE(GoHome(3000));  // a minute
  EXPECT_TRUE(CanRead("Still looking for your account…")) << Texts();
  EXPECT_LE(Server.Count(Login), 15);
  EXPECT_LE(Server.Count(), 100);
  Server.AlterResponses({});
  ASSERT_TRUE(GoHome());

  Server.AlterResponses(forgetToken);
  Server.EndLogins();
  const int32_t logins = Server.Count(Login), calls = Server.Count();
  GoHome(3000);
  Play(30);
  EXPECT_LE(Server.Count(Login) - logins, 15);
  EXPECT_LE(Server.Count() - calls, 300);
  Server.AlterResponses({});
  EXPECT_TRUE(GoHome());
}

TEST_F(LoginTest, ANewNameIsUsedUnlessTheServerRejectsIt) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::pair<const char*, std::optional<bool>> cases[] = {{"Ann", true}, {"Ben", std::nullopt}, {"Cleo", false}};
  for (const auto& [name, success] : cases) {
    Server.AlterResponses([success = success](Client::TBase& record) {
      auto* change = dynamic_cast<Client::TPlayerNameChangeResponse*>(&record);
      if (change) *change = {};
      if (change && success) change->Success = *success;
    });
    std::optional<bool> isAccepted;
    Account().ChangePlayerName(name, [&](bool isSuccess) { isAccepted = isSuccess; });
    App->FramesUntil([&] { return isAccepted.has_value(); });
    EXPECT_EQ(isAccepted, success.value_or(true)) << name;
  }
  EXPECT_EQ(Account().Name(), "Ben");
}

TEST_F(LoginTest, TheLoginIsRetriedUntilTheServerResponds) {
  Server.InjectFault(Login, Fault::Garbled, 5);
  Start();
  EXPECT_TRUE(GoHome(6000));
}

TEST_F(LoginTest, TheFirstLoginWaitsForAttributionOnlyIfThereIsAnAdvertisingId) {
  const auto waited = [this](const Engine::Any& ids) {
    Account().Reset();
    std::filesystem::remove_all(Folder.Path + "/player");
    PlayedGame::Start(Folder.Path + "/player", Server.Address());
    Engine::Bridge::SetResponse("Device.AdvertisingIdentifier", ids);
    std::optional<double> start;
    App->FramesUntil([&] {
      if (CanRead("Agree")) Touch("Agree");
      if (!start && Account().State() == EAccountState::Login) start = Engine::Time::UnscaledNow();
      return Account().State() == EAccountState::Connected;
    });
    return Engine::Time::UnscaledNow() - start.value_or(-100);
  };
  EXPECT_LT(waited({}), 1);
  EXPECT_NEAR(waited(Engine::ValueMap{{"AdvertisingId", "ad"}}), 5, 1) << "the attribution service never responds";
}

TEST_F(LoginTest, ABannedPlayerSeesTheBanScreen) {
  Server.Refuse(Login, TECustomErrorType::ERROR_AUTHENTICATION_PLAYER_BANNED);
  Start();
  GoHome(1500);
  EXPECT_TRUE(Shows("PLAYER_BANNED"));
  EXPECT_EQ(Account().State(), EAccountState::Banned);
  Reset();
  App->Frames(2);
  GoHome(1500);
  EXPECT_TRUE(Shows("PLAYER_BANNED"));
}

TEST_F(LoginTest, APlayerSignedInToThePlatformLogsInWithThatAccount) {
  Start();
  LetIntoGooglePlay();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Server.Count(Login), 0);
  EXPECT_EQ(Server.Count("/authentication/v2/externalLogin"), 1);
  EXPECT_FALSE(Account().Owner().empty());
}

// The device has no stored credentials for this player.
TEST_F(LoginTest, APlatformLoginWithoutStoredCredentialsIsRenewed) {
  const auto leaveOut = [this](bool alsoOwner) {
    Server.AlterResponses([alsoOwner](Client::TBase& record) {
      auto* login = dynamic_cast<Client::TExternalLoginResponse*>(&record);
      if (!login) return;
      login->Credentials->Login = login->Credentials->Password = "";
      if (alsoOwner) login->Credentials->Owner = "";
    });
  };
  leaveOut(false);
  Start();
  LetIntoGooglePlay();
  ASSERT_TRUE(GoHome());
  const auto game = Locator().Resolve<QuibSceneManager>();
  const auto renewLogin = [this] {
    Server.EndLogins();
    Account().RefreshToken();
    App->FramesUntil([] { return Account().State() == EAccountState::Connected; });
    App->Frames(50);
  };
  renewLogin();
  EXPECT_TRUE(game);
  leaveOut(true);
  renewLogin();
  EXPECT_TRUE(game);
  leaveOut(false);
  ContextualTutorialContextData::UpdateValue(EFtueContextualData::CompetitivePlays, 5);
  Samples::LinkAccountsTo(*Server.World(), "ann");
  renewLogin();
  EXPECT_FALSE(game);
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Account().Owner(), "ann");
  EXPECT_EQ(ContextualTutorialContextData::GetValue(EFtueContextualData::CompetitivePlays), 0);
}

TEST_F(LoginTest, ALoginWithARefusedPlatformAccountIsRetried) {
  Start();
  Engine::Bridge::SetResponse("PlayGames.IsAuthenticated", true);
  Engine::Bridge::SetResponse("PlayGames.RequestServerSideAccess", "code");
  Server.Refuse("/authentication/v2/externalLogin", TECustomErrorType::ERROR_AUTHENTICATION_UNAUTHORIZED);
  App->FramesUntil([] { return Shows("TERMS_OF_SERVICE_POPUP"); });
  ASSERT_TRUE(GoHome());
  EXPECT_GE(Server.Count("/authentication/v2/externalLogin"), 2);
  EXPECT_EQ(Account().State(), EAccountState::Connected);
}

TEST_F(LoginTest, AResetInAnyLoginStateLeadsHome) {
  for (EAccountState state : {EAccountState::CheckSocial, EAccountState::Login, EAccountState::ValidateToken}) {
    Start();
    if (state == EAccountState::Login) Locator().Resolve<ClientDataStorage>()->AccountDataProvider.DeleteAll();
    bool isReset = false;
    EXPECT_TRUE(App->FramesUntil(
        [&] {
          for (const char* yes : {"Agree", "Accept"}) {
            if (CanRead(yes)) Touch(yes);
          }
          if (!isReset && Account().State() == state) {
            isReset = true;
            Reset();
          }
          return IsHome();
        },
        5000))
        << Engine::EnumName(state);
    EXPECT_TRUE(isReset) << Engine::EnumName(state);
  }
}

}  // namespace
}  // namespace Quib
