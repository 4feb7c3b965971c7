#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/AllianceWars/Buffs/AllianceWarsBuffViewModel.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

// The sign of a zone on the war's map, seen from afar. It follows changes of the map that it was given.
class AllianceWarsZoneItemViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::vector<BuffInfo>> Buffs;
  PropertyBinding<float> HpBarFillPercent;

  void OnHide() override;

 protected:
  using Map = Engine::Ref<WarMapStateInfo>;
  void Follow(const Map& map);  // null: stops following
  virtual void UpdateZone() = 0;
  virtual void HandleNode(WarNodeStateInfo&) { UpdateZone(); }

  EWarZone _zone = EWarZone::Center;
  Map _warMapData;

 private:
  DESCRIBED(AllianceWarsZoneItemViewModel)
};

}  // namespace Quib
