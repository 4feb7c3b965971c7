// The player's goals and quests, and their rewards.
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"

namespace Quib {
namespace {

TEST_F(QuestsTest, GoalsQuestsAndEventsAreInTheRightLists) {
  BeginAtNoon();
  const auto goals = Service<Quests>();
  const auto events = Service<EventQuestServiceOnline>();
  EXPECT_EQ(goals->CachedDailyGoals.size(), 3u);
  EXPECT_EQ(goals->CachedQuests.size(), 2u);
  EXPECT_EQ(goals->HeaderDailyGoal->ItemName, "goal_all");
  EXPECT_EQ(goals->NextResetDailyGoalsTimestamp, Midnight + Day);
  EXPECT_EQ(goals->MainHudQuestInfo, Find("goal_potions"));  // the most important claimable one
  EXPECT_EQ(Find("goal_battles")->ButtonLink, "fablorn://gamemodes");

  std::string tabs;
  for (const auto& tab : events->GetEventQuestsTabInfoCached()) tabs += tab->Id() + " ";
  EXPECT_EQ(tabs, "tab_events tab_battle_pass tab_season_quests ");
  std::string groups;
  for (const auto& event : events->GetEventQuestsCached(true)) groups += event->Name + " ";
  EXPECT_EQ(groups, "season season_quests harvest ");
  EXPECT_EQ(events->GetEventQuestsCached(true)[2]->BonusQuest, Find("harvest_all"));
  EXPECT_EQ(events->GetEventQuestsCached(true)[2]->RelatedQuests.size(), 6u);
  EXPECT_EQ(events->GetBadgeEventQuests().size(), 7u);
  EXPECT_EQ(events->GetBadgeBattlePassQuests().size(), 13u);
}

TEST_F(QuestsTest, ChangedAndEndedQuestsAreUpdated) {
  BeginAtNoon();
  const auto events = Service<EventQuestServiceOnline>();
  const Quest wood = Find("harvest_wood");
  AtServer([](Samples::PlayerQuests& quests) {
    std::erase_if(quests.All.RegularSideQuests, [](const auto& quest) { return quest.Id == "quest_levels"; });
    Client::TQuest& claimed = *quests.Find("quest_stars");  // as on another device
    claimed.Progress->State = Client::TEQuestState::COMPLETED;
    quests.ChangedAt["quest_stars"] = INT64_MAX;
  });
  ASSERT_TRUE(Load());
  EXPECT_EQ(StateOf("quest_levels"), "gone");
  EXPECT_EQ(StateOf("quest_stars"), "Claimed");
  EXPECT_EQ(Find("harvest_wood"), wood);  // must be the same object, because screens refer to it
}

TEST_F(QuestsTest, TheQuestsAreReloadedAfterSleeping) {
  BeginAtNoon();
  for (const auto& [hours, requestCount] : {std::pair(0, 0), {1, 1}}) {
    const int32_t before = Server.Count("/quests2/get");
    if (hours) Sleep(hours * Hour);
    Play(1);
    Service<Quests>()->LoadQuestsIfNotLoadingYet(240, {}, {});
    Play(3);
    EXPECT_EQ(Server.Count("/quests2/get") - before, requestCount);
  }
}

}  // namespace
}  // namespace Quib
