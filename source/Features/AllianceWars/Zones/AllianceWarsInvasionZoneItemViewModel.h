#pragma once

#include "source/Features/AllianceWars/Zones/AllianceWarsZoneItemViewModel.h"

namespace Quib {

// A zone during an invasion: how much of it still stands, and the buffs of its defenders.
class AllianceWarsInvasionZoneItemViewModel : public AllianceWarsZoneItemViewModel {
 public:
  PropertyBinding<bool> ShowInvasionPhase;       // there is something to win
  PropertyBinding<std::string> NodesBeatenText;  // defeats until it has fallen, of all
  PropertyBinding<bool> TriggerAnimation;        // a node with a buff was beaten once more

  void Setup(const Map& map);
  void ClearListeners() { Follow({}); }
  void HandleDisable() override;

 private:
  void UpdateZone() override;
  void HandleNode(WarNodeStateInfo& node) override;
  void UpdateBar(int32_t defeats, int32_t total);

  int32_t _previousBeatenNodes = -1;  // as it was shown last
  float _left = 0;                    // to which the bar goes, or where it stands
  std::string _shownAllianceId;
  DESCRIBED(AllianceWarsInvasionZoneItemViewModel)
};

}  // namespace Quib
