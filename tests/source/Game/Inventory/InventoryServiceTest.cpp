// Tests how the player's items are changed, removed and predicted, and how predictions are undone.
#include "source/Game/Inventory/InventoryService.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_characters.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Inventory/UndoableInventoryCommand.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {
namespace {

using Item = InventoryService::Item;
using Items = InventoryService::Items;
using Type = EPlayerItemType;

// The services take references to those declared above them, so the order of the members matters:
// they are built from top to bottom and destroyed in reverse.
struct InventoryServiceTest : testing::Test {
  Engine::Application App;
  ClientServices Services;
  FeatureItemService Features{Services};
  FixedCampaignModelsService Campaigns{Services};
  GameItemService Catalogue{Services, Features, Campaigns};
  InventoryService Inventory{Services, Features, Catalogue};
  InventoryFacade::PlayerExperienceFilter Experience;
  std::vector<InventoryItemsMessage> Reported;

  InventoryServiceTest() {
    Morvent::AddFramework();
    App.Start();
    Experience.AccountExpId = "xp";
    // The inventory changes this very object, so the tests read predicted experience from
    // Experience. Drops of "xp" are counted there instead of becoming items.
    Inventory.ExperienceFilter = Experience;
    Inventory.InventoryListeners.Add([this](const InventoryItemsMessage& message) { Reported.push_back(message); });
  }
  static Item New(const std::string& id, const std::string& itemId, Type type, int32_t quantity) {
    return std::make_shared<PlayerItem>(id, itemId, type, quantity);
  }
  static std::shared_ptr<GIItemDropEntity> Drop(const std::string& itemId, int32_t amount) {
    return std::make_shared<GIItemDropEntity>(itemId, amount);
  }
  // The -1 tells a missing item from one whose amount is 0.
  int32_t AmountOf(const std::string& itemId) const {
    Item item = Inventory.GetItemByItemId(itemId);
    return item ? item->Quantity : -1;
  }
};

// The same rules, applied to a plain list.
struct PlainList {
  // An empty Id marks a row that is only predicted and has no record from the server yet.
  struct Row {
    std::string Id, ItemId;
    Type Kind;
    int32_t Quantity;
  };
  std::vector<Row> Rows;

