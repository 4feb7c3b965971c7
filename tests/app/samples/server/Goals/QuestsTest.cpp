// The player's goals, quests and battle pass, and what he gets for them.
#include "app/samples/server/Quests.h"

#include <random>

#include "client/QuibPlatformFacade.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/KilledGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Samples::Mishap;
using Quests = DailyGoalsAndQuestsService;
using Quest = Quests::Quest;

template <class T>
Engine::Ref<T> Service() {
  return PlayedGame::Locator().Resolve<ClientServices>()->Get<T>();
}

// "goal_battles" of today, "quest_levels"
Quest Find(const std::string& name) {
  const auto goals = Service<Quests>();
  for (const auto& list : {goals->CachedDailyGoals,
                           goals->CachedQuests,
                           Service<EventQuestServiceOnline>()->GetQuestsCached(false),
                           {goals->HeaderDailyGoal}}) {
    for (const Quest& quest : list) {
      if (quest && quest->UniqueId.substr(0, quest->UniqueId.find('@')) == name) return quest;
    }
  }
  return nullptr;
}
std::string StateOf(const std::string& name) {
  const Quest quest = Find(name);
  return quest ? Engine::EnumName(quest->State) : "gone";
}

struct QuestsTest : ClockedGame {
  bool Load() {
    bool isOver = false;
    const auto end = [&] { isOver = true; };
    Service<Quests>()->LoadQuestsIfNotLoadingYet(0, end, end);
    return App->FramesUntil([&] { return isOver; });
  }
  void BeginAtNoon() {
    ASSERT_TRUE(Begin(Midnight + 12 * Hour));
    ASSERT_TRUE(Load());
  }
  void WaitForClaims() {
    App->FramesUntil(
        [] { return !Service<Quests>()->IsClaimingQuestAsync && !Service<Quests>()->IsLoadingQuestsAsync; });
    App->FramesUntil([] { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0; });
  }
  template <class F>
  void AtServer(F change) {
    auto world = Server.World();
    change(world->Players.begin()->second.Of<Samples::PlayerQuests>());
  }
};

TEST_F(QuestsTest, GoalsQuestsAndEventsStandWhereTheyBelong) {
  BeginAtNoon();
  const auto goals = Service<Quests>();
  const auto events = Service<EventQuestServiceOnline>();
  EXPECT_EQ(goals->CachedDailyGoals.size(), 3u);
  EXPECT_EQ(goals->CachedQuests.size(), 2u);
  EXPECT_EQ(goals->HeaderDailyGoal->ItemName, "goal_all");
  EXPECT_EQ(goals->NextResetDailyGoalsTimestamp, Midnight + Day);
  EXPECT_EQ(goals->MainHudQuestInfo, Find("goal_potions"));  // the first of those that can be claimed
  EXPECT_EQ(Find("goal_battles")->ButtonLink, "fablorn://gamemodes/campaign");

  std::string tabs;
  for (const auto& tab : events->GetEventQuestsTabInfoCached()) tabs += tab->Id() + " ";
  EXPECT_EQ(tabs, "tab_events tab_battle_pass tab_season_quests ");
  std::string groups;
  for (const auto& event : events->GetEventQuestsCached(true)) groups += event->Name + " ";
  EXPECT_EQ(groups, "season season_quests harvest ");
  EXPECT_EQ(events->GetEventQuestsCached(true)[2]->BonusQuest, Find("harvest_all"));
  EXPECT_EQ(events->GetEventQuestsCached(true)[2]->RelatedQuests.size(), 2u);
  EXPECT_EQ(events->GetBadgeEventQuests().size(), 3u);
  EXPECT_EQ(events->GetBadgeBattlePassQuests().size(), 4u);
}

