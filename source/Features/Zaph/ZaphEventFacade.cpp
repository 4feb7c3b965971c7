#include "source/Features/Zaph/ZaphEventFacade.h"

#include "engine/core/Time.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Features/Zaph/ResourceSearchZaphAchievements.h"
#include "source/Features/Zaph/ResourceSearchZaphStages.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = EZaphEventState;

static const InitializeInventoryFacade::Entry<ZaphEventFacade> _entry(41);
static constexpr float _updateSeconds = 600, _membersScoresSeconds = 180, _trendingToonsSeconds = 300;

ZaphEventFacade::ZaphEventFacade(Engine::Ref<ZaphEventServiceOnline> zaphEventService,
                                 Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                 Engine::Ref<AllianceFacade> allianceFacade,
                                 Engine::Ref<EventLeaderboardFacade> eventLeaderboardFacade,
                                 Engine::Ref<GameItemFacade> gameItemFacade)
    : _zaphEventService(std::move(zaphEventService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _allianceFacade(std::move(allianceFacade)),
      _eventLeaderboardFacade(std::move(eventLeaderboardFacade)),
      _gameItemFacade(std::move(gameItemFacade)) {
  const auto update = Engine::Bind<&ZaphEventFacade::ForceUpdateZaphEvents>(this);
  _nextUpdate = TimedExecution::StartNew(TimedExecution::Callback(update), _updateSeconds);
  Morvent::MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { ForceUpdateZaphEvents(); }));
  _eventLeaderboardFacade->IsBossEventOver = Engine::Bind(this, [this](Id eventId) {
    const Event event = GetEventById(eventId);
    return event && GetState(*event) == State::Ended;
  });
  ResourceSearchZaphStages = Engine::MakeOwned<Quib::ResourceSearchZaphStages>(*this);
  ResourceSearchZaphAchievements = Engine::MakeOwned<Quib::ResourceSearchZaphAchievements>(*this);
}
ZaphEventFacade::~ZaphEventFacade() { TimedExecution::Clear(_nextUpdate); }

// ---- The events

void ZaphEventFacade::ForceUpdateZaphEvents() {
  _nextUpdate->Restart();
  GetZaphEvents({}, true);
}

void ZaphEventFacade::GetZaphEvents(Engine::Callback<void(const Events&)> found, bool ignoreCache) {
  if (found && _areEventsKnown && !ignoreCache) return found(_events);
  if (found) _waiting.push_back(std::move(found));
  const auto mark = _listCall.Begin();
  if (!mark) return;
  auto handleEvents = [this, mark](const Events& events) {
    mark.Release();
    Update(events);
    for (const auto& waiting : std::exchange(_waiting, {})) waiting(_events);
  };
  _zaphEventService->GetZaphEvents(Engine::Bind(this, handleEvents), [mark] {});
}

// An event that goes on keeps its object, with everything that was loaded for it. If the same event runs again, its
// start date differs, and it gets a new object.
void ZaphEventFacade::Update(const Events& events) {
  bool isChanged = false;
  Events movedOn;
  for (const Event& event : events) {
    const auto existing = std::ranges::find_if(_events, [&](const Event& other) { return other->Id == event->Id; });
    if (existing != _events.end() && (*existing)->StartDate == event->StartDate) {
      if (std::exchange((*existing)->State, event->State) != event->State) movedOn.push_back(*existing);
      isChanged |= std::exchange((*existing)->EndDate, event->EndDate) != event->EndDate;
      continue;
    }
    event->UpdateAssetPaths(*_gameItemFacade);
    if (existing == _events.end()) {
      _events.push_back(event);
    } else {
      *existing = event;
    }
    isChanged = true;
  }
  _areEventsKnown = true;
  AwaitNextEnd();
  for (const Event& event : Events(_events)) {
    if (event->State == ELiveOpsEventState::Started) TryRefreshBattleAchievementStatus(event);
  }
  if (isChanged) OnZaphEventListUpdated.Raise(_events);
  for (const Event& event : movedOn) OnZaphEventStateUpdated.Raise(event);
}

