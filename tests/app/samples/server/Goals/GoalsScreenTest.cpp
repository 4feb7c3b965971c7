// The texts and buttons of the goals' screen.
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Goals/Screen/EventQuestTabViewModel.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"

namespace Quib {
namespace {

struct GoalsScreenTest : QuestsTest {
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 1500);
  }
  static bool Gone(const std::string& text) { return !CanRead(text); }
  void OpenGoals() {
    Tap("Goals");
    ASSERT_TRUE(Until([] { return CanSee("DAILY_GOALS") && CanTap("Claim"); })) << Texts();
    Wait(1);
  }
  void OpenAtNoon() {
    BeginAtNoon();
    OpenGoals();
  }
};

TEST_F(GoalsScreenTest, AClaimedGoalDisappearsAndGivesItsReward) {
  OpenAtNoon();
  const int32_t gold = OwnAmounts(Server).at("gold");
  EXPECT_TRUE(CanRead("3/3") && CanRead("Win 3 battles") && CanRead("A good day")) << Texts();
  Tap("Claim", "Win 3 battles");
  Wait(0.3f);
  EXPECT_TRUE(CanRead("Win 3 battles"));  // the reward is shown first
  EXPECT_TRUE(Until([] { return Gone("Win 3 battles"); }));
  EXPECT_TRUE(CanRead("Use 2 potions"));
  EXPECT_EQ(OwnAmounts(Server).at("gold"), gold + 100);
  for (const char* goal : {"Use 2 potions", "Spin the wheel"}) Tap("Claim", goal);
  EXPECT_TRUE(Until([] { return CanRead("All done! The next goals are on their way."); })) << Texts();
  Tap("Claim");  // the reward of the whole day
  EXPECT_TRUE(Until([] { return CanRead("Well done! A new day, a new reward."); })) << Texts();
  WaitForClaims();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  Wait(1);
  EXPECT_FALSE(CanTap("Claim"));
}

TEST_F(GoalsScreenTest, TabsAcceptQuickTaps) {
  OpenAtNoon();
  AwaitTapAllowed();
  for (const char* tab : {"Achievements", "Today", "Achievements"}) {
    Touch(tab);
    App->Frames(5);
  }
  EXPECT_TRUE(Until([] { return CanRead("Level up heroes 5 times"); })) << Texts();
}

TEST_F(GoalsScreenTest, AFinishedQuestIsReplacedByTheNextOfItsChain) {
  OpenAtNoon();
  Tap("Achievements");
  ASSERT_TRUE(Until([] { return CanRead("Level up heroes 5 times"); })) << Texts();
  Wait();
  Tap("Claim");
  ASSERT_TRUE(Until([] { return CanRead("Level up heroes 10 times"); })) << Texts();
  EXPECT_TRUE(CanRead("Win 30 stars in adventures"));
  Wait(1);
  EXPECT_TRUE(CanRead("0/10")) << Texts();
  Tap("Go", "Level up heroes 10 times");
  EXPECT_TRUE(Until([] { return Shows("COLLECTION"); }));
}

TEST_F(GoalsScreenTest, OneTapClosesTheScreenFromAnyTab) {
  OpenAtNoon();
  for (const char* tab : {"Achievements", "Events", "Events", "Today", "Achievements"}) {
    Tap(tab);
    Wait();
  }
  Tap("Back");
  EXPECT_TRUE(Until([] { return CanSee("HOME"); }));
}

TEST_F(GoalsScreenTest, ALinkScrollsToItsQuest) {
  BeginAtNoon();
  DeepLinkManager::Instance().OpenInternalLink("fablorn://quest?quest_id=" + Find("harvest_stars")->UniqueId);
  ASSERT_TRUE(Until([] { return CanSee("EVENT_QUESTS") && CanRead("Win 10 stars in adventures"); })) << Texts();
  EXPECT_TRUE(CanTap("Go"));
  EXPECT_FALSE(CanRead("The great harvest"));  // the list has scrolled to the quest
}

TEST_F(GoalsScreenTest, NewGoalsAppearAtMidnightWhileTheScreenIsOpen) {
  ASSERT_TRUE(Begin(Midnight - 40 * Second));
  ASSERT_TRUE(Load());
  OpenGoals();
  Tap("Claim", "Win 3 battles");
  ASSERT_TRUE(Until([] { return Gone("Win 3 battles"); }));
  Play(50);
  EXPECT_TRUE(Until([] { return CanRead("Win 3 battles"); })) << Texts();
  EXPECT_EQ(Find("goal_battles")->UniqueId, "goal_battles@20000");
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(GoalsScreenTest, AFirstLoadThatFailsIsRepeatedSoon) {
  Server.InjectFault("/quests2/get", Fault::Refused, 100);
  ASSERT_TRUE(Begin(Midnight + 12 * Hour));
  Morvent::UIManager::Instance().ChangeState("DAILY_GOALS");
  Play(8);
  for (; CanTap("OK"); Wait()) Tap("OK");
  ASSERT_TRUE(CanSee("DAILY_GOALS")) << Texts();
  EXPECT_FALSE(CanRead("Win 3 battles") || CanRead("All done! The next goals are on their way."));
  Server.ClearFaults();
  Play(15);
  EXPECT_TRUE(CanRead("Win 3 battles")) << Texts();
}

TEST_F(GoalsScreenTest, SevenTabsWithLongNamesFit) {
  OpenAtNoon();
  EventQuestTabsUpdatedMessage events;
  const auto listener = Engine::Callback<void(const EventQuestTabsUpdatedMessage&)>(
      [&](const EventQuestTabsUpdatedMessage& message) { events = message; });
  Morvent::MessageRouter::AddListener<EventQuestTabsUpdatedMessage>(listener);
  Tap("Events");
  Wait();
  Morvent::MessageRouter::RemoveListener<EventQuestTabsUpdatedMessage>(listener);
  events.EventQuestsTabDatas.resize(5, events.EventQuestsTabDatas.at(0));
  Morvent::MessageRouter::RaiseMessage(events);
  for (auto* tab : Engine::Scenes::FindAll<EventQuestTabViewModel>()) tab->TabLabel = "Festival of the lanterns";
  Wait(2);
  EXPECT_EQ(Kestrix::Pandrel::TargetFinder::Places("Festival of the lanterns").size(), 5u) << Texts();
}

TEST_F(GoalsScreenTest, AGoalReappearsAfterARefusedClaim) {
  OpenAtNoon();
  AtServer([](Samples::PlayerQuests& quests) { quests.Refused = {Find("goal_battles")->UniqueId}; });
  Tap("Claim", "Win 3 battles");
  ASSERT_TRUE(Until([] { return Gone("Win 3 battles"); }));
  ASSERT_TRUE(Until([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  ASSERT_TRUE(GoHome());
  OpenGoals();
  EXPECT_TRUE(CanRead("Win 3 battles")) << Texts();
  WaitForClaims();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

}  // namespace
}  // namespace Quib
