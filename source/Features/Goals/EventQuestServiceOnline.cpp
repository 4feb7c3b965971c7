#include "source/Features/Goals/EventQuestServiceOnline.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/battle_pass.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/envelope.h"
#include "protocol/game_models.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

using namespace Client;
using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;
using enum TEQuestEventType;

static const ClientServices::Entry<EventQuestServiceOnline> _entry(29);

EventQuestServiceOnline::EventQuestServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                                                 Engine::Ref<InventoryService> inventoryService,
                                                 Engine::Ref<StoreService> storeService)
    : IClientSubService(parent),
      _gameItemService(std::move(gameItemService)),
      _inventoryService(std::move(inventoryService)),
      _firstEnd(Engine::Bind(this, [this] { Morvent::EventProxy::StartCoroutine(ReloadAfterTutorial()); })) {
  storeService->OnPurchaseEnded.Add(Engine::Bind(this, [this] { GetPlayerBattlePassStatus(); }));
}

void EventQuestServiceOnline::Dispose() {
  _firstEnd.Clear();
  IClientSubService::Dispose();
}

// ---- Reading responses

void EventQuestServiceOnline::OnGetEventQuestResponse(const TGetQuestsResponse& response) {
  const std::string season = BattlePass ? BattlePass->Id : "";
  const int64_t start = BattlePass ? BattlePass->StartDate : 0;
  IsFirstTimeRunningGetList = false;
  ApplyEvents(response);
  const bool isNewSeason = BattlePass && BattlePass->Id != season;
  if (isNewSeason) {  // until the server says otherwise, it isn't premium
    IsPremiumBattlePass = false;
    IsFirstGetPlayerBattlePassStatus = true;
  }
  ApplyQuests(response);
  for (const Event& event : _events) {
    event->UpdateRelatedQuestsReferences(_quests, event == BattlePass, IsPremiumBattlePass);
  }
  OnEventQuestsUpdated.Raise(_events);

  _firstEnd.Clear();
  const auto first = std::ranges::min_element(_events, {}, &EventQuestInfo::EndDate);
  if (first != _events.end()) _firstEnd.Set((*first)->EndDate);
  // An id may run again, or a date has just been corrected: only the server knows whether the pass is still premium.
  const bool isMoved = BattlePass && BattlePass->StartDate != start;
  const bool hasNoResponse = _lastStatusResponse < _lastStatusRequest;  // the last request may have failed
  if (isMoved || isNewSeason || hasNoResponse) GetPlayerBattlePassStatus();
}

void EventQuestServiceOnline::ApplyEvents(const TGetQuestsResponse& response) {
  const Events earlier = std::exchange(_events, {});
  Events seasons;
  BattlePassQuests.clear();
  for (const TQuestLiveOpsEvent& record : response.EventQuestsEvents) {
    const auto same = std::ranges::find(earlier, record.Id, &EventQuestInfo::Id);
    const Event event = same == earlier.end() ? std::make_shared<EventQuestInfo>(record) : *same;
    event->CopyFrom(record);
    if (IsOnTab(event->TabId, BATTLE_PASS)) {
      event->UpdateBattlePassInfo(record);
      seasons.push_back(event);
    } else if (IsOnTab(event->TabId, BATTLE_PASS_QUESTS)) {
      event->ClaimDate = event->EndDate;  // the season's quests have no claim period: they last until the season ends
      BattlePassQuests.push_back(event);
    }
    _events.push_back(event);
  }
  BattlePass = ChooseSeason(seasons, response);
  // No screen shows the other seasons, so badges must not count them.
  std::erase_if(_events,
                [&](const Event& event) { return event != BattlePass && std::ranges::count(seasons, event) > 0; });
  std::ranges::stable_sort(_events, {}, &EventQuestInfo::Priority);
}

// Returns whether the season has unclaimed rewards, including premium ones. The premium status is the one that is
// stored on the device, because it is requested only for the chosen season.
static bool HasRewards(const EventQuestInfo& season, const TGetQuestsResponse& response) {
  return std::ranges::any_of(response.EventQuests, [&, isPremium = season.IsPremium()](const TQuest& milestone) {
    const TEQuestState state = milestone.Progress->State;
    return (state == TEQuestState::CLAIMABLE || (isPremium && state == TEQuestState::CLAIMABLE_PREMIUM)) &&
           std::ranges::count(season.RelatedQuestIds(), milestone.Id) > 0;
  });
}

// Chooses the season with unclaimed rewards, since they are lost when it ends; otherwise the newest one that has begun.
EventQuestServiceOnline::Event EventQuestServiceOnline::ChooseSeason(const Events& seasons,
                                                                     const TGetQuestsResponse& response) const {
  if (seasons.size() < 2) return seasons.empty() ? nullptr : seasons[0];
  const int64_t now = _parent.Get<GlobalTimeService>()->ServerTime();
  return *std::ranges::max_element(seasons, {}, [&](const Event& season) {
    if (now < season->EndDate && HasRewards(*season, response)) return std::pair(true, -season->EndDate);
    return std::pair(false, now < season->StartDate ? -season->StartDate : season->StartDate);
  });
}

