#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionResultViewModel.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsInvasionResultViewModel, ViewModel, ResultTitle, Subtitle, IsVictory, HasEnemyWon,
         PlayerAllianceScore, EnemyAllianceScore, IsLoading, IsKnown, PlayerAllianceName, EnemyAllianceName,
         PlayerAllianceFlag, EnemyAllianceFlag, OnContinueButtonPressed);

using enum EAllianceWarsPhase;

static int32_t LastInvasion(EAllianceWarsPhase phase) {  // 0: there was none
  return phase >= Invasion2 && phase <= Celebration ? int32_t(phase) - int32_t(Invasion1) : 0;
}

void AllianceWarsInvasionResultViewModel::OnShow() {
  ViewModel::OnShow();
  ClearBindings();
  const auto wars = The<AllianceWarsFacade>();
  wars->GetInvasionResult(
      Engine::Bind(this, [this, wheel = GuardFlag(IsLoading)](const auto& result) { Show(result); }),
      LastInvasion(wars->GetWarPhase()), wars->GetPlayerAllianceId());
}

static std::string Explain(const WarScore& player, const WarScore& enemy, bool hasWon) {
  const bool isTie = player.Wins == enemy.Wins;
  const char* reason = !isTie             ? (hasWon ? "victory" : "defeat")
                       : player.Wins == 0 ? "nobody"
                                          : (hasWon ? "sooner" : "later");
  return std::string("alliance_wars_endofinvasion_desc_") + reason;
}

void AllianceWarsInvasionResultViewModel::Show(const std::shared_ptr<AllianceWarsInvasionResult>& result) {
  if (!result) return QuibDebug::LogError("Unexpected null Invasion result at AllianceWarsInvasionResultViewModel");
  IsKnown = true;
  const bool hasWon = result->PlayerScore.IsAheadOf(result->EnemyScore);
  IsVictory = hasWon;
  HasEnemyWon = result->EnemyScore.IsAheadOf(result->PlayerScore);
  ResultTitle = hasWon ? "alliance_wars_endofinvasion_title_victory" : "alliance_wars_endofinvasion_title_defeat";
  Subtitle = Explain(result->PlayerScore, result->EnemyScore, hasWon);
  PlayerAllianceScore = result->PlayerScore.Wins;
  EnemyAllianceScore = result->EnemyScore.Wins;
  const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo();
  const auto player = war ? war->GetPlayerItemAlliance(result->PlayerAllianceId) : nullptr;
  const auto enemy = war ? war->GetPlayerItemAlliance(result->EnemyAllianceId) : nullptr;
  if (player) PlayerAllianceName = player->Name, PlayerAllianceFlag = player->AllianceFlagSourceAndPaletteAssetIds();
  if (enemy) EnemyAllianceName = enemy->Name, EnemyAllianceFlag = enemy->AllianceFlagSourceAndPaletteAssetIds();
}

void AllianceWarsInvasionResultViewModel::OnContinueButtonPressed() { AllianceWarsStateController::ShowCurrentPhase(); }

}  // namespace Quib
