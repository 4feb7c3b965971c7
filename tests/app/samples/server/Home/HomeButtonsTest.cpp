// The buttons over the town, the quest beside them, and messages about recent events.
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "engine/device/Bridge.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatMessage.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Features/Home/TopBar/TopLeaderboardEventsViewModel.h"
#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

struct HomeButtonsTest : QuestsTest {
  void SetUp() override { BeginAtNoon(); }
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 900);
  }
};

TEST_F(HomeButtonsTest, EachButtonOpensItsScreenAndReturns) {
  static constexpr std::pair<const char*, const char*> doors[] = {
      {"Goals", "DAILY_GOALS"},       {"Leagues", "LEADERBOARDS"},   {"Heroes", "COLLECTION"},
      {"BATTLE", "GAME_MODES"},       {"Letter", "INBOX"},           {"Alliances", "TOP_ALLIANCES_POPUP"},
      {"Portrait", "PLAYER_PROFILE"}, {"Settings", "GAME_SETTINGS"}, {"Energy", "BUY_ENERGY_POPUP"},
      {"Trophies", "LEADERBOARDS"}};
  for (const auto& [button, state] : doors) {
    Tap(button);
    EXPECT_TRUE(Until([state] { return Shows(state); })) << button;
    for (int32_t layer = 1; layer < 9; ++layer) Morvent::UIManager::Instance().DisableLayer(layer);
    Morvent::UIManager::Instance().ChangeState("HOME");
    ASSERT_TRUE(GoHome()) << button;
  }
}

TEST_F(HomeButtonsTest, TheBackKeyHidesTheGameOnPhonesAndElsewhereAsksToQuit) {
  ASSERT_TRUE(GoHome());
  Engine::Device().IsMobile = true;
  int32_t reportCount = 0;
  Morvent::MessageRouter::AddListener<QuitApplicationMessage>([&reportCount](const auto&) { ++reportCount; });
  PressBackKey();
  Wait();
  EXPECT_EQ(reportCount, 1);
  EXPECT_EQ(Engine::Bridge::Calls("App.MoveToBackground").size(), 1u);
  EXPECT_TRUE(IsHome()) << Texts();
  Engine::Device().IsMobile = false;
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("Do you want to leave the game?"));
  EXPECT_EQ(reportCount, 1);
}

TEST_F(HomeButtonsTest, ARacesRewardIsOfferedUntilItExpires) {
  Server.Player().Of<Samples::EventPoints>()->ByEvent["race_1"] = 50;
  The<EventLeaderboardFacade>()->ForceUpdateLeaderboards();
  WaitForResponses();
  const auto offersIt = [] {
    const auto& leagues = *Engine::Scenes::FindAll<TopLeaderboardEventsViewModel>().at(0);
    return leagues.ButtonState == TopLeaderboardEventsViewModel::EButtonStates::Claim;
  };
  Sleep(4 * Day - Minute);
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(Until(offersIt));
  Play(70);
  EXPECT_FALSE(offersIt());
}

// ---- The quest

TEST_F(HomeButtonsTest, OneTapClaimsAQuestAndTheNextOneFollows) {
  const int32_t gold = The<InventoryFacade>()->Currency.Gold;
  ASSERT_TRUE(CanRead("Use 2 potions"));
  Tap("Use 2 potions");
  ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  EXPECT_FALSE(CanTap("Use 2 potions"));
  EXPECT_EQ(Texts().find("{0}"), std::string::npos) << Texts();
  ASSERT_TRUE(GoHome());
  WaitForClaims();
  EXPECT_TRUE(CanRead("Win 3 battles")) << Texts();
  EXPECT_EQ(The<InventoryFacade>()->Currency.Gold, gold + 50);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  Tap("Win 3 battles");  // now the popup is loaded, and opens before the player has the reward
  EXPECT_TRUE(Until([] { return CanRead("You own 5,150"); })) << Texts();
}

TEST_F(HomeButtonsTest, TheNextQuestCanBeClaimedAfterALinkClosedTheReward) {
  Tap("Use 2 potions");
  ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  Wait(1);
  DeepLinkManager::Instance().OpenUri("fablorn://inbox");
  ASSERT_TRUE(Until([] { return Shows("INBOX"); })) << Texts();
  ASSERT_TRUE(GoHome());
  WaitForClaims();
  Tap("Win 3 battles");
  EXPECT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
}

