#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"

#include "engine/core/Random.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Gacha/IGacha.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Game/Account/AchievementFacade.h"
#include "source/Game/Device/ELocalNotificationCategory.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using enum Client::TEQuestEventType;

static const InitializeInventoryFacade::Entry<DailyGoalsAndQuestsFacade> _entry(49);

DailyGoalsAndQuestsFacade::DailyGoalsAndQuestsFacade(Engine::Ref<DailyGoalsAndQuestsService> questService,
                                                     Engine::Ref<EventQuestServiceOnline> eventQuestService,
                                                     Engine::Ref<IGacha> gachaService,
                                                     Engine::Ref<EndMatchSystem> endMatchSystem,
                                                     Engine::Ref<CampaignBattleModeFacade> campaignFacade,
                                                     Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                                     Engine::Ref<MobileFacade> mobileFacade)
    : _questService(std::move(questService)),
      _eventQuestService(std::move(eventQuestService)),
      _globalTimeFacade(std::move(globalTimeFacade)),
      _mobileFacade(std::move(mobileFacade)),
      _notificationDelay(Engine::Random::Range(0, 600)) {
  _questService->OnQuestsSuccessfullyLoaded.Add(Engine::Bind<&DailyGoalsAndQuestsFacade::HandleQuests>(this));
  const auto reload = Engine::Bind(this, [this](const auto&...) { ForceGetAllQuestsRequestNextTime(); });
  gachaService->GachaDropListeners.Add(reload);
  endMatchSystem->OnEndMatchRequestResponseReceived.Add(reload);
  campaignFacade->AutoWinSucceededCallback.Add(reload);
  MessageRouter::AddListener<CharacterLevelUpMessage>(reload);
  MessageRouter::AddListener<LevelUpMessage>(reload);
  MessageRouter::AddListener<AssignCrateMessage>(reload);
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&DailyGoalsAndQuestsFacade::HandleInventory>(this));
}

// ---- Requests to the server

void DailyGoalsAndQuestsFacade::LoadQuestsRequest(int32_t timeToWaitBetweenRequestsSeconds, Done loaded,
                                                  FailureListener failed) {
  const bool canWait = !std::exchange(_forceLoadQuestsRequest, false) && TutorialStatus::IsCompleted();
  _questService->LoadQuestsIfNotLoadingYet(canWait ? timeToWaitBetweenRequestsSeconds : 0, std::move(loaded),
                                           std::move(failed));
}
void DailyGoalsAndQuestsFacade::LoadQuestsAsSoonAsPossible(Done onReady) {
  _forceLoadQuestsRequest = true;
  LoadQuestsRequest(0, onReady, onReady);
}
void DailyGoalsAndQuestsFacade::ForceGetAllQuestsRequestNextTime() {
  _forceLoadQuestsRequest = true;
  if (UIManagerUtils::IsAtHomeScreenUIStateOnly()) LoadQuestsRequest(0, {}, {});
}

void DailyGoalsAndQuestsFacade::HandleInventory(const InventoryItemsMessage& message) {
  const bool mayChangeQuests = std::ranges::any_of(message.Items, [](const auto& item) {
    return item->Type == EPlayerItemType::Character || item->Type == EPlayerItemType::PaymentCounter;
  });
  if (mayChangeQuests) ForceGetAllQuestsRequestNextTime();
}

void DailyGoalsAndQuestsFacade::HandleQuests() {
  const Quest mainHudQuest = GetMainHudQuest();
  _tooltipProvider.Update(AllDailyGoalsCached(), mainHudQuest);
  MessageRouter::RaiseMessage(DailyGoalsUpdatedMessage{AllDailyGoalsCached()});
  ScheduleDailyMissionsNotification();
  _tooltipProvider.Update(QuestsCached(), mainHudQuest);
  MessageRouter::RaiseMessage(QuestsUpdatedMessage{QuestsCached()});

  Quests eventQuests;
  const Events events = GetEventQuestsCached(false);
  for (const Event& event : events) {
    const Tab tab = GetTabInfo(event->TabId);
    if (tab && (tab->TabType() == BATTLE_PASS || tab->TabType() == BATTLE_PASS_QUESTS)) continue;
    std::ranges::copy(event->RelatedQuests, std::back_inserter(eventQuests));
    if (event->BonusQuest) eventQuests.push_back(event->BonusQuest);
  }
  _tooltipProvider.Update(eventQuests, mainHudQuest);
  MessageRouter::RaiseMessage(EventQuestsUpdatedMessage{events});
}

