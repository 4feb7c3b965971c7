#include "source/Features/Leaderboards/Info/EventLeaderboardMilestoneViewModel.h"

#include "engine/ui/Layout.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/MathUtils.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/Models/GIReward.h"

namespace Quib {

DESCRIBE(EventLeaderboardMilestoneViewModel, InitializableViewModel, EventTitle, EventDescription, EventTimer, HasTimer,
         PlayerScore, MilestoneProgression, EventMilestones, ScoreIcon, EventLeaderboardTitleRibbonColor);
DESCRIBE(EventLeaderboardMilestoneItemViewModel, InitializableViewModel, MilestoneScore, BannerRewardTitle,
         IsMilestoneAchieved, ShowBannerReward, RewardDrops, BannerRewardIcon, _gridLayoutGroup,
         _rewardBannerOffsetTop);

// ---- All milestones

void EventLeaderboardMilestoneViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data || !_data->Config) return;
  const EventLeaderboardConfig& config = *_data->Config;
  const EventLeaderboardLeague* league = config.DefaultLeague();
  const int32_t score = _data->Competitor.Score;
  EventTitle = league ? Localized(league->NameLocKey) : "";
  EventDescription = Localized(config.DescriptionLocKey);
  PlayerScore = StringUtils::ToUnitPresentationCommaOnly(score);
  EventLeaderboardTitleRibbonColor = config.RibbonColorOf(_data->Competitor.League);
  std::vector<EventLeaderboardMilestoneContext> milestones;
  for (const auto& milestone : config.Milestones) milestones.push_back({milestone, milestone.MilestoneScore <= score});
  EventMilestones = milestones;
  MilestoneProgression =
      MathUtils::MilestoneProgress(config.Milestones, &EventLeaderboardMilestone::MilestoneScore, score);
  DownloadableAssetHelper::DownloadAndFillRawImage(config.ScoreIcon, this, ScoreIcon);
  ShowTime();
}
void EventLeaderboardMilestoneViewModel::OnHide() {
  _clock.Clear();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, ScoreIcon);
  ViewModelOf::OnHide();
}

void EventLeaderboardMilestoneViewModel::ShowTime() { HasTimer = _clock.Show(*_data); }

// ---- One milestone

void EventLeaderboardMilestoneItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const EventLeaderboardMilestone& milestone = _data->Milestone;
  const bool hasBanner = !milestone.RewardBanner.empty();
  MilestoneScore = StringUtils::ToUnitPresentationCommaOnly(milestone.MilestoneScore);
  IsMilestoneAchieved = _data->IsMilestoneAchieved;
  ShowBannerReward = hasBanner;
  BannerRewardTitle = hasBanner ? Localized(milestone.TitleLocKey) : "";
  RewardDrops = RewardHelper::GetRewardInfoItems(*milestone.Rewards);
  if (_gridLayoutGroup) _gridLayoutGroup->Padding.Top = hasBanner ? float(_rewardBannerOffsetTop) : 0;
  DownloadableAssetHelper::DownloadAndFillRawImage(milestone.RewardBanner, this, BannerRewardIcon);
}
void EventLeaderboardMilestoneItemViewModel::OnHide() {
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, BannerRewardIcon);
  ViewModelOf::OnHide();
}

}  // namespace Quib
