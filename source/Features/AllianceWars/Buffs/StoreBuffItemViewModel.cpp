#include "source/Features/AllianceWars/Buffs/StoreBuffItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreBuffItemViewModel, BuffBarViewModel, Name, LockedDescription, Description, IsAtMaximumBuff,
         ToggleLockedDescription, OnUpgradeBuffClick);

void StoreBuffItemViewModel::SetData(const Engine::Any& data) {
  BuffBarViewModel::SetData(data);
  Show(data.TryShare<BuffPool>(), false);
}

void StoreBuffItemViewModel::Draw() {
  BuffBarViewModel::Draw();
  Name = _pool->BuffMap->NameLocKey;
  Description = _pool->BuffMap->GetDescription(_pool->CurrentBuffIndex + 1);
  IsAtMaximumBuff = _pool->IsAtMaximumBuff();
  ToggleLockedDescription = !IsInvasion(The<AllianceWarsFacade>()->GetWarPhase());
  LockedDescription = ToggleLockedDescription ? AllianceWarsConstants::STORE_ATTACK_BUFFS_LABEL_NOT_AVAILABLE : "";
}

void StoreBuffItemViewModel::OnUpgradeBuffClick() {
  if (_pool) Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_UPGRADE_BUFF, _pool);
}

}  // namespace Quib
