#include "source/Features/Leaderboards/EventLeaderboardServiceOnline.h"

#include <numeric>
#include <set>

#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/competition.h"
#include "protocol/event_leaderboard_config.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<EventLeaderboardServiceOnline> _entry(12);

void EventLeaderboardServiceOnline::Initialize() {
  Status = EStatus::Ready;
  EventLeaderboardDeltaDispatcher::Instance().DispatchCallback.Add(
      Engine::Bind<&EventLeaderboardServiceOnline::ApplyPoints>(this));
  Morvent::EventProxy::OnApplicationLostFocus.AddListener(
      Engine::Bind<&EventLeaderboardServiceOnline::SaveBadges>(this));
}

// ---- The list of leaderboards

void EventLeaderboardServiceOnline::RequestLeaderboards(bool retrieveConfigs) {
  if (The<QuibStateManager>()->IsInVadovState()) return;
  const auto mark = _listCall.Begin();
  if (!mark) return;
  auto handleResponse = [this, mark, retrieveConfigs](const TGetLeaderboardsResponse& response) {
    const auto isUnknown = [this](const TLeaderboardEventInfo& event) {
      const Info info = GetLeaderboardInfoFromCache(event.InstanceId);
      return !info || !info->Config;
    };
    if (!retrieveConfigs && std::ranges::any_of(response.LeaderboardEvents, isUnknown)) {
      mark.Release();
      return RequestLeaderboards(true);
    }
    if (Update(response)) OnEventListHasChanged.Raise();
  };
  TGetLeaderboardsRequest request;
  request.RetrieveConfigs = retrieveConfigs;
  const CallRules rules{
      .Group = EServiceErrorGroup::EventLeaderboard, .Priority = RequestQueue::High, .ShouldReportOnce = true};
  Call<Client::GetLeaderboards>(request, rules, Engine::Bind(this, handleResponse));
}

// Returns whether the list has changed. Events that are already known keep their objects, because the game knows more
// about them than the list contains.
bool EventLeaderboardServiceOnline::Update(const TGetLeaderboardsResponse& response) {
  for (const TLeaderboardEventConfig& config : response.LeaderboardEventConfigs) {
    _configs[config.Id] = std::make_shared<EventLeaderboardConfig>(config);
  }
  std::set<std::string> listedIds;
  bool isChanged = false;
  for (const TLeaderboardEventInfo& event : response.LeaderboardEvents) {
    listedIds.insert(event.InstanceId);
    Info& info = _leaderboards[event.InstanceId];
    if (!info) {
      info = std::make_shared<EventLeaderboardInfo>(event);
      info->GetRemainingTimeAndRefreshState(_timeService->ServerTime());
      isChanged = true;
    } else {
      const EventLeaderboardCompetitor competitor(*event.CompetitorInformation);
      const bool restarts = event.StartDate != info->StartDate;  // and so do its points
      if (restarts || competitor.Tier != info->Competitor.Tier) info->SetOutdated();
      // Others may have won the first points of the player's alliance.
      if (restarts || !info->IsPlayerParticipating()) info->Competitor = competitor;
    }
    info->Claimed = event.Claimed;  // a claim may have failed, or only its response may be lost
    info->RemovalAfterClaimDate = event.EventClaimedEndTimestamp;
    // The server may postpone an event, or extend it, even after its end.
    const std::tuple<int64_t, int64_t, int64_t> dates(event.StartDate, event.ClaimDate, event.EndDate);
    auto storedDates = std::tie(info->StartDate, info->ClaimDate, info->EndDate);
    isChanged |= dates != storedDates;
    storedDates = dates;
    const auto config = _configs.find(info->EventId);
    // Each run keeps its configuration: the next one may have other tiers, and open pages count those of this one.
    if (info->Config || config == _configs.end()) continue;
    info->Config = config->second;
    isChanged = true;
  }
  isChanged |= std::erase_if(_leaderboards, [&](const auto& entry) { return !listedIds.contains(entry.first); }) > 0;
  ReadBadges();
  return isChanged;
}

