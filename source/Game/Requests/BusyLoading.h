#pragma once

#include "engine/scene/Component.h"
#include "source/Common/Util/SharedGuard.h"

namespace Engine {
struct Animator;
}

namespace Quib {

struct NetworkBusyStateMessage;

// Shows the loading runner while a request takes unusually long. Does nothing during the intro.
class BusyLoading : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  void HandleBusy(const NetworkBusyStateMessage& message);

  int32_t _busyCount = 0;  // number of slow requests that are under way
  SharedGuard _runner;
  Engine::Ref<Engine::Animator> _animator;  // null if the object has nothing to animate
  DESCRIBED(BusyLoading)
};

}  // namespace Quib
