/*
 * Stands between the screens and the event leaderboard service: it keeps the events fresh, builds
 * the sorted list, fetches standings and runs the claim. The timer, a level-up and an alliance
 * change all refresh through ForceUpdateLeaderboards. Competitive leaderboards are wrapped in the
 * same info type as events, so that one list can hold both. A claim has two steps: StartClaim
 * opens the ranking screen with the finalists, then ClaimRewards fetches the drops and updates the
 * cached info. The Claimed flag links the two, blocking a second start until a failure resets it.
 */
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::UIManager;

static const InitializeInventoryFacade::Entry<EventLeaderboardFacade> _entry(26);
static constexpr float _updateSeconds = 90;

EventLeaderboardFacade::EventLeaderboardFacade() = default;
// The timer's callback is bound to this object, so the timer must not outlive it.
EventLeaderboardFacade::~EventLeaderboardFacade() { TimedExecution::Clear(_nextUpdate); }

EventLeaderboardFacade::EventLeaderboardFacade(Engine::Ref<Service> eventLeaderboardService,
                                               Engine::Ref<AllianceFacade> allianceFacade,
                                               Engine::Ref<LeaderboardFacade> leaderboardFacade,
                                               Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _eventLeaderboardService(std::move(eventLeaderboardService)),
      _allianceFacade(std::move(allianceFacade)),
      _leaderboardFacade(std::move(leaderboardFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  const auto update = Engine::Bind<&EventLeaderboardFacade::ForceUpdateLeaderboards>(this);
  _allianceFacade->OnAllianceChanged.Add(Engine::Bind<&EventLeaderboardFacade::HandleAlliance>(this));
  _leaderboardFacade->LeaderboardReadyCallback.Add(
      Engine::Bind<&EventLeaderboardFacade::MakeCompetitiveLeaderboards>(this));
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { ForceUpdateLeaderboards(); }));
  // ForceUpdateLeaderboards restarts this timer, so it must exist before any of the listeners
  // above is called.
  _nextUpdate = TimedExecution::StartNew(TimedExecution::Callback(update), _updateSeconds);
  _eventLeaderboardService->RequestLeaderboards(true);
}

// ---- The list of leaderboards

void EventLeaderboardFacade::ForceUpdateLeaderboards() {
  // The 90 seconds start anew with each refresh: a level-up at second 80 moves the timed update to
  // second 170.
  _nextUpdate->Restart();
  // Must come before the request, which could otherwise take the cached events for current.
  _eventLeaderboardService->OutdateAllEventLeaderboards();
  _eventLeaderboardService->RequestLeaderboards(false);
}

void EventLeaderboardFacade::HandleAlliance(EAllianceChangeType change) {
  // A player who is out of the alliance loses its events at once, without waiting for the refresh;
  // other changes only refresh.
  if (change == EAllianceChangeType::LeaveOrDisband || change == EAllianceChangeType::Kicked) {
    _eventLeaderboardService->DeleteAllianceEventsImmediately();
  }
  ForceUpdateLeaderboards();
}

// The event may be absent from the cache, so callers here test the result for null.
EventLeaderboardFacade::Info EventLeaderboardFacade::GetEventLeaderboardInfo(Id instanceId) const {
  return _eventLeaderboardService->GetLeaderboardInfoFromCache(instanceId);
}

// Runs whenever the leaderboards are ready. Entries are keyed by leaderboard id, so a second run
// replaces an info instead of adding a duplicate; a pointer handed out earlier then no longer is
// the one in the map.
void EventLeaderboardFacade::MakeCompetitiveLeaderboards() {
  for (const auto& config : _leaderboardFacade->GetOpenLeaderboards()) {
    auto info = std::make_shared<EventLeaderboardInfo>();
    info->InstanceId = config->KeyOf("TITLE");  // the tab shows an InstanceId as its title
    // Without a title key, the tab still gets a text that names the feature.
    if (info->InstanceId.empty()) info->InstanceId = "fallback_loc_key_" + Engine::EnumName(config->FeatureType);
    info->EventId = "competitive_" + config->LeaderboardId;
    info->CompetitiveLeaderboardId = config->LeaderboardId;
    _competitiveLeaderboards[config->LeaderboardId] = std::move(info);
  }
}

// Events with rewards to claim come first; those that the player has missed come last.
static std::pair<int32_t, int32_t> PlaceOf(const EventLeaderboardFacade::Info& info) {
  using enum EEventLeaderboardState;
  // Pairs compare the state's group first and Priority second: a claimable event of priority 9
  // gives {0, 9} and comes before an already claimed one of priority 1, {2, 1}.
  const auto state = info->State;
  return {state == Claim ? 0 : state == Claimed ? 2 : state == DidNotParticipate ? 3 : 1, info->Priority};
}

