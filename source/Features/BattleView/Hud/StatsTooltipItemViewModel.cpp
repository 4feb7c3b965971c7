#include "source/Features/BattleView/Hud/StatsTooltipItemViewModel.h"

#include "source/Features/BattleView/Hud/CharacterBuffStackSetup.h"

namespace Quib {

DESCRIBE(StatsTooltipItemViewModel, ViewModel, TooltipItemText, _characterBuffStackSetup, _stackItems);

void StatsTooltipItemViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* item = data.As<TooltipItemViewModelData>();
  if (!item) return;
  TooltipItemText = item->TooltipText;
  const VadovVfxIconConfig look = _characterBuffStackSetup->GetVadovVfxConfigData(*item->BuffData);
  _stackItems.SetActiveCount(std::min(MAX_STACK_FOR_TOOLTIP, item->BuffData->Count()));
  for (const auto& icon : _stackItems) icon->SetData(look, /*isNew=*/false);
}

}  // namespace Quib
