#include "source/Features/Arena/ArenaTournamentService.h"

#include "protocol/arena_leaderboards.h"
#include "protocol/arena_states.h"
#include "protocol/endpoints/competition.h"
#include "source/Features/Arena/ArenaPersonalPusherService.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentPusherService.h"
#include "source/Features/Arena/ArenaTournamentThriftParser.h"
#include "source/Features/Arena/SubscriptionRequirements.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Rewards/RewardInfoServiceOnline.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;
using Parser = ArenaTournamentThriftParser;
using enum ETournamentUpdateType;

static const ClientServices::Entry<ArenaTournamentService> _entry(40);
static constexpr CallRules _requestRules{.Group = EServiceErrorGroup::ArenaTournaments, .ShouldReportFirst = true};

ArenaTournamentService::ArenaTournamentService(ClientServices& parent, Engine::Ref<ArenaTournamentPusherService> pools,
                                               Engine::Ref<ArenaPersonalPusherService> personalChannel,
                                               Engine::Ref<RewardInfoServiceOnline> rewardInfoService,
                                               Engine::Ref<InventoryService> inventoryService,
                                               Engine::Ref<GameItemService> gameItemService,
                                               Engine::Ref<GlobalTimeService> timeService,
                                               Engine::Ref<GadgetService> gadgetService)
    : BattleServiceBase(parent),
      _pools(std::move(pools)),
      _personalChannel(std::move(personalChannel)),
      _rewardInfoService(std::move(rewardInfoService)),
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)),
      _timeService(std::move(timeService)),
      _gadgetService(std::move(gadgetService)) {}

// Sets the status at once, so that the game's start doesn't wait for the first poll.
void ArenaTournamentService::Initialize() {
  Status = EStatus::Ready;
  _pools->OnPusherArenaStateUpdate.Add(Engine::Bind<&ArenaTournamentService::ApplyState>(this));
  _pools->OnPusherArenaLeaderboardUpdate.Add(Engine::Bind<&ArenaTournamentService::ApplyLeaderboardUpdate>(this));
  _pools->OnArenaTournamentSubscribe.Add(
      Engine::Bind(this, [this](const std::string& tournamentId) { RequestLeaderboards({tournamentId}); }));
  _pools->OnPoolLeft.Add(Engine::Bind<&ArenaTournamentService::UnblockGadgets>(this));
  OnTournamentUpdated.Add(Engine::Bind<&ArenaTournamentService::BlockGadgets>(this));
  OnTournamentListChanged.Add(Engine::Bind<&ArenaTournamentService::BlockAllGadgets>(this));
  _personalChannel->OnBattleDefendedPusherMessage.Add(Engine::Bind<&ArenaTournamentService::ApplyDefence>(this));
}

// ---- The known tournaments

std::vector<ArenaTournamentService::Tournament> ArenaTournamentService::GetAllTournaments() const {
  return _tournaments;
}

ArenaTournamentService::Tournament ArenaTournamentService::GetTournamentById(const std::string& id) const {
  const auto found =
      std::ranges::find_if(_tournaments, [&](const Tournament& tournament) { return tournament->Id == id; });
  return found == _tournaments.end() ? nullptr : *found;
}

static ETournamentState StateInPool(const ArenaTournamentInfo& tournament) {
  switch (tournament.BattleInfo->DuelState) {
    case EDuelState::Waiting:
      return ETournamentState::WaitingForBattleReady;
    case EDuelState::BattlesReady:
      return tournament.AreBattlesDone() ? ETournamentState::BattlesDone : ETournamentState::BattlesReady;
    case EDuelState::Claimable:
      return tournament.IsClaimed ? ETournamentState::Claimed : ETournamentState::Claimable;
  }
  return ETournamentState::Unknown;
}

