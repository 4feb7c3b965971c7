// The cards of players: the player's own with name and titles, and those of others, who can be invited by an officer.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Profiles.h"
#include "engine/ui/Controls.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/matchmaking.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Profile/Card/EditPlayerNameViewModel.h"
#include "source/Features/Profile/PlayerProfileBadges.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

using Samples::Fault;

struct ProfileCardTest : ServiceCallGame {
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 900);
  }
  void Open(const Engine::Any& who) {
    Morvent::UIManager::Instance().ChangeState("PLAYER_PROFILE", who);
    EXPECT_TRUE(Until([] { return CanRead("Trophies"); })) << Texts();
    Wait(1);
  }
  void OpenOwn() {
    Tap("Portrait");
    EXPECT_TRUE(Until([] { return CanRead("Trophies"); })) << Texts();
    Wait(1);
  }
  void Type(const std::string& name) {
    Tap("EditName");
    ASSERT_TRUE(Until([] { return CanRead("What should the others call you?"); })) << Texts();
    Wait();
    Engine::TextInput* input = Engine::Scenes::FindAll<Engine::TextInput>().at(0);
    input->SetText("");
    input->Type(name);
    Wait(0.2f);
  }
};

TEST_F(ProfileCardTest, TheCardShowsTheLeaguesOnceTheyAreLoaded) {
  Server.InjectFault("/leaderboards/getLeaderboardConfigs", Fault::Refused, 10);
  Start();
  ASSERT_TRUE(GoHome());
  OpenOwn();
  EXPECT_FALSE(CanRead("Bronze league") || CanRead("Paper league")) << Texts();
  Server.ClearFaults();
  Server.AdvanceTime(120'000);  // the leagues are requested again
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Bronze league") && CanRead("Paper league"); })) << Texts();
}

TEST_F(ProfileCardTest, TheCardShowsTheTitleOnceTitlesAreLoaded) {
  Server.Player()->Title = "title_owl";
  for (const char* state : {"PLAYER_PROFILE", "PLAYER_TITLES"}) {
    SCOPED_TRACE(state);
    Server.InjectFault("/title/listGameTitles", Fault::Refused, 10);
    Start();
    ASSERT_TRUE(GoHome());
    Morvent::UIManager::Instance().ChangeState(state, std::string());
    Play(2);
    EXPECT_FALSE(CanRead("Owl") || CanTap("EditTitle")) << Texts();
    Server.ClearFaults();
    The<GameItemService>()->RefreshListModels();  // requests the titles again
    EXPECT_TRUE(Until([] { return CanRead("Owl"); })) << Texts();
    EXPECT_EQ(CanTap("EditTitle"), Shows("PLAYER_PROFILE"));
  }
}

TEST_F(ProfileCardTest, SeenTitlesAreNotNewAgainWhenLoadedLate) {
  const auto countNew = [] {
    return NotificationBadgeManager::Instance().GetNotificationValue<PlayerProfileNotificationBadgeNode>();
  };
  EXPECT_GT(countNew(), 0);
  Morvent::UIManager::Instance().ChangeState("PLAYER_TITLES");
  EXPECT_TRUE(Until([] { return CanRead("Owl"); })) << Texts();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(countNew(), 0);
  Server.InjectFault("/title/listGameTitles", Fault::Refused, 10);
  Start();
  ASSERT_TRUE(GoHome());
  Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  Server.ClearFaults();
  The<GameItemService>()->RefreshListModels();  // requests the titles again
  ASSERT_TRUE(Until([] { return The<PlayerProfileFacade>()->HaveTitles(); }));
  Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});
  WaitForResponses();
  Wait(2);
  EXPECT_EQ(countNew(), 0);
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(countNew(), 0);
}

