#include "source/Features/Goals/EventQuestInfo.h"

#include "engine/core/Text.h"
#include "protocol/live_ops_events.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EGoalQuestState;

// ---- The event

void EventQuestInfo::CopyFrom(const Client::TQuestLiveOpsEvent& eventQuest) {
  Id = eventQuest.Id;
  Name = eventQuest.Name;
  TabId = eventQuest.EventQuestTabId;
  Priority = eventQuest.Priority;
  Duration = eventQuest.Duration;
  StartDate = eventQuest.StartDate;
  ClaimDate = eventQuest.ClaimDate;
  EndDate = eventQuest.EndDate;
  RibbonColor = Engine::ParseColor(eventQuest.BackgroundColor).value_or(Engine::Color{1, 1, 1, 1});
  RibbonImagePath = eventQuest.IconUrl;
  EventGroupHeaderText = eventQuest.EventGroupHeaderLocKey;
  BonusQuestCTAText = eventQuest.HeaderQuestEventLocKey;
  _relatedQuestIds = eventQuest.RelatedQuests;
}

void EventQuestInfo::UpdateBattlePassInfo(const Client::TQuestLiveOpsEvent& eventQuest) {
  if (!eventQuest.BattlePassInfo.IsSet()) {
    BattlePassInfo = nullptr;
  } else if (BattlePassInfo) {  // updated in place, since screens share it
    BattlePassInfo->CopyFrom(eventQuest.BattlePassInfo);
  } else {
    BattlePassInfo = std::make_shared<Quib::BattlePassInfo>(eventQuest.BattlePassInfo);
  }
}

// ---- Its quests

void EventQuestInfo::UpdateRelatedQuestsReferences(const Quests& questItems, bool isBattlePass,
                                                   bool isPremiumBattlePass) {
  RelatedQuests.clear();
  BonusQuest = nullptr;
  for (const std::string& id : _relatedQuestIds) {
    const auto found = std::ranges::find(questItems, id, &DailyGoalOrQuestInfo::UniqueId);
    if (found == questItems.end()) continue;
    if ((*found)->GoalQuestType == EGoalQuestType::EventQuestBonus) {
      BonusQuest = *found;
    } else {
      (*found)->TabId = TabId;
      RelatedQuests.push_back(*found);
    }
  }
  OrderQuests(isBattlePass);
  UpdateBattlePassMilestonesReferences(isPremiumBattlePass);
}

void EventQuestInfo::OrderQuests(bool isBattlePass) {
  std::ranges::stable_sort(RelatedQuests, [isBattlePass](const Quest& a, const Quest& b) {
    return isBattlePass ? a->TotalProgress < b->TotalProgress : *a < *b;
  });
}

// Returns the index of the last quest whose state fits, or -1.
template <class F>
static int32_t LastIndex(const EventQuestInfo::Quests& quests, F holds) {
  int32_t index = int32_t(quests.size()) - 1;
  while (index >= 0 && !holds(quests[size_t(index)]->State)) --index;
  return index;
}

void EventQuestInfo::UpdateBattlePassMilestonesReferences(bool isPremiumBattlePass) {
  const auto at = [this](int32_t index) { return index < 0 ? nullptr : RelatedQuests[size_t(index)]; };
  const int32_t last = int32_t(RelatedQuests.size()) - 1;
  const auto next = std::ranges::find_if(RelatedQuests, [](const Quest& quest) { return quest->State == Available; });
  NextAvailableQuestIndex = next == RelatedQuests.end() ? -1 : int32_t(next - RelatedQuests.begin());
  LastCompletedQuestIndex = NextAvailableQuestIndex < 0 ? last : NextAvailableQuestIndex - 1;
  LastClaimableQuestIndex = LastIndex(RelatedQuests, [isPremiumBattlePass](EGoalQuestState state) {
    return state == Claimable || (isPremiumBattlePass && state == PremiumClaimable);
  });
  CountBPClaimedQuests =
      1 + LastIndex(RelatedQuests, [](EGoalQuestState state) { return state == Claimed || state == PremiumClaimable; });
  NextAvailableQuest = at(NextAvailableQuestIndex);
  LastCompletedQuest = at(LastCompletedQuestIndex);
  LastClaimableQuest = at(LastClaimableQuestIndex);
  LastQuest = at(last);
}

// Without the premium battle pass, its rewards stay unclaimed.
void EventQuestInfo::ClaimAll(bool isPremiumBattlePass) {
  for (const Quest& quest : RelatedQuests) {
    if (quest->State == Claimable) quest->State = PremiumClaimable;
    if (quest->State == PremiumClaimable && isPremiumBattlePass) quest->State = Claimed;
  }
  UpdateBattlePassMilestonesReferences(isPremiumBattlePass);
}

// ---- The premium battle pass

bool EventQuestInfo::IsPremium() const { return PlayerPrefsPersistenceService::GetBool(PremiumKey()); }
void EventQuestInfo::SetIsPremium(bool isPremium) { PlayerPrefsPersistenceService::SetBool(PremiumKey(), isPremium); }
bool EventQuestInfo::IsUnlockingBattlePass() const { return PlayerPrefsPersistenceService::GetBool(UnlockingKey()); }
void EventQuestInfo::SetIsUnlockingBattlePass(bool isUnlocking) {
  PlayerPrefsPersistenceService::SetBool(UnlockingKey(), isUnlocking);
}

}  // namespace Quib
