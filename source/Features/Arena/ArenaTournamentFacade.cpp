#include "source/Features/Arena/ArenaTournamentFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaLocalNotificationManager.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibConstants.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Preferences = PlayerPrefsPersistenceService;

static const InitializeInventoryFacade::Entry<ArenaTournamentFacade> _entry(35);

ArenaTournamentFacade::ArenaTournamentFacade() = default;
ArenaTournamentFacade::~ArenaTournamentFacade() = default;

ArenaTournamentFacade::ArenaTournamentFacade(
    Engine::Ref<ArenaTournamentService> arenaService, Engine::Ref<InventoryFacade> inventoryFacade,
    Engine::Ref<TeamSelectionFacade> teamSelectionFacade, Engine::Ref<RewardPopupFacade> rewardPopupFacade,
    Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<MobileFacade> mobileFacade,
    Engine::Ref<RewardInjection> rewardInjection, Engine::Ref<GameItemFacade> gameItemFacade,
    Engine::Ref<InventoryService> inventoryService)
    : _arenaService(std::move(arenaService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _teamSelectionFacade(std::move(teamSelectionFacade)),
      _rewardPopupFacade(std::move(rewardPopupFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _rewardInjection(std::move(rewardInjection)),
      _gameItemFacade(std::move(gameItemFacade)),
      _inventoryService(std::move(inventoryService)),
      _arenaLocalNotificationManager(
          Engine::MakeOwned<ArenaLocalNotificationManager>(std::move(mobileFacade), _globalTimeFacade, _arenaService)),
      _seenArenaEvents(Preferences::GetObject<std::map<std::string, int32_t>>(EPersistentDataKey::ArenaEventBadgeData)),
      _battleLogsChanged(Preferences::GetObject<Ids>(EPersistentDataKey::ArenaBattleLogsChanged)) {
  _nextPoll.emplace(Engine::Bind(this, [this] { PollTournaments(); }));
  _arenaService->OnPollArenaFlowEnd.Add(Engine::Bind<&ArenaTournamentFacade::HandlePollEnd>(this));
  _arenaService->OnTournamentListChanged.Add(Engine::Bind(this, [this] {
    ScheduleNextPoll();
    ForgetOldBattleLogs();
  }));
  if (_inventoryFacade->IsPlayerFeatureAvailable(PlayerFeatureType::ArenaTournaments)) {
    Begin();
  } else {
    MessageRouter::AddListener<FeatureUnlockedMessage>(
        Engine::Bind<&ArenaTournamentFacade::HandleFeatureUnlocked>(this));
  }
}

// ---- The tournaments

Engine::Event<const ArenaTournamentFacade::Tournament&, ETournamentUpdateType>&
ArenaTournamentFacade::OnTournamentUpdated() {
  return _arenaService->OnTournamentUpdated;
}
Engine::Event<>& ArenaTournamentFacade::OnTournamentListChanged() { return _arenaService->OnTournamentListChanged; }
Engine::Event<const ArenaTournamentFacade::Tournament&>& ArenaTournamentFacade::OnBattleDefended() {
  return _arenaService->OnBattleDefended;
}

ArenaTournamentFacade::Tournaments ArenaTournamentFacade::GetAllTournaments() const {
  return _arenaService->GetAllTournaments();
}
ArenaTournamentFacade::Tournaments ArenaTournamentFacade::GetArenaTournamentListOrderedByPriority() const {
  Tournaments tournaments = GetAllTournaments();
  std::ranges::stable_sort(tournaments, {}, [](const Tournament& tournament) { return tournament->Priority; });
  return tournaments;
}
ArenaTournamentFacade::Tournament ArenaTournamentFacade::GetTournamentById(const std::string& id) const {
  return _arenaService->GetTournamentById(id);
}
ETournamentState ArenaTournamentFacade::GetState(const ArenaTournamentInfo& tournament) const {
  return _arenaService->GetState(tournament);
}

EArenaInfoPopupTab ArenaTournamentFacade::GetTotemTargetTabForTournament(const ArenaTournamentInfo& tournament) const {
  if (!ArenaTournamentService::HasFulfilledAllRequirements(tournament)) return EArenaInfoPopupTab::Requirements;
  return tournament.HasSpecialMechanics() ? EArenaInfoPopupTab::SpecialMechanics : EArenaInfoPopupTab::Rules;
}

bool ArenaTournamentFacade::IsInTimeLimitToShowTimer(float remainingSeconds) {
  static constexpr float limit = 99 * 24 * 60 * 60;
  return remainingSeconds < limit;
}

// ---- Polls

void ArenaTournamentFacade::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature != EPlayerItemType::ArenaUnlocker) return;
  MessageRouter::RemoveListener<FeatureUnlockedMessage>(
      Engine::Bind<&ArenaTournamentFacade::HandleFeatureUnlocked>(this));
  Begin();
}

void ArenaTournamentFacade::Begin() {
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind(this, [this](const LevelUpMessage&) { PollTournaments(); }));
  PollTournaments();
}

static ELiveOpsEventState StateByDates(const ArenaTournamentInfo& tournament, int64_t now) {
  if (now < tournament.StartDate) return ELiveOpsEventState::Preview;
  if (now < tournament.EventClaimDate) return ELiveOpsEventState::Started;
  return now < tournament.EventEndDate ? ELiveOpsEventState::Claim : ELiveOpsEventState::End;
}

void ArenaTournamentFacade::PollTournaments(Done evaluated) {
  IsRequestingTournaments = true;
  // If a tournament isn't in the state that its dates imply, the dates may have changed. They are part of the
  // configurations, so the poll requests these, too.
  const bool hasOldDates =
      std::ranges::any_of(GetAllTournaments(), [now = _globalTimeFacade->ServerTime()](const Tournament& tournament) {
        return tournament->EventState != StateByDates(*tournament, now);
      });
  _arenaService->RequestPollEvaluate(std::exchange(_isFirstEvaluate, false) || hasOldDates, std::move(evaluated));
  ScheduleNextPoll();
}

void ArenaTournamentFacade::HandlePollEnd() {
  IsRequestingTournaments = false;
  OnPollTournamentsResponse.Raise();
}

void ArenaTournamentFacade::RequestLeaderboard(const std::string& tournamentId) {
  _arenaService->RequestLeaderboards({tournamentId});
}

// Schedules the next poll: at the next change of phase, but after the usual delay at the latest. If the server is late,
// two more polls follow soon after the change. If a pool's time is over, its ranking is requested at once.
void ArenaTournamentFacade::ScheduleNextPoll() {
  const int64_t now = _globalTimeFacade->ServerTime();
  static constexpr float soon = QuibConstants::MinimumArenaPollingRequestIntervalSeconds;
  if (The<QuibStateManager>()->IsInVadovState()) {
    return _nextPoll->Set(now + int64_t(soon * 1000));  // no polls during a battle
  }
  float delay = QuibConstants::ArenaPollingRequestTimeSeconds;
  Ids leaderboards, states;
  for (const Tournament& tournament : GetAllTournaments()) {
    if (tournament->IsTooLateToClaim(now)) tournament->ClearEventDetails();
    const float left = tournament->GetRemainingSecondsToChangeState(now, true);
    if (left > 0) {
      delay = std::min(delay, left);
      if (GetState(*tournament) == ETournamentState::WaitingForBattleReady) states.push_back(tournament->Id);
      continue;
    }
    if (-left < 3 * soon) delay = std::min(delay, -2 * left);
    if (tournament->IsSubscribed() && tournament->BattleInfo->DuelState != EDuelState::Claimable) {
      leaderboards.push_back(tournament->Id);
    }
  }
  if (!leaderboards.empty()) _arenaService->RequestLeaderboards(std::move(leaderboards));
  if (!states.empty()) _arenaService->RequestPollStatus(std::move(states));
  _nextPoll->Set(now + int64_t(std::max(delay, soon) * 1000));
}

// ---- What the player has seen

void ArenaTournamentFacade::MarkThisEventAsSeen(const ArenaTournamentInfo& tournament) {
  _seenArenaEvents[tournament.Id] = int32_t(GetState(tournament));
  Preferences::SetObject(EPersistentDataKey::ArenaEventBadgeData, _seenArenaEvents);
  OnTournamentMarkAsSeen.Raise();
}

void ArenaTournamentFacade::MarkEventsAsSeen() {
  _seenArenaEvents.clear();
  for (const Tournament& tournament : GetAllTournaments()) {
    _seenArenaEvents[tournament->Id] = int32_t(GetState(*tournament));
  }
  Preferences::SetObject(EPersistentDataKey::ArenaEventBadgeData, _seenArenaEvents);
}

bool ArenaTournamentFacade::AreAllEventsSeen() const {
  return std::ranges::all_of(GetAllTournaments(), [this](const Tournament& tournament) {
    const auto seen = _seenArenaEvents.find(tournament->Id);
    return seen != _seenArenaEvents.end() && seen->second == int32_t(GetState(*tournament));
  });
}

bool ArenaTournamentFacade::HasBattleLogChanged(const std::string& poolId) const {
  return std::ranges::find(_battleLogsChanged, poolId) != _battleLogsChanged.end();
}
void ArenaTournamentFacade::AddHasBattleLogChanged(const std::string& poolId) {
  if (HasBattleLogChanged(poolId)) return;
  _battleLogsChanged.push_back(poolId);
  SaveBattleLogs();
}
void ArenaTournamentFacade::RemoveHasBattleLogChanged(const std::string& poolId) {
  if (std::erase(_battleLogsChanged, poolId) > 0) SaveBattleLogs();
}
void ArenaTournamentFacade::SaveBattleLogs() const {
  Preferences::SetObject(EPersistentDataKey::ArenaBattleLogsChanged, _battleLogsChanged);
}

void ArenaTournamentFacade::ForgetOldBattleLogs() {
  if (std::exchange(_cleanedBattleLogs, true)) return;
  const size_t forgotten = std::erase_if(_battleLogsChanged, [this](const std::string& poolId) {
    return std::ranges::none_of(GetAllTournaments(), [&](const Tournament& tournament) {
      return tournament->BattleInfo && tournament->BattleInfo->PoolId == poolId;
    });
  });
  if (forgotten > 0) SaveBattleLogs();
}

}  // namespace Quib
