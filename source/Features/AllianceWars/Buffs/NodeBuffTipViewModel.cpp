#include "source/Features/AllianceWars/Buffs/NodeBuffTipViewModel.h"

#include "source/Features/AllianceWars/Models/WarMapConfig.h"

namespace Quib {

DESCRIBE(NodeBuffTipViewModel, ViewModel, EnableTooltip, IsBeaten, Title, CurrentBuffText, LostBuffText,
         TooltipPosition, OnClickCloseTooltip);

void NodeBuffTipViewModel::SetData(const Engine::Any& data) {
  const auto* tip = data.As<BuffTipContext>();
  if (!tip) return;
  const std::string active = tip->CurrentBuff.GetDescription();
  IsBeaten = tip->IsExhausted;
  Title = tip->NodeConfig ? tip->NodeConfig->Title : "";
  CurrentBuffText = tip->IsExhausted ? tip->CurrentBuff.GetInactiveDescription() : active;
  LostBuffText = tip->IsExhausted ? active : "";
  TooltipPosition = Engine::Vector3{tip->TooltipPosition.X, tip->TooltipPosition.Y, 0};
  EnableTooltip = true;
}

}  // namespace Quib