TEST_F(QuestsTest, TapsThatFollowEachOtherGoOutTogetherAndRewardAtOnce) {
  BeginAtNoon();
  const auto before = OwnAmounts(Server);
  for (const char* name : {"goal_battles", "goal_potions", "quest_levels"}) {
    for (int32_t tap = 0; tap < 2; ++tap) Service<Quests>()->ClaimQuest(Find(name), {});  // the second is one too many
    Play(0.5);
  }
  EXPECT_EQ(Server.Count("/quests2/claim"), 0);
  EXPECT_EQ(OwnAmounts(Server).at("gold"), before.at("gold") + 150);
  EXPECT_EQ(StateOf("quest_levels"), "Claimed");
  WaitForClaims();
  EXPECT_EQ(Server.Count("/quests2/claim"), 1);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_EQ(OwnAmounts(Server).at("gold"), before.at("gold") + 150);
  EXPECT_EQ(StateOf("quest_levels_2"), "Available");
}

TEST_F(QuestsTest, WhatTheServerEndsOrChangesIsSeen) {
  BeginAtNoon();
  const auto events = Service<EventQuestServiceOnline>();
  const Quest wood = Find("harvest_wood");
  AtServer([](Samples::PlayerQuests& quests) {
    std::erase_if(quests.All.RegularSideQuests, [](const auto& quest) { return quest.Id == "quest_levels"; });
    Client::TQuest& claimed = *quests.Find("quest_stars");  // on another device
    claimed.Progress->State = Client::TEQuestState::COMPLETED;
    quests.ChangedAt["quest_stars"] = INT64_MAX;
  });
  ASSERT_TRUE(Load());
  EXPECT_EQ(StateOf("quest_levels"), "gone");
  EXPECT_EQ(StateOf("quest_stars"), "Claimed");
  EXPECT_EQ(Find("harvest_wood"), wood);  // screens go on with it
}

TEST_F(QuestsTest, WhoHasSleptAsksAgain) {
  BeginAtNoon();
  for (const auto& [hours, asked] : {std::pair(0, 0), {1, 1}}) {
    const int32_t before = Server.Count("/quests2/get");
    if (hours) Sleep(hours * Hour);
    Play(1);
    Service<Quests>()->LoadQuestsIfNotLoadingYet(240, {}, {});
    Play(3);
    EXPECT_EQ(Server.Count("/quests2/get") - before, asked);
  }
}

TEST_F(QuestsTest, AnEventIsOverAlsoWhenTheFirstCallFails) {
  ASSERT_TRUE(Begin(Midnight - 20 * Second));
  ASSERT_TRUE(Load());
  Server.Spoil("/quests2/get", Mishap::Refused);
  Play(90);
  ASSERT_NE(Find("harvest_wood"), nullptr);
  EXPECT_EQ(Find("harvest_wood")->UniqueId, "harvest_wood@20000");
}

// While his claim is on its way he hears that somebody else was faster.
TEST_F(QuestsTest, ARefusedClaimHidesNoNews) {
  BeginAtNoon();
  const Quest goal = Find("goal_potions");
  Play(2);
  AtServer([&](Samples::PlayerQuests& quests) {
    quests.Find(goal->UniqueId)->Progress->State = Client::TEQuestState::COMPLETED;
    quests.ChangedAt[goal->UniqueId] = Server.Time() - Second;
  });
  Service<Quests>()->LoadQuestsAsync();
  Service<Quests>()->ClaimQuest(goal, {});
  WaitForClaims();
  EXPECT_NE(StateOf("goal_potions"), "Claimable");
}

TEST_F(QuestsTest, AnOlderAnswerDoesNotOfferAgainWhatHeHasClaimed) {
  BeginAtNoon();
  const Quest goal = Find("goal_potions");
  AtServer([&](Samples::PlayerQuests& quests) { quests.ChangedAt[goal->UniqueId] = INT64_MAX; });
  Service<Quests>()->LoadQuestsAsync();
  Service<Quests>()->ClaimQuest(goal, {});
  ASSERT_TRUE(App->FramesUntil([] { return !Service<Quests>()->IsLoadingQuestsAsync; }));
  App->Frames(2);
  EXPECT_TRUE(Service<Quests>()->IsClaimingQuestAsync);
  EXPECT_EQ(StateOf("goal_potions"), "Claimed");
}

