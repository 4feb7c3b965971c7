#include "source/Features/Home/Houses/HomeScreenAllianceWarsSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenAllianceWarsSlot, BaseHomeScreenSlot, PhaseLabel, InvasionScoreLabel, InvasionEnergyLabel,
         HasOngoingEvent, IsInvasionPhase, IsParticipatingInWarEvent, WarStatus);

void HomeScreenAllianceWarsSlot::OnSceneStart() {
  _type = EHomeSlotType::AllianceWars;
  _allianceWarsFacade = The<AllianceWarsFacade>();
  BaseHomeScreenSlot::OnSceneStart();
}
bool HomeScreenAllianceWarsSlot::IsUnlocked() { return The<AllianceWarsFacade>()->IsFeatureAvailable(); }

void HomeScreenAllianceWarsSlot::Open() { UIStateResolver::GoToAllianceWars(int64_t(_clock.SecondsLeft())); }

// ---- The war, while the home screen is open

void HomeScreenAllianceWarsSlot::OnEnterHomeScreen() {
  BaseHomeScreenSlot::OnEnterHomeScreen();
  _allianceWarsFacade->OnFeatureUnlockedEvent.Add(Engine::Bind<&HomeScreenAllianceWarsSlot::OnFeatureUnlocked>(this));
  _allianceWarsFacade->OnPhaseChangedEvent.Add(Engine::Bind<&HomeScreenAllianceWarsSlot::OnPhaseChanged>(this));
  _allianceWarsFacade->OnEvaluateReturned.Add(Engine::Bind<&HomeScreenAllianceWarsSlot::OnEvaluated>(this));
  _allianceWarsFacade->OnAllianceStateSuccess.Add(Engine::Bind<&HomeScreenAllianceWarsSlot::UpdateScore>(this));
  MessageRouter::AddListener<EnergyCacheReadyMessage>(Engine::Bind<&HomeScreenAllianceWarsSlot::HandleEnergies>(this));
  PhaseLabel = "";  // clears what was shown when the player left the home screen
  TimerActive = false;
  HasOngoingEvent = false;
  UpdateInvasionPhase(nullptr);
  if (IsUnlocked()) OnFeatureUnlocked();
}
void HomeScreenAllianceWarsSlot::OnBeforeLeaveHomeScreen() {
  BaseHomeScreenSlot::OnBeforeLeaveHomeScreen();
  _clock.Clear();
  MessageRouter::RemoveListener<EnergyCacheReadyMessage>(
      Engine::Bind<&HomeScreenAllianceWarsSlot::HandleEnergies>(this));
  if (!_allianceWarsFacade) return;
  _allianceWarsFacade->OnFeatureUnlockedEvent.Remove(
      Engine::Bind<&HomeScreenAllianceWarsSlot::OnFeatureUnlocked>(this));
  _allianceWarsFacade->OnPhaseChangedEvent.Remove(Engine::Bind<&HomeScreenAllianceWarsSlot::OnPhaseChanged>(this));
  _allianceWarsFacade->OnEvaluateReturned.Remove(Engine::Bind<&HomeScreenAllianceWarsSlot::OnEvaluated>(this));
  _allianceWarsFacade->OnAllianceStateSuccess.Remove(Engine::Bind<&HomeScreenAllianceWarsSlot::UpdateScore>(this));
}

void HomeScreenAllianceWarsSlot::OnFeatureUnlocked() {
  UpdateState();
  UpdateLabel();
  _allianceWarsFacade->Evaluate(Engine::Bind<&HomeScreenAllianceWarsSlot::OnGetWarDataSuccess>(this),
                                Engine::Bind<&HomeScreenAllianceWarsSlot::OnGetWarDataError>(this),
                                /*bypassCache=*/false);
}
void HomeScreenAllianceWarsSlot::OnGetWarDataSuccess(const Event& war) { OnPhaseChanged(war, war->Phase); }
void HomeScreenAllianceWarsSlot::OnGetWarDataError(const Client::ErrorResponse*) {
  using enum EAllianceWarsStatus;
  const auto status = _allianceWarsFacade->EventStatus;
  if (status != ERROR_PLAYER_NOT_IN_ALLIANCE && status != ERROR_PLAYER_NOT_PARTICIPATING) return;
  OnPhaseChanged(nullptr, EAllianceWarsPhase::OutOfWar);
}
void HomeScreenAllianceWarsSlot::OnPhaseChanged(const Event& war, EAllianceWarsPhase phase) {
  UpdatePhaseLabel(phase);
  ResetTimer();
  UpdateInvasionPhase(war);
}
// An enlistment may be followed by another one without a change of phase, so each response during an enlistment updates
// the house. After its end the house stays as it is until the war's state has arrived.
void HomeScreenAllianceWarsSlot::OnEvaluated() {
  const auto war = _allianceWarsFacade->GetCurrentEventData();
  if (war && war->IsEnlistmentPhase() && war->GetCurrentPhaseDuration() > 0) OnGetWarDataSuccess(war);
}

