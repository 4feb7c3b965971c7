#pragma once

#include <memory>

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class RewardInfoItem;
struct AllianceWarsWarMapPreviewData;

struct AllianceWarMapsPreviewItemViewData {
  std::shared_ptr<const AllianceWarsWarMapPreviewData> WarMapPreviewData;
  bool IsCurrentMap = false;  // the map for the current number of fighters
  bool IsBlocked = false;     // it needs more fighters
  bool IsLower = false;       // it is for fewer fighters
  bool operator==(const AllianceWarMapsPreviewItemViewData&) const = default;
};

// A map, how many fighters it takes, and the rewards of its first place.
class AllianceWarsMapsPreviewItemViewModel : public ViewModelOf<AllianceWarMapsPreviewItemViewData> {
 public:
  PropertyBinding<std::string> MinAptPlayers, MapIcon;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> Rewards;
  PropertyBinding<bool> IsLoadingRewards, IsCurrent, IsBlocked, IsLower;

  void OnShow() override;
  void OnHide() override;
  void HandleDisable() override;

 private:
  void ShowRewards();
  DESCRIBED(AllianceWarsMapsPreviewItemViewModel)
};

}  // namespace Quib