// ---- The battle pass

struct BattlePassTest : QuestsTest {
  Engine::Ref<EventQuestServiceOnline> Events;

  void SetUp() override {
    BeginAtNoon();
    Events = Service<EventQuestServiceOnline>();
    App->FramesUntil([&] { return !Events->IsFirstGetPlayerBattlePassStatus; });
  }
  std::string Milestones() const {
    std::string states;
    for (const Quest& milestone : Events->BattlePass->RelatedQuests) states += Engine::EnumName(milestone->State) + " ";
    return states;
  }
  void ClaimAll() {
    bool isOver = false;
    Events->ClaimAllBattlePassQuests([&](const auto& drops) { isOver = !drops.empty(); }, [&] { isOver = true; });
    ASSERT_TRUE(App->FramesUntil([&] { return isOver; }));
    Play(2);
    WaitForClaims();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  }
};

TEST_F(BattlePassTest, ThePremiumOneGivesItsRewardsLater) {
  EXPECT_EQ(Milestones(), "Claimable Claimable Available ");
  EXPECT_EQ(Events->BattlePass->BattlePassInfo->FirstOffer->GetStoreProduct()->ProductId, "product_gems");
  ClaimAll();
  EXPECT_EQ(Milestones(), "PremiumClaimable PremiumClaimable Available ");
  EXPECT_FALSE(Events->BattlePass->HasClaimableQuest());

  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });  // he has bought it
  Events->GetPlayerBattlePassStatus();
  ASSERT_TRUE(App->FramesUntil([&] { return Events->IsPremiumBattlePass; }));
  EXPECT_TRUE(Events->BattlePass->IsUnlockingBattlePass());
  EXPECT_EQ(Events->BattlePass->LastClaimableQuestIndex, 1);
  ClaimAll();
  EXPECT_EQ(Milestones(), "Claimed Claimed Available ");
  ASSERT_TRUE(Load());
  EXPECT_EQ(Milestones(), "Claimed Claimed Available ");
  EXPECT_EQ(Events->BattlePass->CountBPClaimedQuests, 2);
}

TEST_F(BattlePassTest, ANewSeasonIsNotPremiumYet) {
  AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
  Events->GetPlayerBattlePassStatus();
  ASSERT_TRUE(App->FramesUntil([&] { return Events->IsPremiumBattlePass; }));
  const std::string season = Events->BattlePass->Id;
  std::string shown;
  Events->OnEventQuestsUpdated.Add([&](const auto&) {
    if (Events->BattlePass->Id != season) shown += Events->IsPremiumBattlePass ? "premium " : "free ";
  });
  Sleep(28 * Day);
  ASSERT_TRUE(Load());
  EXPECT_TRUE(shown.starts_with("free ")) << shown;
}

TEST_F(BattlePassTest, AnAnswerThatIsLostLosesNothing) {
  for (const auto mishap : {Mishap::Fails, Mishap::Broken}) {
    Server.Spoil("/battlePass/claimAllQuests", mishap);
    ClaimAll();
  }
  EXPECT_EQ(Milestones(), "PremiumClaimable PremiumClaimable Available ");
}

// ---- The day's turn

struct Night {
  const char* Name;
  void (*Pass)(QuestsTest& test);  // from 20 s before midnight on
};
void PrintTo(const Night& night, std::ostream* out) { *out << night.Name; }
constexpr Night _nights[] = {
    {"InPlay", [](QuestsTest& test) { test.Play(22); }},
    {"Asleep",
     [](QuestsTest& test) {
       test.Sleep(9 * ClockedGame::Hour);
       test.Play(10);
     }},
    {"DeviceADayAhead",
     [](QuestsTest& test) {
       test.TurnDevice(ClockedGame::Day);
       test.Play(22);
     }},
    {"DeviceADayBehind",
     [](QuestsTest& test) {
       test.TurnDevice(-ClockedGame::Day);
       test.Play(22);
     }},
    {"InAnotherTimeZone",
     [](QuestsTest& test) {
       test.SetTimeZone("EAST-9");
       test.Play(22);
     }},
    {"SilentServer",
     [](QuestsTest& test) {
       test.Play(19);
       test.Server.Spoil("/quests2/get", Mishap::Silence, 1000);
       test.Play(60, true);
       test.Server.Heal();
       test.Play(10);
     }},
};