  // Takes the first match, which matters for crates, as several rows can share an ItemId.
  auto Of(const std::string& itemId) { return std::ranges::find(Rows, itemId, &Row::ItemId); }
  // A record belongs to the row with its Id, or else to the one with its ItemId, which may be a
  // prediction or an older record. Crates skip the second search, since a new Id there means one
  // more crate.
  void Receive(const PlayerItem& item) {
    const Row row{item.PlayerItemId, item.ItemId, item.Type, item.Quantity};
    auto known = std::ranges::find(Rows, row.Id, &Row::Id);
    if (known == Rows.end() && row.Kind != Type::Crate) known = Of(row.ItemId);
    if (known != Rows.end() && known->Id == row.Id) {
      *known = row;
      return;
    }
    // A row found only by its ItemId gives way to a new one at the end. The place counts, because
    // the amounts of each type are compared in order.
    if (known != Rows.end()) Rows.erase(known);
    Rows.push_back(row);
  }
  void Predict(const std::string& itemId, int32_t amount) {
    // The row is searched for again afterwards, since push_back can invalidate iterators.
    if (Of(itemId) == Rows.end()) Rows.push_back({"", itemId, Type::Unkown, 0});
    Of(itemId)->Quantity += amount;
  }
  // Takes no more than there is. A row that is only predicted vanishes at 0, while one with a
  // record stays: 3 predicted and 3 withdrawn leave nothing, but a received 3 leaves a row with 0.
  void Withdraw(const std::string& itemId, int32_t amount) {
    auto row = Of(itemId);
    if (row == Rows.end()) return;
    row->Quantity = std::max(0, row->Quantity - amount);
    if (row->Id.empty() && row->Quantity == 0) Rows.erase(row);
  }
};

TEST_F(InventoryServiceTest, AfterRandomChangesTheInventoryMatchesAPlainList) {
  // The fixed seed repeats the same changes in each run, so the sequence and step printed by a
  // failure can be found again.
  std::mt19937 random(25);
  auto any = [&](int count) { return int(random() % unsigned(count)); };
  for (int sequence = 0; sequence < 1000; ++sequence) {
    std::vector<std::string> before;
    for (const Item& item : Inventory.GetAllItems().Items) before.push_back(item->PlayerItemId);
    // Removes what the last sequence has left, because the plain list beside it starts empty.
    Inventory.CacheUpdate({}, before);
    PlainList plain;
    for (int step = 0; step < 20; ++step) {
      const std::string itemId = std::to_string(any(8));
      switch (any(5)) {
        case 0: {
          Items received;
          std::vector<std::string> removed;
          // These ids are drawn blindly, so some of them belong to no item.
          for (int i = any(3); i > 0; --i) removed.push_back(std::to_string(any(8)) + "_" + std::to_string(any(3)));
          for (int i = any(4); i > 0; --i) {
            const int kind = any(8);  // the first kinds are crates; the player can have several of the same one
            // The number also decides the type, so two types can't share an ItemId here and the
            // plain list needn't tell them apart.
            const std::string id = std::to_string(kind);
            received.push_back(New(id + "_" + std::to_string(any(3)), id, kind < 3 ? Type::Crate : Type(kind), any(9)));
          }
          Inventory.CacheUpdate(received, removed);
          // Removals go before additions: an id in both lists ends up as a new row instead of
          // being lost.
          std::erase_if(plain.Rows, [&](const auto& row) { return std::ranges::count(removed, row.Id) > 0; });
          for (const Item& item : received) plain.Receive(*item);
          break;
        }
        case 1:
          // If itemId is "7" as well, one batch changes the same item twice, by 3 and by 2.
          Inventory.AddPredictedItems({Drop(itemId, 3), Drop("7", 2)});
          plain.Predict(itemId, 3);
          plain.Predict("7", 2);
          break;
        case 2:
          Inventory.RemovePredictedItems({Drop(itemId, 3), Drop("7", 2)});
          plain.Withdraw(itemId, 3);
          plain.Withdraw("7", 2);
          break;
        case 3:
          Inventory.ConsumeItem(itemId, 2);
          // Consuming stops at 0 but keeps the item, even one that is only predicted, unlike a
          // withdrawal.
          if (auto row = plain.Of(itemId); row != plain.Rows.end()) row->Quantity = std::max(0, row->Quantity - 2);
          break;
        default:
          // A missing item stays missing here, whereas a prediction would create it.
          Inventory.AddItem(itemId, 4);
          if (auto row = plain.Of(itemId); row != plain.Rows.end()) row->Quantity += 4;
      }
      ASSERT_EQ(Inventory.GetAllItems().Items.size(), plain.Rows.size());
      // Rows are added in their order, so the check below also compares the order within a type.
      // For a type without rows, operator[] gives the empty list that is expected.
      std::map<Type, std::vector<int32_t>> quantities;
      for (const auto& row : plain.Rows) {
        quantities[row.Kind].push_back(row.Quantity);
        ASSERT_EQ(AmountOf(row.ItemId), plain.Of(row.ItemId)->Quantity) << sequence << " " << step;
        if (!row.Id.empty()) ASSERT_EQ(Inventory.GetItemByPlayerItemId(row.Id)->Quantity, row.Quantity);
      }
      for (int type = 0; type < 14; ++type) {
        std::vector<int32_t> found;
        for (const Item& item : Inventory.GetItemsByType(Type(type))) found.push_back(item->Quantity);
        ASSERT_EQ(found, quantities[Type(type)]) << sequence << " " << step;
      }
    }
  }
}

// Whoever holds a predicted item sees the server's values in it: the record goes into the same
// object, which also moves from the unknown type to Material.
TEST_F(InventoryServiceTest, HeldItemsAreUpdated) {
  Inventory.AddPredictedItems({Drop("wood", 3)});
  Item wood = Inventory.GetItemByItemId("wood");
  Inventory.CacheUpdate({New("w1", "wood", Type::Material, 5)}, {});
  EXPECT_EQ(Inventory.GetItemByPlayerItemId("w1"), wood);
  EXPECT_EQ(wood->Quantity, 5);
  EXPECT_EQ(Inventory.GetItemsByType(Type::Material), Items{wood});
  EXPECT_TRUE(Inventory.GetItemsByType(Type::Unkown).empty());
  Inventory.AddPredictedItems({Drop("wood", INT32_MAX)});
  EXPECT_EQ(wood->Quantity, INT32_MAX);  // more can't be counted

  Inventory.AddPredictedItems({Drop("energy", 1)});  // the item's real class comes only with the server's record
  Client::TPlayerEnergyEntry record;
  record.Id = "e1";
  record.ItemId = "energy";
  record.CapOverride = 9;
  Inventory.CacheUpdate({std::make_shared<PlayerItemGameEnergy>(record)}, {});
  // This time the plain predicted object can't be kept, as it can't become a PlayerItemGameEnergy.
  // Both lookups have to give the new object.
  auto energy = Inventory.GetItemByPlayerItemId<PlayerItemGameEnergy>("e1");
  ASSERT_TRUE(energy);
  EXPECT_EQ(Inventory.GetItemByItemId("energy"), energy);

  Reported.clear();
  Inventory.CacheUpdate({}, {"w1", "unknown"});
  Inventory.CacheUpdate(Items(), {});  // a change without items notifies nobody
  ASSERT_EQ(Reported.size(), 1u);
  // The ids are passed on as given, even the one that matches no item.
  EXPECT_EQ(Reported[0].RemovedItemIds, (std::vector<std::string>{"w1", "unknown"}));
  // A removed item can still be found by its type until it is taken off this list.
  EXPECT_EQ(Inventory.GetRemovedItemsByType(Type::Material), Items{wood});
  Inventory.RefreshRemovePlayerItemList(*wood);
  EXPECT_TRUE(Inventory.GetRemovedItemsByType(Type::Material).empty());
}

TEST_F(InventoryServiceTest, UsedUpItemsAreReported) {
  const auto amounts = [this] {
    std::string amounts;
    // The exchange empties Reported, so each call covers only the messages since the last one.
    for (const InventoryItemsMessage& message : std::exchange(Reported, {})) {
      for (const Item& item : message.Items) amounts += item->ItemId + " " + std::to_string(item->Quantity) + ", ";
    }
    return amounts;
  };
  Inventory.CacheUpdate({New("t1", "ticket", Type::Token, 3), New("w1", "wood", Type::Material, 5),
                         New("c1", "crate", Type::Crate, 1), New("r1", "region", Type::Region, 1)},
                        {});
  Reported.clear();
  // The wood leaves under one id and comes back under another in the same update, so only its new
  // amount is reported, without a 0 for the old record.
  Inventory.CacheUpdate({New("w2", "wood", Type::Material, 4)}, {"t1", "w1", "c1", "r1"});
  EXPECT_EQ(amounts(), "wood 4, ticket 0, ");  // a removed crate or region has no amount
  Inventory.AddPredictedItems({Drop("gold", 3)});
  EXPECT_EQ(amounts(), "gold 3, ");
  Inventory.RemovePredictedItems({Drop("gold", 3)});  // the server has refused it
  EXPECT_EQ(amounts(), "gold 0, ");
}

TEST_F(InventoryServiceTest, ItemsWithTheSameCatalogueIdAreKeptSeparately) {
  const Items both{New("a1", "alliance", Type::Alliance, 1), New("e1", "alliance", Type::GameEnergy, 5)};
  // The second update repeats both ids. Each record must find its own item again and not push out
  // the other one with the same ItemId.
  for (int update = 0; update < 2; ++update) Inventory.CacheUpdate(both, {});
  EXPECT_EQ(Inventory.GetItemsByType(Type::Alliance), Items{both[0]});
  EXPECT_EQ(Inventory.GetItemsByType(Type::GameEnergy), Items{both[1]});
}

TEST_F(InventoryServiceTest, PredictedExperienceIsAnnouncedAndTakenBack) {
  std::vector<int32_t> announced;
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      [&](const LevelUpMessage& message) { announced.push_back(message.Experience->Quantity); });
  Inventory.AddPredictedItems({Drop("xp", 40)});
  EXPECT_EQ(Experience.CurrentLevelXp, 40);
  // Taking experience back is announced as a negative gain, so listeners can simply add the
  // quantities up.
  Inventory.RemovePredictedItems({Drop("xp", 40)});
  EXPECT_EQ(Experience.CurrentLevelXp, 0);
  EXPECT_EQ(announced, (std::vector<int32_t>{40, -40}));
  EXPECT_TRUE(Inventory.GetAllItems().Items.empty());
}

