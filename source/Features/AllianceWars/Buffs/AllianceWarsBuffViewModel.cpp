#include "source/Features/AllianceWars/Buffs/AllianceWarsBuffViewModel.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsBuffViewModel, ViewModel, BuffIconPath);

void AllianceWarsBuffViewModel::SetData(const Engine::Any& data) {
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!war) return;
  std::shared_ptr<BuffPool> pool;
  bool isExhausted = false;
  if (const auto* buff = data.As<BuffInfo>()) {
    pool = war->GetBuffCacheByAllianceId(buff->AllianceId)->GetDefenseBuffById(buff->BuffId);
    isExhausted = buff->IsExhausted;
  } else if (const auto node = data.As<WarNodeStateInfo>()) {
    pool = war->GetBuffPoolByNode(*node);
    isExhausted = node->IsBeaten();
  }
  if (pool) BuffIconPath = BuffPaletteLoadData{pool->BuffMap->BuffPaletteId, isExhausted};
}

}  // namespace Quib
