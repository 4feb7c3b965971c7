#include "source/Features/Rewards/StageRewards.h"

#include <gtest/gtest.h>

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

// Calls back when the test tells it to.
struct Tables : RewardsFacade {
  struct Question {
    Ids Hashes;
    AllFound Take;
    Failed Fail;
  };
  std::vector<Question> Questions;
  void ListRewardHashInfo(const Ids& hashes, AllFound found, Failed failed) override {
    Questions.push_back({hashes, std::move(found), std::move(failed)});
  }
  void Tell(size_t question, int32_t gold) {
    RewardsFacade::Tables told;
    for (const std::string& hash : Questions[question].Hashes) {
      if (hash == "unknown") continue;
      const auto drop = std::make_shared<RewardDrop>();
      drop->ItemId = "gold";
      drop->Min = drop->Max = gold;
      told[hash] = std::make_shared<RewardInfoList>(hash, "");
      told[hash]->Guaranteed.push_back(std::make_shared<RewardInfoItem>("", "", false, drop, 1, nullptr));
    }
    Questions[question].Take(told);
  }
};

struct StageRewardsTest : testing::Test, TestScene {
  void SetUp() override { Load(""); }
};

TEST_F(StageRewardsTest, ACardKnowsWhetherItsRewardsAreLoadingOrMissing) {
  Tables tables;
  StageRewards rewards(tables, {});
  int32_t changes = 0;
  rewards.OnChanged.Add([&changes] { ++changes; });
  const auto see = [&rewards](const char* hash) {
    const auto drops = rewards.Find(hash, true, false);
    return !drops ? "a wheel" : drops->empty() ? "nothing" : std::to_string(drops->front()->Max) + " gold";
  };
  EXPECT_EQ(see("first"), "nothing");
  EXPECT_EQ(see(""), "nothing");

  rewards.Ask({"first", "unknown", ""});
  rewards.Ask({"second"});
  EXPECT_EQ(see("first"), "a wheel");
  EXPECT_EQ(see("unknown"), "a wheel");
  EXPECT_EQ(see(""), "nothing");
  tables.Tell(0, 10);
  EXPECT_EQ(see("first"), "10 gold");
  EXPECT_EQ(see("unknown"), "nothing");
  EXPECT_EQ(see("second"), "a wheel");
  tables.Questions[1].Fail();
  EXPECT_EQ(see("second"), "nothing");
  EXPECT_EQ(changes, 2);

  rewards.Ask({"first", "second"});  // the screen opens for the second time
  EXPECT_EQ(see("first"), "10 gold");
  EXPECT_EQ(see("second"), "a wheel");
  tables.Tell(2, 20);
  EXPECT_EQ(see("first"), "20 gold");
  EXPECT_EQ(see("second"), "20 gold");
}

// The player sees an error for each refusal, so the pauses between requests grow. If no card is shown, no request is
// sent.
TEST_F(StageRewardsTest, FailedRequestsAreRepeatedWhileACardIsShown) {
  Tables tables;
  StageRewards rewards(tables, {});
  const Engine::Callback<void()> show = [] {};
  rewards.OnChanged.Add(show);
  rewards.Ask({"first"});
  rewards.Ask({"second", "third"});
  tables.Questions[0].Fail();
  tables.Questions[1].Fail();
  App->Frames(150);
  ASSERT_EQ(tables.Questions.size(), 3u);
  EXPECT_EQ(tables.Questions[2].Hashes, (std::vector<std::string>{"first", "second", "third"}));
  EXPECT_FALSE(rewards.Find("third", true, false));
  tables.Questions[2].Fail();
  App->Frames(90);
  EXPECT_EQ(tables.Questions.size(), 3u);
  App->Frames(100);
  ASSERT_EQ(tables.Questions.size(), 4u);
  tables.Tell(3, 10);
  EXPECT_EQ(rewards.Find("third", true, false)->front()->Max, 10);
  rewards.Ask({"fourth"});
  tables.Questions[4].Fail();
  rewards.OnChanged.Remove(show);
  App->Frames(500);
  EXPECT_EQ(tables.Questions.size(), 5u);
}

}  // namespace
}  // namespace Quib