// Returns how many competitive leaderboards stand at the front, which is also the index of the
// first event: two of them and three events give five entries and the result 2.
int32_t EventLeaderboardFacade::GetEventLeaderboards(Leaderboards& leaderboards, bool includeCompetitiveLeaderboards,
                                                     bool includeZaphRelatedLeaderboard) const {
  leaderboards.clear();
  for (const Info& info : _eventLeaderboardService->GetEventLeaderboards()) {
    // The filters below and the sort both read State, so it is brought up to date first. This
    // changes the shared info, although the method is const.
    info->GetRemainingTimeAndRefreshState(_globalTimeFacade->ServerTime());
    // The fight against the bosses is over, but its rewards can't be claimed yet.
    const bool waitsForClaim = info->IsZaphRelated() && info->State != EEventLeaderboardState::Claim &&
                               IsBossEventOver(info->RelatedZaphAllianceEventId);
    if (info->State == EEventLeaderboardState::Ended || waitsForClaim) continue;
    if (includeZaphRelatedLeaderboard || !info->IsZaphRelated()) leaderboards.push_back(info);
  }
  // Stable, so events of the same group and priority keep the service's order.
  std::ranges::stable_sort(leaderboards, {}, PlaceOf);
  if (!includeCompetitiveLeaderboards) return 0;
  Leaderboards competitive;
  for (const auto& [id, info] : _competitiveLeaderboards) competitive.push_back(info);
  // Inserted after the sort, so they stay in front whatever their state or priority.
  leaderboards.insert(leaderboards.begin(), competitive.begin(), competitive.end());
  return int32_t(competitive.size());
}

EventLeaderboardFacade::Info EventLeaderboardFacade::GetCompetitiveLeaderboard(Id leaderboardId) const {
  const auto found = _competitiveLeaderboards.find(leaderboardId);
  return found == _competitiveLeaderboards.end() ? nullptr : found->second;
}

void EventLeaderboardFacade::GoToCompetitiveLeaderboard(PlayerFeatureType feature) const {
  // Tested first, so that an id is looked up only for a feature that has a leaderboard.
  if (!_leaderboardFacade->HasFeatureAndLeaderboard(feature)) return;
  UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS,
                                    GetCompetitiveLeaderboard(_leaderboardFacade->GetLeaderboardId(feature)));
}

// ---- Standings

void EventLeaderboardFacade::GetLeaderboardTierCompetitors(
    Id instanceId, int32_t tierIndex, bool isGettingPlayerTier,
    Engine::Callback<void(Id, int32_t, const Competitors&)> callback) {
  // One tier request per leaderboard runs at a time; the mark is false while another is under way.
  const auto mark = _tierCalls.Begin(instanceId);
  if (!mark) {
    const auto requestLater = [this, id = instanceId, tierIndex, isGettingPlayerTier, callback] {
      GetLeaderboardTierCompetitors(id, tierIndex, isGettingPlayerTier, callback);
    };
    // Only the latest waiting call is kept. If tiers 0, 1 and 2 are asked for in quick succession,
    // 0 runs, 1 is replaced and its callback never called, and 2 runs next. A call without a
    // callback isn't queued at all.
    if (callback) _nextTierCalls[instanceId] = Engine::Bind(this, requestLater);
    return;
  }
  auto handleCompetitors = [this, mark, callback, id = instanceId](const Competitors& competitors,
                                                                   int32_t finalTierIndex) {
    // Released before anything is announced: the callback or the queued call may ask for the same
    // leaderboard again, and would be turned away while the mark is held.
    mark.Release();
    OnCompetitorsUpdated.Raise(competitors);
    callback(id, finalTierIndex, competitors);
    // The waiting call is taken out of the map before it runs, so it runs once and leaves room for
    // another to be queued.
    if (const auto next = _nextTierCalls.extract(id)) next.mapped()();
  };
  _eventLeaderboardService->GetLeaderboardTierCompetitors(instanceId, tierIndex, isGettingPlayerTier,
                                                          Engine::Bind(this, handleCompetitors));
  const Info info = GetEventLeaderboardInfo(instanceId);
  if (!isGettingPlayerTier || !info || !info->IsAllianceEvent || !_allianceFacade->IsPlayerInAlliance()) return;
  // Requested in advance: the screen shows the contributions next.
  GetAllianceIndividualContribution(
      {_allianceFacade->GetCurrentAllianceId(), instanceId, _allianceFacade->GetMaxAllianceSize()}, {}, {});
}

