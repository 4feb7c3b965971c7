// Player actions advance the goals, so that a new player completes the first ones on the first evening.
#include "app/samples/server/Tutorial.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/app/samples/server/Inventory/Evening.h"

namespace Quib {
namespace {

struct GoalProgressTest : PlayedModes {
  void SetUp() override {
    Server.RunAsPlayer(&Samples::BecomeNewcomer);
    Server.RunAsPlayer(&Samples::CompleteTutorial);
    PlayedModes::SetUp();
  }
  void Load() {
    bool isOver = false;
    const auto end = [&] { isOver = true; };
    Service<Quests>()->LoadQuestsIfNotLoadingYet(0, end, end);
    ASSERT_TRUE(App->FramesUntil([&] { return isOver; }));
  }
  static std::string Progress(const std::string& name) {
    const Quest quest = Find(name);
    return std::to_string(quest->CurrentProgress) + "/" + std::to_string(quest->TotalProgress);
  }
};

TEST_F(GoalProgressTest, ANewPlayersActionsAdvanceTheGoals) {
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  for (int32_t i = 0; i < 3; ++i) {
    ASSERT_TRUE(DrinkPotion("chief"));
    WaitForResponses();
  }
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::Give(call, "gold", 90);
    Samples::Give(call, "golden_ticket", 50);  // not gold
    Samples::Take(call, "gold", 40);           // spent gold was earned, too
  });
  Load();
  const std::map<std::string, std::string> progress{
      // includes the tutorial's battle
      {"goal_battles", "2/3"},     {"goal_potions", "2/2"},   {"goal_spins", "0/1"},      {"all_goals", "1/3"},
      {"harvest_battles", "2/12"}, {"harvest_stars", "6/10"}, {"harvest_potions", "3/8"}, {"harvest_gold", "390/500"},
      {"harvest_all", "0/6"},      {"milestone_1", "1/10"}};
  for (const auto& [name, expected] : progress) EXPECT_EQ(Progress(name), expected) << name;
  EXPECT_EQ(StateOf("goal_potions"), "Claimable");
  EXPECT_EQ(StateOf("goal_battles"), "Available");
}

TEST_F(GoalProgressTest, VictoriesRaiseTheLevelAndUnlockAlliances) {
  const auto isOpen = [] {
    return Service<FeatureItemService>()->IsPlayerFeatureAvailable(PlayerFeatureType::Alliance);
  };
  EXPECT_FALSE(isOpen());
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::Give(call, "account_xp", 80); });  // as after four victories
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  EXPECT_TRUE(App->FramesUntil(isOpen)) << Texts();
}

}  // namespace
}  // namespace Quib
