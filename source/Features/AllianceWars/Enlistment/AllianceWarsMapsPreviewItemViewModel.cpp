#include "source/Features/AllianceWars/Enlistment/AllianceWarsMapsPreviewItemViewModel.h"

#include <algorithm>

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsMapsPreviewItemViewModel, InitializableViewModel, MinAptPlayers, MapIcon, Rewards,
         IsLoadingRewards, IsCurrent, IsBlocked, IsLower);

void AllianceWarsMapsPreviewItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  The<AllianceWarsFacade>()->OnRewardsLoaded().Add(
      Engine::Bind<&AllianceWarsMapsPreviewItemViewModel::ShowRewards>(this));
  MinAptPlayers = std::to_string(_data->WarMapPreviewData->MinEligiblePlayers);
  if (const std::string icon = _data->WarMapPreviewData->IconPath(); MapIcon != icon) MapIcon = icon;  // avoids flicker
  IsCurrent = _data->IsCurrentMap;
  IsBlocked = _data->IsBlocked;
  IsLower = _data->IsLower;
  ShowRewards();
}
void AllianceWarsMapsPreviewItemViewModel::OnHide() {
  ViewModelOf::OnHide();
  The<AllianceWarsFacade>()->OnRewardsLoaded().Remove(
      Engine::Bind<&AllianceWarsMapsPreviewItemViewModel::ShowRewards>(this));
}

// A disabled list loses its rows and is refilled only if its value changes, so the value is cleared here.
void AllianceWarsMapsPreviewItemViewModel::HandleDisable() {
  ViewModelOf::HandleDisable();
  Rewards.Clear();
}

// Shows the rewards of the first place.
void AllianceWarsMapsPreviewItemViewModel::ShowRewards() {
  const auto wars = The<AllianceWarsFacade>();
  const auto& ranks = _data->WarMapPreviewData->AllianceRankPlayerRewards;
  const auto first = std::ranges::find(ranks, 1, &Client::TRankedReward::MinRank);
  const auto table = first == ranks.end() ? nullptr : wars->GetRewardInfoFromHash(first->RewardHashIdentifier);
  const auto rewards = table ? table->Guaranteed : RewardInfoList::Items();
  IsLoadingRewards = !table && wars->AreRewardsLoading();
  if (Rewards != rewards) Rewards = rewards;
}

}  // namespace Quib
