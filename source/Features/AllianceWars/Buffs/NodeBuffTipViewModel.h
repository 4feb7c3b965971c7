#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"

namespace Quib {

class WarNodeConfig;

struct BuffTipContext {
  Engine::Vector2 TooltipPosition;  // of the buff's row
  NodeBuffItemData CurrentBuff;
  Engine::Ref<WarNodeConfig> NodeConfig;  // the node that gives the buff
  bool IsExhausted = false;
};

// Explains a buff, including one that has ended because its node was beaten or the path from it is broken.
class NodeBuffTipViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EnableTooltip, IsBeaten;
  PropertyBinding<std::string> Title;  // a key
  PropertyBinding<std::string> CurrentBuffText, LostBuffText;
  PropertyBinding<Engine::Vector3> TooltipPosition;

  void SetData(const Engine::Any& data) override;
  void HandleDisable() override { OnClickCloseTooltip(); }  // the next node has other buffs
  void OnClickCloseTooltip() { EnableTooltip = false; }
  DESCRIBED(NodeBuffTipViewModel)
};

}  // namespace Quib
