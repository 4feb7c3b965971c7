// The player's settings, and accounts with other providers.
#include "app/samples/server/Accounts.h"
#include "engine/device/Bridge.h"
#include "engine/files/Preferences.h"
#include "source/Features/Legal/GDPRFacade.h"
#include "source/Features/Profile/Accounts/AccountConflict.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/FacebookLogin.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

struct SettingsTest : ServiceCallGame {
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 900);
  }
  void OpenSettings() {
    Tap("Settings");
    ASSERT_TRUE(Until([] { return CanRead("Notifications"); })) << Texts();
    Wait();
  }
  void OpenAccounts() {
    OpenSettings();
    Tap("Accounts");
    ASSERT_TRUE(Until([] { return CanRead("Kestrix"); })) << Texts();
    WaitForResponses();
    Wait();
  }
  static std::array<bool, 4> Switches() {
    const auto device = The<MobileFacade>();
    return {device->EnableSfx(), device->EnableMusic(), device->EnableNotification(),
            MobileFacade::EnableHighPerformance()};
  }
};

TEST_F(SettingsTest, SettingsAreStored) {
  const auto before = Switches();
  OpenSettings();
  for (const char* what : {"Sounds", "Music", "Notifications", "Smoother graphics"}) {
    Tap(what);
    Wait(0.2f);
  }
  auto changed = Switches();
  for (size_t i = 0; i < before.size(); ++i) EXPECT_NE(changed[i], before[i]) << i;
  Engine::Preferences::Open(Folder.Path);  // a killed game only has the saved values
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Switches(), changed);
}

TEST_F(SettingsTest, EachScreenOfTheSettingsReturnsToThem) {
  The<GDPRFacade>()->SetGDPRRequired(false);  // then another law applies, which requires the button "Data sharing"
  OpenSettings();
  Tap("Copy");
  EXPECT_FALSE(CanRead("Copy"));
  Wait(1.5f);
  EXPECT_TRUE(CanRead("Copy"));

  Tap("Data sharing");
  ASSERT_TRUE(Until([] { return CanSee("CPRA_POPUP"); }));
  Wait();
  Tap("Don't share");
  EXPECT_TRUE(CanRead("You're not sharing any data."));
  Tap("Share");
  EXPECT_TRUE(CanRead("You're sharing your data."));
  PressBackKey();
  ASSERT_TRUE(Until([] { return CanSee("GAME_SETTINGS"); })) << Texts();
  Wait();
  Tap("Delete account");
  Wait();
  EXPECT_NE(Texts().find("Your browser will open"), std::string::npos) << Texts();
  Tap("Delete");
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
  Morvent::UIManager::Instance().ChangeState("GAME_SETTINGS", std::string("accounts"));
  EXPECT_TRUE(Until([] { return CanRead("Kestrix"); })) << Texts();
}

// ---- Accounts with other providers

TEST_F(SettingsTest, AnAccountCanBeConnectedAndDisconnected) {
  LetIntoFacebook();
  Engine::Bridge::SetResponse("PlayGames.IsAuthenticated", true);
  Engine::Bridge::SetResponse("PlayGames.RequestServerSideAccess", "code");
  Engine::Bridge::SetResponse("PlayGames.UserName", "Robin R.");
  OpenAccounts();
  for (const std::string provider : {"Facebook", "Google Play Games"}) {
    SCOPED_TRACE(provider);
    Tap("Connect", provider);
    ASSERT_TRUE(Until([] { return CanTap("Disconnect"); })) << Texts();
    EXPECT_TRUE(Until([] { return CanRead("Robin R."); }));
    Wait();
    for (const char* button : {"Cancel", "Disconnect"}) {
      Tap("Disconnect");
      ASSERT_TRUE(Until([&] { return CanRead("Disconnect " + provider + "?"); })) << Texts();
      Wait();
      Tap(button);
      Wait();
    }
    EXPECT_TRUE(Until([] { return !CanRead("Robin R."); })) << Texts();
  }
}