// ---- The phase

void HomeScreenAllianceWarsSlot::UpdatePhaseLabel(EAllianceWarsPhase phase) {
  const std::string key = AllianceWarsEventData::GetPhaseLabelLocalizationKey(phase);
  PhaseLabel = Localized(key);
  HasOngoingEvent = true;
  IsParticipatingInWarEvent = phase != EAllianceWarsPhase::OutOfWar && phase != EAllianceWarsPhase::Undefined;
}

void HomeScreenAllianceWarsSlot::ResetTimer() {
  const auto war = _allianceWarsFacade->GetCurrentEventData();
  _clock.Clear();
  TimerActive = war && war->GetCurrentPhaseDuration() > 0;
  if (TimerActive) _clock.Set(war->GetCurrentPhaseEndTimestamp());
}
void HomeScreenAllianceWarsSlot::OnTimerEnded() {
  _clock.Clear();
  TimerActive = false;
  HasOngoingEvent = false;  // until the next phase is known
}

// ---- The invasion

EWarInvasionStatus HomeScreenAllianceWarsSlot::GetInvasionStatus(int32_t playerWins, int32_t enemyWins) {
  static constexpr int32_t margin = 10;
  const int32_t difference = playerWins - enemyWins;
  if (difference < -margin) return EWarInvasionStatus::Losing;
  return difference > margin ? EWarInvasionStatus::Winning : EWarInvasionStatus::Tie;
}

void HomeScreenAllianceWarsSlot::UpdateInvasionPhase(const Event& war) {
  const auto state = war ? war->StateData() : nullptr;
  const auto* invasion = state && state->WarGroup ? state->WarGroup->Invasion.get() : nullptr;
  IsInvasionPhase = war && war->IsInvasionPhase() && invasion;
  if (!IsInvasionPhase) {
    WarStatus = EWarInvasionStatus::Idle;
    return;
  }
  const auto changed = Engine::Bind<&HomeScreenAllianceWarsSlot::UpdateScore>(this);
  state->WarGroup->OnScoreChanged.Remove(changed);  // the group may still be the same, and already have this listener
  state->WarGroup->OnScoreChanged.Add(changed);
  static constexpr const char* colours[] = {"", "red", "yellow", "green"};  // by status
  const int32_t wins = invasion->PlayerScore.Wins, enemyWins = invasion->EnemyScore.Wins;
  WarStatus = GetInvasionStatus(wins, enemyWins);
  InvasionScoreLabel = StringUtils::TryFormat(
      "{0} {1} {2}", wins, StringUtils::FormatWithColor("VS", colours[int32_t(WarStatus.Value())]), enemyWins);
  UpdateWarEnergy(war->Configuration->EnergyId);
}

void HomeScreenAllianceWarsSlot::UpdateScore() {
  if (IsParticipatingInWarEvent) UpdateInvasionPhase(_allianceWarsFacade->GetCurrentEventData());
}

void HomeScreenAllianceWarsSlot::UpdateWarEnergy(const std::string& energyId) {
  const auto item = The<InventoryFacade>()->GetItem(energyId);
  if (energyId.empty()) {
    InvasionEnergyLabel = "No War Energy Configured!";
  } else if (!std::dynamic_pointer_cast<PlayerItemGameEnergy>(item)) {
    InvasionEnergyLabel = "No War Energy Player Item Found!";
  } else {
    InvasionEnergyLabel =
        StringUtils::TryFormat("{0}/{1}", item->Quantity, The<GameEnergyService>()->GetEnergyCap(energyId));
  }
}

}  // namespace Quib
