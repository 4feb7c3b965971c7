/*
 * Checks what a card is told about its rewards while they load, arrive, fail or are requested
 * again. Find has three kinds of answer: null while the first drops are awaited, an empty list
 * when there is nothing to show, and the drops once known. Tables replaces the facade and keeps
 * each request, so a test decides when and how it ends.
 */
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
  struct Request {
    Ids Hashes;
    AllFound Take;
    Failed Fail;
  };
  std::vector<Request> Requests;
  void ListRewardHashInfo(const Ids& hashes, AllFound found, Failed failed) override {
    Requests.push_back({hashes, std::move(found), std::move(failed)});
  }
  void Respond(size_t request, int32_t gold) {
    RewardsFacade::Tables reported;
    for (const std::string& hash : Requests[request].Hashes) {
      // Left out of the response, as for a hash without a table; the card must then stop waiting.
      if (hash == "unknown") continue;
      const auto drop = std::make_shared<RewardDrop>();
      drop->ItemId = "gold";
      drop->Min = drop->Max = gold;
      reported[hash] = std::make_shared<RewardInfoList>(hash, "");
      reported[hash]->Guaranteed.push_back(std::make_shared<RewardInfoItem>("", "", false, drop, 1, nullptr));
    }
    Requests[request].Take(reported);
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

  rewards.Request({"first", "unknown", ""});
  rewards.Request({"second"});
  EXPECT_EQ(see("first"), "a wheel");
  EXPECT_EQ(see("unknown"), "a wheel");
  EXPECT_EQ(see(""), "nothing");
  tables.Respond(0, 10);
  EXPECT_EQ(see("first"), "10 gold");
  EXPECT_EQ(see("unknown"), "nothing");
  EXPECT_EQ(see("second"), "a wheel");
  tables.Requests[1].Fail();
  EXPECT_EQ(see("second"), "nothing");
  // One change for the response and one for the failure; the requests themselves raise none.
  EXPECT_EQ(changes, 2);

  // Known drops stay visible during a reload, while a hash that failed goes back to waiting.
  rewards.Request({"first", "second"});  // the screen opens for the second time
  EXPECT_EQ(see("first"), "10 gold");
  EXPECT_EQ(see("second"), "a wheel");
  tables.Respond(2, 20);
  EXPECT_EQ(see("first"), "20 gold");
  EXPECT_EQ(see("second"), "20 gold");
}

// The player sees an error for each refusal, so the pauses between requests grow. If no card is shown, no request is
// sent.
TEST_F(StageRewardsTest, FailedRequestsAreRepeatedWhileACardIsShown) {
  Tables tables;
  StageRewards rewards(tables, {});
  // Kept in a variable so that the same callback can be removed later. A listener is what counts
  // as a shown card.
  const Engine::Callback<void()> show = [] {};
  rewards.OnChanged.Add(show);
  rewards.Request({"first"});
  rewards.Request({"second", "third"});
  tables.Requests[0].Fail();
  tables.Requests[1].Fail();
  App->Frames(150);
  ASSERT_EQ(tables.Requests.size(), 3u);
  // Both failures end up in one repeated request with all three hashes.
  EXPECT_EQ(tables.Requests[2].Hashes, (std::vector<std::string>{"first", "second", "third"}));
  EXPECT_FALSE(rewards.Find("third", true, false));
  tables.Requests[2].Fail();
  App->Frames(90);
  // 90 frames are too short for the second pause; after 190 the request has been sent.
  EXPECT_EQ(tables.Requests.size(), 3u);
  App->Frames(100);
  ASSERT_EQ(tables.Requests.size(), 4u);
  tables.Respond(3, 10);
  EXPECT_EQ(rewards.Find("third", true, false)->front()->Max, 10);
  rewards.Request({"fourth"});
  tables.Requests[4].Fail();
  // With no listener left, even 500 frames bring no sixth request.
  rewards.OnChanged.Remove(show);
  App->Frames(500);
  EXPECT_EQ(tables.Requests.size(), 5u);
}

}  // namespace
}  // namespace Quib
