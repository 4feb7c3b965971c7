#include "source/Features/Alliance/AllianceServiceOnline.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "protocol/alliance_invites.h"
#include "protocol/alliance_membership.h"
#include "protocol/alliance_search.h"
#include "protocol/endpoints/alliance.h"
#include "protocol/endpoints/economy.h"
#include "protocol/envelope.h"
#include "protocol/event_leaderboards.h"
#include "protocol/player_models.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/Alliance/AllianceConversions.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using Error = Client::TECustomErrorType;

static const ClientServices::Entry<AllianceServiceOnline> _entry(17);
static const CallRules _alliance{.Group = EServiceErrorGroup::Alliance, .ShouldReportFirst = true};
// A repeated call would act twice, or be refused.
static const CallRules _once{.AfterLostResponse = CallRules::ReloadThenFail};
static const CallRules _roleChange{
    .Group = EServiceErrorGroup::Alliance, .ShouldReportFirst = true, .AfterLostResponse = CallRules::FailThenReload};

AllianceServiceOnline::AllianceServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {}

void AllianceServiceOnline::AfterInitialize() {
  AnalyticsManager::Instance().AddAllianceServiceInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
  Call<Client::TriggerAutomaticInvites>(_alliance);
}

// ---- Failures

static FailureListener MakeSuccessIfDone(Error refusal, AllianceServiceOnline::Done done, FailureListener failed) {
  return [refusal, done = std::move(done), failed = std::move(failed)](const Client::ErrorResponse& error) {
    ServiceErrorFactory::IsDone(error, refusal) ? done() : failed(error);
  };
}

// Handles failures of actions that the player has started: shows the reason at once, whatever screen is open.
void AllianceServiceOnline::HandleAllianceError(EServiceErrorGroup group, const Client::ErrorResponse& error) {
  if (error.IsShownToPlayer) return;
  const auto serviceError = ServiceErrorFactory::GetServiceErrorByContext(group, &error, nullptr);
  const auto* refusal = dynamic_cast<const ServerError*>(serviceError.get());
  if (!refusal) return NotifyCriticalError(*serviceError);
  if (const auto dialog = BaseServiceErrorHandler::ConfigFor(refusal->ServerErrorType, DefaultErrorType::NONE)) {
    return BaseServiceErrorHandler::SendErrorMessage(group, error.Code, dialog, EErrorBehaviour::CriticalError);
  }
  ShowAllianceError({.TECustomErrorType = refusal->ServerErrorType});
}

FailureListener AllianceServiceOnline::MakeShowFailure(EServiceErrorGroup group, Done failed) {
  return Engine::Bind(this, [this, group, failed = std::move(failed)](const Client::ErrorResponse& error) {
    HandleAllianceError(group, error);
    failed();
  });
}

FailureListener AllianceServiceOnline::MakeReportFailure(EServiceErrorGroup group, Done failed) {
  return Engine::Bind(this, [this, group, failed = std::move(failed)](const Client::ErrorResponse& error) {
    NotifyFailure(group, error);
    failed();
  });
}

std::string AllianceServiceOnline::OwnAllianceId() const {
  const auto own = _inventoryService->GetItemsByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
  return own.empty() || own[0]->State != EStateInAlliance::Joined ? "" : own[0]->AllianceId;
}

// Without a response, the reloaded inventory shows whether the server has acted: it has if the player's alliance has
// changed as requested. A player who wanted to switch and is now in no alliance was kicked, so that counts as a
// failure.
FailureListener AllianceServiceOnline::MakeSuccessIfAllianceChanged(Done moved, FailureListener failed,
                                                                    bool isLeaving) {
  auto compare = [this, before = OwnAllianceId(), moved = std::move(moved), failed = std::move(failed),
                  isLeaving](const Client::ErrorResponse& error) {
    const std::string now = OwnAllianceId();
    const bool hasMoved = now != before && now.empty() == isLeaving;
    hasMoved ? moved() : failed(error);
  };
  return Engine::Bind(this, std::move(compare));
}

// ---- The player's alliance