ETournamentState ArenaTournamentService::GetState(const ArenaTournamentInfo& tournament) const {
  using enum ETournamentState;
  if (!GetTournamentById(tournament.Id)) return Ended;
  switch (tournament.EventState) {
    case ELiveOpsEventState::Preview:
      return Preview;
    case ELiveOpsEventState::Started:
      if (tournament.IsSubscribed()) return StateInPool(tournament);
      return HasFulfilledAllRequirements(tournament) ? StartElegible : StartNotElegible;
    case ELiveOpsEventState::Claim:
      if (!tournament.IsSubscribed()) return ClaimNotElegible;
      return tournament.IsClaimed ? Claimed : Claimable;
    case ELiveOpsEventState::End:
      return Ended;
    default:
      return Unknown;
  }
}

bool ArenaTournamentService::HasFulfilledAllRequirements(const ArenaTournamentInfo& tournament) {
  return std::ranges::all_of(tournament.Requirements, [](const auto& requirement) {
    return std::ranges::all_of(requirement->Evaluate(), &Battle::ArenaEntryRequirement::HasPassed);
  });
}

bool ArenaTournamentService::Forget(const std::string& tournamentId) {
  const Tournament tournament = GetTournamentById(tournamentId);
  if (!tournament) return false;
  if (tournament->IsSubscribed()) _pools->UnsubscribeFromArenaChannel(tournament->BattleInfo->PoolId);
  std::erase(_tournaments, tournament);
  return true;
}

// ---- Polls: first the tournaments on offer, then the configurations of new ones and the player's part in them

void ArenaTournamentService::RequestPollEvaluate(bool getConfigs, Done evaluated) {
  if (The<QuibStateManager>()->IsInVadovState()) {
    evaluated();
    return OnPollArenaFlowEnd.Raise();
  }
  // The player is no longer in a battle, however it has ended. But the request to start the next one may be pending.
  if (!_isAwaitingBattle) SetBattleInProgress("");
  TEvaluateArenaTournamentRequest request;
  request.SendConfig = getConfigs;
  Call<EvaluateArenaEvents>(
      request, _requestRules,
      Engine::Bind(this,
                   [this, getConfigs, evaluated](const TEvaluateArenaTournamentResponse& response) {
                     ApplyEvaluation(getConfigs, response);
                     evaluated();
                   }),
      Engine::Bind(this, [this, evaluated] {
        evaluated();
        OnPollArenaFlowEnd.Raise();
      }));
}

void ArenaTournamentService::ApplyEvaluation(bool hasConfigs, const TEvaluateArenaTournamentResponse& response) {
  const Results& results = response.ArenaEventResults;
  auto isOffered = [&](const std::string& id) {
    return std::ranges::any_of(results, [&](const ArenaEvaluateResult& result) {
      return result.EventId == id && result.State != TELiveOpsEventState::CREATED;
    });
  };
  if (results.empty()) {
    _milestoneRewards.clear();
    _rewards.reset();
  }
  bool isListChanged = false;
  for (const Tournament& tournament : GetAllTournaments()) {
    if (!isOffered(tournament->Id)) isListChanged |= Forget(tournament->Id);
  }
  Ids newIds;
  Results unknown;
  for (const ArenaEvaluateResult& result : results) {
    if (result.State == TELiveOpsEventState::CREATED) continue;
    if (const Tournament tournament = GetTournamentById(result.EventId)) {
      Update(tournament, result);
    } else if (!hasConfigs || result.ArenaEvent.IsSet()) {
      newIds.push_back(result.EventId);
      unknown.push_back(result);
    }
  }
  if (isListChanged) OnTournamentListChanged.Raise();
  RequestUnknownParts();
  if (newIds.empty()) {
    OnPollArenaFlowEnd.Raise();
  } else if (hasConfigs) {
    Poll(newIds, RequestQueue::Default, unknown);
  } else {
    RequestPollEvaluate(true);
  }
}

void ArenaTournamentService::Update(const Tournament& tournament, const ArenaEvaluateResult& result) {
  ArenaTournamentProgress progress = *tournament;
  progress.EventState = ThriftEnumConversion::ToEArenaLiveOpsEventState(result.State);
  progress.IsClaimed = result.Claimed;
  progress.RemainingFreeSubscriptions = result.RemainingFreeSubscriptions;
  if (result.ArenaEvent.IsSet()) Parser::ReadDates(*result.ArenaEvent, progress);
  if (progress == *tournament) return;
  const bool isNewRun = tournament->IsClaimed && !progress.IsClaimed;
  const bool isNewState = progress.EventState != tournament->EventState;
  if (isNewRun || (isNewState && tournament->EventState == ELiveOpsEventState::Preview))
    tournament->ClearEventDetails();
  tournament->UpdateTournament(progress);
  OnTournamentUpdated.Raise(tournament, State);
}