static bool IsOver(const DailyGoalOrQuestInfo& quest) {
  return quest.State == EGoalQuestState::Claimed || quest.State == EGoalQuestState::Unavailable;
}

using EventsByQuest = std::unordered_map<std::string, const EventQuestInfo*>;

// If a quest follows another one in the same place of its event, it takes over that quest's object, so that screens
// show it at once.
static void AddQuests(const EventQuestServiceOnline::Quests& newQuests, const EventsByQuest& eventOf,
                      EventQuestServiceOnline::Quests& quests) {
  const auto placeOf = [&](const DailyGoalOrQuestInfo& quest) {
    return std::tuple(eventOf.at(quest.UniqueId), quest.GoalQuestType, quest.Priority);
  };
  const EventQuestServiceOnline::Quests earlier = quests;
  for (const Quest& quest : newQuests) {
    const auto replaced = std::ranges::find_if(
        earlier, [&](const Quest& other) { return IsOver(*other) && placeOf(*other) == placeOf(*quest); });
    if (replaced != earlier.end()) {
      (*replaced)->CopyFrom(*quest);
    } else {
      quests.push_back(quest);
    }
  }
}

void EventQuestServiceOnline::ApplyQuests(const TGetQuestsResponse& response) {
  EventsByQuest eventOf;
  for (const Event& event : _events) {
    for (const std::string& id : event->RelatedQuestIds()) eventOf[id] = event.get();
  }
  std::erase_if(_quests, [&](const Quest& quest) { return !eventOf.contains(quest->UniqueId); });

  Quests newQuests;
  const auto applyRecords = [&](const std::vector<TQuest>& records, EGoalQuestType type) {
    for (const TQuest& record : records) {
      if (!eventOf.contains(record.Id) || !record.Config.IsSet()) continue;
      const auto quest = std::make_shared<DailyGoalOrQuestInfo>(record, type);
      const auto same = std::ranges::find(_quests, record.Id, &DailyGoalOrQuestInfo::UniqueId);
      if (same != _quests.end()) {
        (*same)->CopyFrom(*quest);
      } else {
        newQuests.push_back(quest);
      }
    }
  };
  applyRecords(response.EventQuests, EGoalQuestType::EventQuestItem);
  applyRecords(response.EventQuestsHeaders, EGoalQuestType::EventQuestBonus);
  AddQuests(newQuests, eventOf, _quests);
}

// ---- Reloading

