#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/CheckIn/AllianceCheckInPopupViewModel.h"

namespace Quib {

struct PlayerProfileData;

// A member in the popup's list.
class AllianceCheckInMemberViewModel : public InitializableViewModel {
 public:
  PropertyBinding<int32_t> Level;
  PropertyBinding<std::string> DaysInARow, MemberName, MemberTitle;
  PropertyBinding<bool> HasCheckedIn;
  PropertyBinding<float> MemberNameAlpha;

  void SetData(const Engine::Any& data) override;  // an AllianceCheckInMember; anything else empties the row
  void OnShow() override;

 private:
  void LoadMemberProfile();
  void ShowProfile(int32_t level, const std::string& name, const std::string& title);

  AllianceCheckInMember _member;
  float _notCheckedInMemberAlpha = 0.5f;
  DESCRIBED(AllianceCheckInMemberViewModel)
};

// A step of the popup's ladder.
class AllianceCheckInMilestoneItemViewModel : public InitializableViewModel {
 public:
  PropertyBinding<GIItemDropEntity::List> RewardsLeft, RewardsRight;
  PropertyBinding<bool> RewardsOnRight, IsCurrent, IsReached, IsLastMilestone, RewardsClaimed;
  PropertyBinding<float> RewardsAlpha;
  PropertyBinding<int32_t> Milestone;
  PropertyBinding<Engine::Vector3> MembersCircleScale;
  PropertyBinding<bool> ShowNoMilestonesReachedFeedback;

  void SetData(const Engine::Any& data) override;  // an AllianceCheckInMilestoneItemContext
  void OnShow() override;

 private:
  std::shared_ptr<AllianceCheckInMilestoneItemContext> _context;
  Engine::Vector3 _normalScale{1, 1, 1}, _lastMilestoneScale{1.5f, 1.5f, 1.5f};
  float _milestoneRewardsNotReachAlpha = 0.5f;
  DESCRIBED(AllianceCheckInMilestoneItemViewModel)
};

}  // namespace Quib
