#pragma once

#include "source/Features/AllianceWars/Buffs/BuffBarViewModel.h"

namespace Quib {

class NodeBuffTipViewModel;
class WarNodeConfig;

// A buff in a row of buffs.
struct BuffItemViewModelContext {
  std::shared_ptr<Quib::BuffPool> BuffPool;
  Engine::Ref<WarNodeConfig> NodeConfig;  // which gives it; none: it helps the attackers
  bool IsExhausted = false;               // its source is beaten, or the way from there cut off
};

// A buff that a node receives. A tap tells what it does.
class NodeBuffItemViewModel : public BuffBarViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnClick();

 protected:
  BuffItemViewModelContext _context;

 private:
  Engine::Ref<NodeBuffTipViewModel> _tooltip;
  DESCRIBED(NodeBuffItemViewModel)
};

// A buff that the alliance's attackers have. A tap leads to where it is raised.
class AttackBuffItemViewModel : public NodeBuffItemViewModel {
 public:
  void OnBuffClicked();
  DESCRIBED(AttackBuffItemViewModel)
};

}  // namespace Quib
