#pragma once

#include "source/Features/AllianceWars/Buffs/BuffBarViewModel.h"

namespace Quib {

class NodeBuffTipViewModel;
class WarNodeConfig;

// A buff in a row of buffs.
struct BuffItemViewModelContext {
  std::shared_ptr<Quib::BuffPool> BuffPool;
  Engine::Ref<WarNodeConfig> NodeConfig;  // the node that gives the buff; null: it helps the attackers
  bool IsExhausted = false;               // the node that gives the buff is beaten, or the path from it is broken
};

// A buff that a node receives. A tap explains it.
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

// A buff of the alliance's attackers. A tap opens the store, where its level can be raised.
class AttackBuffItemViewModel : public NodeBuffItemViewModel {
 public:
  void OnBuffClicked();
  DESCRIBED(AttackBuffItemViewModel)
};

}  // namespace Quib