TEST_F(SettingsTest, ADeclinedSignInCanBeRepeated) {
  OpenAccounts();
  Tap("Connect", "Google Play Games");
  ASSERT_TRUE(Until([] { return CanTap("OK"); })) << Texts();
  Wait();
  Tap("OK");
  Wait();
  LetIntoFacebook();
  Tap("Connect", "Facebook");
  EXPECT_TRUE(Until([] { return CanTap("Disconnect"); })) << Texts();
}

// The page of the first provider needs an app that doesn't exist here. That of the second doesn't open, or is closed
// again.
TEST_F(SettingsTest, AFailedConnectionIsReportedAndCanBeRepeated) {
  OpenAccounts();
  for (const auto& [provider, leaves] : {std::pair("Facebook", false), {"Kestrix", false}, {"Kestrix", true}}) {
    Tap("Connect", provider);
    if (leaves) {
      Engine::Application::SetFocus(false);
      Wait(20);
      EXPECT_FALSE(CanRead("Your account couldn't be connected."));
      Engine::Application::SetFocus(true);
    }
    ASSERT_TRUE(Until([] { return CanRead("Your account couldn't be connected."); })) << provider << Texts();
    EXPECT_TRUE(CanRead(Engine::ToUpper(provider))) << Texts();
    Wait();
    Tap("OK");
    WaitForResponses();
    Wait();
    EXPECT_TRUE(CanTap("Connect")) << provider << Texts();
  }
}

TEST_F(SettingsTest, AnAccountConflictShowsThePlayersLevel) {
  LetIntoFacebook();
  std::optional<bool> isBound;
  AccountSystem::Instance().BindFacebook(false, [&](bool isSuccess, const auto&...) { isBound = isSuccess; });
  ASSERT_TRUE(Until([&] { return isBound.has_value(); }));
  Samples::LinkAccountsTo(*Server.World(), "ann");
  OpenAccounts();
  for (const auto& [present, shown] : {std::pair(12, 12), {0, 7}}) {  // 0: the server sends no progression
    The<InventoryFacade>()->PlayerExperience.Level = present;
    Tap("Connect", "Facebook");
    ASSERT_TRUE(Until([] { return CanRead("Which game?"); })) << Texts();
    Wait();
    const auto conflict = Engine::Scenes::FindAll<AccountConflictResolutionViewModel>().at(0);
    EXPECT_EQ(conflict->CurrentPlayerLevelBinding, shown);
    Tap("Cancel");
    Wait();
  }
}

struct Choice {
  std::vector<std::string> Taps;
  const char* Name;
  bool IsBound;
};
void PrintTo(const Choice& choice, std::ostream* out) { *out << testing::PrintToString(choice.Taps); }
struct ConflictTest : SettingsTest, testing::WithParamInterface<Choice> {};

TEST_P(ConflictTest, AConflictingAccountIsTakenOverOrItsPlayerLoaded) {
  LetIntoFacebook();
  OpenAccounts();
  Tap("Connect", "Facebook");
  ASSERT_TRUE(Until([] { return CanTap("Disconnect"); })) << Texts();
  const auto ann = Server.World()->Register("ann");
  AccountSystem::Instance().SaveLogin(LoginData{ann.Id, ann.Login, ann.Password}, "", PlayerInfo{.Name = ann.Name},
                                      true);
  App->Frames(2);
  ASSERT_TRUE(GoHome());

  OpenAccounts();
  Tap("Connect", "Facebook");
  ASSERT_TRUE(Until([] { return CanRead("Which game?"); })) << Texts();
  Wait();
  for (const std::string& button : GetParam().Taps) {
    Tap(button);
    Wait();
  }
  ASSERT_TRUE(GoHome()) << Texts();
  EXPECT_EQ(AccountSystem::Instance().Name(), GetParam().Name);
  OpenAccounts();
  EXPECT_EQ(CanTap("Disconnect"), GetParam().IsBound) << Texts();
}
INSTANTIATE_TEST_SUITE_P(Choices, ConflictTest,
                         testing::Values(Choice{{"Continue", "Yes"}, "Robin", true},
                                         Choice{{"ChooseRebind", "Continue", "Yes"}, "ann", true},
                                         Choice{{"ChooseRebind", "ChooseLoad", "Continue", "Cancel"}, "ann", false}));

}  // namespace
}  // namespace Quib
