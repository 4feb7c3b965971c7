/*
 * Keeps a sign subscribed to one map at a time and drops that subscription when the sign hides.
 */
#include "source/Features/AllianceWars/Zones/AllianceWarsZoneItemViewModel.h"

namespace Quib {

DESCRIBE(AllianceWarsZoneItemViewModel, InitializableViewModel, Buffs, HpBarFillPercent, _zone);

void AllianceWarsZoneItemViewModel::Follow(const Map& map) {
  const auto callback = Engine::Bind<&AllianceWarsZoneItemViewModel::HandleNode>(this);
  // Must happen before _warMapData changes, or the old map would keep calling this sign.
  if (_warMapData) _warMapData->OnNodeChanged.Remove(callback);
  _warMapData = map;
  if (_warMapData) _warMapData->OnNodeChanged.Add(callback);
}

void AllianceWarsZoneItemViewModel::OnHide() {
  InitializableViewModel::OnHide();
  Follow({});
}

}  // namespace Quib