std::vector<EventLeaderboardServiceOnline::Info> EventLeaderboardServiceOnline::GetEventLeaderboards() const {
  std::vector<Info> all;
  for (const auto& [id, info] : _leaderboards) all.push_back(info);
  return all;
}

EventLeaderboardServiceOnline::Info EventLeaderboardServiceOnline::GetLeaderboardInfoFromCache(Id instanceId) const {
  const auto found = _leaderboards.find(instanceId);
  return found == _leaderboards.end() ? nullptr : found->second;
}

void EventLeaderboardServiceOnline::DeleteAllianceEventsImmediately() {
  std::erase_if(_leaderboards, [](const auto& entry) { return entry.second->IsAllianceEvent; });
  OnEventListHasChanged.Raise();
}

void EventLeaderboardServiceOnline::OutdateAllEventLeaderboards() {
  for (const auto& [id, info] : _leaderboards) info->SetOutdated();
}

// ---- Points that any request has brought

void EventLeaderboardServiceOnline::ApplyPoints(const EventLeaderboardDeltaDispatcher::Deltas& deltas) {
  bool hasNew = false, isMilestone = false;
  for (const auto& [id, points] : deltas) {
    if (const Info info = GetLeaderboardInfoFromCache(id)) {
      isMilestone |= info->AddCompetitorScore(std::accumulate(points.begin(), points.end(), 0));
    } else {
      hasNew = true;
    }
  }
  const auto inbox = isMilestone ? The<InboxFacade>() : nullptr;
  if (inbox) inbox->ForceUpdate();  // the milestone's reward arrives in the inbox
  if (hasNew) RequestLeaderboards(true);
}

// ---- Badges: the ids of the events that the player has looked at, each followed by a "|"

void EventLeaderboardServiceOnline::ReadBadges() {
  for (const std::string& id :
       PlayerPrefsPersistenceService::GetStringArray(EPersistentDataKey::LeaderboardsBadgeData, '|')) {
    if (const Info info = GetLeaderboardInfoFromCache(id)) info->BadgeActive = false;
  }
}

void EventLeaderboardServiceOnline::SaveBadges() const {
  if (_leaderboards.empty()) return;  // before the list has arrived, this would erase what is stored
  std::string seen;
  for (const auto& [id, info] : _leaderboards) {
    const bool isOn = info->State == EEventLeaderboardState::Preview || info->State == EEventLeaderboardState::Started;
    if (isOn && !info->BadgeActive) seen += id + "|";
  }
  PlayerPrefsPersistenceService::SetString(EPersistentDataKey::LeaderboardsBadgeData, seen);
}

// ---- The end of an event

void EventLeaderboardServiceOnline::ClaimLeaderboardReward(Id instanceId, Claimed callback) {
  TClaimLeaderboardRewardRequest request;
  request.LeaderboardInstanceId = instanceId;
  auto handleReply = [callback](const TypedParsedServiceResponse<TClaimLeaderboardRewardResponse>& reply) {
    Drops drops;
    PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), drops);
    const auto response = reply.ServiceResponse();
    callback(drops, response ? int64_t(response->EventClaimedEndTimestamp) : 0);
  };
  // If the response was lost, the server may still have given the reward: then the player has more than before.
  auto handleFailure = [this, callback](const ErrorResponse& error) {
    const Drops drops = The<LostResponses>()->GainsSince(error);
    callback(drops, drops.empty() ? std::nullopt : std::optional<int64_t>(0));
    RequestLeaderboards(false);
  };
  Call<Client::ClaimLeaderboardReward>(
      request, {.Group = EServiceErrorGroup::EventLeaderboard, .AfterLostResponse = CallRules::ReloadThenFail},
      handleReply, Engine::Bind(this, handleFailure));
}

}  // namespace Quib
