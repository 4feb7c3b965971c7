#include "source/Features/AllianceWars/Overview/AllianceWarsOverviewMilestonesTab.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/MathUtils.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Page = AllianceWarsOverviewMilestonesTab;

DESCRIBE(AllianceWarsMilestoneItemViewModel, ArenaTournamentMilestoneItemViewModel);
DESCRIBE(AllianceWarsOverviewMilestonesTab, TabElementViewModel, Description, Timer, TimerLabel, ProgressBarPoints,
         ProgressBarPercentage, IsLoadingMilestoneScore, Milestones);

void AllianceWarsMilestoneItemViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<AllianceWarsMilestoneContext>();
  if (!context) return;
  ArenaTournamentMilestoneContext shown{.IsAchieved = context->IsAchieved};
  shown.Milestone.MinScore = context->Milestone.MinScore;
  shown.Milestone.RewardHashIdentifier = context->Milestone.RewardHashIdentifier;
  shown.Milestone.MilestoneBanner = context->Milestone.MilestoneBanner;
  for (const auto& [role, key] : context->Milestone.LocalizationKeyMap) shown.Milestone.LocalizationKeyMap[role] = key;
  ArenaTournamentMilestoneItemViewModel::SetData(shown);
}

void Page::OnTabSelected(const Engine::Any&) {
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars->GetCurrentEventData();
  if (!war) return;
  Description = Localized(_milestoneDescriptionLocKey);
  TimerLabel = Localized(AllianceWarsConstants::WAR_ENDS_IN_MILESTONE_LABEL);
  _clock.Set(war->Configuration->GetPhaseEndTimestamp(EAllianceWarsPhase::Celebration));
  if (war->IsEnlistmentPhase()) return Show(0);
  wars->GetPlayerMilestoneScore(
      _score.MakeCallback([this, wheel = GuardFlag(IsLoadingMilestoneScore)](int32_t score) { Show(score); }));
}

void Page::OnDismiss() {
  _score.Forget();
  Milestones.Clear();
}

void Page::Show(int64_t score) {
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!war) return;
  std::vector<AllianceWarsMilestoneContext> milestones;
  for (const auto& milestone : war->Milestones)
    milestones.push_back({milestone, war->HasAchievedMilestone(milestone, score)});
  Milestones = std::move(milestones);
  ProgressBarPoints = StringUtils::ToUnitPresentationCommaOnly(score);
  ProgressBarPercentage = MathUtils::MilestoneProgress(war->Milestones, &AllianceWarsMilestone::MinScore, score);
}

}  // namespace Quib
