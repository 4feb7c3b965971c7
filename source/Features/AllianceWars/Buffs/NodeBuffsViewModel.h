#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/Buffs/NodeBuffItemViewModel.h"

namespace Quib {

struct NodeNameItemContext {
  std::string NodeName;
  bool IsExhausted = false;
};

// The name of the node that gives a buff.
class NodeBuffsParentItemViewModel : public ViewModelOf<NodeNameItemContext> {
 public:
  PropertyBinding<std::string> NodeName;
  PropertyBinding<bool> ActiveDowngradeIcon;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(NodeBuffsParentItemViewModel)
};

// The first buffs that a node receives from others.
class NodeBuffsViewModel : public InitializableViewModel {
 public:
  static constexpr size_t MAXIMUM_DISPLAYABLE_BUFFS = 3;
  PropertyBinding<std::vector<NodeNameItemContext>> BuffNames;
  PropertyBinding<std::vector<BuffItemViewModelContext>> BuffItems;
  PropertyBinding<bool> ReceivesABuff;

  void SetData(const Engine::Any& data) override;  // a WarNodeStateInfo
  DESCRIBED(NodeBuffsViewModel)
};

}  // namespace Quib
