/*
 * Checks that the facade caches reward tables, shares them between callers and forgets them when
 * they become outdated. Server stands in for the online service: it notes the ids at once and
 * holds the responses until Respond. That gap lets a test raise a message while a request is still
 * under way. Hashes and products are cached apart.
 */
#include "source/Features/Rewards/RewardsFacade.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {
namespace {

// A server that responds when the test tells it to.
struct Server : RewardInfoServiceOnline {
  explicit Server(ClientServices& services) : RewardInfoServiceOnline(services, {}) {}
  std::string Requested;
  std::vector<std::function<void()>> Responses;

  void Request(const Ids& ids, std::function<void(const Lists&)> known) {
    Lists tables;
    for (const std::string& id : ids) {
      Requested += id + " ";
      tables[id] = std::make_shared<RewardInfoList>(id, "");
    }
    // The tables are captured by value because the response runs after this call has returned.
    Responses.push_back([tables, known] { known(tables); });
  }
  void GetGachaRewardHashInfo(const std::string& hash, ListListener known, Done) override {
    Request({hash}, [hash, known](const Lists& tables) { known(tables.at(hash)); });
  }
  void ListRewardHashInfo(const Ids& hashes, ListsListener known, Done) override { Request(hashes, known); }
  void ListProductRewardInfos(const Ids& products, ListsListener known, Done) override { Request(products, known); }
  void Respond() {
    // The list is emptied before the callbacks run, so a request made by one of them waits for the
    // next Respond and doesn't disturb this loop.
    for (const auto& callback : std::exchange(Responses, {})) callback();
  }
};

struct RewardsFacadeTest : testing::Test {
  Engine::Application App;
  ClientServices Services;
  Server Service{Services};
  // Built in the constructor body, after the framework is added and the application started.
  std::optional<RewardsFacade> Rewards;
  size_t Found = 0;
  RewardsFacade::AllFound Count = [this](const RewardsFacade::Tables& tables) { Found = tables.size(); };

  RewardsFacadeTest() {
    Morvent::AddFramework();
    App.Start();
    Rewards.emplace(Service);
  }
  // Reading also clears the note, so a check sees just the requests since the last one.
  std::string Requested() { return std::exchange(Service.Requested, ""); }
};

TEST_F(RewardsFacadeTest, EachRewardIsRequestedOnceForAllCallers) {
  Rewards->GetGachaRewardHashInfo("wheel", {});
  Service.Respond();
  EXPECT_EQ(Requested(), "wheel ");
  // Wheel is known from the single request above, and the empty id and the second crate are
  // dropped, which leaves one id to request and two tables to report.
  Rewards->ListRewardHashInfo({"wheel", "crate", "", "crate"}, Count);
  Service.Respond();
  EXPECT_EQ(Requested(), "crate ");
  EXPECT_EQ(Found, 2u);

  Found = 0;
  Rewards->ListRewardHashInfo({"wheel", "crate"}, Count);
  EXPECT_EQ(Found, 0u);  // the callback is called later, never inside the call
  App.Frames(2);
  EXPECT_EQ(Found, 2u);
  Rewards->ListProductRewardInfos({"wheel"}, Count);  // the id of a product, which isn't the known hash of that name
  EXPECT_EQ(Requested(), "wheel ");
}

TEST_F(RewardsFacadeTest, ALevelUpClearsCachedRewards) {
  Rewards->ListRewardHashInfo({"crate"}, Count);
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  Service.Respond();
  // The caller still gets the late table, though it isn't cached.
  EXPECT_EQ(Found, 1u);
  EXPECT_FALSE(Rewards->TryGetCachedHashInfo("crate"));  // the response was for the previous level
  Rewards->ListRewardHashInfo({"crate"}, Count);
  Service.Respond();
  EXPECT_TRUE(Rewards->TryGetCachedHashInfo("crate"));
  // A region unlock clears the cache just as a level up does.
  Morvent::MessageRouter::RaiseMessage(EnqueuedRegionUnlockCommand{"north"});
  EXPECT_FALSE(Rewards->TryGetCachedHashInfo("crate"));
  EXPECT_EQ(Requested(), "crate crate ");
}

TEST_F(RewardsFacadeTest, ANewCatalogueClearsCachedProducts) {
  Rewards->ListProductRewardInfos({"offer"}, Count);
  Service.Respond();
  EXPECT_TRUE(Rewards->TryGetCachedProductInfo("offer"));
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated());
  EXPECT_FALSE(Rewards->TryGetCachedProductInfo("offer"));
}

}  // namespace
}  // namespace Quib