void DailyGoalsAndQuestsFacade::ScheduleDailyMissionsNotification() {
  const int64_t reset = _questService->NextResetDailyGoalsTimestamp;
  const float left = TimeToResetDailyQuestsInSeconds();
  if (reset == _announcedReset || left <= 0 || !_mobileFacade->EnableNotification()) return;
  _announcedReset = reset;
  _mobileFacade->ScheduleNotification(ELocalNotificationCategory::DailyMissions, _notificationDelay + int32_t(left));
}

// ---- Claims

// Claiming may turn the quest's object into the next quest, so a copy is kept.
void DailyGoalsAndQuestsFacade::Claim(const Quest& quest, Engine::Callback<void(const Quest&)> callback) {
  if (!quest) return callback(nullptr);
  _questService->ClaimQuest(quest, Engine::Bind(this, [this, claimed = *quest, callback](bool isClaimed) {
                              HandleClaimed(claimed, isClaimed);
                              callback(_questService->GetNextQuest(claimed.UniqueId));
                              MessageRouter::RaiseMessage(GoalOrQuestClaimCompletedMessage());
                              _forceLoadQuestsRequest = true;
                            }));
}

void DailyGoalsAndQuestsFacade::HandleClaimed(const DailyGoalOrQuestInfo& claimed, bool isClaimed) {
  _tooltipProvider.OnItemClaimed(claimed.UniqueId);
  if (!isClaimed) return;
  AchievementFacade::ReportAchievement(claimed.AchievementId);
  const Quest header = HeaderDailyGoal();
  if (header && header->UniqueId == claimed.UniqueId) {
    InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::DailyGoalsCompleted);
  }
}

static bool IsClaimable(const DailyGoalsAndQuestsFacade::Quest& quest) {
  return quest && quest->State == EGoalQuestState::Claimable;
}
static bool HasClaimable(const DailyGoalsAndQuestsFacade::Quests& quests) {
  return std::ranges::any_of(quests, &IsClaimable);
}

bool DailyGoalsAndQuestsFacade::HasClaimableDailyGoals() const {
  return HasClaimable(AllDailyGoalsCached()) || IsClaimable(HeaderDailyGoal());
}
bool DailyGoalsAndQuestsFacade::HasClaimableRegularQuests() const { return HasClaimable(QuestsCached()); }
// Ignores the battle pass, which has a screen and a badge of its own.
bool DailyGoalsAndQuestsFacade::HasClaimableEventQuests() const {
  return std::ranges::count(CheckBadgeForEventQuestTab(), true) > 0;
}
bool DailyGoalsAndQuestsFacade::HasAnyClaimableQuests() const {
  return HasClaimableDailyGoals() || HasClaimableRegularQuests() || HasClaimableEventQuests();
}

// ---- Tabs

std::vector<DailyGoalsAndQuestsFacade::Tab> DailyGoalsAndQuestsFacade::GetEventQuestTabsCached(
    bool includeBattlePass) const {
  if (!includeBattlePass) return _eventQuestService->GetTabsOfType({REGULAR});
  return _eventQuestService->GetTabsOfType({REGULAR, BATTLE_PASS, BATTLE_PASS_QUESTS});
}

