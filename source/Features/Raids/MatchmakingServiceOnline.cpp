#include "source/Features/Raids/MatchmakingServiceOnline.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "protocol/battle_finish.h"
#include "protocol/endpoints/battle.h"
#include "protocol/error_codes.h"
#include "protocol/game_models.h"
#include "protocol/player_gadgets.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<MatchmakingServiceOnline> _entry(25);

MatchmakingServiceOnline::MatchmakingServiceOnline(ClientServices& parent)
    : BattleServiceBase(parent),
      _errors(EServiceErrorGroup::MatchMaking, Engine::Bind<&MatchmakingServiceOnline::NotifyCriticalError>(this)) {}

void MatchmakingServiceOnline::AfterInitialize() {
  AnalyticsManager::Instance().AddMatchmakingServiceInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
}

// ---- Opponents

template <class TCall>
void MatchmakingServiceOnline::Search(const CallRules& rules, Found found, FailureListener failed) {
  auto handleResponse = [found](const TMatchmakingSearchResult& response) {
    auto result = std::make_shared<MatchmakingSearchResult>();
    for (const TMatchmakingEntry& entry : response.MatchmakingEntryList) {
      result->EntryList.push_back(std::make_shared<MatchmakingEntry>(entry));
    }
    result->Expiration = response.ResultExpirationTimeout;
    result->RefreseshesRemaining = response.CurrentSearchRefreshes;
    found(result);
  };
  Call<TCall>(rules, std::move(handleResponse), std::move(failed));
}

FailureListener MatchmakingServiceOnline::MakeSearchFailure(Found found) {
  return Engine::Bind(this, [this, found = std::move(found)](const ErrorResponse& error) {
    _errors.NotifyError(error, [found] { found(nullptr); });
  });
}

void MatchmakingServiceOnline::SearchMatch(Found found) {
  Search<MatchmakingSearch>({.Priority = RequestQueue::High}, found, MakeSearchFailure(found));
}

// The number of refreshes is limited, so the request isn't retried if its response is lost. The server may have counted
// it: an ordinary search then returns the new opponents.
void MatchmakingServiceOnline::RefreshMatches(Found found) {
  auto handleFailure = [this, found](const ErrorResponse& error) {
    error.IsRefusal() ? MakeSearchFailure(found)(error) : SearchMatch(found);
  };
  Search<MatchmakingRefresh>({.Priority = RequestQueue::High, .AfterLostResponse = CallRules::FailThenReload}, found,
                             Engine::Bind(this, std::move(handleFailure)));
}

void MatchmakingServiceOnline::GetRevengeInfo(const std::string& sharedCrateId, ResultCallback callback,
                                              FailureListener failed) {
  TRevengeInfoRequest request;
  request.SharedCrateId = sharedCrateId;
  Call<RevengeInfo>(request, {.Group = EServiceErrorGroup::Crate, .ShouldReportFirst = true}, std::move(callback),
                    std::move(failed));
}

// ---- The battle

template <class TCall, class Record>
void MatchmakingServiceOnline::Start(Record record, Ids attackers, const char* kind, Started started,
                                     FailureListener failed) {
  record.Attackers = std::move(attackers);
  const FailureListener handleFailure =
      Engine::Bind(this, [this, failed = std::move(failed)](const ErrorResponse& error) {
        ForgetRaid();
        failed(error);
      });
  auto handleResponse = [this, kind, started = std::move(started), handleFailure](const TBattleParameters& parameters) {
    if (parameters.BattleId.empty()) {  // without an id its result couldn't be sent
      return handleFailure(ErrorResponse::Refusal(TECustomErrorType::ERROR_MATCHMAKING_INTERNAL,
                                                  "Start competitive/revenge request error"));
    }
    StoreBattle(kind, parameters);
    started(parameters);
  };
  Call<TCall>(std::move(record), {}, Engine::Bind(this, std::move(handleResponse)), handleFailure);
}

void MatchmakingServiceOnline::StartPlayerRaid(const MatchmakingEntry& target, Ids attackers, Started started,
                                               FailureListener failed) {
  TStartRaidRequest request;
  request.MatchmakingTargetId = target.MatchMakingId;
  Start<StartRaidV2>(request, std::move(attackers), "Matchmaking", std::move(started), std::move(failed));
}

void MatchmakingServiceOnline::StartRevenge(const MatchmakingEntry& target, Ids attackers, Started started,
                                            FailureListener failed) {
  TStartRevengeRequest request;
  request.PlayerId = target.MatchMakingId;
  request.SharedCrateId = target.SharedCrateId;
  Start<StartRevengeV2>(request, std::move(attackers), "Revenge", std::move(started), std::move(failed));
}

bool MatchmakingServiceOnline::IsInRaid() const {
  const auto battles = The<BattleFacade>();
  return battles && battles->IsInBattleFor<MatchmakingEntry>();
}

void MatchmakingServiceOnline::ForgetRaid() { BattleParameters = {}; }

static EndRaidResult ResultOf(const TypedParsedServiceResponse<TBattleResume>& reply) {
  EndRaidResult result;
  const auto& crates = reply.ModifiedSharedModels()->SharedCrateListResponse->SharedCrateList;
  if (!crates.empty()) {
    const Engine::Ref<InventoryService> inventory = ServiceLookup();
    result.Crate = inventory->GetItemByPlayerItemId<PlayerItemCrate>(crates[0].Id);
  }
  const auto response = reply.ServiceResponse();
  if (!response) return result;
  const TEndRaidResponse& raid = *response->BattleData->EndRaidResponse;
  result.ItemDrops = GIItemDropEntity::Parse(raid.ItemDrops);
  for (const auto& drop : result.ItemDrops) drop->IgnoreQuantityCap = true;
  result.Trophies = raid.TrophiesOutcome;
  result.AtRewardLimit = raid.AtRewardLimit;
  result.NextRewardReset = raid.NextRewardReset;
  return result;
}

void MatchmakingServiceOnline::EndPlayerRaid(const std::string& sharedCrateId, EndedBattle battle, bool hasWon,
                                             Ended ended, FailureListener failed) {
  const Engine::Ref<InventoryService> inventory = ServiceLookup();
  const auto crate = inventory->GetItemByPlayerItemId<PlayerItemCrate>(sharedCrateId);
  // If the player loses, the crate is lost for good, and the characters who defended it are free again. They are looked
  // up now, because the response may remove the crate.
  const Ids defenders = crate && !hasWon ? crate->ContestantInfo.Defenders : Ids();
  auto handleReply = [this, defenders, ended](const TypedParsedServiceResponse<TBattleResume>& reply) {
    ForgetRaid();
    if (const Engine::Ref<GadgetService> gadgets = ServiceLookup()) {
      gadgets->UnblockToons(defenders, TEBlockedReason::BRAWL);
    }
    ended(ResultOf(reply));
  };
  auto handleFailure = [this, failed = std::move(failed)](const ErrorResponse& error) {
    ForgetRaid();
    failed(error);
  };
  EndBattleRequest(std::move(battle), {}, Engine::Bind(this, std::move(handleReply)),
                   Engine::Bind(this, std::move(handleFailure)));
}

}  // namespace Quib
