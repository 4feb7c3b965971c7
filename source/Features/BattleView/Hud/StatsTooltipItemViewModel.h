#pragma once

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/CharacterBuffStackItem.h"

namespace Quib {

struct BuffData;
class CharacterBuffStackSetup;

struct TooltipItemViewModelData {
  std::string TooltipText;
  std::shared_ptr<Quib::BuffData> BuffData;
};

// The text that describes one buff, beside the buff's icons.
class StatsTooltipItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> TooltipItemText;

  void SetData(const Engine::Any& data) override;  // a TooltipItemViewModelData

 private:
  static constexpr int32_t MAX_STACK_FOR_TOOLTIP = 3;

  Engine::Ref<CharacterBuffStackSetup> _characterBuffStackSetup;
  Morvent::PoolableList<CharacterBuffStackItem> _stackItems;
  DESCRIBED(StatsTooltipItemViewModel)
};

}  // namespace Quib
