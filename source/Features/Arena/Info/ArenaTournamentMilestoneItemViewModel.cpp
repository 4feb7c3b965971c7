#include "source/Features/Arena/Info/ArenaTournamentMilestoneItemViewModel.h"

#include "engine/ui/Layout.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentMilestoneItemViewModel, InitializableViewModel, Score, Title, HasBanner, IsAchieved,
         ShowRewardsLoadingWheel, RewardDrops, BannerRewardIcon, _gridLayoutGroup, _rewardBannerOffsetTop);

void ArenaTournamentMilestoneItemViewModel::HandleCreation() {
  ViewModelOf::HandleCreation();
  BannerRewardIcon.OnPropertyChanged.Add(Engine::Bind<&ArenaTournamentMilestoneItemViewModel::HandleBanner>(this));
}

void ArenaTournamentMilestoneItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const ArenaTournamentMilestone& milestone = _data->Milestone;
  Title = Localized(TextIn(milestone.LocalizationKeyMap, "TITLE"));
  Score = StringUtils::ToUnitPresentationCommaOnly(milestone.MinScore);
  IsAchieved = _data->IsAchieved;
  HasBanner = !milestone.MilestoneBanner.empty();
  DownloadableAssetHelper::DownloadAndFillRawImage(milestone.MilestoneBanner, this, BannerRewardIcon);
  RequestRewards();
}

// The rewards move down once the banner is loaded.
void ArenaTournamentMilestoneItemViewModel::HandleBanner(const Engine::Any&) {
  const bool isThere = BannerRewardIcon.Value().RawImageBindingState == ERawImageBindingState::On;
  if (_gridLayoutGroup) _gridLayoutGroup->Padding.Top = isThere ? float(_rewardBannerOffsetTop) : 0;
}

void ArenaTournamentMilestoneItemViewModel::RequestRewards() {
  RewardDrops.Clear();
  const auto callback = _rewards.MakeCallback([this, wheel = GuardFlag(ShowRewardsLoadingWheel)](const auto& table) {
    if constexpr (std::same_as<std::remove_cvref_t<decltype(table)>, ArenaTournamentFacade::RewardDrops>) {
      RewardDrops = table;
    }
  });
  The<ArenaTournamentFacade>()->GetArenaRewardDrops(_data->Milestone.RewardHashIdentifier, true, callback, callback);
}

void ArenaTournamentMilestoneItemViewModel::OnHide() {
  _rewards.Forget();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, BannerRewardIcon);
  ViewModelOf::OnHide();
}

}  // namespace Quib
