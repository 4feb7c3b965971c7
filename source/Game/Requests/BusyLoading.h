#pragma once

#include "engine/scene/Component.h"
#include "source/Common/Util/Held.h"

namespace Engine {
struct Animator;
}

namespace Quib {

struct NetworkBusyStateMessage;

// Shows the runner as long as a request takes longer than players like to wait. During the intro nothing changes.
class BusyLoading : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  void HandleBusy(const NetworkBusyStateMessage& message);

  int32_t _busyCount = 0;  // of the slow requests
  Held _runner;
  Engine::Ref<Engine::Animator> _animator;  // none: the object has nothing to animate
  DESCRIBED(BusyLoading)
};

}  // namespace Quib
