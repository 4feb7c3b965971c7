#pragma once

#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class IsStoreInitializedConstraint : public IExecutionConstraint {
 public:
  explicit IsStoreInitializedConstraint(Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade)
      : _liveOpsEventFacade(std::move(liveOpsEventFacade)) {}
  bool Check() const override { return _liveOpsEventFacade->IsStoreInitialized(); }

 private:
  Engine::Ref<LiveOpsEventFacade> _liveOpsEventFacade;
};

}  // namespace Quib