// When an event is due to end, the events are requested again, because it may have been extended. A battle delays that.
void ZaphEventFacade::AwaitNextEnd() {
  int64_t next = INT64_MAX;
  for (const Event& event : _events) {
    if (event->EndDate > _globalTimeFacade->ServerTime()) next = std::min(next, event->EndDate);
  }
  next == INT64_MAX ? _nextEnd.Clear() : _nextEnd.Set(next);
}
void ZaphEventFacade::HandleEnd() {
  if (!The<QuibStateManager>()->IsInVadovState()) return ForceUpdateZaphEvents();
  _nextEnd.Set(_globalTimeFacade->ServerTime() + 1000);
}

ZaphEventFacade::Event ZaphEventFacade::GetEventById(Id eventId) const {
  const auto found = std::ranges::find_if(_events, [&](const Event& event) { return event->Id == eventId; });
  return found == _events.end() ? nullptr : *found;
}

State ZaphEventFacade::GetState(const ZaphEventInfo& event) const {
  return event.GetZaphEventState(_globalTimeFacade->ServerTime());
}

ZaphEventFacade::Event ZaphEventFacade::SelectActiveEventByPriority(const Events& events) const {
  const auto placeOf = [this](const Event& event) {
    // Running events are equally important, whether or not their beginning has been shown.
    const State state = std::min(GetState(*event), State::Activation);
    return std::tuple(-int32_t(state), event->Priority, event->EndDate);
  };
  Event best;
  for (const Event& event : events) {
    if (GetState(*event) == State::Ended) continue;
    if (!best || placeOf(event) < placeOf(best)) best = event;
  }
  return best;
}

// ---- The stages of an event

const ZaphEventFacade::Stages& ZaphEventFacade::GetCachedStages(const Event& event) {
  if (event->Stages.empty()) GetZaphEventStages(event, false);
  return event->Stages;
}

void ZaphEventFacade::GetZaphEventStages(const Event& event, bool forceRequest) {
  if (!forceRequest && !event->Stages.empty()) return;
  const auto mark = _stageCalls.Begin(event->Id);
  if (!mark && !forceRequest) return;
  auto handleFailure = [this, event, mark] {
    mark.Release();
    OnZaphStagesFailed.Raise(event);
  };
  auto handleStages = [this, event, mark, handleFailure](const Stages& stages) {
    const bool isOver = GetEventById(event->Id) != event;  // a new run of the event has replaced this one
    // OnZaphStagesCacheUpdated must not be raised then: its listeners would repeat the request without end.
    if (stages.empty() || isOver) return handleFailure();
    mark.Release();
    event->Stages = stages;
    OnZaphStagesCacheUpdated.Raise(event);
  };
  _zaphEventService->GetZaphEventStages(event, Engine::Bind(this, handleStages), Engine::Bind(this, handleFailure));
}

int64_t ZaphEventFacade::GetHighestScoreFromEvent(const ZaphEventInfo& event) {
  int64_t highest = 0;
  for (const Stage& stage : event.Stages) highest = std::max(highest, stage->HighestScore());
  return highest;
}
int64_t ZaphEventFacade::GetHighestScoreFromEvent(const EventLeaderboardInfo& leaderboard) const {
  const Event event = GetEventById(leaderboard.RelatedZaphAllianceEventId);
  return event ? GetHighestScoreFromEvent(*event) : 0;
}

// If several stages have the same score, the hardest one counts.
bool ZaphEventFacade::IsHighestScoreStage(const ZaphEventStageInfo& stage) {
  const Stages& stages = stage.RelatedEvent->Stages;
  const auto best = std::ranges::max_element(stages.rbegin(), stages.rend(), {}, &ZaphEventStageInfo::HighestScore);
  return best != stages.rend() && best->get() == &stage;
}