// The response to a join describes the alliance, but lacks the ids of the player's inventory item, which are added
// here.
void AllianceServiceOnline::StoreJoinedAlliance(const Client::TPlayerAlliance& record) {
  const auto& ownItems = _inventoryService->GetItemsByType(EPlayerItemType::Alliance);
  if (!record.AllianceId.IsSet() || ownItems.empty()) {
    Engine::Log::Error(ownItems.empty() ? "The player has no alliance item."
                                        : "The response doesn't contain the joined alliance.");
    return;
  }
  auto alliance = std::make_shared<PlayerItemAlliance>(record);
  alliance->ItemId = ownItems.front()->ItemId;
  alliance->PlayerItemId = ownItems.front()->PlayerItemId;
  _inventoryService->CacheUpdate(InventoryService::Items{std::move(alliance)}, {});
}

void AllianceServiceOnline::CreateAlliance(Id allianceItemId, Id recipeId, const AllianceDetails& details, Done done,
                                           Done failed) {
  Client::TCreateAllianceRecipeRequest request;
  request.AllianceId = allianceItemId;
  request.RecipeId = recipeId;
  request.AllianceName = details.Name;
  request.AllianceDescription = details.Description;
  request.MinimumLevel = details.MinimumLevel;
  request.MinimumTrophyCount = details.MinimumTrophyCount;
  request.Source = details.FlagSourceId;
  request.Palette = details.FlagPaletteId;
  request.InviteOnly = details.Policy == EAlliancePolicy::InviteOnly;
  Call<Client::ProcessCreateAllianceRecipe>(
      request, _once, done,
      MakeSuccessIfAllianceChanged(done, MakeReportFailure(EServiceErrorGroup::Alliance, std::move(failed))));
}

void AllianceServiceOnline::EditAlliance(Id allianceId, const AllianceDetails& details, Done done, Done failed) {
  Client::TAllianceInfo request;
  request.Id = allianceId;
  request.Name = details.Name;
  request.Description = details.Description;
  request.MinimumEntryLevel = details.MinimumLevel;
  request.RequiredTrophies = details.MinimumTrophyCount;
  request.Source = details.FlagSourceId;
  request.Palette = details.FlagPaletteId;
  request.Policy = AlliancePolicy::ConvertAlliancePolicy(details.Policy);
  Call<Client::UpdateAlliance>(request, _alliance, std::move(done), std::move(failed));
}

void AllianceServiceOnline::UpdateAllianceMetadata(Id metadata, Done done, Done failed) {
  Client::TUpdatePlayerItemClientDataRequest request;
  request.ClientData = metadata;
  CallRules rules = _alliance;
  rules.ShouldReportOnce = true;
  Call<Client::UpdateAllianceMetadata>(request, rules, std::move(done), std::move(failed));
}

// ERROR_ALLIANCE_UNAVAILABLE counts as success: the player may have left on another device.
void AllianceServiceOnline::LeaveDisbandAlliance(Done done, Done failed) {
  auto handleFailure =
      [done, report = MakeReportFailure(EServiceErrorGroup::Alliance, std::move(failed))](const auto& error) {
        error.Refuses(Error::ERROR_ALLIANCE_UNAVAILABLE) ? done() : report(error);
      };
  Call<Client::LeaveAlliance>(_once, done,
                              MakeSuccessIfAllianceChanged(done, std::move(handleFailure), /*isLeaving=*/true));
}

// Sent once, because a request that keeps failing ends in an error message; at low priority, so that nothing waits for
// it.
void AllianceServiceOnline::CheckMembership(Id allianceId, Id playerId, Done kicked) {
  Client::TGetAllianceProfileRequest request;
  request.AllianceId = allianceId;
  Call<Client::GetAllianceProfile>(
      request, {.Priority = RequestQueue::Low, .AfterLostResponse = CallRules::Fail},
      [kicked, playerId](const Client::TGetAllianceProfileResponse& response) {
        using enum Client::TEJoinRequestState;
        const std::vector<Client::TAlliancePlayer>& players = response.SharedAlliance->Players;
        // If some players are missing in the list, only RequestState counts.
        const bool isListComplete = int32_t(players.size()) == response.NumberOfPlayers;
        if (response.RequestState == MEMBER || (response.RequestState == NONE && !isListComplete)) return;
        if (!players.empty() && std::ranges::find(players, playerId, &Client::TAlliancePlayer::Id) == players.end()) {
          kicked();
        }
      },
      [kicked](const Client::ErrorResponse& error) {
        if (error.Refuses(Error::ERROR_ALLIANCE_UNAVAILABLE)) kicked();
      });
}

