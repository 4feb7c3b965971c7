// The player gets each claimed reward once, whatever fails.
#include <random>

#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/support/KilledGame.h"

namespace Quib {
namespace {

struct QuestClaimsTest : QuestsTest {};

TEST_F(QuestClaimsTest, QuickClaimsAreSentTogetherAndRewardedAtOnce) {
  BeginAtNoon();
  const auto before = OwnAmounts(Server);
  for (const char* name : {"goal_battles", "goal_potions", "quest_levels"}) {
    // The second tap must have no effect.
    for (int32_t tap = 0; tap < 2; ++tap) Service<Quests>()->ClaimQuest(Find(name), {});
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

TEST_F(QuestClaimsTest, ExperienceFromAClaimRaisesTheLevelAtOnce) {
  BeginAtNoon();
  AtServer([](Samples::PlayerQuests& quests) {
    auto& reward = quests.Find(Find("goal_battles")->UniqueId)->Config->Rewards[0];
    reward.ItemId = "account_xp";
    reward.Amount = 1'960;
  });
  BeginAtNoon();
  const auto& experience = Locator().Resolve<InventoryFacade>()->PlayerExperience;
  Service<Quests>()->ClaimQuest(Find("goal_battles"), {});
  Play(0.5);
  EXPECT_EQ(experience.CurrentLevelXp, 2'010);
  WaitForClaims();
  EXPECT_EQ(experience.Level, 8);
  EXPECT_EQ(experience.CurrentLevelXp, 10);
}

// While the claim is being sent, the game learns that the goal was claimed on another device.
TEST_F(QuestClaimsTest, ARefusedClaimDoesNotHideOtherChanges) {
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

TEST_F(QuestClaimsTest, AnOldResponseDoesNotOfferAClaimedGoalAgain) {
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

TEST_F(QuestClaimsTest, ASecondClaimAfterALostResponseShowsNoFailure) {
  BeginAtNoon();
  const Quest goal = Find("goal_potions");
  Server.InjectFault("/quests2/claim", Fault::Broken);
  bool isLost = false;
  Service<Quests>()->OnClaimFailure.Add([&](const Quests::Ids&) {
    if (!std::exchange(isLost, true)) Service<Quests>()->ClaimQuest(goal, {});  // the quests are reloaded a bit later
  });
  Service<Quests>()->ClaimQuest(goal, {});
  WaitForClaims();
  EXPECT_EQ(Server.Count("/quests2/claim"), 2);
  EXPECT_FALSE(Shows("ERROR")) << Texts();
  EXPECT_EQ(StateOf("goal_potions"), "Claimed");
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(QuestClaimsTest, ALostResponseDoesNotHideOtherRefusals) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  for (const bool isLater : {false, true}) {
    BeginAtNoon();
    const Quest goal = Find("goal_potions"), other = Find("goal_battles");
    AtServer([&](Samples::PlayerQuests& quests) { quests.Refused = {goal->UniqueId, other->UniqueId}; });
    Server.InjectFault("/quests2/claim", Fault::Silence);
    bool isLost = false;
    Service<Quests>()->OnClaimFailure.Add([&](const Quests::Ids&) {
      if (std::exchange(isLost, true) || isLater) return;
      for (const Quest& quest : {goal, other}) Service<Quests>()->ClaimQuest(quest, {});
    });
    Service<Quests>()->ClaimQuest(goal, {});
    if (isLater) {
      WaitForClaims();
      Service<Quests>()->ClaimQuest(goal, {});
    }
    EXPECT_TRUE(App->FramesUntil([] {
      const bool isReported = CanRead("A reward couldn't be delivered. Please try again.");
      if (CanTap("OK")) Touch("OK");  // the lost response is reported, too
      return isReported;
    })) << isLater
        << Texts();
  }
}

// ---- The possible errors

struct ClaimFault {
  const char* Name;
  void (*Cause)(QuestsTest& test);
  size_t Refused;          // of three goals
  const char* SecondGoal;  // its state afterwards, as the player sees it
};
void PrintTo(const ClaimFault& fault, std::ostream* out) { *out << fault.Name; }
template <Fault fault>
void InjectFault(QuestsTest& test) {
  test.Server.InjectFault("/quests2/claim", fault);
}
void RefuseSecond(QuestsTest& test) {
  test.AtServer([](Samples::PlayerQuests& quests) { quests.Refused = {Find("goal_potions")->UniqueId}; });
}
constexpr ClaimFault _claimFaults[] = {{"None", [](QuestsTest&) {}, 0, "Claimed"},
                                       {"OneRefused", &RefuseSecond, 1, "Claimable"},
                                       {"AllRefused", &InjectFault<Fault::Refused>, 3, "Claimable"},
                                       {"Error", &InjectFault<Fault::Fails>, 3, "Claimable"},
                                       {"Silence", &InjectFault<Fault::Silence>, 3, "Claimable"},
                                       {"BrokenOffResponse", &InjectFault<Fault::Broken>, 3, "Claimed"},
                                       {"GarbledResponse", &InjectFault<Fault::Garbled>, 3, "Claimed"}};

struct ClaimTest : QuestsTest, testing::WithParamInterface<ClaimFault> {};

TEST_P(ClaimTest, AfterAnyErrorTheRewardsMatchTheServer) {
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
INSTANTIATE_TEST_SUITE_P(Claims, ClaimTest, testing::ValuesIn(_claimFaults),
                         [](const auto& info) { return info.param.Name; });

TEST_F(QuestClaimsTest, ARefusedClaimDoesNotRestartTheGame) {
  BeginAtNoon();
  const std::string login = "/authentication/v2/login";
  const int32_t logins = Server.Count(login);
  RefuseSecond(*this);
  Service<Quests>()->ClaimQuest(Find("goal_potions"), {});
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("A reward couldn't be delivered. Please try again."); })) << Texts();
  Tap("OK");
  Play(5);
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_TRUE(IsHome());
  EXPECT_EQ(Server.Count(login), logins);
}

TEST_F(QuestClaimsTest, AfterRandomDaysTheGoalsMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(Begin(Midnight));
  std::mt19937 random(3);
  const int32_t days = getenv("LONG_RUNS") ? 300 : 10;
  for (int32_t day = 0; day < days; ++day) {
    ASSERT_TRUE(WaitForResponses());  // yesterday's last response contains yesterday's goals
    ASSERT_TRUE(Load());
    std::string story = "day " + std::to_string(day);
    for (const char* name : {"goal_battles", "goal_potions", "goal_spins", "all_goals", "harvest_wood"}) {
      const Quest quest = Find(name);
      ASSERT_NE(quest, nullptr) << story << " " << name;
      if (random() % 4 == 0) AtServer([&](Samples::PlayerQuests& quests) { quests.Refused.insert(quest->UniqueId); });
      if (random() % 4 == 0) {
        const auto fault = Fault(random() % 6);
        story += " " + Engine::EnumName(fault);
        Server.InjectFault("/quests2/claim", fault);
      }
      story += std::string(" ") + name;
      Service<Quests>()->ClaimQuest(quest, {});
      Play(double(random() % 40) / 10);
    }
    WaitForClaims();
    Server.ClearFaults();
    ASSERT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    for (const Quest& goal : Service<Quests>()->CachedDailyGoals) {
      AtServer([&](Samples::PlayerQuests& quests) {
        const Client::TQuest* response = quests.Find(goal->UniqueId);
        EXPECT_TRUE(response && ParseState(response->Progress->State) == goal->State)
            << story << ": " << goal->UniqueId;
      });
    }
    ASSERT_TRUE(GoHome()) << story;
    Sleep(Day);
  }
}

// ---- Killed between a tap and the response

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  PlayedGame::Service<Quests>()->LoadQuestsIfNotLoadingYet(0, {}, {});
  for (;; game.App->Frame()) {
    if (const Quest quest = Find("goal_potions"); quest && quest->State == EGoalQuestState::Claimable) {
      PlayedGame::Service<Quests>()->ClaimQuest(quest, {});
    }
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(QuestClaimsTest, AKilledGameLosesNoReward) {
  const int32_t kills = getenv("LONG_RUNS") ? 50 : 3;
  for (int32_t kill = 0; kill < kills; ++kill) {
    Server.SetTime(Midnight + kill * Day);  // each day has new goals
    const int32_t requestCount = Server.Count("/quests2/claim");
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(20'000 / kills * kill),
                            [&] { return Server.Count("/quests2/claim") > requestCount; });
    ASSERT_EQ(Server.Count("/quests2/claim"), requestCount + 1);
    ASSERT_TRUE(Begin(Midnight + kill * Day));
    ASSERT_TRUE(Load());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    EXPECT_NE(StateOf("goal_potions"), "Claimable") << kill;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
