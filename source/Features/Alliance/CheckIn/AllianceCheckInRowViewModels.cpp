/*
 * Fills the rows of the check-in popup: one view model for a member, one for a milestone. In both,
 * SetData keeps the row's data and OnShow turns it into bindings. A member's name, level and title
 * come from the alliance if the player is still in it, otherwise from a profile request that can
 * answer later. A milestone row combines its context with the event that the facade holds as
 * current.
 */
#include "source/Features/Alliance/CheckIn/AllianceCheckInRowViewModels.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Profile/PlayerProfileData.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceCheckInMemberViewModel, InitializableViewModel, Level, DaysInARow, MemberName, MemberTitle,
         HasCheckedIn, MemberNameAlpha, _notCheckedInMemberAlpha);
DESCRIBE(AllianceCheckInMilestoneItemViewModel, InitializableViewModel, RewardsLeft, RewardsRight, RewardsOnRight,
         IsCurrent, IsReached, IsLastMilestone, RewardsClaimed, RewardsAlpha, Milestone, MembersCircleScale,
         ShowNoMilestonesReachedFeedback, _normalScale, _lastMilestoneScale, _milestoneRewardsNotReachAlpha);

// ---- A member

void AllianceCheckInMemberViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const auto* member = data.As<AllianceCheckInMember>();
  // Data of another type gives an empty member, whose empty id keeps OnShow from looking for a
  // profile.
  _member = member ? *member : AllianceCheckInMember();
}

void AllianceCheckInMemberViewModel::OnShow() {
  InitializableViewModel::OnShow();
  HasCheckedIn = _member.HasCheckedIn;
  MemberNameAlpha = _member.HasCheckedIn ? 1 : _notCheckedInMemberAlpha;
  const std::string days = Localized("alliance_check_in_punch_ins_count");
  DaysInARow = StringUtils::TryFormat(days, _member.CheckInDaysInARow);
  // Clears what an earlier member left, as a requested profile may come later or not at all.
  ShowProfile(0, "", "");
  if (!_member.PlayerId.empty()) LoadMemberProfile();
}

// Loads the profile only of a player who has left the alliance since.
void AllianceCheckInMemberViewModel::LoadMemberProfile() {
  // May be null: a member of the alliance then has no title, and a former one stays blank.
  const Engine::Ref<PlayerProfileFacade> profiles = ServiceLookup();
  const auto alliance = The<AllianceFacade>();
  if (const auto player = alliance->FindPlayerInAlliance(_member.PlayerId)) {
    ShowProfile(player->Level, player->Name, profiles ? profiles->GetTitleById(player->TitleId) : "");
  } else if (profiles) {
    auto show = [this, id = _member.PlayerId](const PlayerProfileData& profile) {
      // The row may have been given another member meanwhile; the answer for the earlier one is
      // then dropped.
      if (id == _member.PlayerId) ShowProfile(profile.Level, profile.Name, profile.Title);
    };
    profiles->GetOtherPlayerProfileData(_member.PlayerId, Engine::Bind(this, show));
  }
}

void AllianceCheckInMemberViewModel::ShowProfile(int32_t level, const std::string& name, const std::string& title) {
  Level = level;
  MemberName = name;
  MemberTitle = title;
}

// ---- A milestone

void AllianceCheckInMilestoneItemViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _context = data.TryShare<AllianceCheckInMilestoneItemContext>();
}

void AllianceCheckInMilestoneItemViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto event = The<AllianceCheckInFacade>()->GetCurrentAllianceCheckInEvent();
  if (!_context || !event) return;
  const AllianceCheckInMilestone& milestone = _context->Milestone;
  const AllianceCheckInMilestone* current = event->GetCurrentMilestone(_context->ShowYesterday);
  // Uses the context's count, not the event's: at a target of 12, a pending animation passes 11
  // and the step stays unreached until it has run.
  const bool isReached = _context->CheckInCount >= milestone.Milestone;
  const bool isLast = milestone.Milestone == event->MaxMilestoneTarget();
  Milestone = milestone.Milestone;
  IsLastMilestone = isLast;
  MembersCircleScale = isLast ? _lastMilestoneScale : _normalScale;
  IsReached = isReached;
  IsCurrent = current && *current == milestone;
  RewardsAlpha = isReached ? 1 : _milestoneRewardsNotReachAlpha;
  // Claimed rewards are those of yesterday's check-ins, so a step of today never counts as
  // claimed.
  RewardsClaimed = isReached && _context->ShowYesterday && event->AllianceCheckInState.HasClaimedRewards();
  ShowNoMilestonesReachedFeedback = _context->ShowNoMilestonesReachedFeedback;
  RewardsOnRight = milestone.IsRewardsOnRight();
  (milestone.IsRewardsOnRight() ? RewardsRight : RewardsLeft) = milestone.ItemDrops;
}

}  // namespace Quib