// ---- Finding an alliance

static std::vector<SearchAllianceResult> ResultsOf(const Client::TListSearchAlliancesResponse& response) {
  const std::vector<Client::TSearchAlliance>& found = response.SearchedAllianceList;
  return {found.begin(), found.end()};
}

void AllianceServiceOnline::GetRecommendedAlliances(
    Engine::Callback<void(const std::vector<SearchAllianceResult>&, int32_t)> found) {
  Call<Client::ListRecommendedAlliances>(
      _alliance, [found = std::move(found)](const Client::TListSearchAlliancesResponse& response) {
        found(ResultsOf(response), response.MaxRecommendedResultsPerPage);
      });
}

void AllianceServiceOnline::DoSearchAlliances(Id query, Results found) {
  Client::TSearchAllianceRequest request;
  request.Query = query;
  Call<Client::SearchAlliances>(
      request, _alliance,
      [found = std::move(found)](const Client::TListSearchAlliancesResponse& response) { found(ResultsOf(response)); });
}

void AllianceServiceOnline::FindAllianceById(Id allianceId, Engine::Callback<void(const SearchAllianceResult&)> found) {
  Client::TGetAllianceProfileRequest request;
  request.AllianceId = allianceId;
  Call<Client::GetAllianceProfile>(
      request, _alliance,
      [found](const Client::TGetAllianceProfileResponse& response) {
        found({response.SharedAlliance, response.NumberOfPlayers,
               response.RequestState == Client::TEJoinRequestState::PENDING});
      },
      [found, allianceId](const Client::ErrorResponse& error) {
        auto failed = SearchAllianceResult::FailedResult(allianceId);
        failed.IsNoMore = error.Refuses(Error::ERROR_ALLIANCE_UNAVAILABLE);
        found(failed);
      });
}

template <class TCall, class T>
void AllianceServiceOnline::Enter(const T& request, const Done& done, FailureListener failed) {
  auto handleResponse = [this, done](const typename TCall::Response& response) {
    StoreJoinedAlliance(response.PlayerAlliance);
    done();
  };
  Call<TCall>(request, _once, Engine::Bind(this, std::move(handleResponse)),
              MakeSuccessIfAllianceChanged(done, std::move(failed)));
}

void AllianceServiceOnline::JoinAlliance(Id allianceId, Done done, Done failed) {
  Client::TJoinAllianceRequest request;
  request.AllianceId = allianceId;
  Enter<Client::JoinAlliance>(request, done,
                              MakeShowFailure(EServiceErrorGroup::AllianceRequestToJoin, std::move(failed)));
}

void AllianceServiceOnline::RequestSwitchAlliance(Id allianceId, Done done, Done failed) {
  Client::TSwitchAllianceRequest request;
  request.AllianceId = allianceId;
  Enter<Client::SwitchAlliance>(request, done, MakeShowFailure(EServiceErrorGroup::AllianceWars, std::move(failed)));
}

void AllianceServiceOnline::RequestInviteToAlliance(Id allianceId, Id message, Done done, Done failed) {
  Client::TAskToJoinRequest request;
  request.AllianceId = allianceId;
  request.Message = message;
  Call<Client::RequestToJoinAlliance>(
      request, {}, done,
      MakeSuccessIfDone(Error::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED, done,
                        MakeShowFailure(EServiceErrorGroup::AllianceRequestToJoin, std::move(failed))));
}

// ---- Its members

void AllianceServiceOnline::Promote(Id memberId, Done done, Done failed) {
  Client::TPromoteMemberRequest request;
  request.PlayerId = memberId;
  Call<Client::PromoteAllianceMember>(request, _roleChange, std::move(done), std::move(failed));
}

