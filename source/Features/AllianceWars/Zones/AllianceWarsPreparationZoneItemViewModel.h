#pragma once

#include "source/Features/AllianceWars/Zones/AllianceWarsZoneItemViewModel.h"

namespace Quib {

class WarGroupStateInfo;

// A zone during the preparation: how many of its nodes are defended.
class AllianceWarsPreparationZoneItemViewModel : public AllianceWarsZoneItemViewModel {
 public:
  PropertyBinding<bool> ShowPreparationPhase;
  PropertyBinding<bool> ShowNotificationBadge;  // teams are missing that the player can place or manage
  PropertyBinding<std::string> TeamsAssignedValues;

  void SetupPlayer(const std::shared_ptr<WarGroupStateInfo>& war, const Map& map);
  void SetupOpponent() { ShowPreparationPhase = false; }

 private:
  void UpdateZone() override;
  bool IsTeamMissing() const;

  std::shared_ptr<WarGroupStateInfo> _war;
  DESCRIBED(AllianceWarsPreparationZoneItemViewModel)
};

}  // namespace Quib
