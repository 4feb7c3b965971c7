#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Badges/SeenBadgesNode.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Counts = std::map<std::string, int32_t>;
Counts Waiting;  // by the ids of the nodes
int32_t UpdateCount = 0;

struct Thing : NotificationBadgeNode {
  explicit Thing(std::string id, bool autoReset = false) : NotificationBadgeNode(std::move(id), autoReset) {}
  void UpdateNode(const InventoryItemsMessage&) override {
    ++UpdateCount;
    if (NodeId() == "broken") throw Engine::Error("Nobody can count this.");
    _ownValue = Waiting[NodeId()];
  }
};
struct HiddenThing : Thing {  // shown only on its own screen
  explicit HiddenThing(std::string id) : Thing(std::move(id)) { _isSummable = false; }
};

// Has a child for each new thing.
struct Things : SeenBadgesNode {
  Things() : SeenBadgesNode(EPersistentDataKey::StoreBadgeData) {
    for (const char* id : {"broken", "a", "b"}) Add(id);
    AddChild(Engine::MakeOwned<HiddenThing>("a"));
  }
  void UpdateNode(const InventoryItemsMessage& changes) override {
    for (const auto& item : changes.Items) Add(item->ItemId);
    RemoveChildren([&](const auto& child) { return std::ranges::count(changes.RemovedItemIds, child.NodeId()) > 0; });
  }
  void Add(const std::string& id) {
    AddChild(Engine::MakeOwned<Thing>(id, true));
    GetChildren().back()->Active = !WasSeen(id);
  }
};
const NotificationBadgeManager::Entry<Things, HomeScreenNotificationBadgeNode> _things(1);

struct AnyThing : NotificationBadgeNode {
  AnyThing() { _isFilter = true; }
};
struct SomeOfThem : Thing {
  SomeOfThem() : Thing("b") {}
};
const NotificationBadgeManager::Entry<AnyThing, HomeScreenNotificationBadgeNode> _any(2);
const NotificationBadgeManager::Entry<SomeOfThem, AnyThing> _some(1);

struct NotificationBadgeTest : testing::Test, TestScene {
  NotificationBadgeManager* Badges = nullptr;
  NotificationBadgeTest() {
    Waiting = {{"a", 2}, {"b", 3}};
    Load("");
    Badges = &NotificationBadgeManager::Instance();
    Badges->Initialize();
    App->Frames(3);
  }
  template <class T>
  int32_t Count(const std::string& id = "") {
    return Badges->GetNotificationValue<T>(id, true);
  }
  void Change(const std::vector<std::string>& come, const std::vector<std::string>& gone = {}) {
    InventoryItemsMessage message;
    for (const auto& id : come) {
      message.Items.push_back(std::make_shared<PlayerItem>("", id, EPlayerItemType::Token, 1));
    }
    message.RemovedItemIds = gone;
    Morvent::MessageRouter::RaiseMessage(message);
  }
};

TEST_F(NotificationBadgeTest, EachBadgeCountsItsChildren) {
  EXPECT_EQ(Count<Thing>("a"), 2);
  EXPECT_EQ(Count<HiddenThing>("a"), 2);
  EXPECT_EQ(Count<Things>(), 5);
  EXPECT_EQ(Count<AnyThing>(), 1);
  EXPECT_EQ(Count<HomeScreenNotificationBadgeNode>(), 6);
  EXPECT_EQ(Count<RootNotificationBadgeNode>(), 6);
  EXPECT_EQ(Count<Thing>("nobody"), 0);
  EXPECT_NE(Problems().find("Nobody can count this."), std::string::npos);
}

TEST_F(NotificationBadgeTest, ChangesOfAFrameAreCountedTogetherInTheNextOne) {
  UpdateCount = 0;
  Change({});
  App->Frames(3);
  EXPECT_EQ(UpdateCount, 0);
  Waiting["c"] = 1;
  Change({"c"}, {"a"});
  Change({"d"});
  App->Frames(3);
  EXPECT_EQ(UpdateCount, 3);  // each node that existed before and still exists was updated once
  Change({}, {"d"});
  App->Frames(3);
  EXPECT_EQ(Count<Things>(), 4);
  EXPECT_FALSE(Badges->GetNode<Thing>("d"));

  Badges->Reset();
  EXPECT_EQ(Count<Things>(), 0);
  Badges->Refresh();
  EXPECT_FALSE(Badges->GetNode<Things>());
}

TEST_F(NotificationBadgeTest, ASeenBadgeStaysHiddenAfterARestart) {
  EXPECT_EQ(Badges->GetNotificationValue<Thing>("a", true), 2);
  EXPECT_EQ(Badges->GetNotificationValue<Thing>("a"), 2);
  EXPECT_EQ(Badges->GetNotificationValue<Thing>("a"), 0);
  auto& screens = Morvent::UIManager::Instance();
  screens.RegisterState(0, "SHOP_GENERIC");
  screens.RegisterState(0, "HOME");
  screens.ChangeState("SHOP_GENERIC");
  screens.ChangeState("HOME");
  Badges->Initialize();
  App->Frames(3);
  EXPECT_EQ(Count<Thing>("a"), 0);
  EXPECT_EQ(Count<Things>(), 3);

  // Once nothing was waiting, the next thing counts as new.
  Waiting["a"] = 0;
  Badges->Initialize();
  App->Frames(3);
  Badges->GetNode<HomeScreenNotificationBadgeNode>()->Save();
  Waiting["a"] = 1;
  Badges->Initialize();
  App->Frames(3);
  EXPECT_EQ(Count<Thing>("a"), 1);
}

}  // namespace
}  // namespace Quib
