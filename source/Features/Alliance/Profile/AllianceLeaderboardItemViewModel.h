#pragma once

#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceRecords.h"

namespace Quib {

// An alliance in a ranking. Derived classes read their own record and may show more.
class BaseAllianceLeaderboardItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsOwnPlayer;  // it is the player's alliance
  PropertyBinding<std::string> RankPosition, AllianceName;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;

  bool ShouldAlign() const { return IsOwnPlayer; }
  void OnItemPressed();

 protected:
  void Show(const BaseAllianceLeaderboardItemInfo& alliance);

 private:
  std::string _allianceId;
  DESCRIBED(BaseAllianceLeaderboardItemViewModel)
};

class AllianceLeaderboardItemViewModel : public BaseAllianceLeaderboardItemViewModel {
 public:
  PropertyBinding<std::string> TrophyCount, MemberCount;

  void SetData(const Engine::Any& data) override;  // an AllianceLeaderboardItemInfo
  DESCRIBED(AllianceLeaderboardItemViewModel)
};

// Scrolls the ranking to the player's alliance.
class AllianceLeaderboardCentralizerComponent
    : public GenericScrollRectItemCentralizerComponent<AllianceLeaderboardItemViewModel> {
 protected:
  bool Evaluate(const AllianceLeaderboardItemViewModel& item) const override { return item.ShouldAlign(); }
  DESCRIBED(AllianceLeaderboardCentralizerComponent)
};

}  // namespace Quib