void ZaphEventFacade::GetMembersScores(const Event& event, const Stage& stage,
                                       Engine::Callback<void(const Scores&)> found) {
  if (!event || !stage) return;
  const auto& cached = _membersScores[{event->Id, stage->StageId}];
  if (cached.Until > Engine::Time::Now()) return found(cached.Value);
  auto storeScores = [this, found, key = std::pair(event->Id, stage->StageId)](const Scores& scores) {
    _membersScores[key] = {scores, Engine::Time::Now() + _membersScoresSeconds};
    found(scores);
  };
  _zaphEventService->GetMembersScores(event->Id, stage->StageId, Engine::Bind(this, storeScores),
                                      [found] { found({}); });
}

void ZaphEventFacade::GetTrendingToons(const Event& event, Engine::Callback<void(const Service::ToonsByStage&)> found) {
  if (!event) return;
  const auto& cached = _trendingToons[event->Id];
  if (cached.Until > Engine::Time::Now()) return found(cached.Value);
  auto storeToons = [this, found, id = event->Id](const Service::ToonsByStage& toons) {
    _trendingToons[id] = {toons, Engine::Time::Now() + _trendingToonsSeconds};
    found(toons);
  };
  _zaphEventService->GetTrendingToons(event->Id, Engine::Bind(this, storeToons), [found] { found({}); });
}

// ---- Achievements

void ZaphEventFacade::TryRefreshBattleAchievementStatus(const Event& event) {
  if (!event->BattleAchievementsStatusDirty) return;
  const auto mark = _achievementCalls.Begin(event->Id);
  if (!mark) return;
  auto handleUpdate = [this, event, mark] {
    mark.Release();
    OnZaphBattleAchievementsStatusUpdated.Raise(event->Id);
  };
  auto handleFailure = [this, event, mark] {
    mark.Release();
    OnZaphBattleAchievementsStatusFailed.Raise(event->Id);
  };
  _zaphEventService->GetBattleAchievementsStatus(event, Engine::Bind(this, handleUpdate),
                                                 Engine::Bind(this, handleFailure));
}
void ZaphEventFacade::TryRefreshAllEventsAchievementsStatus() {
  for (const Event& event : Events(_events)) TryRefreshBattleAchievementStatus(event);
}

void ZaphEventFacade::ClaimBattleAchievement(const Event& event, Id achievementId,
                                             Engine::Callback<void(const Drops&)> claimed, Done failed) {
  auto handleRewards = [this, event, claimed](const Drops& drops) {
    claimed(drops);
    UpdateStanding(*event);
  };
  auto handleFailure = [this, event, failed] {
    event->BattleAchievementsStatusDirty = true;
    TryRefreshBattleAchievementStatus(event);
    failed();
  };
  _zaphEventService->ClaimBattleAchievement(event->Id, achievementId, Engine::Bind(this, handleRewards),
                                            Engine::Bind(this, handleFailure));
  event->RegisterClaimedAchievementIntoCache(achievementId);
  OnAchievementClaimed.Raise(event->Id);
}

ZaphEventFacade::Stages ZaphEventFacade::GetSortedAchievementStagesRewardsForEvent(
    const Event& event, const Battle::IBattleAchievement& achievement) {
  Stages stages;
  for (const Stage& stage : GetCachedStages(event)) {
    if (event->BattleAchievementsRewards.contains({achievement.Id(), stage->StageId})) stages.push_back(stage);
  }
  return stages;
}

std::string ZaphEventFacade::GetFormattedAchievementDescription(const Battle::IBattleAchievement& achievement) {
  const std::string description = Localized(achievement.DescriptionKey());
  const auto* required = dynamic_cast<const Battle::ToonRequirementBattleAchievement*>(&achievement);
  if (!required) return description;
  CharacterFacade::Characters characters;
  The<CharacterFacade>()->GetCharactersByGameItemIdNonAlloc(required->Toons, characters, true);
  std::vector<Engine::Any> names;
  for (const auto& character : characters) names.push_back(Localized(character->GameItem->LocalizableName()));
  return StringUtils::TryFormatList(description, names);
}