void ArenaTournamentService::RequestConfigs(Ids tournamentIds) {
  TGetArenaConfigRequest request;
  request.RequestedEvents = std::move(tournamentIds);
  auto handleResponse = [this](const TGetArenaConfigResponse& response) {
    for (const TArenaTournamentLiveOpsEvent& event : response.EventConfigs) {
      const Tournament tournament = GetTournamentById(event.Id);
      if (!tournament) continue;
      ArenaTournamentProgress progress = *tournament;
      Parser::ReadDates(event, progress);
      tournament->UpdateTournament(progress);
      OnTournamentUpdated.Raise(tournament, State);
    }
  };
  Call<GetArenaConfigs>(request, _requestRules, Engine::Bind(this, handleResponse));
}

void ArenaTournamentService::RequestPollStatus(Ids tournamentIds, bool highPriority) {
  Poll(tournamentIds, highPriority ? RequestQueue::High : RequestQueue::Default, {});
}

void ArenaTournamentService::Poll(const Ids& tournamentIds, RequestQueue priority, const Results& unknown) {
  auto handleStates = [this, unknown](const States& states) {
    for (const TArenaEventStatus& status : states) {
      const auto state = Parser::Parse(TEArenaEventState(status.EventState));
      if (!state || *state == EDuelState::Claimable) continue;  // RequestLeaderboards applies the pool's end
      ApplyState({status.EventId, *state, int32_t(status.PlayersInEvent.size())});
    }
    Build(unknown, states);
    OnPollArenaFlowEnd.Raise();
  };
  RequestStates(tournamentIds, priority, Engine::Bind(this, handleStates),
                Engine::Bind(this, [this] { OnPollArenaFlowEnd.Raise(); }));
}

void ArenaTournamentService::Build(const Results& results, const States& states) {
  bool isListChanged = false;
  for (const ArenaEvaluateResult& result : results) {
    if (GetTournamentById(result.EventId)) continue;  // another poll has added it
    const Tournament tournament = Parser::Parse(result);
    _tournaments.push_back(tournament);
    isListChanged = true;
    for (const TArenaEventStatus& status : states) {
      const auto battleInfo = status.EventId == tournament->Id ? Parser::Parse(status) : nullptr;
      if (!battleInfo) continue;
      tournament->UpdateOrCreateBattleStatus(battleInfo);
      _pools->SubscribeToArenaChannel(tournament->Id, battleInfo->PoolId);
    }
  }
  if (isListChanged) OnTournamentListChanged.Raise();
  TournamentFirstTimeBuild = true;
  OnTournamentBuildCompleted.Raise();
}

// ---- The player's part

bool ArenaTournamentService::IsTournamentBattleInProgress(const std::string& tournamentId) const {
  return !_battleInProgressId.empty() && _battleInProgressId == tournamentId;
}

// The request says for each tournament whether the server may end an open battle. It must not end the running one.
void ArenaTournamentService::RequestStates(const Ids& tournamentIds, RequestQueue priority,
                                           Engine::Callback<void(const States&)> callback, Done failed) {
  TGetArenaTournamentStatesRequest request;
  for (const std::string& id : tournamentIds) request.EventsRequestedMap[id] = !IsTournamentBattleInProgress(id);
  const auto& requested = request.EventsRequestedMap;
  if (std::ranges::none_of(requested, [](const auto& tournament) { return tournament.second; })) return failed();
  CallRules rules = _requestRules;
  rules.Priority = priority;
  auto handleResponse = [this, callback, tournamentIds](const TGetArenaTournamentStatesResponse& response) {
    States states = response.AvailableEvents;
    for (const std::string& id : tournamentIds) {
      if (std::ranges::find(states, id, &TArenaEventStatus::EventId) == states.end()) HandleMissingPool(id);
    }
    std::erase_if(states, [this](const auto& status) { return IsTournamentBattleInProgress(status.EventId); });
    callback(states);
  };
  Call<GetArenaStates>(request, rules, Engine::Bind(this, handleResponse), std::move(failed));
}

