#pragma once

#include "source/Features/Goals/BattlePassInfo.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"

namespace Quib {

namespace Client {
struct TQuestLiveOpsEvent;
}

// An event's quests: a group on the goals' screen, or the milestones of the battle pass.
class EventQuestInfo : public Engine::Object {
 public:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;
  using Quests = std::vector<Quest>;

  std::string Id, Name, TabId;
  int32_t Priority = 0;                                             // lower first
  Quests RelatedQuests;                                             // without BonusQuest
  Quest BonusQuest;                                                 // null: the event has no bonus
  int64_t Duration = 0, StartDate = 0, ClaimDate = 0, EndDate = 0;  // server time in milliseconds
  Engine::Color RibbonColor;
  std::string RibbonImagePath, EventGroupHeaderText, BonusQuestCTAText;
  std::shared_ptr<Quib::BattlePassInfo> BattlePassInfo;  // null: the event is no battle pass

  // ---- The player's progress in the battle pass. Null and -1: there is no such milestone
  Quest LastClaimableQuest, LastCompletedQuest, NextAvailableQuest, LastQuest;
  int32_t LastClaimableQuestIndex = -1, LastCompletedQuestIndex = -1, NextAvailableQuestIndex = -1;
  int32_t CountBPClaimedQuests = 0;
  int32_t NextMilestoneNumber() const {  // from 1 on; the last one if all are reached
    return NextAvailableQuestIndex < 0 ? int32_t(RelatedQuests.size()) : NextAvailableQuestIndex + 1;
  }
  bool HasClaimableQuest() const { return LastClaimableQuest != nullptr; }

  explicit EventQuestInfo(const Client::TQuestLiveOpsEvent& eventQuest) { CopyFrom(eventQuest); }
  void CopyFrom(const Client::TQuestLiveOpsEvent& eventQuest);  // everything except the quests
  void UpdateBattlePassInfo(const Client::TQuestLiveOpsEvent& eventQuest);
  const std::vector<std::string>& RelatedQuestIds() const { return _relatedQuestIds; }  // including the bonus
  void UpdateRelatedQuestsReferences(const Quests& questItems, bool isBattlePass, bool isPremiumBattlePass);
  void UpdateBattlePassMilestonesReferences(bool isPremiumBattlePass);
  void OrderQuests(bool isBattlePass);      // in the order in which they are shown
  void ClaimAll(bool isPremiumBattlePass);  // marks the rewards as claimed, as the server has done

  // Stored on the device: whether the battle pass is premium, as far as the server has last said, and whether the
  // player still has to see the animation for that.
  bool IsPremium() const;
  void SetIsPremium(bool isPremium);
  bool IsUnlockingBattlePass() const;
  void SetIsUnlockingBattlePass(bool isUnlocking);

 private:
  std::string PremiumKey() const { return "IsPremiumBattlePass_" + Id; }
  std::string UnlockingKey() const { return "IsUnlockingBattlePass_" + Id; }

  std::vector<std::string> _relatedQuestIds;
};

}  // namespace Quib
