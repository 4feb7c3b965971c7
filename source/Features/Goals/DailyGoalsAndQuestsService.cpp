// Loads the player's goals and quests, and chooses which are shown where.

#include "source/Features/Goals/DailyGoalsAndQuestsService.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/engagement.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

using namespace Client;
using Morvent::EventProxy;

static const ClientServices::Entry<DailyGoalsAndQuestsService> _entry(30);

DailyGoalsAndQuestsService::DailyGoalsAndQuestsService(ClientServices& parent,
                                                       Engine::Ref<EventQuestServiceOnline> eventQuestService,
                                                       Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent),
      _eventQuestService(std::move(eventQuestService)),
      _inventoryService(std::move(inventoryService)) {}

// Sends the claims before the game is paused: the phone may wake up on another day, when today's rewards can't be
// claimed any more.
void DailyGoalsAndQuestsService::Initialize() {
  for (auto* event : {&EventProxy::OnApplicationPaused, &EventProxy::OnApplicationLostFocus}) {
    event->AddListener(Engine::Bind<&DailyGoalsAndQuestsService::ExecuteClaim>(this));
  }
  Status = EStatus::Ready;
}

int64_t DailyGoalsAndQuestsService::ServerTime() const { return _parent.Get<GlobalTimeService>()->ServerTime(); }

// ---- Loading

void DailyGoalsAndQuestsService::LoadQuestsIfNotLoadingYet(int32_t timeToWaitBetweenRequestsSeconds,
                                                           Engine::Callback<void()> loaded, FailureListener failed) {
  _callers.push_back({std::move(loaded), std::move(failed)});
  if (IsClaimingQuestAsync || _scheduledLoad.IsRunning()) return;
  if (IsFirstTimeLoadingQuests) return CallLoadQuestsAsync();
  const int64_t pause = int64_t(1000) * timeToWaitBetweenRequestsSeconds;
  if (!_lastQuestLoad || std::abs(ServerTime() - *_lastQuestLoad) >= pause) {
    _scheduledLoad = EventProxy::StartCoroutine(LoadSoon());
  }
}

// Waits for a load that is already running, since its response may lack the change for which this one is requested.
Engine::Routine DailyGoalsAndQuestsService::LoadSoon() {
  co_await Engine::Seconds(1.5);
  co_await Engine::Until([this] { return !IsClaimingQuestAsync && !IsLoadingQuestsAsync; });
  CallLoadQuestsAsync();
}

void DailyGoalsAndQuestsService::CallLoadQuestsAsync() {
  if (IsLoadingQuestsAsync) return;
  LoadQuestsAsync();
  _lastQuestLoad = ServerTime();
}

bool DailyGoalsAndQuestsService::LoadQuestsAsync() {
  if (std::exchange(IsLoadingQuestsAsync, true)) return true;
  IsFirstTimeLoadingQuests = false;
  const bool onlyChanges = TutorialStatus::IsCompleted();
  TGetQuestsRequest request;
  request.ModifiedSince = onlyChanges ? _timeStamp : 0;
  request.QuestsSeen = SortedSet<std::string>(onlyChanges ? _responseCache.GetCachedQuestIdList() : Ids());
  Call<GetQuests>(request, {.Priority = RequestQueue::High},
                  Engine::Bind<&DailyGoalsAndQuestsService::ApplyQuests>(this),
                  Engine::Bind<&DailyGoalsAndQuestsService::HandleFailedLoad>(this));
  return IsLoadingQuestsAsync;
}

void DailyGoalsAndQuestsService::ApplyQuests(const TGetQuestsResponse& response) {
  IsLoadingQuestsAsync = false;
  KnowsQuests = true;
  _responseCache.UpdateCachedResponse(response);
  for (const auto& [id, claim] : _claims) _responseCache.UpdateQuestStatus(id, TEQuestState::COMPLETED);
  std::erase_if(_claimsWithoutResponse, [this](const std::string& id) { return !_claims.contains(id); });
  NextResetDailyGoalsTimestamp = response.DailyQuestsNextResetAt;
  _timeStamp = response.Now;

  const TGetQuestsResponse& all = _responseCache.CachedQuestServiceResponse();
  if (all.DailyQuestsHeader.IsSet()) {
    HeaderDailyGoal = std::make_shared<DailyGoalOrQuestInfo>(all.DailyQuestsHeader, EGoalQuestType::DailyGoal);
    CachedDailyGoals.clear();
  }
  UpdateQuests(CachedDailyGoals, all.DailyQuests, EGoalQuestType::DailyGoal);
  UpdateQuests(CachedQuests, all.RegularSideQuests, EGoalQuestType::Quest);
  _eventQuestService->OnGetEventQuestResponse(all);
  if (_claims.empty()) _responseCache.ForgetEndedQuests();  // a refused claim needs its quest again
  MainHudQuestInfo = GetMainHudQuest();

  OnQuestsSuccessfullyLoaded.Raise();
  for (const Caller& caller : std::exchange(_callers, {})) caller.Loaded();
}

