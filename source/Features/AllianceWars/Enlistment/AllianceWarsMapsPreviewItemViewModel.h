#pragma once

#include <memory>

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class RewardInfoItem;
struct AllianceWarsWarMapPreviewData;

struct AllianceWarMapsPreviewItemViewData {
  std::shared_ptr<const AllianceWarsWarMapPreviewData> WarMapPreviewData;
  bool IsCurrentMap = false;  // for as many members as can fight now
  bool IsBlocked = false;     // for more
  bool IsLower = false;       // for fewer
  bool operator==(const AllianceWarMapsPreviewItemViewData&) const = default;
};

// A map, from how many members on it is fought on, and what it brings to those who win there.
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
