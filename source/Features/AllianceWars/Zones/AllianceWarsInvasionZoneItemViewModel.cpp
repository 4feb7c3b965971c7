#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionZoneItemViewModel.h"

#include <algorithm>

#include "source/Common/Animation/ProgressBarUtils.h"

namespace Quib {

DESCRIBE(AllianceWarsInvasionZoneItemViewModel, AllianceWarsZoneItemViewModel, ShowInvasionPhase, IsOwn,
         NodesBeatenText, TriggerAnimation);

void AllianceWarsInvasionZoneItemViewModel::Setup(const Map& map) {
  CheckInitialized();
  Follow(map);
  UpdateZone();
}

// Lists each buff once: it counts as active as long as one node has it active.
static void Add(std::vector<BuffInfo>& buffs, const BuffBonusInfo& bonus) {
  const BuffInfo buff{bonus.BuffId, bonus.AllianceId, bonus.IsExhausted};
  const auto sameBuff = std::ranges::find(buffs, buff.BuffId, &BuffInfo::BuffId);
  if (sameBuff == buffs.end()) {
    buffs.push_back(buff);
  } else if (sameBuff->IsExhausted) {
    *sameBuff = buff;
  }
}

static std::vector<BuffInfo> BuffsIn(const WarMapStateInfo& map, EWarZone zone) {
  std::vector<BuffInfo> buffs;
  for (const auto& node : map.GetBuffNodesByZone(zone)) {
    const WarNodeBuffSet set = node->GetBuffSet(false);
    Add(buffs, set.GeneratedBuff);
    for (const BuffBonusInfo& bonus : set.ReceivedBuffs) Add(buffs, bonus);
  }
  return buffs;
}

void AllianceWarsInvasionZoneItemViewModel::UpdateZone() {
  const auto [defeats, total] =
      _warMapData ? _warMapData->GetTotalDefeatedTeamsByZone(_zone) : WarMapStateInfo::Count();
  NodesBeatenText = std::to_string(total - defeats) + "/" + std::to_string(total);
  ShowInvasionPhase = total > 0;
  IsOwn = _warMapData && !_warMapData->IsEnemy;
  if (total > 0) UpdateBar(defeats, total);
  Buffs = _warMapData ? BuffsIn(*_warMapData, _zone) : std::vector<BuffInfo>();
  _previousBeatenNodes = defeats;
}

// Animates the bar, unless the map has switched to the other alliance.
void AllianceWarsInvasionZoneItemViewModel::UpdateBar(int32_t defeats, int32_t total) {
  const auto left = [=](int32_t beaten) { return 1 - float(beaten) / float(total); };
  const bool isSameSide = std::exchange(_shownAllianceId, _warMapData->AllianceId) == _warMapData->AllianceId;
  const bool isNew = defeats != _previousBeatenNodes;
  if (isSameSide && !isNew) return;  // the bar is correct, or moving there
  StopAllRoutines();
  _left = left(defeats);
  if (isSameSide && Owner().IsActiveInScene()) {
    StartRoutine(ProgressBarUtils::DoAnimatedProgress(HpBarFillPercent, left(_previousBeatenNodes), _left));
  } else {
    HpBarFillPercent = _left;
  }
}

// Disabling ends the routine that moves the bar, so its last value is set here.
void AllianceWarsInvasionZoneItemViewModel::HandleDisable() {
  AllianceWarsZoneItemViewModel::HandleDisable();
  HpBarFillPercent = _left;
}

void AllianceWarsInvasionZoneItemViewModel::HandleNode(WarNodeStateInfo& node) {
  const int32_t before = _previousBeatenNodes;
  UpdateZone();
  if (node.HasDefenseBuff() && _previousBeatenNodes > before) TriggerAnimation = true;
}

}  // namespace Quib
