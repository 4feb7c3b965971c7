/*
 * Checks how server records become the player's items of each kind, and what these items work out
 * from their records and the catalogue. Some tests read whole responses, others build an item and
 * pass it a newer record through Copy, as an update would. The later ones cover what depends on
 * time or messages: the order of events, drops whose item arrives afterwards, and lists that
 * follow the inventory. Models have to be added to the catalogue before the items or lookups that
 * need them.
 */
#include "source/Game/Inventory/Items/PlayerItemKinds.h"

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/game_models.h"
#include "protocol/item_drops.h"
#include "protocol/player_models.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGachaPrioritization.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Inventory/Items/UpToDatePlayerItemTypeList.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using namespace Client;
using Battle::CustomFloat;
using Battle::EStatBoostType;

struct PlayerItemKindsTest : OwnedItemsTest {};

TEST_F(PlayerItemKindsTest, EachListOfAResponseBecomesItemsOfItsKind) {
  TListPlayerModelsResponse response;
  response.PlayerBankListResponse->PlayerBankList = {{}};
  response.PlayerBankListResponse->PlayerBankList[0].Level = 3;
  response.PlayerCurrencyListResponse->PlayerCurrencyList = {{}};
  response.PlayerCurrencyListResponse->PlayerCurrencyList[0].ItemId = "gold";
  response.PlayerCurrencyListResponse->PlayerCurrencyList[0].Quantity = 70;
  // If the second list counted too, there would be three titles in the result instead of two.
  response.PlayerTitlesListResponse->PlayerTitlesList = {{}, {}};  // only the first counts
  response.PlayerTitlesListResponse->PlayerTitlesList[0].AvailableTitles = {"rookie", "hero"};
  response.PlayerTitlesListResponse->PlayerTitlesList[1].AvailableTitles = {"none"};
  response.PlayerEnergyListResponse->PlayerEnergyList = {{}};
  // Energies are nested one level deeper than the others: one list holds two entries, and each of
  // them becomes an item.
  response.PlayerEnergyListResponse->PlayerEnergyList[0].PlayerEnergies = {{}, {}};
  response.PlayerEnergyListResponse->PlayerEnergyList[0].PlayerEnergies[1].CurrentAmount = 8;

  std::map<EPlayerItemType, std::vector<int32_t>> quantities;
  // Quantity comes from a different field for each kind, such as CurrentAmount for energy. A bank
  // has none, so its level of 3 doesn't appear and 0 is expected.
  for (const auto& item : PlayerList::Read(response, Catalogue)) quantities[item->Type].push_back(item->Quantity);
  const decltype(quantities) expected{{EPlayerItemType::Bank, {0}},
                                      {EPlayerItemType::Currency, {70}},
                                      {EPlayerItemType::PlayerTitle, {0, 0}},
                                      {EPlayerItemType::GameEnergy, {0, 8}}};
  EXPECT_EQ(quantities, expected);
}

TEST_F(PlayerItemKindsTest, UnknownCratesAreSkipped) {
  TCrate crate;
  crate.Id = "wood";
  AddModel<GICrate>(crate);
  TListSharedModelsResponse shared;
  // Only "wood" is in the catalogue, so the crate of "stone" is dropped, and so is the one whose
  // state is UNKNOWN. Two of the four remain, in their order.
  for (auto [id, state] : {std::pair("wood", TECrateState::ASSIGNED),
                           {"wood", TECrateState::UNKNOWN},
                           {"stone", TECrateState::ASSIGNED},
                           {"wood", TECrateState::READY}}) {
    TSharedCrate record;
    record.ItemId = id;
    record.CrateState = state;
    shared.SharedCrateListResponse->SharedCrateList.push_back(record);
  }
  const auto crates = PlayerList::Read(shared, Catalogue);
  ASSERT_EQ(crates.size(), 2u);
  EXPECT_EQ(static_cast<PlayerItemCrate&>(*crates[0]).State, ECrateState::Assigned);
  EXPECT_EQ(static_cast<PlayerItemCrate&>(*crates[1]).State, ECrateState::Unknown);  // nobody names a ready one
}