void EventLeaderboardFacade::GetTopThreeCompetitors(Id instanceId,
                                                    Engine::Callback<void(const Competitors&)> callback) {
  _eventLeaderboardService->GetTopThreeCompetitors(instanceId, std::move(callback));
}
bool EventLeaderboardFacade::GetAllianceIndividualContribution(const Service::ContributionParams& params,
                                                               Service::Contributions callback, Done failed) {
  return _eventLeaderboardService->GetAllianceIndividualContribution(params, std::move(callback), std::move(failed));
}
void EventLeaderboardFacade::CheckUpdateRangeBoundScores(Id instanceId) {
  _eventLeaderboardService->GetRangeBoundScores(instanceId,
                                                Engine::Bind(this, [this] { OnRangeBoundScoresUpdated.Raise(); }));
}

float EventLeaderboardFacade::GetPlayerMilestoneProgression(int32_t playerScore, int32_t milestoneScore) {
  // A milestone of 0 counts as 1, which avoids a division by zero. 150 of 200 gives 0.75, and 250
  // of 200 is cut to 1.
  return std::clamp(float(playerScore) / float(std::max(milestoneScore, 1)), 0.0f, 1.0f);
}

// The text has no space before its number, so one is added to the number.
std::string EventLeaderboardFacade::GetMilestoneTitle(const EventLeaderboardInfo& info) {
  const EventLeaderboardMilestone* next = info.NextMilestone();
  if (!next) return Localized("leaderboard_milestone_inbox_title");
  // The distance from the start of the list gives the number, so the third milestone gives 2 + 1 =
  // 3. This works only if NextMilestone points into this same Config's list.
  const auto number = next - info.Config->Milestones.data() + 1;
  return Localized("leaderboard_milestone_progress", " " + std::to_string(number));
}

// Bounds 4 and 10 give "4-10", 1 and 1 give "1", and 51 with an open end of -1 gives "51+".
std::string EventLeaderboardFacade::GetFormattedRankRange(const EventLeaderboardRewardRange& range) {
  const std::string first = std::to_string(range.InitialBound);
  if (range.FinalBound < 0) return first + "+";
  return range.FinalBound == range.InitialBound ? first : first + "-" + std::to_string(range.FinalBound);
}

void EventLeaderboardFacade::LoadEventLeaderboardLeagueAssets(LeaderboardLeaguePalleteLoader& loader,
                                                              const std::string& assetPath,
                                                              LeaderboardLeaguePalleteLoader::Loaded loaded) {
  loader.LoadLeagueAssetsAsync(assetPath, std::move(loaded));
}

// ---- The end of an event

void EventLeaderboardFacade::StartClaim(const Info& info) {
  if (info->Competitor.Score == 0 || info->Claimed) return;
  // Set before the request, so a second tap while it is running does nothing.
  info->Claimed = true;
  // The lock is held by the callback and lasts until the last copy of it is destroyed, whether or
  // not the finalists arrived.
  auto show = [info, lock = UIManagerUtils::Lock(true)](const Competitors& topThree) {
    if (topThree.empty()) {
      // No finalists means there is nothing to show, so the flag is taken back and the player can
      // start again.
      info->Claimed = false;
      return;
    }
    EventLeaderboardClaimRewardsContext context{info, topThree};
    // A player in 17th place becomes the fourth finalist, for the screen's fourth row; one in the
    // top three is in the list already. NoPosition can't occur here, as a score of 0 has returned
    // above.
    if (info->Competitor.Position > 3) context.Finalists.push_back(info->Competitor);
    std::ranges::stable_sort(context.Finalists, {}, &EventLeaderboardCompetitor::Position);
    UIManager::Instance().ChangeState(UIStateConstants::RANKING_LEADERBOARDS, context);
  };
  _eventLeaderboardService->GetTopThreeCompetitors(info->InstanceId, show);
}

void EventLeaderboardFacade::ClaimRewards(Id instanceId, Engine::Callback<void(const Service::Drops&)> claimed) {
  auto handleClaimed = [this, claimed, id = instanceId](const Service::Drops& drops,
                                                        std::optional<int64_t> removalDate) {
    // Called even when there are no drops, since the ranking screen needs the answer to close.
    claimed(drops);
    // Looked up again by id, because the event may have left the cache while the claim was
    // running.
    if (const Info info = GetEventLeaderboardInfo(id)) {
      info->Claimed = removalDate.has_value();  // otherwise the player may try again
      info->RemovalAfterClaimDate = removalDate.value_or(0);
      // Marks the info as stale, so that its next use doesn't rely on data from before the claim.
      info->SetOutdated();
    }
    // Raised after a failed claim as well, and even if the event is no longer cached; listeners
    // can't take it as proof of success.
    OnAfterEventClaimed.Raise();
  };
  _eventLeaderboardService->ClaimLeaderboardReward(instanceId, Engine::Bind(this, handleClaimed));
}

}  // namespace Quib
