// The log of attacks on the player's banks, from the bank to the reward.
#include "app/samples/server/Raids.h"
#include "protocol/competitive_play.h"
#include "source/Features/Raids/BattleLogFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using Samples::Fault;

struct BattleLogTest : PlayedModes {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 20 * Hour)); }
  void Open(int32_t attacks) {
    for (int32_t i = 0; i < attacks; ++i) Samples::StealCrate(*Server.Player(), Server.Time());
    ASSERT_TRUE(Begin(Midnight + 21 * Hour));
    const auto log = The<BattleLogFacade>();
    ASSERT_TRUE(App->FramesUntil([&] { return int32_t(log->GetCachedDefenseLogs().size()) == attacks; }));
    Morvent::UIManager::Instance().ChangeState("BANK_MANAGER_POPUP");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Defence log"); }));
    Wait(1);  // until the popup has stopped moving
    Tap("Defence log");
    Wait(2);
  }
};

TEST_F(BattleLogTest, EachAttackGivesItsReward) {
  Open(2);
  EXPECT_TRUE(CanRead("Marlow") && CanRead("35") && CanRead("-5")) << Texts();
  const int32_t gold = Has("gold");
  Tap("Claim");
  ASSERT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 20; }));
  Wait(2);
  EXPECT_EQ(The<BattleLogFacade>()->GetCachedDefenseLogs().size(), 1u);
  ASSERT_TRUE(GoHome());
}

TEST_F(BattleLogTest, ARefusedRewardCanBeClaimedAgain) {
  Open(1);
  const int32_t gold = Has("gold");
  Server.InjectFault("/battlelog/claim", Fault::Fails);
  Tap("Claim");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Claim"); })) << Texts();
  EXPECT_EQ(Has("gold"), gold);
  Tap("Claim");
  EXPECT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 20; }));
}

// The row holds the longest names and the fullest teams.
TEST_F(BattleLogTest, TwoFullTeamsFitIntoARow) {
  Client::TPlayerCompetitivePlayDefenseLogEntry attack;
  attack.Id = "attack";
  attack.AttackerName = "Wilhelmina of the Northern Isles";
  attack.AttackerLevel = 60;
  attack.AttackerTrophiesCount = 123'456;
  attack.DefenderTrophiesOutcome = -125;
  attack.NumberOfStars = 2;
  for (const char* fighter : {"chief", "mend", "sage", "ember"}) {
    Client::TPlayerCharacterSnapshot snapshot;
    snapshot.CharacterItemId = fighter;
    snapshot.Level = 60;
    snapshot.Quality = 5;
    snapshot.Evolution = 3;
    attack.AttackerCharacters.emplace_back(snapshot);
    attack.DefenderCharacters.emplace_back(snapshot);
  }
  The<IBattleLog>()->DefenseLogList.assign(6, std::make_shared<PlayerItemCompetitivePlayDefenseLog>(attack));
  Morvent::UIManager::Instance().ChangeState("BATTLE_LOG");
  Wait(2);
  EXPECT_TRUE(CanRead("123,456") && CanRead("-125")) << Texts();
}

TEST_F(BattleLogTest, AnEmptyLogSaysSo) {
  Open(0);
  EXPECT_TRUE(CanRead("No new attacks on your banks.") && !CanTap("Claim")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
}

}  // namespace
}  // namespace Quib
