// An evening of play at a server that answers one call in three with an error, late or cut off: after each thing that the
// player does he has what the server says.
#include <random>

#include "app/samples/server/Inventory.h"
#include "protocol/game_models.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Mishap;
using Things = std::multiset<std::string>;

Engine::Ref<InventoryFacade> Inventory() { return PlayedGame::Locator().Resolve<InventoryFacade>(); }
Engine::Ref<GameItemService> Models() {
  return PlayedGame::Locator().Resolve<ClientServices>()->Get<GameItemService>();
}

// ---- What can be done in an evening; each says whether there was anything to do

bool DrinkPotion(const std::string& characterId) {
  auto potion = Models()->GetGameItemById<GIPotion>("potion_small");
  if (Inventory()->GetItemQuantity("potion_small") < 1) return false;
  Inventory()->ConsumePotions(characterId, "recipe_potion", {potion}, {});
  return true;
}
bool OpenCrate() {
  auto crates = Inventory()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  if (crates.empty()) return false;
  Inventory()->RequestInstantOpenCrate(nullptr, crates[0], "recipe_open_wood_now", {}, {});
  return true;
}
bool ClaimReward() {  // the game shows it at once
  auto service = PlayedGame::Locator().Resolve<ClientServices>()->Get<InventoryService>();
  const InventoryService::Drops reward{std::make_shared<GIItemDropEntity>("wood", 3)};
  service->AddPredictedItems(reward);
  service->RemovePredictedItems(reward);
  return true;
}

constexpr bool (*Deeds[])() = {[] { return DrinkPotion("mend"); }, [] { return DrinkPotion("chief"); },
                               [] { return Inventory()->UnlockCharacter("ember"); }, OpenCrate, ClaimReward};

// ---- What he has

std::string Told(const PlayerItem& item) {
  std::string all = item.PlayerItemId + " " + item.ItemId;
  if (auto* crate = dynamic_cast<const PlayerItemCrate*>(&item)) return all + Engine::EnumName(crate->State);
  if (auto* progress = dynamic_cast<const PlayerItemExperience*>(&item)) {
    return all + " level " + std::to_string(progress->Level) + " " + std::to_string(progress->CurrentLevelExperience);
  }
  if (auto* hero = dynamic_cast<const PlayerItemCharacter*>(&item)) {
    all += " level " + std::to_string(hero->Level) + " " + std::to_string(hero->CurrentLevelExperience);
  }
  return all + " x" + std::to_string(item.Quantity);
}

struct EveningTest : StartedGame {
  Samples::ServerPlayer& Player() { return Server.World()->Players.at(AccountSystem::Instance().Owner()); }
  Things TheServers() {
    auto world = Server.World();
    const auto& owned = Player().Of<Samples::Inventory>();
    Client::TListSharedModelsResponse shared;
    shared.SharedCrateListResponse->SharedCrateList = owned.Crates;
    Things things;
    for (const auto& item : PlayerList::Read(owned.Items, *Models())) things.insert(Told(*item));
    for (const auto& item : PlayerList::Read(shared, *Models())) things.insert(Told(*item));
    return things;
  }
  static Things His() {
    Things things;
    for (const auto& item : Inventory()->GetAllItems()) {
      if (item->Type != EPlayerItemType::TeamTabsUnlocker) things.insert(Told(*item));
    }
    return things;
  }
  void ExpectTheSame(const std::string& after) {
    App->FramesUntil([&] { return Locator().Resolve<InventoryFacade>(true) && His() == TheServers(); }, 200);
    if (His() != TheServers()) ASSERT_TRUE(GoHome()) << after;  // he is asked to begin anew
    App->FramesUntil([&] { return His() == TheServers(); }, 500);
    ASSERT_EQ(His(), TheServers()) << after;
  }
};

TEST_F(EveningTest, AStartBringsAllThatHeHas) {
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_GT(His().size(), 20u);
  EXPECT_EQ(His(), TheServers());
  EXPECT_EQ(Inventory()->Currency.Gold, 5000);
  EXPECT_EQ(Inventory()->Token.Tickets, 3);
  EXPECT_EQ(Inventory()->PlayerExperience.Level, 7);
  EXPECT_EQ(Inventory()->PlayerExperience.TargetLevelXp, 2000);
  EXPECT_EQ(Inventory()->PlayerExperience.CampaignEnergyTotal, 72);
}

TEST_F(EveningTest, AfterEachDeedHeHasWhatTheServerSays) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  ASSERT_TRUE(GoHome());
  std::mt19937 random(7);
  const int32_t deeds = getenv("LONG_RUNS") ? 500 : 25;
  for (int32_t i = 0; i < deeds; ++i) {
    std::string after = "deed " + std::to_string(i);
    if (random() % 3 == 0) {
      const auto mishap = Mishap(random() % 5);
      after += " " + Engine::EnumName(mishap);
      Server.Spoil("/recipe/", mishap);
    }
    Deeds[random() % std::size(Deeds)]();
    App->Frames(10);
    ExpectTheSame(after);
    if (HasFatalFailure()) return;
    Server.Heal();
  }
}

}  // namespace
}  // namespace Quib