void AllianceServiceOnline::Demote(Id memberId, Done done, Done failed) {
  Client::TDemoteMemberRequest request;
  request.PlayerId = memberId;
  Call<Client::DemoteAllianceMember>(request, _roleChange, std::move(done), std::move(failed));
}

// Shows no error if the member has already left: the list makes that visible.
void AllianceServiceOnline::KickAlliance(Id memberId, Done done, Done failed) {
  Client::TKickMemberAllianceRequest request;
  request.MemberToKickId = memberId;
  auto handleFailure =
      [failed, report = MakeReportFailure(EServiceErrorGroup::Alliance, failed)](const Client::ErrorResponse& error) {
        error.Refuses(Error::ERROR_ALLIANCE_PLAYER_NOT_FOUND) ? failed() : report(error);
      };
  Call<Client::KickPlayer>(request, {}, std::move(done), std::move(handleFailure));
}

// ---- Requests to join, and players to recruit

static EAllianceRequestError ConvertRequestErrorType(const Client::ErrorResponse& error) {
  using enum EAllianceRequestError;
  if (!error.IsRefusal()) return Default;
  switch (error.customError->Type) {
    case Error::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED:
      return ErrorAllianceRequestAlreadyProcessed;
    case Error::ERROR_ALLIANCE_PLAYER_IN_OTHER_ALLIANCE:
      return ErrorAlliancePlayerInOtherAlliance;
    case Error::ERROR_ALLIANCE_PLAYER_BELOW_MIN_LEVEL:
      return ErrorPlayerBelowMinLevel;
    case Error::ERROR_ALLIANCE_PLAYER_BELOW_MIN_TROPHY_COUNT:
      return ErrorPlayerBelowMinTrophy;
    default:
      return Default;
  }
}

static FailureListener MakeReasonListener(AllianceServiceOnline::RequestFailed failed) {
  return [failed = std::move(failed)](const Client::ErrorResponse& error) { failed(ConvertRequestErrorType(error)); };
}

void AllianceServiceOnline::RequestAllianceJoinRequestList(int32_t pageIndex,
                                                           Engine::Callback<void(const Requests&)> found, Done failed) {
  Client::TListJoinRequestsRequest request;
  request.Page = pageIndex;
  Call<Client::ListJoinAllianceRequests>(
      request, {},
      [found = std::move(found)](const Client::TListJoinRequestsResponse& response) {
        Requests requests;
        for (const Client::TJoinRequest& record : response.JoinRequests) {
          requests.push_back(std::make_shared<AllianceRequestToJoinItemContext>(AllianceRequestToJoinItemContext{
              .Id = record.PlayerId,
              .Name = record.PlayerName,
              .TitleId = record.PlayerTitle,
              .Message = record.Message,
              .Level = record.PlayerLevel,
              .Trophies = record.PlayerTrophies,
              .TimeInMilliseconds = record.CreatedOn,
          }));
        }
        found(requests);
      },
      std::move(failed));
}

void AllianceServiceOnline::AcceptJoinRequest(Id playerId, Engine::Callback<void(int32_t)> done, RequestFailed failed) {
  Client::TAcceptJoinRequest request;
  request.RequesterPlayerId = playerId;
  const Done count = Engine::Bind(this, [this, done] {
    const auto own = _inventoryService->GetItemsByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
    done(own.empty() ? 0 : int32_t(own[0]->Players.size()));
  });
  const auto reload = [this, count] { _inventoryService->UpdatePlayerModels(count); };
  Call<Client::AcceptJoinAllianceRequest>(
      request, {}, [done](const Client::TAcceptJoinResponse& response) { done(response.NumberOfPlayersInAlliance); },
      MakeSuccessIfDone(Error::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED, Engine::Bind(this, reload),
                        MakeReasonListener(std::move(failed))));
}

void AllianceServiceOnline::DeclineJoinRequest(Id playerId, Done done, RequestFailed failed) {
  Client::TDeclineJoinRequest request;
  request.RequesterPlayerId = playerId;
  Call<Client::DeclineJoinAllianceRequest>(
      request, {}, done,
      MakeSuccessIfDone(Error::ERROR_ALLIANCE_REQUEST_ALREADY_PROCESSED, done, MakeReasonListener(std::move(failed))));
}