void DailyGoalsAndQuestsService::HandleFailedLoad(const ErrorResponse& error) {
  IsLoadingQuestsAsync = false;
  OnQuestsFailToLoad.Raise(error);
  for (const Caller& caller : std::exchange(_callers, {})) caller.Failed(error);
}

void DailyGoalsAndQuestsService::ClearCachedQuests() {
  CachedDailyGoals.clear();
  CachedQuests.clear();
  _eventQuestService->ClearCache();
  IsFirstTimeLoadingQuests = true;
  KnowsQuests = false;
}

// ---- What is shown

static bool HasLink(const DailyGoalOrQuestInfo& quest) {
  return !quest.ButtonLink.empty() && quest.ButtonLink != "fablorn://city";
}

// Claimed quests stay in the list. All others follow the server's records.
void DailyGoalsAndQuestsService::UpdateQuests(Quests& shown, const std::vector<TQuest>& records, EGoalQuestType type) {
  std::erase_if(shown, [&](const Quest& quest) {
    const auto record = std::ranges::find(records, quest->UniqueId, &TQuest::Id);
    const bool isOpen = record != records.end() && record->Progress->State != TEQuestState::UNAVAILABLE;
    return !isOpen && quest->State != EGoalQuestState::Claimed;
  });
  for (const TQuest& record : records) {
    if (record.Progress->State == TEQuestState::UNAVAILABLE) continue;
    const auto known = std::ranges::find(shown, record.Id, &DailyGoalOrQuestInfo::UniqueId);
    if (known != shown.end()) {
      (*known)->CurrentProgress = record.Progress->CurrentProgress;
      (*known)->TotalProgress = record.Progress->RequiredProgress;
      (*known)->State = ParseState(record.Progress->State);
    } else if (auto quest = std::make_shared<DailyGoalOrQuestInfo>(record, type); HasLink(*quest)) {
      shown.push_back(std::move(quest));
    }
  }
  std::ranges::stable_sort(shown, std::greater(), &DailyGoalOrQuestInfo::State);
}

// Unclaimed rewards come before open quests; of equal ones the last with the lowest priority value.
DailyGoalsAndQuestsService::Quest DailyGoalsAndQuestsService::GetMainHudQuest() const {
  Quest best;
  const auto isClaimable = [](const Quest& quest) { return quest && quest->State == EGoalQuestState::Claimable; };
  for (const Quests& quests : {CachedDailyGoals, CachedQuests, _eventQuestService->GetQuestsCached(false)}) {
    for (const Quest& quest : quests) {
      const bool isClaimed = quest->State == EGoalQuestState::Claimed;
      if (!quest->IsMainHudEnabled || isClaimed || _eventQuestService->IsBattlePassQuest(*quest)) continue;
      if (isClaimable(quest) != isClaimable(best)) {
        if (isClaimable(quest)) best = quest;
      } else if (!quest->ButtonLink.empty() && (!best || quest->MainHudPriority <= best->MainHudPriority)) {
        best = quest;
      }
    }
  }
  return best;
}

DailyGoalsAndQuestsService::Quest DailyGoalsAndQuestsService::ReloadQuest(const std::string& questId,
                                                                          EGoalQuestType questType) const {
  const TQuest* record = _responseCache.GetQuest(questId);
  return record ? std::make_shared<DailyGoalOrQuestInfo>(*record, questType) : nullptr;
}

DailyGoalsAndQuestsService::Quest DailyGoalsAndQuestsService::GetNextQuest(const std::string& questId) {
  const TQuest* claimed = _responseCache.GetQuest(questId);
  if (!claimed || !claimed->NextQuest.IsSet()) return nullptr;
  TQuest record;
  record.Id = claimed->NextQuest->Id;
  record.Config = claimed->NextQuest->Config;
  record.Progress->State = TEQuestState::AVAILABLE;
  record.Progress->RequiredProgress = 1;
  const auto next = std::make_shared<DailyGoalOrQuestInfo>(record, EGoalQuestType::Quest);
  const auto place = std::ranges::find(CachedQuests, questId, &DailyGoalOrQuestInfo::UniqueId);
  if (place != CachedQuests.end()) {
    *place = next;
  } else {
    _eventQuestService->ReplaceQuest(questId, next);
  }
  return next;
}

}  // namespace Quib
