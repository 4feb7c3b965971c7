// An evening of play at a server that answers one call in three with an error, late or cut off: after each thing that the
// player does he has what the server says.
#include <random>

#include "app/samples/server/Crates.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Teams.h"
#include "client/QuibPlatformFacade.h"
#include "protocol/game_models.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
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

bool SaveTeam() {  // or delete one, when there is no place for it
  auto tabs = PlayedGame::Locator().Resolve<TeamTabsFacade>();
  if (!tabs->HasTeamSlotsAvailable()) {
    tabs->DeleteTeams(tabs->PlayerTeams()[0]->Id);
    return true;
  }
  tabs->BuildCreationContext(nullptr, ECreateTeamSelectionContextType::Create);
  const auto character = PlayedGame::Locator().Resolve<CharacterFacade>()->GetUnlockedCharactersList()[0];
  tabs->GetPlayerTeam()->PutCharacterInSlot(int32_t(tabs->PlayerTeams().size()), character->GetAttributes());
  tabs->CreateAndSaveTeam();
  return true;
}

bool ChangeGadget() {  // somebody else wears it, or nobody
  const auto service = PlayedGame::Locator().Resolve<ClientServices>()->Get<GadgetService>();
  const auto gadgets = service->GetPlayerGadgets();
  if (gadgets.empty()) return false;
  const std::string id = gadgets[0]->PlayerItemId;
  if (gadgets[0]->EquippedByCharacter.empty()) {
    service->Equip(0, id, "chief");
  } else {
    service->Unequip(0, id);
  }
  service->RequestUpdateGadgets();
  return true;
}

constexpr bool (*Deeds[])() = {[] { return DrinkPotion("mend"); },
                               [] { return DrinkPotion("chief"); },
                               [] { return Inventory()->UnlockCharacter("ember"); },
                               OpenCrate,
                               ClaimReward,
                               SaveTeam,
                               ChangeGadget};

// ---- What he has

std::string Told(const PlayerItem& item) {
  std::string all = item.PlayerItemId + " " + item.ItemId;
  if (auto* crate = dynamic_cast<const PlayerItemCrate*>(&item)) return all + Engine::EnumName(crate->State);
  if (auto* gadget = dynamic_cast<const PlayerItemGadget*>(&item)) return all + " of " + gadget->EquippedByCharacter;
  if (auto* progress = dynamic_cast<const PlayerItemExperience*>(&item)) {
    return all + " level " + std::to_string(progress->Level) + " " + std::to_string(progress->CurrentLevelExperience);
  }
  if (auto* hero = dynamic_cast<const PlayerItemCharacter*>(&item)) {
    all += " level " + std::to_string(hero->Level) + " " + std::to_string(hero->CurrentLevelExperience);
  }
  return all + " x" + std::to_string(item.Quantity);
}
template <class Ids>
std::string ToldTeam(const std::string& id, const std::string& name, const Ids& characters) {
  std::string all = "team " + id + " " + name;
  for (const std::string& character : characters) all += "," + character;
  return all;
}

