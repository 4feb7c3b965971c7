#pragma once

#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Zones/BaseAllianceWarsNodesViewModel.h"

namespace Quib {

// The preparation of a war: the player's alliance places its defenders on its own map.
class AllianceWarsPreparationNodesViewModel : public BaseAllianceWarsNodesViewModel {
 public:
  PropertyBinding<std::string> DefenseFeedbackText;  // what the player defends, or a call to choose
  PropertyBinding<bool> ShowBuffIcon;
  PropertyBinding<BuffPaletteLoadData> Buff;

  void OnShow() override;
  void OnHide() override;
  void OnMatchupsButtonPressed();

 private:
  void ShowWar() override { SetupDefenseFeedback(""); }
  void SetupDefenseFeedback(const std::string& nodeId);
  DESCRIBED(AllianceWarsPreparationNodesViewModel)
};

}  // namespace Quib