// Returns the tab's index, or -1 if there is no such tab. An empty id stands for the first tab.
static int32_t IndexOf(const std::string& tabId, const std::vector<DailyGoalsAndQuestsFacade::Tab>& tabs) {
  const auto tab =
      tabId.empty() ? tabs.begin() : std::ranges::find_if(tabs, [&](const auto& tab) { return tab->Id() == tabId; });
  return tab == tabs.end() ? -1 : int32_t(tab - tabs.begin());
}

std::vector<bool> DailyGoalsAndQuestsFacade::CheckBadgeForEventQuestTab() const {
  const std::vector<Tab> tabs = GetEventQuestTabsCached(false);
  std::vector<bool> badges(tabs.size());
  for (const Event& event : GetEventQuestsCached(false)) {
    const int32_t index = IndexOf(event->TabId, tabs);
    if (index >= 0 && HasClaimable(event->RelatedQuests)) badges[size_t(index)] = true;
  }
  return badges;
}

std::vector<bool> DailyGoalsAndQuestsFacade::CheckBadgeForBattlePassEventQuestTab() const {
  const std::vector<Tab> tabs = _eventQuestService->GetTabsOfType({BATTLE_PASS, BATTLE_PASS_QUESTS});
  std::vector<bool> badges(tabs.size());
  for (const Quest& quest : _eventQuestService->GetBadgeBattlePassQuests()) {
    const bool isClaimable = IsClaimable(quest) || (_eventQuestService->IsPremiumBattlePass &&
                                                    quest->State == EGoalQuestState::PremiumClaimable);
    const int32_t index = IndexOf(quest->TabId, tabs);
    if (index >= 0 && isClaimable) badges[size_t(index)] = true;
  }
  return badges;
}

std::string DailyGoalsAndQuestsFacade::GetTabUIStateForDailyGoalOrQuestInfo(const DailyGoalOrQuestInfo& quest) const {
  const auto& states = UIStateConstants::EVENT_QUEST_STATES;
  const std::vector<Tab> tabs = GetEventQuestTabsCached(false);
  for (const Event& event : GetEventQuestsCached(false)) {
    const bool isItsEvent = std::ranges::any_of(
        event->RelatedQuests, [&](const Quest& related) { return related->UniqueId == quest.UniqueId; });
    const int32_t index = isItsEvent ? IndexOf(event->TabId, tabs) : -1;
    if (index >= 0) return size_t(index) < states.size() ? states[size_t(index)] : "";
  }
  return "";
}

// ---- Times

float DailyGoalsAndQuestsFacade::TimeToResetDailyQuestsInSeconds() const {
  return _globalTimeFacade->GetDifferenceInSeconds(_questService->NextResetDailyGoalsTimestamp);
}

DailyGoalsAndQuestsFacade::Quest DailyGoalsAndQuestsFacade::GetLastBattlePassCompletedMilestone() const {
  return _eventQuestService->BattlePass ? _eventQuestService->BattlePass->LastCompletedQuest : nullptr;
}

float DailyGoalsAndQuestsFacade::GetEventQuestNextExpirationTime(const Events& events,
                                                                 bool ignoreBattlePassEvents) const {
  static constexpr int64_t nearlyOver = 1001;  // milliseconds
  const int64_t now = _globalTimeFacade->ServerTime();
  const Events& battlePassQuests = _eventQuestService->BattlePassQuests;
  int64_t next = INT64_MAX;
  for (const Event& event : events) {
    const bool isBattlePass =
        event == _eventQuestService->BattlePass || std::ranges::find(battlePassQuests, event) != battlePassQuests.end();
    if ((ignoreBattlePassEvents && isBattlePass) || event->EndDate - now < nearlyOver) continue;
    if (event->ClaimDate - now >= nearlyOver) {
      next = std::min(next, event->ClaimDate);
    } else if (HasClaimable(event->RelatedQuests)) {
      next = std::min(next, event->EndDate);
    }
  }
  return next == INT64_MAX ? 0 : TimeDiffHelper::GetDifferenceInSeconds(next, now);
}

}  // namespace Quib
