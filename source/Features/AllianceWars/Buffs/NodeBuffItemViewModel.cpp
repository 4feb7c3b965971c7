#include "source/Features/AllianceWars/Buffs/NodeBuffItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Buffs/NodeBuffTipViewModel.h"

namespace Quib {

DESCRIBE(NodeBuffItemViewModel, BuffBarViewModel, OnClick, _tooltip);
DESCRIBE(AttackBuffItemViewModel, NodeBuffItemViewModel, OnBuffClicked);

void NodeBuffItemViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<BuffItemViewModelContext>();
  if (!context) return;
  BuffBarViewModel::SetData(data);
  _context = *context;
  Show(_context.BuffPool, _context.IsExhausted);
}

void NodeBuffItemViewModel::OnClick() {
  if (!_tooltip || !_pool) return;
  const Engine::Vector3 position = Owner().LocalPosition();
  _tooltip->SetData(BuffTipContext{.TooltipPosition = {position.X, position.Y},
                                   .CurrentBuff = _pool->GetCurrentBuff(),
                                   .NodeConfig = _context.NodeConfig,
                                   .IsExhausted = _context.IsExhausted});
}

void AttackBuffItemViewModel::OnBuffClicked() {
  if (_pool) Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_UPGRADE_BUFF, _pool);
}

}  // namespace Quib
