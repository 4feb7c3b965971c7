#pragma once

#include "source/Features/AllianceWars/Zones/AllianceWarsZoneItemViewModel.h"

namespace Quib {

// A zone during an invasion: how much of it still stands, and the buffs of its defenders.
class AllianceWarsInvasionZoneItemViewModel : public AllianceWarsZoneItemViewModel {
 public:
  PropertyBinding<bool> ShowInvasionPhase;       // the zone has something to win
  PropertyBinding<bool> IsOwn;                   // the player's alliance defends it
  PropertyBinding<std::string> NodesBeatenText;  // "7/10": defeats that the zone can still take, of all
  PropertyBinding<bool> TriggerAnimation;        // a node with a buff was beaten once more

  void Setup(const Map& map);
  void ClearListeners() { Follow({}); }
  void HandleDisable() override;

 private:
  void UpdateZone() override;
  void HandleNode(WarNodeStateInfo& node) override;
  void UpdateBar(int32_t defeats, int32_t total);

  int32_t _previousBeatenNodes = -1;  // the last shown number; -1: none yet
  float _left = 0;                    // the value that the bar has or moves to
  std::string _shownAllianceId;
  DESCRIBED(AllianceWarsInvasionZoneItemViewModel)
};

}  // namespace Quib