TEST_F(HomeButtonsTest, ClaimedQuestsAreReplacedByGoalsThatOpenTheirScreens) {
  Tap("Use 2 potions");
  ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  ASSERT_TRUE(GoHome());
  WaitForClaims();
  AtServer([](Samples::PlayerQuests& quests) {  // the next day may have the same goals
    for (Client::TQuest& goal : quests.All.DailyQuests) goal.Progress->State = Client::TEQuestState::AVAILABLE;
    quests.Find("quest_stars")->Progress->State = Client::TEQuestState::COMPLETED;
    for (auto& [id, changedAt] : quests.ChangedAt) changedAt = INT64_MAX;
  });
  ASSERT_TRUE(Load());
  ASSERT_TRUE(Until([] { return CanTap("Use 2 potions"); })) << Texts();
  Tap("Use 2 potions");
  EXPECT_TRUE(Until([] { return Shows("COLLECTION"); }));
}

TEST_F(HomeButtonsTest, AfterAnyResponseToAClaimTheItemsMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  for (const Fault fault : {Fault::Refused, Fault::Fails, Fault::Silence, Fault::Broken}) {
    const std::string name = Engine::EnumName(fault);
    Server.InjectFault("/quests2/claim", fault);
    ASSERT_TRUE(Until([] { return CanTap("Use 2 potions") || CanTap("Win 3 battles"); })) << name << Texts();
    Tap(CanTap("Use 2 potions") ? "Use 2 potions" : "Win 3 battles");
    Wait(3);
    ASSERT_TRUE(GoHome()) << name << Texts();
    WaitForClaims();
    ASSERT_TRUE(GoHome()) << name << Texts();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << name;
  }
}

// Only the server knows which gadget it gives, so nothing is shown before.
TEST_F(HomeButtonsTest, AGadgetIsShownOnlyAfterTheServersResponse) {
  AtServer([](Samples::PlayerQuests& quests) {
    auto& quest = *quests.Find(Find("goal_potions")->UniqueId);
    quest.Config->Rewards = {Client::TItemDrop()};
    quest.Config->Rewards[0].ItemId = "drop_common_guard";
    quest.Config->Rewards[0].Amount = 1;
    quests.Refused = {quest.Id};
  });
  const auto promiseIt = [] {
    Find("goal_potions")->Rewards = {std::make_shared<GIItemDropEntity>("drop_common_guard", 1)};
  };
  promiseIt();
  Tap("Use 2 potions");
  Wait(0.2f);
  EXPECT_FALSE(Shows("REWARD_SYSTEM_POPUP"));
  WaitForClaims();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(Until([] { return CanTap("Use 2 potions"); })) << Texts();

  AtServer([](Samples::PlayerQuests& quests) { quests.Refused.clear(); });
  Wait(3);  // by then all quests have been reloaded
  promiseIt();
  Server.DelayResponses("/quests2/claim", 60);
  Tap("Use 2 potions");
  Wait(0.2f);
  Morvent::UIManager::Instance().ChangeState("COLLECTION");  // the player opens another screen, and must be told there
  EXPECT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
  Wait(2);
  EXPECT_TRUE(CanRead("You own 3")) << "the popup must show the gadget: " << Texts();
  ASSERT_TRUE(GoHome());
  EXPECT_FALSE(CanRead("Use 2 potions"));
}

// The popup opens before the player has the pieces, unless it waits for a gadget.
TEST_F(HomeButtonsTest, AHerosPiecesCountUpFromThePresentAmount) {
  int32_t pieces = The<InventoryFacade>()->GetItemQuantity("piece_ember");
  for (const bool hasGadget : {false, true}) {
    std::vector<Client::TItemDrop> rewards(1);
    rewards[0].ItemId = "piece_ember";
    rewards[0].Amount = 5;
    if (hasGadget) {
      rewards.emplace_back().ItemId = "drop_common_guard";
      rewards[1].Amount = 1;
    }
    const char* title = hasGadget ? "Win 3 battles" : "Use 2 potions";
    const Quest quest = Find(hasGadget ? "goal_battles" : "goal_potions");
    quest->Rewards = GIItemDropEntity::ConvertListFromTItemDrop(rewards);
    AtServer([&](Samples::PlayerQuests& quests) { quests.Find(quest->UniqueId)->Config->Rewards = rewards; });
    ASSERT_TRUE(Until([title] { return CanTap(title); })) << Texts();
    Tap(title);
    ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); }));
    Wait(4);
    pieces += 5;
    EXPECT_TRUE(CanRead(std::to_string(pieces))) << Texts();
    ASSERT_TRUE(GoHome());
    WaitForClaims();
    EXPECT_EQ(The<InventoryFacade>()->GetItemQuantity("piece_ember"), pieces);
  }
}

// ---- Messages