struct EveningTest : StartedGame {
  Samples::ServerPlayer& Player() { return Server.World()->Players.begin()->second; }  // the only one
  Things TheServers() {
    auto world = Server.World();
    const auto& owned = Player().Of<Samples::Inventory>();
    Client::TListSharedModelsResponse shared;
    shared.SharedCrateListResponse->SharedCrateList = Player().Of<Samples::PlayerCrates>().All;
    Things things;
    for (const auto& item : PlayerList::Read(owned.Items, *Models())) things.insert(Told(*item));
    for (const auto& item : PlayerList::Read(shared, *Models())) things.insert(Told(*item));
    const auto gadgets = PlayedGame::Locator().Resolve<ClientServices>()->Get<GadgetService>();
    for (const auto& record : Player().Of<Samples::PlayerGadgets>().All) {
      things.insert(Told(*gadgets->CreatePlayerGadgetFrom(record)));
    }
    for (const auto& team : Player().Of<Samples::SavedTeams>().All) {
      things.insert(ToldTeam(team.Id, team.Name, team.CharacterIds));
    }
    return things;
  }
  void Restock() {  // he has won battles
    auto world = Server.World();
    auto& owned = Player().Of<Samples::Inventory>();
    Player().Of<Samples::PlayerCrates>() = {};
    for (auto& potion : owned.Items.PlayerPotionListResponse->PlayerPotionList) potion.Quantity = 10;
    for (auto& currency : owned.Items.PlayerCurrencyListResponse->PlayerCurrencyList) currency.Quantity = 5000;
    auto& progress = owned.Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0];
    progress.CurrentLevelExperience = progress.CurrentLevelExperience + 900;
  }
  static Things His() {
    Things things;
    for (const auto& item : Inventory()->GetAllItems()) {
      const bool isMadeByGame =
          Engine::EnumName(item->Type).ends_with("Unlocker") || item->PlayerItemId == "promotion_store";
      if (!isMadeByGame) things.insert(Told(*item));
    }
    for (const auto& team : PlayedGame::Locator().Resolve<TeamTabsFacade>()->PlayerTeams()) {
      things.insert(ToldTeam(team->Id, team->Name, team->CharacterIds));
    }
    return things;
  }
  Things Differences() {  // all that only one side has
    const Things his = His(), servers = TheServers();
    Things differences;
    std::ranges::set_symmetric_difference(his, servers, std::inserter(differences, differences.end()));
    return differences;
  }
  void ExpectTheSame(const std::string& after) {
    const auto& server = Client::QuibPlatformFacade::Instance();
    App->FramesUntil([&] { return server.CountPendingRequestByTag(0) == 0; });
    ASSERT_TRUE(GoHome()) << after;  // he may be asked to begin anew
    App->FramesUntil([&] { return server.CountPendingRequestByTag(0) == 0; });
    ASSERT_EQ(Differences(), Things()) << after;
  }
};

TEST_F(EveningTest, AStartBringsAllThatHeHas) {
  Start();
  ASSERT_TRUE(GoHome());
  ExpectTheSame("the start");
  EXPECT_GT(His().size(), 20u);
  EXPECT_EQ(Inventory()->GetItemsByType(EPlayerItemType::Crate).size(), 3u);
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
  const int32_t deeds = getenv("LONG_RUNS") ? 1000 : 30;
  int32_t done = 0;
  for (int32_t i = 0; i < deeds; ++i) {
    if (i % 10 == 0) {
      Restock();
      Inventory()->UpdateSharedModels({});
      Inventory()->UpdatePlayerModels({});
      ExpectTheSame("restocking");
    }
    std::string after = "deed " + std::to_string(i);
    if (random() % 3 == 0) {
      const auto mishap = Mishap(random() % 5);
      after += " " + Engine::EnumName(mishap);
      Server.Spoil("/recipe/", mishap);
      Server.Spoil("/team/save", mishap);
    }
    done += Deeds[random() % std::size(Deeds)]();
    ExpectTheSame(after);
    if (HasFatalFailure()) return;
    Server.Heal();
  }
  EXPECT_GT(done, deeds / 2);
  EXPECT_GT(Inventory()->PlayerExperience.Level, 7);
}

// ---- Killed between tap and answer

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  for (size_t i = 0;; ++i) {
    Deeds[i % std::size(Deeds)]();
    game.App->Frames(5);
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(EveningTest, AKilledGameHasLostNothing) {
  Start();
  ASSERT_TRUE(GoHome());
  App.reset();
  const int32_t kills = getenv("LONG_RUNS") ? 100 : 5;
  for (int32_t kill = 0; kill < kills; ++kill) {
    Restock();
    const int32_t asked = Server.Count("/recipe/processConsumePotionRecipeWithMultiplier");
    KilledGame::PlayAndKill(Folder.Path, Server, [&] {
      for (int i = 0; i < 20'000 && Server.Count("/recipe/processConsumePotionRecipeWithMultiplier") == asked; ++i) {
        usleep(1000);
      }
      usleep(useconds_t(50'000 / kills * kill));
    });
    Start();
    ASSERT_TRUE(GoHome());
    ExpectTheSame("kill " + std::to_string(kill));
    if (HasFatalFailure()) return;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
