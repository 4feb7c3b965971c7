#include "source/Features/Arena/Info/ArenaInfoTabMilestones.h"

#include <algorithm>

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/Info/TournamentClock.h"

namespace Quib {

DESCRIBE(ArenaInfoTabMilestones, ArenaInfoTab, Description, Timer, TimerLabel, ProgressBarPoints, ProgressBarPercentage,
         Milestones, PointsImagePath);

// Returns the filled part of the bar. Each milestone has an equal part of it, however many points it takes.
static float ProgressOf(const std::vector<ArenaTournamentMilestoneContext>& milestones, int64_t score) {
  float sum = 0;
  int32_t lower = 0;
  for (const auto& context : milestones) {
    const int32_t upper = context.Milestone.MinScore;
    if (upper != lower) sum += std::clamp(float(score - lower) / float(upper - lower), 0.0f, 1.0f);
    lower = upper;
  }
  return milestones.empty() ? 0 : std::clamp(sum / float(milestones.size()), 0.0f, 1.0f);
}

void ArenaInfoTabMilestones::ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  Description = Localized("arena_info_milestone_description");
  DownloadableAssetHelper::DownloadAndFillRawImage(tournament->ScorePointsIconUrl, this, PointsImagePath);
  const TournamentClock clock(*tournament);
  TimerLabel = clock.Label;
  _clock.Set(clock.End);

  std::vector<ArenaTournamentMilestoneContext> milestones;
  for (const auto& milestone : tournament->Milestones) {
    milestones.push_back({milestone, tournament->HasAchievedMilestone(milestone)});
  }
  std::ranges::stable_sort(milestones, {}, [](const auto& context) { return context.Milestone.MinScore; });
  const int64_t score = tournament->PlayerScore();
  Milestones = milestones;
  ProgressBarPoints = StringUtils::ToUnitPresentationCommaOnly(score);
  ProgressBarPercentage = ProgressOf(milestones, score);
}

void ArenaInfoTabMilestones::OnDismiss() {
  Milestones.Clear();
  _clock.Clear();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
}

}  // namespace Quib