TEST_F(ProfileCardTest, ANameIsFreeOnceAndThenCostsGems) {
  const int32_t gems = OwnAmounts(Server)["gems"];
  OpenOwn();
  for (const char* none : {"", "A", " A ", "Robin", "Robin "}) {
    Type(none);
    Tap("Save");
    EXPECT_TRUE(Shows("EDIT_PLAYER_NAME")) << none;
    Tap("Close");
    Wait();
  }
  Type("Wren ");  // phones add a space
  EXPECT_FALSE(CanRead("50"));
  Tap("Save");
  EXPECT_TRUE(Until([] { return CanRead("Wren") && CanRead("Trophies"); })) << Texts();
  EXPECT_EQ(Server.Player()->Name, "Wren");
  Type("Lark of the Hills");
  EXPECT_TRUE(Until([] { return CanRead("50"); }));
  Tap("Save");
  EXPECT_TRUE(Until([] { return Shows("PLAYER_PROFILE") && CanRead("Trophies"); })) << Texts();
  Tap("Close");
  Wait();
  EXPECT_TRUE(IsHome() && CanRead(AccountSystem::Instance().Name())) << Texts();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_EQ(OwnAmounts(Server)["gems"], gems - 50);
}

TEST_F(ProfileCardTest, ANameCannotBeBoughtBeforeItsPriceIsKnown) {
  auto& popup = Engine::SceneObject::Create("popup").Add<EditPlayerNameViewModel>();
  popup.OnShow();
  popup.PlayerNameChanged("Wren");
  EXPECT_FALSE(popup.ConfirmEnabled);
  EXPECT_TRUE(Until([&] { return popup.ConfirmEnabled.Value(); }));
}

TEST_F(ProfileCardTest, ANameSoldWhileTheGameEndedIsUsedAtTheNextStart) {
  Server.Player()->Name = "Wren";
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(Until([] { return CanRead("Wren"); })) << Texts();
}

TEST_F(ProfileCardTest, AfterAnyErrorTheNameMatchesTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  for (const Fault fault : {Fault::Refused, Fault::Fails, Fault::Silence, Fault::Broken}) {
    const std::string name = "New" + Engine::EnumName(fault);
    OpenOwn();
    Type(name);
    Server.InjectFault("/name/buyChangePlayerName", fault);
    Tap("Save");
    ASSERT_TRUE(WaitForResponses());
    Wait(2);
    ASSERT_TRUE(GoHome()) << name << Texts();
    EXPECT_EQ(AccountSystem::Instance().Name(), Server.Player()->Name) << name;
    EXPECT_TRUE(CanRead(Server.Player()->Name)) << name;
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << name;
  }
}