TEST_F(HomeButtonsTest, AGoalsProgressIsShownForAMoment) {
  Morvent::MessageRouter::RaiseMessage(TooltipItemMessage{Find("quest_stars")});
  EXPECT_TRUE(Until([] { return CanRead("4/30"); }));
  Wait(4);
  EXPECT_FALSE(CanRead("4/30"));

  Morvent::MessageRouter::RaiseMessage(TooltipItemMessage{Find("quest_stars")});
  EXPECT_TRUE(Until([] { return CanRead("4/30"); }));
  Morvent::UIManager::Instance().ChangeState("COLLECTION");
  Wait();
  Morvent::UIManager::Instance().ChangeState("HOME");
  Wait();
  EXPECT_FALSE(CanRead("4/30")) << "the message must not return with the town";
}

TEST_F(HomeButtonsTest, EventPointsAreShownTogetherHighestFirst) {
  auto& dispatcher = EventLeaderboardDeltaDispatcher::Instance();
  dispatcher.DispatchCallback.Raise({{"race_1", {5, 20}}, {"nobody knows it", {7}}});
  Wait(1);
  dispatcher.DispatchCallback.Raise({{"race_1", {10}}});
  Wait(3);
  EXPECT_FALSE(CanRead("+20"));  // points wait a while for others, to be shown together
  ASSERT_TRUE(Until([] { return CanRead("+5"); }));
  EXPECT_TRUE(CanRead("+20") && CanRead("+10") && !CanRead("+7"));
  Wait(2);
  EXPECT_FALSE(CanRead("+5"));

  Reset();  // the dispatcher outlives the reset
  ASSERT_TRUE(GoHome());
  dispatcher.DispatchCallback.Raise({{"race_1", {5}}});
  EXPECT_TRUE(Until([] { return CanRead("+5"); }));
}

TEST_F(HomeButtonsTest, TheLastTwoAllianceMessagesAreShownAtHome) {
  bool isFounded = false;
  Service<AllianceServiceOnline>()->CreateAlliance("alliance", "recipe_alliance", {.Name = "Owls"},
                                                   [&] { isFounded = true; }, {});
  ASSERT_TRUE(WaitInRealTime([&] { return isFounded && CanSee("ALLIANCE_CREATED"); }));
  Tap("Close");
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("[OWL]\nOwls"); }));
  const auto chat = The<ChatFacade>();
  const auto say = [&](const std::string& alliance, const std::string& text) {
    const std::string channel = chat->GetChannelName(EChannelCategory::Alliance, alliance);
    chat->ChatMessageReceived.Raise(channel, ChatMessage{.PlayerId = "ann", .PlayerName = "Ann", .Message = text});
  };
  const std::string owls = The<AllianceFacade>()->GetCurrentAllianceId();
  EXPECT_TRUE(WaitInRealTime([&] {  // repeated, because the speech bubble starts listening only after a while
    for (const char* text : {"One", "Two", "Three"}) say(owls, text);
    return CanRead("Two") && CanRead("Three");
  }));
  say("others", "Four");
  Wait();
  EXPECT_FALSE(CanRead("One") || CanRead("Four"));
}

// ---- Everything together

TEST_F(HomeButtonsTest, RandomTapsLeaveAWayHomeAndACorrectTopBar) {
  const std::vector<std::string> buttons{
      "Goals",    "Leagues",  "Heroes", "BATTLE", "Letter", "Alliances",     "Chat",          "Portrait",
      "Settings", "Trophies", "Energy", "Gold",   "Gems",   "Use 2 potions", "Win 3 battles", "Back",
      "Home",     "Close",    "OK",     "Claim",  "No",     "Continue"};
  const std::vector<std::string> paths{"/quests2/", "/inbox/", "/leaderboards/", "/player/profile/", "/alliance/"};
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(2, 60, [&](uint32_t life) {
    std::mt19937 random(life);
    std::string taps;
    for (int32_t tap = 0; tap < 60; ++tap) {
      if (random() % 10 == 0) Server.InjectFault(paths[random() % paths.size()], Fault(random() % 6));
      auto seen = buttons;
      std::erase_if(seen, [](const std::string& button) { return !CanTap(button); });
      taps += seen.empty() ? "" : TapAnything(random, seen);
      Wait(float(random() % 10) / 10);
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << taps << Texts();
    WaitForClaims();
    ASSERT_TRUE(GoHome()) << taps << Texts();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << taps;
    std::string gold = std::to_string(The<InventoryFacade>()->Currency.Gold);
    if (gold.size() > 3) gold.insert(gold.size() - 3, ",");
    EXPECT_TRUE(Until([&] { return CanRead(gold); })) << taps << Texts();
    EXPECT_TRUE(CanTap("BATTLE") && CanTap("Settings")) << taps << Texts();
  });
}

}  // namespace
}  // namespace Quib