void AllianceServiceOnline::RequestAcceptAllianceInvite(Id messageId, Done done, Done failed) {
  Client::TAcceptAllianceInviteRequest request;
  request.MessageId = messageId;
  Enter<Client::AcceptAllianceInvite>(request, done,
                                      MakeShowFailure(EServiceErrorGroup::AllianceWars, std::move(failed)));
}

void AllianceServiceOnline::RequestRejectAllianceInvite(Id messageId, Done done, Done failed) {
  Client::TRejectAllianceInviteRequest request;
  request.MessageId = messageId;
  Call<Client::RejectAllianceInvite>(
      request, {}, done,
      MakeSuccessIfDone(Error::ERROR_ALLIANCE_INVITE, done,
                        MakeShowFailure(EServiceErrorGroup::AllianceWars, std::move(failed))));
}

void AllianceServiceOnline::RequestRecruitPlayer(Id playerId,
                                                 Engine::Callback<void(const AllianceRecruitmentData&)> done,
                                                 Engine::Callback<void(bool)> failed) {
  Client::TRecruitmentInviteRequest request;
  request.InvitedPlayerId = playerId;
  Call<Client::SendRecruitmentInvite>(
      request, {},
      Engine::Bind(this,
                   [this, done = std::move(done)](const Client::TRecruitmentInviteResponse& response) {
                     const auto result =
                         ERecruitmentResult(Client::TEAllianceRecruitmentResult(response.RecruitmentResult));
                     if (!TableOf(result).Name(int64_t(result)).empty()) _recruitment.RecruitmentResult = result;
                     _recruitment.ExpirationTime = response.ExpirationTime;
                     done(_recruitment);
                   }),
      Engine::Bind(this, [this, failed = std::move(failed)](const Client::ErrorResponse& error) {
        const bool isUnavailable = error.Refuses(Error::ERROR_ALLIANCE_UNAVAILABLE);
        if (!isUnavailable) HandleAllianceError(EServiceErrorGroup::AllianceDiscovery, error);
        failed(isUnavailable);
      }));
}

// ---- Events and ranks

void AllianceServiceOnline::ClaimActivityReward(Id playerEventId, Engine::Callback<void(const Drops&)> claimed) {
  Client::TClaimAllianceCrateRequest request;
  request.PlayerAllianceCrateEventId = playerEventId;
  Call<Client::ClaimAllianceCrate>(
      request, _once,
      [claimed](const Client::TClaimAllianceCrateResponse& response) {
        claimed(GIItemDropEntity::Parse(response.ItemDrops));
      },
      MakeReportFailure(EServiceErrorGroup::Alliance, [claimed] { claimed({}); }));
}

static AllianceServiceOnline::Row RowOf(const Client::TAllianceLeaderboardEntry& entry, int64_t rank) {
  auto row = std::make_shared<AllianceLeaderboardItemInfo>();
  row->AllianceId = entry.Identifier;
  row->AllianceTag = entry.Label;
  row->AllianceName = entry.Name;
  row->MemberCount = entry.MemberCount;
  row->TrophyCount = int32_t(entry.TrophyCount);
  row->AllianceFlag = {entry.Source, entry.Palette};
  row->RankPosition = int32_t(rank);
  return row;
}

void AllianceServiceOnline::GetAllianceLeaderboard(
    bool isGlobal, Engine::Callback<void(const std::vector<Row>&, const Row&)> callback) {
  Client::TGetLeaderboardRequest request;
  request.IsGlobal = isGlobal;
  Call<Client::GetAllianceLeaderboard>(
      request, _alliance, [callback = std::move(callback)](const Client::TGetLeaderboardResponse& response) {
        std::vector<Row> rows;
        for (const Client::TAllianceLeaderboardEntry& entry : response.Entries)
          rows.push_back(RowOf(entry, int64_t(rows.size()) + 1));
        const bool hasOwn = response.PlayerAlliance.IsSet();
        callback(rows, hasOwn ? RowOf(response.PlayerAlliance, response.PlayerAllianceRank) : nullptr);
      });
}

}  // namespace Quib
