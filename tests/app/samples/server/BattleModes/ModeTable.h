#pragma once

#include "app/samples/server/Raids.h"
#include "app/samples/server/Towers.h"
#include "app/samples/server/Wars.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Crates/IRevengeService.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

namespace Quib {

struct PlayedMode {
  std::string Name, Stage, EndScreen;
  std::string Price;  // the catalogue's item that a battle costs
  int32_t Cost;
  std::vector<std::string> Calls;  // the calls of a battle, starting with the selection of the opponent
  bool BringsItems = true;         // when the battle is won
  std::string Loser = "wall";      // a character who loses when fighting alone
  // The texts on the screen for the team, and the popups that open after taps on the opponent and on the totem.
  std::string Title, Opponent = "Enemies", ByOpponent, ByTotem = "no button";
  void (*Prepare)(PlayedModes& game) = [](PlayedModes&) {};
  friend std::ostream& operator<<(std::ostream& out, const PlayedMode& mode) { return out << mode.Name; }
};

inline void LoseCrate(PlayedModes& game) {
  Samples::StealCrate(*game.Server.Player(), game.Server.Time());
  Engine::Ref<IRevengeService>(ServiceLookup())->RequestCratesList();
  ASSERT_TRUE(game.App->FramesUntil([] {
    const auto crates =
        PlayedGame::Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
    return std::ranges::count(crates, ECrateContestState::RevengeAvailable, &PlayerItemCrate::ContestState) > 0;
  }));
}

inline void GoToWar(PlayedModes& game) {
  {
    auto world = game.Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), game.Server.Channel, game.Server.Time(),
                               world->Players.begin()->second);
  }
  PlayedGame::Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  const auto alliance = PlayedGame::Locator().Resolve<AllianceFacade>();
  ASSERT_TRUE(game.App->FramesUntil([alliance] { return alliance->IsPlayerInAlliance(); }));
}

inline void RestartClimb(PlayedModes& game) {  // resets the climb and heals all characters
  game.Server.Player()->Of<Samples::Climbs>().ByEvent.clear();
  PlayedGame::Locator().Resolve<EnduranceTowerFacade>()->SetStateCacheOutdated("climb_1");
}

// All modes with battles. To add a mode, add a row.
inline const PlayedMode FoughtModes[] = {
    {.Name = "campaign",
     .Stage = "stage_pier",
     .EndScreen = "END_MATCH_CAMPAIGN",
     .Price = "campaign_energy",
     .Cost = 4,
     .Calls = {"/campaign/v2/startStageV3", "/battle/finish", "/campaign/v2/getUpdatedCampaignInfo"},
     .Title = "Battle 1"},
    {.Name = "daily",
     .EndScreen = "END_MATCH_DAILY_CHALLENGES",
     .Price = "campaign_energy",
     .Cost = 0,
     .Calls = {"/campaign/v2/startStageV3", "/battle/finish", "/campaign/v2/getUpdatedCampaignInfo"},
     .Title = "Battle 1"},
    {.Name = "raid",
     .EndScreen = "END_MATCH_COMPETITIVE",
     .Price = "gold",
     .Cost = 50,
     .Calls = {"/matchmaking/v1/search", "/playerraid/v2/startRaid", "/battle/finish"},
     .Loser = "chief",
     .Title = "Raid",
     .Opponent = "Marlow",
     .ByOpponent = "PLAYER_PROFILE"},
    {.Name = "revenge",
     .EndScreen = "END_MATCH_COMPETITIVE",
     .Price = "gold",
     .Cost = 0,
     .Calls = {"/playerraid/revengeInfo", "/playerraid/v2/startRevenge", "/battle/finish"},
     .Title = "Raid",
     .Opponent = "Marlow",
     .ByOpponent = "PLAYER_PROFILE",
     .Prepare = &LoseCrate},
    {.Name = "arena",
     .EndScreen = "END_MATCH_ARENA",
     .Price = "gold",
     .Cost = 0,
     .Calls = {"/arena/v2/startBattle", "/battle/finish", "/arena/getLeaderboard"},
     .BringsItems = false,
     .Title = "The harbour",
     .Opponent = "Ann",
     .ByOpponent = "PLAYER_PROFILE",
     .ByTotem = "ARENA_TOURNAMENT_INFO_POPUP"},
    {.Name = "zaph",
     .Stage = "crew_shallows",
     .EndScreen = "END_MATCH_ZAPH",
     .Price = "energy_arena",
     .Cost = 1,
     .Calls = {"/zaph/alliance/startZaphStageBattle", "/battle/finish"},
     .Title = "The shallows",
     .ByTotem = "ZAPH_EVENT_INFO_POPUP"},
    {.Name = "tower",
     .EndScreen = "END_MATCH_ENDURANCE",
     .Price = "energy_tower",
     .Cost = 1,
     .Calls = {"/enduranceTower/getState", "/enduranceTower/startStage", "/battle/finish"},
     .Title = "The lighthouse",
     .Opponent = "Ash has the key.",
     .ByTotem = "ENDURANCE_TOWER_INFO_POPUP",
     .Prepare = &RestartClimb},
    {.Name = "war",
     .EndScreen = "END_MATCH_ALLIANCE_WARS",
     .Price = "energy_war",
     .Cost = 1,
     .Calls = {"/alliancewar/startNodeAttack", "/battle/finish"},
     .BringsItems = false,
     .Title = "The pier",
     .Opponent = "Freya",
     .ByOpponent = "PLAYER_PROFILE",
     .ByTotem = "ALLIANCE_WARS_TOTEM_POPUP_ATTACK",
     .Prepare = &GoToWar},
};

}  // namespace Quib