struct NightTest : QuestsTest, testing::WithParamInterface<Night> {};

TEST_P(NightTest, TheEventsOfTheNewDayAreThere) {
  EngineRequestExecutor::TransferTimeoutSeconds = 2;
  ASSERT_TRUE(Begin(Midnight - 20 * Second));
  ASSERT_TRUE(Load());
  EXPECT_EQ(Find("harvest_wood")->UniqueId, "harvest_wood@19999");
  const int32_t asked = Server.Count("/quests2/get");
  GetParam().Pass(*this);
  ASSERT_NE(Find("harvest_wood"), nullptr);
  EXPECT_EQ(Find("harvest_wood")->UniqueId, "harvest_wood@20000");
  EXPECT_LE(Server.Count("/quests2/get"), asked + 2);
}
INSTANTIATE_TEST_SUITE_P(Nights, NightTest, testing::ValuesIn(_nights),
                         [](const auto& info) { return info.param.Name; });

TEST_F(QuestsTest, WhatIsClaimedAtTheLastSecondCounts) {
  for (const auto& [name, item, amount] : {std::tuple("goal_battles", "gold", 100), {"harvest_wood", "wood", 10}}) {
    ASSERT_TRUE(Begin(Midnight - 20 * Second));
    ASSERT_TRUE(Load());
    if (Find(name)->GoalQuestType == EGoalQuestType::EventQuestItem) {
      Service<Quests>()->NextResetDailyGoalsTimestamp += Hour;  // only the event ends
    }
    const double left = double(Midnight - Service<GlobalTimeService>()->ServerTime()) / Second;
    Play(left - 1);
    const int32_t before = ServersAmounts(Server).at(item);
    Service<Quests>()->ClaimQuest(Find(name), {});
    WaitForClaims();
    EXPECT_EQ(ServersAmounts(Server).at(item), before + amount) << name;
  }
}

TEST_F(QuestsTest, WhatIsClaimedBeforeThePhoneSleepsCounts) {
  BeginAtNoon();
  WaitForClaims();  // nothing else is on its way
  const int32_t before = ServersAmounts(Server).at("gold");
  Service<Quests>()->ClaimQuest(Find("goal_battles"), {});
  Engine::Application::SetPause(true);
  App->Frames(5);  // that long the system lets it run
  for (int32_t i = 0; i < 10'000 && ServersAmounts(Server).at("gold") == before; ++i) usleep(1000);
  Sleep(Day);
  WaitForClaims();
  EXPECT_EQ(ServersAmounts(Server).at("gold"), before + 100);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

// ---- What can go wrong

struct Trouble {
  const char* Name;
  void (*Cause)(QuestsTest& test);
  size_t Refused;          // of three goals
  const char* SecondGoal;  // what the player sees of it afterwards
};
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.Name; }
template <Mishap mishap>
void Spoil(QuestsTest& test) {
  test.Server.Spoil("/quests2/claim", mishap);
}
void RefuseSecond(QuestsTest& test) {
  test.AtServer([](Samples::PlayerQuests& quests) { quests.Refused = {Find("goal_potions")->UniqueId}; });
}
constexpr Trouble _troubles[] = {{"None", [](QuestsTest&) {}, 0, "Claimed"},
                                 {"OneRefused", &RefuseSecond, 1, "Claimable"},
                                 {"AllRefused", &Spoil<Mishap::Refused>, 3, "Claimable"},
                                 {"Error", &Spoil<Mishap::Fails>, 3, "Claimable"},
                                 {"Silence", &Spoil<Mishap::Silence>, 3, "Claimable"},
                                 {"LineCutInTheAnswer", &Spoil<Mishap::Broken>, 3, "Claimed"},
                                 {"AnswerOfSomebodyElse", &Spoil<Mishap::Garbled>, 3, "Claimed"}};

struct ClaimTest : QuestsTest, testing::WithParamInterface<Trouble> {};

TEST_P(ClaimTest, WhateverHappensHeHasWhatTheServerSays) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  BeginAtNoon();
  size_t refused = 0;
  Service<Quests>()->OnClaimFailure.Add([&](const Quests::Ids& ids) { refused += ids.size(); });
  GetParam().Cause(*this);
  for (const char* name : {"goal_battles", "goal_potions", "goal_spins"}) Service<Quests>()->ClaimQuest(Find(name), {});
  WaitForClaims();
  EXPECT_EQ(refused, GetParam().Refused);
  EXPECT_EQ(StateOf("goal_potions"), GetParam().SecondGoal);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}