TEST_F(PlayerItemKindsTest, TheQuantityOfExperienceIsTheGainedAmount) {
  TPlayerAccountProgression record;
  record.CurrentLevelExperience = 900;
  PlayerItemExperience experience(record);
  EXPECT_EQ(experience.Quantity, 0);
  // Copy sets the quantity to the new experience minus the one held before: 950 - 900 = 50, then
  // 50 - 950 = -900, then 50 - 50 = 0. A new item has nothing to compare with and starts at 0.
  for (auto [now, gained] : {std::pair(950, 50), {50, -900}, {50, 0}}) {  // the second one is a new level
    record.CurrentLevelExperience = now;
    experience.Copy(PlayerItemExperience(record));
    EXPECT_EQ(experience.Quantity, gained) << now;
  }
}

TEST_F(PlayerItemKindsTest, CountersAndWheelsCannotChangeTheirKind) {
  TPlayerCounterPlayerPayment record;
  // The record holds 64 bits but the item keeps only the low 32, so 4294967297 becomes 1.
  record.Value = (int64_t(1) << 32) + 1;
  PlayerItemPaymentCounter counter(record);
  EXPECT_EQ(counter.Value, 1);
  record.Value = 2;
  counter.Copy(PlayerItemPaymentCounter(record));
  EXPECT_EQ(counter.Value, 2);
  PlayerItemGachaPrioritization wheels{TPlayerGachaPrioritization()};
  const PlayerItem gold("1", "gold", EPlayerItemType::Currency, 5);
  // Copy needs an item of its own kind, as a plain one lacks the fields to be taken over. It
  // throws instead of copying a part.
  EXPECT_THROW(counter.Copy(gold), Engine::ArgumentError);
  EXPECT_THROW(wheels.Copy(gold), Engine::ArgumentError);
  EXPECT_EQ(counter.ItemId + wheels.ItemId, "");
}

TEST_F(PlayerItemKindsTest, OnlyEnergyOfTheCatalogueHasALimit) {
  TGameEnergy model;
  model.Id = "stamina";
  model.DefaultCap = 60;
  AddModel<GIGameEnergy>(model);
  TPlayerEnergyEntry record;
  record.ItemId = "stamina";
  // The limit is the DefaultCap of the catalogue, 60, even though the record brings an override of
  // 99.
  record.CapOverride = 99;
  const PlayerItemGameEnergy stamina(record);
  record.ItemId = "lost";
  const PlayerItemGameEnergy lost(record);
  const PlayerItem gold("1", "stamina", EPlayerItemType::Currency, 5);
  EXPECT_EQ(PlayerItemGameEnergy::GetGameEnergyCap(&stamina), 60);
  // The result is -1 for energy without a model, for an item of another type even if its ItemId
  // matches an energy, and for no item at all.
  for (const PlayerItem* other : {(const PlayerItem*)&lost, &gold, (const PlayerItem*)nullptr}) {
    EXPECT_EQ(PlayerItemGameEnergy::GetGameEnergyCap(other), -1);
  }
}

TEST_F(PlayerItemKindsTest, ACrateHasAnOwnerAndAnOpponent) {
  TSharedCrate record;
  record.OwnerId = "me";
  record.OwnerInformation->PlayerBankId = "mine";
  PlayerItemCrate crate(record);
  // Nobody contests the crate yet, so even its owner has no opponent and gets an empty id.
  EXPECT_EQ(crate.GetOpposingPlayerId("me"), "");
  record.ContestantId = "you";
  record.ContestantInformation->PlayerBankId = "yours";
  record.CrateContestState = TECrateContestState::REVENGE_AVAILABLE;
  // The contestant reaches the existing crate through Copy, which has to take over the contest
  // state and both players' information.
  crate.Copy(PlayerItemCrate(record));
  EXPECT_EQ(crate.ContestState, ECrateContestState::RevengeAvailable);
  EXPECT_EQ(crate.GetInfoFromAccountId("you")->PlayerBankId, "yours");
  // The opposing side is relative to the account asked for: the contestant gets the owner's
  // information, and the owner gets the contestant's id.
  EXPECT_EQ(crate.GetOpposingInfo("you")->PlayerBankId, "mine");
  EXPECT_EQ(crate.GetOpposingPlayerId("me"), "you");
  // An account that is neither owner nor contestant has no side, so it gets null or an empty id,
  // not one of the two players.
  EXPECT_EQ(crate.GetInfoFromAccountId("him"), nullptr);
  EXPECT_EQ(crate.GetOpposingPlayerId("him"), "");
}