// Called if the server no longer has the pool: it has ended before the client was notified of its beginning.
void ArenaTournamentService::HandleMissingPool(const std::string& tournamentId) {
  const Tournament tournament = GetTournamentById(tournamentId);
  if (!tournament || !tournament->IsSubscribed() || tournament->BattleInfo->DuelState != EDuelState::Waiting) return;
  tournament->ClearEventDetails();
  OnTournamentUpdated.Raise(tournament, State);
}

void ArenaTournamentService::UpdateStates(const States& states) {
  for (const TArenaEventStatus& status : states) {
    const Tournament tournament = GetTournamentById(status.EventId);
    const auto battleInfo = tournament ? Parser::Parse(status) : nullptr;
    if (!battleInfo) continue;
    tournament->UpdateOrCreateBattleStatus(battleInfo);
    const bool isAnnounced = _pools->SubscribeToArenaChannel(tournament->Id, battleInfo->PoolId);
    if (!isAnnounced && !tournament->HasLeaderboard()) RequestLeaderboards({tournament->Id});
    OnTournamentUpdated.Raise(tournament, State);
  }
}

// Makes the next poll request the player's part in these tournaments.
void ArenaTournamentService::MarkAsUnknown(const Ids& tournamentIds) {
  for (const std::string& id : tournamentIds) {
    if (const Tournament tournament = GetTournamentById(id)) tournament->NeedsStatusRefresh = true;
  }
}

void ArenaTournamentService::RefreshStates(const Ids& tournamentIds) {
  RequestStates(tournamentIds, RequestQueue::Default, Engine::Bind<&ArenaTournamentService::UpdateStates>(this),
                Engine::Bind(this, [this, tournamentIds] { MarkAsUnknown(tournamentIds); }));
}

void ArenaTournamentService::RequestUnknownParts() {
  Ids unknown, rankings;
  for (const Tournament& tournament : _tournaments) {
    if (!std::exchange(tournament->NeedsStatusRefresh, false)) continue;  // a failure sets it again
    unknown.push_back(tournament->Id);
    if (tournament->IsSubscribed()) rankings.push_back(tournament->Id);
  }
  if (unknown.empty()) return;
  RequestLeaderboards(std::move(rankings));
  auto handleStates = [this, unknown](const States& states) {
    UpdateStates(states);
    for (const std::string& id : unknown) {
      const Tournament tournament = GetTournamentById(id);
      if (tournament && !tournament->IsSubscribed()) OnTournamentUpdated.Raise(tournament, State);
    }
  };
  RequestStates(unknown, RequestQueue::Default, Engine::Bind(this, handleStates),
                Engine::Bind(this, [this, unknown] { MarkAsUnknown(unknown); }));
}

void ArenaTournamentService::RequestArenaSubscribe(const std::string& tournamentId, Ids defenders, Done joined,
                                                   Done failed) {
  auto handleFailure = [this, tournamentId, failed] {
    MarkAsUnknown({tournamentId});
    _inventoryService->UpdatePlayerModels({});  // the player may have paid
    RequestPollEvaluate(false);
    failed();
  };
  auto checkMembership = [this, tournamentId, joined, failed, handleFailure] {
    auto handleStates = [this, tournamentId, joined, failed](const States& states) {
      UpdateStates(states);
      const Tournament tournament = GetTournamentById(tournamentId);
      tournament && tournament->IsSubscribed() ? joined() : failed();
    };
    RequestStates({tournamentId}, RequestQueue::Default, Engine::Bind(this, handleStates),
                  Engine::Bind(this, handleFailure));
  };
  TSubscribeToArenaTournamentRequest request;
  request.EventId = tournamentId;
  request.Defenders = std::move(defenders);
  CallRules rules = _requestRules;
  rules.AfterLostResponse = CallRules::FailThenReload;
  Call<SubscribeToArenaEvent>(request, rules, Engine::Bind(this, checkMembership), Engine::Bind(this, handleFailure));
}

