#pragma once

#include <set>

#include "app/samples/server/Crates.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Teams.h"
#include "client/QuibPlatformFacade.h"
#include "protocol/game_models.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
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
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

// The actions of a player in one evening, and the check that the game then has the server's data.
namespace Quib {

using Things = std::multiset<std::string>;

inline Engine::Ref<InventoryFacade> Inventory() { return PlayedGame::Locator().Resolve<InventoryFacade>(); }
inline Engine::Ref<GameItemService> Models() {
  return PlayedGame::Locator().Resolve<ClientServices>()->Get<GameItemService>();
}

// ---- The actions. Each returns whether it was possible

inline bool DrinkPotion(const std::string& characterId) {
  auto potion = Models()->GetGameItemById<GIPotion>("potion_small");
  if (!potion || Inventory()->GetItemQuantity("potion_small") < 1) return false;
  Inventory()->ConsumePotions(characterId, "recipe_potion", {potion}, {});
  return true;
}
inline bool OpenCrate() {
  const auto crates = Inventory()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  const auto crate = std::ranges::find(crates, "crate_wood", &PlayerItemCrate::ItemId);
  if (crate == crates.end()) return false;
  Inventory()->RequestInstantOpenCrate(nullptr, *crate, "recipe_open_wood_now", {}, {});
  return true;
}
inline bool ClaimReward() {  // the game shows the reward before the server has responded
  auto service = PlayedGame::Locator().Resolve<ClientServices>()->Get<InventoryService>();
  const InventoryService::Drops reward{std::make_shared<GIItemDropEntity>("wood", 3)};
  service->AddPredictedItems(reward);
  service->RemovePredictedItems(reward);
  return true;
}

inline bool SaveTeam() {  // deletes a team if there is no free place
  auto tabs = PlayedGame::Locator().Resolve<TeamTabsFacade>();
  if (!tabs->HasTeamSlotsAvailable()) {
    if (tabs->PlayerTeams().empty()) return false;  // the teams aren't loaded yet
    tabs->DeleteTeams(tabs->PlayerTeams()[0]->Id);
    return true;
  }
  tabs->BuildCreationContext(nullptr, ECreateTeamSelectionContextType::Create);
  const auto character = PlayedGame::Locator().Resolve<CharacterFacade>()->GetUnlockedCharactersList()[0];
  tabs->GetPlayerTeam()->PutCharacterInSlot(int32_t(tabs->PlayerTeams().size()), character->GetAttributes());
  tabs->CreateAndSaveTeam();
  return true;
}

inline bool ChangeGadget() {  // equips it on the chief, or removes it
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

constexpr bool (*Actions[])() = {[] { return DrinkPotion("mend"); },
                                 [] { return DrinkPotion("chief"); },
                                 [] { return The<PrizeCharUnlockOrchestrator>()->Unlock("ember"); },
                                 OpenCrate,
                                 ClaimReward,
                                 ChangeGadget,
                                 SaveTeam};

// ---- The player's items

inline std::string Reported(const PlayerItem& item) {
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
std::string ReportedTeam(const std::string& id, const std::string& name, const Ids& characters) {
  std::string all = "team " + id + " " + name;
  for (const std::string& character : characters) all += "," + character;
  return all;
}

struct EveningTest : PlayedModes {
  void SetUp() override {}  // each test begins by itself
  Things TheServers() {
    const auto player = Server.Player();
    const auto& owned = player->Of<Samples::Inventory>();
    Client::TListSharedModelsResponse shared;
    shared.SharedCrateListResponse->SharedCrateList = player->Of<Samples::PlayerCrates>().All;
    Things things;
    for (const auto& item : PlayerList::Read(owned.Items, *Models())) things.insert(Reported(*item));
    for (const auto& item : PlayerList::Read(shared, *Models())) things.insert(Reported(*item));
    const auto gadgets = PlayedGame::Locator().Resolve<ClientServices>()->Get<GadgetService>();
    for (const auto& record : player->Of<Samples::PlayerGadgets>().All) {
      things.insert(Reported(*gadgets->CreatePlayerGadgetFrom(record)));
    }
    for (const auto& team : player->Of<Samples::SavedTeams>().All) {
      things.insert(ReportedTeam(team.Id, team.Name, team.CharacterIds));
    }
    return things;
  }
  void Restock() {  // like the rewards of battles
    const auto player = Server.Player();
    auto& owned = player->Of<Samples::Inventory>();
    player->Of<Samples::PlayerCrates>() = {};
    for (auto& potion : owned.Items.PlayerPotionListResponse->PlayerPotionList) potion.Quantity = 10;
    for (auto& currency : owned.Items.PlayerCurrencyListResponse->PlayerCurrencyList) currency.Quantity = 5000;
    auto& progress = owned.Items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0];
    progress.CurrentLevelExperience = progress.CurrentLevelExperience + 900;
  }
  static Things OwnThings() {
    Things things;
    for (const auto& item : Inventory()->GetAllItems()) {
      const bool isMadeByGame = Engine::EnumName(item->Type).ends_with("Unlocker") || item->IsUnlisted;
      if (!isMadeByGame && item->Type != EPlayerItemType::Alliance) things.insert(Reported(*item));
    }
    for (const auto& team : PlayedGame::Locator().Resolve<TeamTabsFacade>()->PlayerTeams()) {
      things.insert(ReportedTeam(team->Id, team->Name, team->CharacterIds));
    }
    return things;
  }
  Things Differences() {  // items that only the game or only the server has
    const Things own = OwnThings(), servers = TheServers();
    Things differences;
    std::ranges::set_symmetric_difference(own, servers, std::inserter(differences, differences.end()));
    return differences;
  }
  void Rest() {  // waits until no response is pending
    const auto& server = Client::QuibPlatformFacade::Instance();
    App->FramesUntil([&] { return server.CountPendingRequestByTag(0) == 0; });
  }
  void ExpectTheSame(const std::string& after) {
    Rest();
    ASSERT_TRUE(GoHome()) << after;  // a failure may restart the game
    Rest();
    ASSERT_EQ(Differences(), Things()) << after;
  }
};

}  // namespace Quib