TEST_F(ProfileCardTest, ATitleCanBeSetAndRemoved) {
  const auto choose = [this](const char* title, const char* end) {
    ASSERT_TRUE(Until([] { return CanTap("EditTitle"); })) << Texts();
    Tap("EditTitle");
    ASSERT_TRUE(Until([] { return CanRead("My titles"); }));
    Wait();
    Tap(title);
    Tap(end);
    ASSERT_TRUE(Until([] { return Shows("PLAYER_PROFILE"); })) << Texts();
    Wait();
  };
  OpenOwn();
  // The levels of its two characters identify the team.
  const auto showsTeam = [] { return Texts().find("Latest team | 3 | 2 |") != std::string::npos; };
  EXPECT_TRUE(showsTeam()) << Texts();
  choose("Lark", "Close");
  EXPECT_TRUE(CanRead("No title yet") && showsTeam()) << Texts();
  choose("Owl", "OK");
  EXPECT_TRUE(Until([this] { return CanRead("Owl") && Server.Player()->Title == "title_owl"; })) << Texts();
  Server.InjectFault("/title/changePlayerTitle", Fault::Refused);
  choose("Lark", "OK");
  EXPECT_TRUE(Until([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  Wait();
  EXPECT_TRUE(Until([] { return CanRead("Owl"); })) << Texts();
  choose("Owl", "OK");
  EXPECT_TRUE(Until([this] { return CanRead("No title yet") && Server.Player()->Title.empty(); })) << Texts();
}

// ---- Other players

TEST_F(ProfileCardTest, EachPlayerHasACard) {
  Client::TMatchmakingEntry noOne;
  noOne.Name = "Marlow";
  noOne.Level = 8;
  for (const char* fighter : {"ogre", "thorn", "gale", "ash"}) {
    auto& defender = noOne.BattleDefenders.emplace_back();
    defender.Identifier = fighter;
    defender.Level = defender.Quality = defender.Evolution = 1;
  }
  Server.RunAsPlayer([](Samples::ServerCall& call) {  // as much text as a card can hold
    auto& profile = Samples::ListedProfile(call.World, "rival");
    profile.Name = "Wilhelmina North";
    profile.Level = 100;
    profile.Alliance->Id = profile.Alliance->Name = "The Grand Order Nine";
    profile.Quests->LatestCompletedTitle = "Win a hundred battles against giants";
    profile.League->CurrentTrophies = profile.League->HighestTrophies = 1'234'567;
    profile.League->Position = 123'456;
    profile.Pvp->LastBattleCharacterIds = {"chief", "judge", "chief", "judge"};
  });
  const std::pair<const char*, Engine::Any> cards[] = {
      {"Wilhelmina North", std::pair(std::string("rival"), std::string("tournament"))},
      {"Odd", std::string("resident_Odd")},                   // from another alliance, in the player's league
      {"Marlow", std::make_shared<MatchmakingEntry>(noOne)},  // an opponent without a real player
      {"Robin", std::pair(AccountSystem::Instance().Owner(), MakeCallback("back"))}};  // the player's own card, by id
  for (const auto& [name, who] : cards) {
    Open(who);
    EXPECT_TRUE(CanRead(name)) << Texts();
    EXPECT_EQ(CanTap("EditName"), std::string(name) == "Robin");
  }
  Type("Wren");
  Tap("Save");
  ASSERT_TRUE(Until([] { return CanRead("Wren") && CanRead("Trophies"); }));
  Wait();
  Tap("Close");
  EXPECT_EQ(AwaitCallback(), "back");
  Server.InjectFault("/player/profile/getPlayerProfile", Fault::Refused);
  Morvent::UIManager::Instance().ChangeState("PLAYER_PROFILE", std::string("resident_Vera"));
  EXPECT_TRUE(Until([] { return CanRead("This player can't be found right now."); }));
}

TEST_F(ProfileCardTest, ALateProfileDoesNotReplaceTheNextOne) {
  Server.DelayResponses("/player/profile/getPlayerProfile", 60'000);
  Morvent::UIManager::Instance().ChangeState("PLAYER_PROFILE", std::string("resident_Odd"));
  Wait();
  Morvent::UIManager::Instance().ChangeState("PLAYER_PROFILE", std::string());
  for (int32_t i = 0; i < 2000 && !CanRead("Robin"); ++i)
    App->Frame(), usleep(2000);  // until the player's card is shown
  Server.DelayResponses("/player/profile/getPlayerProfile", 0);
  ASSERT_TRUE(WaitForResponses());
  Wait();
  EXPECT_TRUE(CanRead("Robin") && !CanRead("Odd")) << Texts();
}

TEST_F(ProfileCardTest, AnOfficerCanInvitePlayers) {
  Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = "Larks"},
                                                   MakeCallback("done"), MakeCallback("refused"));
  ASSERT_EQ(AwaitCallback(), "done");
  const std::string odd = "resident_Odd";
  Server.InjectFault("/allianceinvite/sendRecruitmentInvite", Fault::Refused);
  Open(odd);
  Tap("Invite");
  ASSERT_TRUE(Until([] { return CanTap("OK"); })) << Texts();
  ASSERT_TRUE(GoHome());
  Open(odd);
  Tap("Invite");
  ASSERT_TRUE(Until([] { return CanRead("Invited to your alliance"); })) << Texts();
  Tap("Close");
  Wait();
  Open(odd);
  EXPECT_TRUE(CanRead("Invited to your alliance") && !CanTap("Invite"));

  Start();  // a restarted game has forgotten the invitation, but the server hasn't
  ASSERT_TRUE(GoHome());
  Open(odd);
  Tap("Invite");
  ASSERT_TRUE(Until([] { return CanRead("Already invited"); })) << Texts();
  Wait();
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanRead("Invited to your alliance")) << Texts();
}

}  // namespace
}  // namespace Quib
