#include "source/Features/Alliance/AllianceCheckInEventInfo.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "protocol/alliance_check_in.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsEvents.h"

namespace Quib {

using Action = EAllianceCheckInActionState;
using State = EAllianceCheckInState;

static std::string Me() { return AccountSystem::Instance().Owner(); }

// ---- One day

static void Sort(std::vector<AllianceCheckInMember>& members) {
  std::ranges::stable_partition(members, &AllianceCheckInMember::HasCheckedIn);
}

AllianceCheckInDay::AllianceCheckInDay(const std::vector<Client::TAllianceCheckInPlayerCheckIn>& records) {
  for (const auto& record : records) {
    Members.push_back({record.PlayerId, record.HasCheckedIn, record.CheckInDaysInARow});
  }
  Sort(Members);
}
int32_t AllianceCheckInDay::CheckInCount() const {
  return int32_t(std::ranges::count_if(Members, &AllianceCheckInMember::HasCheckedIn));
}
bool AllianceCheckInDay::Has(const std::string& playerId) const {
  return std::ranges::find(Members, playerId, &AllianceCheckInMember::PlayerId) != Members.end();
}
void AllianceCheckInDay::CheckIn(const std::string& playerId) {
  const auto member = std::ranges::find(Members, playerId, &AllianceCheckInMember::PlayerId);
  if (member == Members.end() || member->HasCheckedIn) return;
  member->HasCheckedIn = true;
  ++member->CheckInDaysInARow;
  Sort(Members);
}

// ---- The event's state

AllianceCheckInState::AllianceCheckInState(const Client::TAllianceCheckInEventState& record)
    : Yesterday(record.CheckInPlayersYesterday),
      Today(record.CheckInPlayersToday),
      HasYesterday(record.CheckInPlayersYesterday.IsSet()),
      IsPlayerNewToAlliance(HasYesterday && !Yesterday.Has(Me())),
      IsLastDay(record.IsLastDay),
      ClaimState(Action(Client::TEAllianceCheckInActionState(record.ClaimState))),
      CheckInState(Action(Client::TEAllianceCheckInActionState(record.CheckInState))),
      NextClaimTimestamp(record.NextClaimTimestamp) {}

State AllianceCheckInState::CurrentAllianceCheckInState() const {
  if (ClaimState == Action::Done) {
    if (IsLastDay) return State::DoneLastDay;
    return CheckInState == Action::Done ? State::Done : State::Unknown;
  }
  const bool canClaim = ClaimState == Action::Available;
  switch (CheckInState) {
    case Action::Unavailable:
      return canClaim ? State::Claim : State::NothingToDo;
    case Action::Available:
      return canClaim ? State::ClaimAndCheckIn : State::CheckIn;
    default:
      return IsLastDay ? State::Unknown : State::Done;
  }
}

// ---- The event

static std::vector<AllianceCheckInMilestone> MilestonesOf(const Client::TAllianceCheckInLiveOpsEvent& config) {
  std::vector<AllianceCheckInMilestone> milestones;
  for (const auto& record : config.Milestones) {
    milestones.push_back(
        {int32_t(milestones.size()), record.Milestone, GIItemDropEntity::ConvertListFromTItemDrop(record.Reward)});
  }
  return milestones;
}

AllianceCheckInEventInfo::AllianceCheckInEventInfo(const Client::TAllianceCheckInEventAndState& record)
    : Id(record.EventConfig->Id),
      Name(record.EventConfig->Name),
      Priority(record.EventConfig->Priority),
      EndDate(record.EventConfig->EndDate < 1 ? record.EventConfig->StartDate + record.EventConfig->Duration
                                              : int64_t(record.EventConfig->EndDate)),
      RibbonColor(record.EventConfig->RibbonColor),
      Milestones(MilestonesOf(*record.EventConfig)),
      AssetsMap(record.EventConfig->AssetsMap),
      LocalizationKeysMap(record.EventConfig->LocalizationKeysMap.begin(),
                          record.EventConfig->LocalizationKeysMap.end()),
      AllianceCheckInState(*record.EventState) {}

const AllianceCheckInMilestone* AllianceCheckInEventInfo::GetCurrentMilestone(bool yesterday) const {
  const int32_t count = GetCheckInsCount(yesterday);
  const auto next =
      std::ranges::find_if(Milestones, [count](const auto& milestone) { return milestone.Milestone > count; });
  return next == Milestones.begin() ? nullptr : &*std::prev(next);
}
bool AllianceCheckInEventInfo::HasReachedMinMilestone(bool yesterday) const {
  return Milestones.empty() || GetCurrentMilestone(yesterday) != nullptr;
}

float AllianceCheckInEventInfo::GetCurrentProgressInsideMilestoneNormalized(bool yesterday) const {
  if (Milestones.empty()) return 0;
  const AllianceCheckInMilestone* reached = GetCurrentMilestone(yesterday);
  if (reached == &Milestones.back()) return 1;
  const int32_t start = reached ? reached->Milestone : 0;
  const int32_t end = reached ? Milestones[size_t(reached->MilestoneIndex) + 1].Milestone : Milestones[0].Milestone;
  return end <= start ? 0 : std::clamp(float(GetCheckInsCount(yesterday) - start) / float(end - start), 0.f, 1.f);
}
float AllianceCheckInEventInfo::GetTotalCheckInProgressNormalized(bool yesterday) const {
  return MaxMilestoneTarget() < 1 ? 0 : float(GetCheckInsCount(yesterday)) / float(MaxMilestoneTarget());
}

GIItemDropEntity::List AllianceCheckInEventInfo::GetRewardsToBeReceived() const {
  GIItemDropEntity::List rewards;
  const int32_t count = GetCheckInsCount(true);
  for (const AllianceCheckInMilestone& milestone : Milestones) {
    if (milestone.Milestone > count) break;
    rewards.insert(rewards.end(), milestone.ItemDrops.begin(), milestone.ItemDrops.end());
  }
  return rewards;
}

// ---- What the player does shows at once

void AllianceCheckInEventInfo::UpdateState(Quib::AllianceCheckInState state) {
  AllianceCheckInState = std::move(state);
  _lastUpdateStateTime = Engine::Time::Now();
}
bool AllianceCheckInEventInfo::CanUpdateState() const {
  static constexpr double UPDATE_STATE_DELAY = 10;
  return Engine::Time::Now() - _lastUpdateStateTime > UPDATE_STATE_DELAY;
}

GIItemDropEntity::List AllianceCheckInEventInfo::PredictClaimOrCheckIn() {
  Quib::AllianceCheckInState next = AllianceCheckInState;
  const State before = next.CurrentAllianceCheckInState();
  const bool claims = before == State::ClaimAndCheckIn || before == State::Claim;
  const bool checksIn = before == State::ClaimAndCheckIn || before == State::CheckIn;
  if (claims || checksIn) {
    next.ClaimState = claims ? Action::Done : Action::Unavailable;
    next.CheckInState = checksIn ? Action::Done : Action::Unavailable;
  }
  if (checksIn) next.Today.CheckIn(Me());
  UpdateState(std::move(next));
  return claims ? GetRewardsToBeReceived() : GIItemDropEntity::List();
}

static const char* AnalyticsNameOf(State state) {
  switch (state) {
    case State::ClaimAndCheckIn:
      return AllianceCheckIn::ClaimAndCheckIn;
    case State::Claim:
      return AllianceCheckIn::Claim;
    case State::CheckIn:
      return AllianceCheckIn::CheckIn;
    default:
      return AllianceCheckIn::None;
  }
}
AllianceCheckIn AllianceCheckInEventInfo::ForAnalytics() const {
  return {.EventId = Id,
          .EventName = Name,
          .TodaysCount = GetCheckInsCount(false),
          .YesterdaysCount = GetCheckInsCount(true),
          .NextClaimTimestamp = AllianceCheckInState.NextClaimTimestamp,
          .State = AnalyticsNameOf(AllianceCheckInState.CurrentAllianceCheckInState())};
}

}  // namespace Quib
