#pragma once

#include "source/Common/ViewModels/ItemsArrayViewModel.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"

namespace Quib {

// An alliance in the war's ranking. The player's own has a larger row.
class WarAllianceRankingItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasValidData, IsOwnPlayer;
  PropertyBinding<std::string> AllianceName;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<int32_t> RankPosition, InvasionsWon, BattlesWon;
  PropertyBinding<float> PreferredWidth, PreferredHeight;

  void SetData(const Engine::Any& data) override;  // a WarAllianceRankingItemInfo
  void OnAllianceNameClicked();

 private:
  std::string _allianceId;
  Engine::Vector2 _ownSize{940, 122}, _size{875.2f, 108};
  DESCRIBED(WarAllianceRankingItemViewModel)
};

class WarPlayerRankingItemViewModel : public LeaderboardItemViewModel {
 public:
  PropertyBinding<int32_t> BattlesWon;

  void SetData(const Engine::Any& data) override;  // a WarPlayerRankingItemInfo
  DESCRIBED(WarPlayerRankingItemViewModel)
};

// The best alliances of a war, as many as the screen has rows.
class WarAllianceRankingViewModel
    : public ItemsArrayViewModel<WarAllianceRankingItemViewModel, std::shared_ptr<WarAllianceRankingItemInfo>> {
  DESCRIBED(WarAllianceRankingViewModel)
};
class WarPlayerRankingViewModel
    : public ItemsArrayViewModel<WarPlayerRankingItemViewModel, std::shared_ptr<WarPlayerRankingItemInfo>> {
  DESCRIBED(WarPlayerRankingViewModel)
};

}  // namespace Quib