// ---- Predictions that can be undone

TEST_F(InventoryServiceTest, AFailureAlsoUndoesLaterChangesBasedOnIt) {
  Inventory.CacheUpdate({New("g1", "gold", Type::Currency, 10)}, {});
  UndoableCommandInvoker invoker;
  std::string undone;
  // Each command pays gold and predicts wood, and adds its name to undone when it is taken back.
  auto act = [&](const std::string& name, int32_t cost, int32_t wood) {
    auto command = std::make_shared<ConsumableInventoryCommand>(Inventory, GIQuantifiedGameItemReference("gold", cost),
                                                                InventoryService::Drops{Drop("wood", wood)},
                                                                [&undone, name] { undone += name; });
    invoker.Add(command);
    return command;
  };
  // Only 3 gold are left for the last one.
  auto first = act("a", 4, 1), second = act("b", 3, 2), third = act("c", 8, 4);
  // Gold goes from 10 to 6, 3 and 0, because the last command gets only 3 of its 8. Wood goes to
  // 1, 3 and 7.
  EXPECT_EQ(third->GetPredictedItems(), (InventoryService::Quantities{{"gold", 0}, {"wood", 7}}));
  EXPECT_TRUE(invoker.NotifySuccess(first));
  // A command that has succeeded is settled, so a later error for it is refused.
  EXPECT_FALSE(invoker.NotifyError(first));
  // Undoing runs from the newest command back to the failed one. The third returns the 3 gold it
  // really took, not 8, and the second its 3, which makes 6. Wood falls from 7 by 4 and by 2 to 1.
  EXPECT_TRUE(invoker.NotifyError(second));
  EXPECT_EQ(undone, "cb");
  EXPECT_EQ(AmountOf("gold"), 6);
  EXPECT_EQ(AmountOf("wood"), 1);
  // The third was already undone along with the second and must not be undone again.
  EXPECT_FALSE(invoker.NotifyError(third));
}

}  // namespace
}  // namespace Quib