// Retries after a minute, so that ended events don't stay because a request has failed.
void EventQuestServiceOnline::Reload() {
  const auto retryLater = [this] { _firstEnd.Set(_parent.Get<GlobalTimeService>()->ServerTime() + 60'000); };
  if (auto quests = _parent.Get<DailyGoalsAndQuestsService>()) {
    quests->LoadQuestsIfNotLoadingYet(0, {}, Engine::Bind(this, retryLater));
  }
}

Engine::Routine EventQuestServiceOnline::ReloadAfterTutorial() {
  co_await Engine::Until(&TutorialStatus::IsCompleted);
  Reload();
}

// ---- Quests

EventQuestServiceOnline::Quests EventQuestServiceOnline::GetQuestsCached(bool shouldOrder) {
  if (shouldOrder) std::ranges::stable_sort(_quests, [](const Quest& a, const Quest& b) { return *a < *b; });
  return _quests;
}

EventQuestServiceOnline::Events EventQuestServiceOnline::GetEventQuestsCached(bool shouldOrder) {
  if (shouldOrder) {
    for (const Event& event : _events) event->OrderQuests(event == BattlePass);
  }
  return _events;
}

void EventQuestServiceOnline::ReplaceQuest(const std::string& questId, const Quest& nextQuest) {
  const auto quest = std::ranges::find(_quests, questId, &DailyGoalOrQuestInfo::UniqueId);
  if (quest != _quests.end()) *quest = nextQuest;
}

bool EventQuestServiceOnline::IsBattlePassQuest(const DailyGoalOrQuestInfo& quest) const {
  return IsOnTab(quest.TabId, BATTLE_PASS) || IsOnTab(quest.TabId, BATTLE_PASS_QUESTS);
}

// An event's bonus has no tab. It counts if there is any tab for events.
EventQuestServiceOnline::Quests EventQuestServiceOnline::GetBadgeEventQuests() const {
  Quests quests;
  std::ranges::copy_if(_quests, std::back_inserter(quests),
                       [this, hasTabs = !GetTabsOfType({REGULAR}).empty()](const Quest& quest) {
                         return quest->TabId.empty() ? hasTabs : IsOnTab(quest->TabId, REGULAR);
                       });
  return quests;
}
EventQuestServiceOnline::Quests EventQuestServiceOnline::GetBadgeBattlePassQuests() const {
  Quests quests;
  std::ranges::copy_if(_quests, std::back_inserter(quests),
                       [this](const Quest& quest) { return IsBattlePassQuest(*quest); });
  return quests;
}

// ---- Tabs

// Returns only the tabs of the latest response: the catalogue also keeps those that the server has dropped.
std::vector<EventQuestServiceOnline::Tab> EventQuestServiceOnline::GetEventQuestsTabInfoCached() const {
  const auto& response = _gameItemService->Response();
  const std::vector<TEventQuestTab>& listed =
      (response ? *response : TListModelsResponse::None()).ListEventQuestTabsResponse->EventQuestTabs;
  std::vector<Tab> tabs;
  for (const auto& model : _gameItemService->GetGameItemsByType(GameItemType::EventQuestsTab)) {
    const bool isListed = listed.empty() || std::ranges::find(listed, model->Id(), &TEventQuestTab::Id) != listed.end();
    if (auto tab = isListed ? std::dynamic_pointer_cast<GIEventQuestTabInfo>(model) : nullptr) tabs.push_back(tab);
  }
  std::ranges::stable_sort(tabs, {}, &GIEventQuestTabInfo::Priority);
  return tabs;
}

EventQuestServiceOnline::Tab EventQuestServiceOnline::GetTabInfo(const std::string& tabId) const {
  return _gameItemService->GetGameItemById<GIEventQuestTabInfo>(tabId);
}

bool EventQuestServiceOnline::IsOnTab(const std::string& tabId, TEQuestEventType type) const {
  const Tab tab = GetTabInfo(tabId);
  return tab && tab->TabType() == type;
}

std::vector<EventQuestServiceOnline::Tab> EventQuestServiceOnline::GetTabsOfType(
    const std::vector<TEQuestEventType>& types) const {
  std::vector<Tab> tabs = GetEventQuestsTabInfoCached();
  std::erase_if(tabs, [&](const Tab& tab) { return std::ranges::find(types, tab->TabType()) == types.end(); });
  return tabs;
}

// ---- The battle pass

static constexpr CallRules _battlePass{
    .Group = EServiceErrorGroup::BattlePass, .Priority = RequestQueue::Immediate, .ShouldReportFirst = true};

void EventQuestServiceOnline::GetPlayerBattlePassStatus(Engine::Callback<void()> callback) {
  if (!BattlePass) return;
  TBattlePassGetPlayerStatusRequest request;
  request.EventId = BattlePass->Id;
  CallRules rules = _battlePass;
  rules.IsUnrestricted = true;
  auto handleReply = [this, number = ++_lastStatusRequest, callback = std::move(callback)](
                         const TypedParsedServiceResponse<TBattlePassGetPlayerStatusResponse>& reply) {
    if (reply.IsBodyMissing) return;     // no response doesn't mean "not premium": the player may have bought the pass
    if (number > _lastStatusResponse) {  // otherwise the response to a newer request has already arrived
      _lastStatusResponse = number;
      const auto response = reply.ServiceResponse();
      ApplyBattlePassStatus(response ? *response : TBattlePassGetPlayerStatusResponse());
    }
    callback();
  };
  Call<GetPlayerStatus>(request, rules, Engine::Bind(this, std::move(handleReply)));
}

void EventQuestServiceOnline::ApplyBattlePassStatus(const TBattlePassGetPlayerStatusResponse& response) {
  const bool wasPremium = std::exchange(IsPremiumBattlePass, response.Premium);
  const bool isFirst = std::exchange(IsFirstGetPlayerBattlePassStatus, false);
  if (BattlePass) BattlePass->SetIsPremium(IsPremiumBattlePass);
  if (BattlePass && !isFirst && !wasPremium && IsPremiumBattlePass) BattlePass->SetIsUnlockingBattlePass(true);
  for (const Event& event : _events) event->UpdateBattlePassMilestonesReferences(IsPremiumBattlePass);
  OnIsPremiumBattlePassUpdated.Raise(IsPremiumBattlePass);
}

// One of the callbacks is always called, since the screen is locked until then. The server may have given the rewards
// even if the request has failed.
void EventQuestServiceOnline::ClaimAllBattlePassQuests(Engine::Callback<void(const Drops&)> claimed,
                                                       FailureListener failed) {
  if (!BattlePass) return failed(ErrorResponse(0, nullptr, {}));
  TBattlePassClaimAllQuestsRequest request;
  request.EventId = BattlePass->Id;
  CallRules rules = _battlePass;
  rules.AfterLostResponse = CallRules::FailThenReload;
  auto handleReply = [this, claimed = std::move(claimed),
                      season = BattlePass](const TypedParsedServiceResponse<TBattlePassClaimAllQuestsResponse>& reply) {
    season->ClaimAll(IsPremiumBattlePass);
    OnEventQuestsUpdated.Raise(_events);
    Reload();
    claimed(reply.RequestItemDrops());
  };
  auto handleFailure = [this, failed = std::move(failed)](const ErrorResponse& error) {
    failed(error);
    _inventoryService->UpdatePlayerModels({});
    Reload();
  };
  Call<ClaimAllQuests>(request, rules, Engine::Bind(this, std::move(handleReply)),
                       Engine::Bind(this, std::move(handleFailure)));
}

}  // namespace Quib