// ---- Leaderboards

void ArenaTournamentService::RequestLeaderboards(Ids tournamentIds) {
  std::erase_if(tournamentIds, [this](const std::string& id) { return IsTournamentBattleInProgress(id); });
  if (tournamentIds.empty()) return;
  auto handleResponse = [this](const TGetArenaLeaderboardResponse& response) {
    Ids outdated;
    for (const TArenaLeaderboard& record : response.ArenaLeaderboards) {
      const Tournament tournament = GetTournamentById(record.TournamentId);
      if (!tournament || !tournament->IsSubscribed() || IsTournamentBattleInProgress(tournament->Id)) continue;
      if (IsStateOutdated(*tournament, record.CompetitorsInfo.size())) outdated.push_back(tournament->Id);
      ApplyLeaderboard(tournament, record);
    }
    if (!outdated.empty()) RefreshStates(outdated);
  };
  TGetArenaLeaderboardRequest request;
  request.EventIds = tournamentIds;
  Call<GetArenaLeaderboard>(request, _requestRules, Engine::Bind(this, handleResponse),
                            Engine::Bind(this, [this, tournamentIds] { MarkAsUnknown(tournamentIds); }));
}

// True if the pool has become full or its time is over.
bool ArenaTournamentService::IsStateOutdated(const ArenaTournamentInfo& tournament, size_t competitors) const {
  return tournament.BattleInfo->DuelState != EDuelState::Claimable &&
         (int32_t(competitors) == tournament.PoolSize ||
          tournament.GetRemainingSecondsToChangeState(_timeService->ServerTime(), true) <= 0);
}

void ArenaTournamentService::ApplyLeaderboard(const Tournament& tournament, const TArenaLeaderboard& record) {
  tournament->UpdateBattleDetails(Parser::Parse(record.ArenaFinishedBattles));
  OnTournamentUpdated.Raise(tournament, State);
  if (tournament->HasLeaderboard() && tournament->Leaderboard->Version() > record.Version) return;
  tournament->UpdateOrCrateLeaderboard(Parser::Parse(record));
  OnTournamentUpdated.Raise(tournament, Leaderboard);
}

// ---- Updates

void ArenaTournamentService::ApplyState(const ArenaBattleStateData& update) {
  const Tournament tournament = GetTournamentById(update.TournamentId);
  if (!tournament || !tournament->IsSubscribed()) return;
  ArenaTournamentBattleInfo& pool = *tournament->BattleInfo;
  // Ignores outdated updates, but always accepts that the pool's battles have begun.
  if (update.DuelState <= pool.DuelState && update.DuelState != EDuelState::BattlesReady &&
      update.CompetitorsCount <= pool.PlayersParticipating) {
    return;
  }
  pool.DuelState = update.DuelState;
  pool.PlayersParticipating = update.CompetitorsCount;
  RequestLeaderboards({tournament->Id});
  OnTournamentUpdated.Raise(tournament, State);
}

void ArenaTournamentService::ApplyLeaderboardUpdate(const ArenaLeaderboardPusherData& update) {
  const Tournament tournament = GetTournamentById(update.TournamentId);
  if (!tournament) return;
  if (!tournament->HasLeaderboard()) return RequestLeaderboards({tournament->Id});
  if (update.Version <= tournament->Leaderboard->Version()) return;
  tournament->Leaderboard->Update(update.Version, update.Competitors);
  RefreshStates({tournament->Id});
  OnTournamentUpdated.Raise(tournament, Leaderboard);
}

void ArenaTournamentService::ApplyDefence(const ArenaBattleDefendedData& update) {
  const Tournament tournament = GetTournamentById(update.TournamentId);
  if (!tournament || !tournament->IsSubscribed()) return;
  if (tournament->HasLeaderboard()) RequestLeaderboards({tournament->Id});
  OnBattleDefended.Raise(tournament);
}

}  // namespace Quib