INSTANTIATE_TEST_SUITE_P(Claims, ClaimTest, testing::ValuesIn(_troubles),
                         [](const auto& info) { return info.param.Name; });

TEST_F(QuestsTest, DaysOfTapsAndMishapsEndWithWhatTheServerSays) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(Begin(Midnight));
  std::mt19937 random(3);
  const int32_t days = getenv("LONG_RUNS") ? 300 : 10;
  for (int32_t day = 0; day < days; ++day) {
    ASSERT_TRUE(Load());
    std::string story = "day " + std::to_string(day);
    for (const char* name : {"goal_battles", "goal_potions", "goal_spins", "all_goals", "harvest_wood"}) {
      const Quest quest = Find(name);
      ASSERT_NE(quest, nullptr) << story << " " << name;
      if (random() % 4 == 0) AtServer([&](Samples::PlayerQuests& quests) { quests.Refused.insert(quest->UniqueId); });
      if (random() % 4 == 0) {
        const auto mishap = Mishap(random() % 5);
        story += " " + Engine::EnumName(mishap);
        Server.Spoil("/quests2/claim", mishap);
      }
      story += std::string(" ") + name;
      Service<Quests>()->ClaimQuest(quest, {});
      Play(double(random() % 40) / 10);
    }
    WaitForClaims();
    Server.Heal();
    ASSERT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    for (const Quest& goal : Service<Quests>()->CachedDailyGoals) {
      AtServer([&](Samples::PlayerQuests& quests) {
        const Client::TQuest* told = quests.Find(goal->UniqueId);
        EXPECT_TRUE(told && ParseState(told->Progress->State) == goal->State) << story << ": " << goal->UniqueId;
      });
    }
    ASSERT_TRUE(GoHome()) << story;
    Sleep(Day);
  }
}

// ---- Killed between tap and answer

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  Service<Quests>()->LoadQuestsIfNotLoadingYet(0, {}, {});
  for (;; game.App->Frame()) {
    if (const Quest quest = Find("goal_potions"); quest && quest->State == EGoalQuestState::Claimable) {
      Service<Quests>()->ClaimQuest(quest, {});
    }
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(QuestsTest, AKilledGameHasLostNothing) {
  const int32_t kills = getenv("LONG_RUNS") ? 50 : 3;
  for (int32_t kill = 0; kill < kills; ++kill) {
    Server.SetTime(Midnight + kill * Day);  // there are new goals
    const int32_t asked = Server.Count("/quests2/claim");
    KilledGame::PlayAndKill(Folder.Path, Server, [&] {
      for (int i = 0; i < 20'000 && Server.Count("/quests2/claim") == asked; ++i) usleep(1000);
      usleep(useconds_t(20'000 / kills * kill));
    });
    ASSERT_EQ(Server.Count("/quests2/claim"), asked + 1);
    ASSERT_TRUE(Begin(Midnight + kill * Day));
    ASSERT_TRUE(Load());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    EXPECT_NE(StateOf("goal_potions"), "Claimable") << kill;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
