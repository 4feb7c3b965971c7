#include "source/Features/AllianceWars/Buffs/AllianceWarsAttackBuffsPanelViewModel.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsAttackBuffsPanelViewModel, InitializableViewModel, AttackBuffs);

void AllianceWarsAttackBuffsPanelViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  if (!war) return;
  std::vector<BuffItemViewModelContext> buffs;
  for (const auto& pool : war->GetPlayerBuffCache()->GetAttackBuffs()) buffs.push_back({.BuffPool = pool});
  AttackBuffs = std::move(buffs);
}
void AllianceWarsAttackBuffsPanelViewModel::OnHide() {
  InitializableViewModel::OnHide();
  AttackBuffs.Clear();
}

}  // namespace Quib
