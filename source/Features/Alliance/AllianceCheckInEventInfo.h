#pragma once

#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

namespace Client {
struct TAllianceCheckInEventAndState;
struct TAllianceCheckInEventState;
struct TAllianceCheckInPlayerCheckIn;
}  // namespace Client
struct AllianceCheckIn;

ENUM(EAllianceCheckInActionState, Unavailable = 0, Available = 1, Done = 2);
// The player's possible actions in the event.
ENUM(EAllianceCheckInState, Unknown = 0, ClaimAndCheckIn = 1, CheckIn = 2, Claim = 3, Done = 4, DoneLastDay = 5,
     NothingToDo = 6);

struct AllianceCheckInMember {
  std::string PlayerId;
  bool HasCheckedIn = false;
  int32_t CheckInDaysInARow = 0;
  bool operator==(const AllianceCheckInMember&) const = default;
};

// All members on one day, those who have checked in first.
struct AllianceCheckInDay {
  std::vector<AllianceCheckInMember> Members;

  AllianceCheckInDay() = default;
  explicit AllianceCheckInDay(const std::vector<Client::TAllianceCheckInPlayerCheckIn>& records);
  int32_t CheckInCount() const;
  bool Has(const std::string& playerId) const;
  void CheckIn(const std::string& playerId);  // does nothing for a player who isn't among the members
};

// The state of the event for the player's alliance. Yesterday's check-ins decide what the player can claim today.
struct AllianceCheckInState {
  AllianceCheckInDay Yesterday, Today;
  bool HasYesterday = false;           // false on the event's first day
  bool IsPlayerNewToAlliance = false;  // the player was in no alliance yesterday, or in another one
  bool IsLastDay = false;
  EAllianceCheckInActionState ClaimState{}, CheckInState{};
  int64_t NextClaimTimestamp = 0;  // when the next day begins, in server time in milliseconds

  AllianceCheckInState() = default;
  explicit AllianceCheckInState(const Client::TAllianceCheckInEventState& record);
  const AllianceCheckInDay& Day(bool yesterday) const { return yesterday ? Yesterday : Today; }
  EAllianceCheckInState CurrentAllianceCheckInState() const;
  bool HasClaimedRewards() const { return ClaimState == EAllianceCheckInActionState::Done; }
};

// A number of check-ins in a day that brings a reward to every member.
struct AllianceCheckInMilestone {
  int32_t MilestoneIndex = 0, Milestone = 0;
  GIItemDropEntity::List ItemDrops;
  bool IsRewardsOnRight() const { return MilestoneIndex % 2 == 1; }  // which side of the ladder shows the rewards
  bool operator==(const AllianceCheckInMilestone&) const = default;
};

// An event in which the members of the player's alliance check in each day.
class AllianceCheckInEventInfo : public Engine::Object {
 public:
  const std::string Id, Name;
  const int32_t Priority;
  const int64_t EndDate;                             // server time in milliseconds
  const int32_t RibbonColor;                         // 0xRRGGBB
  std::vector<AllianceCheckInMilestone> Milestones;  // from the lowest
  const Quib::AssetMap AssetsMap;
  const std::map<std::string, std::string> LocalizationKeysMap;  // the key says what the text is for, such as "TITLE"
  Quib::AllianceCheckInState AllianceCheckInState;

  explicit AllianceCheckInEventInfo(const Client::TAllianceCheckInEventAndState& record);

  int32_t GetCheckInsCount(bool yesterday) const { return AllianceCheckInState.Day(yesterday).CheckInCount(); }
  int32_t GetAllianceMemberCount(bool yesterday) const {
    return int32_t(AllianceCheckInState.Day(yesterday).Members.size());
  }
  const AllianceCheckInMilestone* GetCurrentMilestone(bool yesterday) const;  // the highest reached; null: none
  int32_t MaxMilestoneTarget() const { return Milestones.empty() ? 0 : Milestones.back().Milestone; }
  bool HasReachedMinMilestone(bool yesterday) const;
  float GetCurrentProgressInsideMilestoneNormalized(bool yesterday) const;  // towards the next one
  float GetTotalCheckInProgressNormalized(bool yesterday) const;
  GIItemDropEntity::List GetRewardsToBeReceived() const;  // for yesterday's check-ins: those of all milestones reached

  static bool IsEndShown(float secondsLeft) { return secondsLeft < 99 * 24 * 60 * 60; }

  void UpdateState(Quib::AllianceCheckInState state);  // takes the server's state
  bool CanUpdateState() const;                         // the server may have a newer state
  GIItemDropEntity::List PredictClaimOrCheckIn();      // applies the expected response and returns its rewards
  AllianceCheckIn ForAnalytics() const;

 private:
  double _lastUpdateStateTime = 0;
};

}  // namespace Quib