void ZaphEventFacade::ApplyVictory(const Event& event, const Stage& stage, const Ids& completedAchievements,
                                   int64_t score) {
  event->RegisterCompletedAchievementsIntoCache(completedAchievements, stage->StageId);
  OnZaphBattleAchievementsStatusUpdated.Raise(event->Id);
  // If the victory has unlocked the next stage, the player should see that, not the achievements.
  const bool isLast = event->Stages.empty() || event->Stages.back() == stage;
  _redirectsToAchievements = event->AreClaimableAchievementsAvailable() && (stage->IsBeaten() || isLast);

  const int64_t best = GetHighestScoreFromEvent(*event);
  stage->SetStageBeaten();
  stage->SetHighestScore(score);
  OnZaphStageStatusUpdated.Raise(stage);
  if (score > best) UpdateStanding(*event);
}

void ZaphEventFacade::UpdateStanding(const ZaphEventInfo& event) {
  const std::string& id = event.RelatedLeaderboardInstanceId;
  const auto info = _eventLeaderboardFacade->GetEventLeaderboardInfo(id);
  if (info) _eventLeaderboardFacade->GetLeaderboardTierCompetitors(id, info->Competitor.Tier - 1, true, {});
}

// ---- Screens

bool ZaphEventFacade::CheckIfPlayerIsInAlliance() const {
  if (_allianceFacade->IsPlayerInAlliance()) return true;
  MessageBoxHelper{"zaph_rnd_popup_not_in_alliance_msg", "zaph_rnd_popup_not_in_alliance_title"}.ShowMessageBox();
  return false;
}

void ZaphEventFacade::OpenZaphHub() {
  if (!CheckIfPlayerIsInAlliance()) return;
  UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT_HUB, _events);
  CheckClaimableLeaderboards();
}

void ZaphEventFacade::OpenZaphEvent(const Event& event) {
  const State state = GetState(*event);
  if (state == State::ComingSoon || state == State::Preview) return OpenZaphHub();
  if (state == State::Ended) {
    CheckClaimableLeaderboards();
    return;
  }
  if (!CheckIfPlayerIsInAlliance()) return;
  UIManager::Instance().ChangeState(ZaphStates::ZAPH_EVENT, event);
  CheckClaimableLeaderboards();
}
void ZaphEventFacade::OpenZaphEvent(Id eventId) {
  if (const Event event = GetEventById(eventId)) OpenZaphEvent(event);
}
void ZaphEventFacade::OpenZaphEventOnAchievement(const Event& event) {
  _redirectsToAchievements = true;
  OpenZaphEvent(event);
}

bool ZaphEventFacade::CheckClaimableLeaderboards() const {
  if (!_allianceFacade->IsPlayerInAlliance()) return false;
  EventLeaderboardFacade::Leaderboards leaderboards;
  _eventLeaderboardFacade->GetEventLeaderboards(leaderboards, false, true);
  for (const auto& info : leaderboards) {
    if (info->IsZaphRelated() && info->State == EEventLeaderboardState::Claim) {
      _eventLeaderboardFacade->StartClaim(info);
      return true;  // only one at a time, because each opens a screen
    }
  }
  return false;
}

void ZaphEventFacade::OpenRelatedLeaderboardPopup(const ZaphEventInfo& event) const {
  OpenRelatedLeaderboardPopup(_eventLeaderboardFacade->GetEventLeaderboardInfo(event.RelatedLeaderboardInstanceId));
}
void ZaphEventFacade::OpenRelatedLeaderboardPopup(const std::shared_ptr<EventLeaderboardInfo>& leaderboard) const {
  if (leaderboard) return UIManager::Instance().ChangeState(LeaderboardsStates::LEADERBOARDS_INFO_EVENTS, leaderboard);
  MessageBoxHelper{"zaph_rnd_popup_no_event_leaderboard_msg", "zaph_rnd_popup_no_event_leaderboard_title"}
      .ShowMessageBox();
}

}  // namespace Quib