TEST_F(PlayerItemKindsTest, TheStatsOfAGadgetAddUp) {
  TPlayerGadget record;
  record.GadgetRarityId = "gold";
  record.GadgetSetId = "speed";
  record.PrimaryStat->Stat = int32_t(EStatBoostType::Health);
  record.PrimaryStat->Value = 1234;
  // Sub-stats come in groups and are added across them, here 150 + 50 = 200 for Attack. Health has
  // only its primary stat, and a stat without an entry gives 0.
  record.SubStats = {{{0, 150}}, {{0, 50}, {2, 9}, {3, 20}}};
  const PlayerItemGadget gadget(record, "drop");
  // The key joins the rarity and the set, in this order.
  EXPECT_EQ(gadget.DropKey(), "gold_speed");
  for (auto [type, amount] : {std::pair(EStatBoostType::Attack, 200),
                              {EStatBoostType::Speed, 20},
                              {EStatBoostType::Health, 1234},
                              {EStatBoostType::Defense, 0}}) {
    EXPECT_EQ(gadget.GetGadgetTotalStatAmount(type), CustomFloat(amount, -4)) << Engine::EnumName(type);
  }
}

// ---- Events

TEST_F(PlayerItemKindsTest, EventsAreOrderedByPriorityAndNextStateChange) {
  const auto addEvent = [&](const std::string& id, int32_t priority, int64_t duration) {
    TMerchandisingLiveOpsEvent record;
    record.Id = id;
    record.Priority = priority;
    record.Duration = duration;
    AddModel<GIMerchandisingEvent>(record);
  };
  // A duration of -1 sets no limit of its own, so the event runs until its EndDate. "lost" gets no
  // model on purpose.
  addEvent("long", 1, -1);
  addEvent("short", 1, 5000);
  addEvent("soon", 1, -1);
  addEvent("first", 0, -1);
  addEvent("over", 1, -1);
  // All events share the same dates, so only their state, duration and priority can set them
  // apart.
  const auto event = [](const std::string& id, ELiveOpsEventState state) {
    auto item = std::make_shared<PlayerItemLiveOpsEvent>(id, state);
    item->StartedDate = 20000;
    item->StartDate = 24000;
    item->EndDate = 90000;
    return item;
  };
  using State = ELiveOpsEventState;
  std::vector events{event("lost", State::Started),  event("over", State::Claim),    event("long", State::Started),
                     event("short", State::Started), event("first", State::Started), event("soon", State::Preview)};
  // This sort isn't stable, so the whole order has to come from CompareTo and not from the order
  // of the list above.
  std::ranges::sort(events, [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
  std::vector<std::pair<std::string, int64_t>> order;
  for (const auto& item : events) order.emplace_back(item->ItemId, item->GetDateToChangeState());
  // Priority 0 goes first, then the nearest change. A preview changes at its StartDate, 24000, and
  // "short" at 20000 + 5000 = 25000, well before its EndDate. With -1 there is no change to come,
  // which sorts after real dates, and the event without a model goes last.
  const decltype(order) expected{{"first", 90000}, {"soon", 24000}, {"short", 25000},
                                 {"long", 90000},  {"over", -1},    {"lost", -1}};
  EXPECT_EQ(order, expected);
}

// ---- What arrives later

TEST_F(PlayerItemKindsTest, AGadgetIsDeliveredOnceItIsInTheInventory) {
  // The drop knows only the id of the gadget. Its ItemId stays empty until the gadget has arrived.
  PlayerItemDropAsync drop("g1", "", 1, Inventory);
  int32_t calls = 0;
  const PlayerItemDropAsync::Callback count = [&](const std::shared_ptr<PlayerItem>& item) {
    EXPECT_EQ(item->PlayerItemId, "g1");
    ++calls;
  };
  drop.GetPlayerItemAsync(count);
  drop.GetPlayerItemAsync(count);
  // The event doesn't say which drop it is for, so the drop has to look for its gadget each time
  // and go on waiting if it isn't there.
  Inventory.OnRequestDropProcessFinished.Raise();  // the end of another response, without the gadget
  EXPECT_EQ(calls, 0);

  TPlayerGadget record;
  record.PlayerGadgetId = "g1";
  Inventory.CacheUpdate({std::make_shared<PlayerItemGadget>(record, "drop")}, {}, false);
  Inventory.OnRequestDropProcessFinished.Raise();
  // Asking twice before the arrival still gives a single call.
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(drop.ItemId, "drop");
  // With the gadget in the inventory, asking again gives one more call, and so does a new drop for
  // the same gadget. That drop is a temporary, gone before the event below is raised.
  drop.GetPlayerItemAsync(count);
  PlayerItemDropAsync("g1", "drop", 1, Inventory).GetPlayerItemAsync(count);
  Inventory.OnRequestDropProcessFinished.Raise();
  EXPECT_EQ(calls, 3);
}

TEST_F(PlayerItemKindsTest, GrantedItemsBecomeDropsOfTheirKind) {
  std::vector<TRequestItemDrop> given(3);
  // This entry carries both a gadget and a plain drop. The gadget decides the class, since it has
  // to be fetched from the inventory later.
  given[0].PlayerGadget->PlayerGadgetId = "g1";
  given[0].ItemDrop->ItemId = "never seen";
  given[1].DuplicatedPromotionDrops->ItemId = "credit";
  given[2].ItemDrop->ItemId = "gold";
  GIItemDropEntity::List drops;
  PlayerItemDropAsync::ParseRequestDrops(given, drops);
  ASSERT_EQ(drops.size(), 3u);
  // A dynamic_cast to a reference throws if the drop has another class, so these lines check the
  // class as well as the id.
  EXPECT_EQ(dynamic_cast<PlayerItemDropAsync&>(*drops[0]).PlayerItemId, "g1");
  EXPECT_EQ(dynamic_cast<DuplicatedPromotionDrop&>(*drops[1]).ItemId, "credit");
  EXPECT_EQ(drops[2]->ItemId, "gold");
}

TEST_F(PlayerItemKindsTest, AListFollowsTheInventoryWhileItIsEnabled) {
  const auto event = [](const std::string& id) {
    return std::make_shared<PlayerItemLiveOpsEvent>(id, ELiveOpsEventState::Started);
  };
  const auto gold = std::make_shared<PlayerItem>("gold", "gold", EPlayerItemType::Currency, 1);
  // Declared before the list, whose callback refers to it, so it is still there when the list is
  // destroyed.
  int32_t updates = 0;
  UpToDatePlayerItemTypeList<PlayerItemLiveOpsEvent> events({event("a")}, [&] { ++updates; }, true);
  const auto ids = [&] {
    std::string all;
    for (const auto& item : events) all += item->ItemId;
    return all;
  };
  const auto report = [](InventoryItemsMessage message) { Morvent::MessageRouter::RaiseMessage(message); };
  // Neither item changes the list, as gold is of another type and the event is already in it, so
  // there is no update.
  report({.Items = {gold, events[0]}});
  EXPECT_EQ(updates, 0);
  // Two new events in one message make a single update, not one for each of them.
  report({.Items = {event("b"), gold, event("c")}});
  EXPECT_EQ(ids(), "abc");
  EXPECT_EQ(updates, 1);
  // Ids that aren't in the list, such as "gold", are passed over.
  report({.RemovedItemIds = {"b", "gold"}});
  EXPECT_EQ(ids(), "ac");
  EXPECT_EQ(updates, 2);
  // A disabled list ignores messages but keeps what it had, so "d" is missing from it.
  events.SetEnabled(false);
  report({.Items = {event("d")}});
  EXPECT_EQ(ids(), "ac");
}

}  // namespace
}  // namespace Quib
