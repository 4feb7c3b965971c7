#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace Quib {

namespace Client {
enum class TEQuestState : int32_t;
struct TQuest;
}  // namespace Client
class GIItemDropEntity;

// PremiumClaimable: the free reward is claimed, that of the premium battle pass isn't yet.
ENUM(EGoalQuestState, Unavailable = 0, Claimed = 1, Available = 2, Claiming = 3, Claimable = 4, PremiumClaimable = 5);
EGoalQuestState ParseState(Client::TEQuestState questState);
Client::TEQuestState ParseState(EGoalQuestState questState);

ENUM(EGoalQuestType, Unknown = 0, DailyGoal = 1, Quest = 2, EventQuestItem = 3, EventQuestBonus = 4);

// A daily goal or a quest. All lists and screens share the object, so that they all see its changes.
class DailyGoalOrQuestInfo : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  std::string UniqueId, AchievementId;
  std::string TabId;     // the tab of its event
  std::string ItemName;  // the key of its title
  std::string TitleText, Description;
  int64_t CurrentProgress = 0, TotalProgress = 0;
  std::string ButtonLink;  // empty: no button
  bool IsMainHudEnabled = false;
  int32_t MainHudPriority = 0, Priority = 0;  // lower first
  std::string RewardReference;
  EGoalQuestState State = EGoalQuestState::Unavailable;
  EGoalQuestType GoalQuestType = EGoalQuestType::Unknown;
  Drops Rewards, PremiumRewards;

  explicit DailyGoalOrQuestInfo(EGoalQuestType goalQuestType) : GoalQuestType(goalQuestType) {}
  DailyGoalOrQuestInfo(const Client::TQuest& record, EGoalQuestType goalQuestType);
  void CopyFrom(const DailyGoalOrQuestInfo& other) { *this = other; }  // updates this object for all who share it

  float RateProgress() const { return TotalProgress == 0 ? 0 : float(CurrentProgress) / float(TotalProgress); }
  static bool IsValidDailyGoalOrQuest(const DailyGoalOrQuestInfo* goal) { return goal && !goal->UniqueId.empty(); }
  bool operator<(const DailyGoalOrQuestInfo& other) const;  // the order in which they are shown
};

}  // namespace Quib
