#include "source/Features/AllianceWars/Zones/AllianceWarsZoneItemViewModel.h"

namespace Quib {

DESCRIBE(AllianceWarsZoneItemViewModel, InitializableViewModel, Buffs, HpBarFillPercent, _zone);

void AllianceWarsZoneItemViewModel::Follow(const Map& map) {
  const auto news = Engine::Bind<&AllianceWarsZoneItemViewModel::HandleNode>(this);
  if (_warMapData) _warMapData->OnNodeChanged.Remove(news);
  _warMapData = map;
  if (_warMapData) _warMapData->OnNodeChanged.Add(news);
}

void AllianceWarsZoneItemViewModel::OnHide() {
  InitializableViewModel::OnHide();
  Follow({});
}

}  // namespace Quib
