#include "source/Game/Requests/BusyLoading.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Requests/NetworkBusyStateMessage.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BusyLoading, Engine::Component);

void BusyLoading::HandleCreation() {
  _animator = Owner().Find<Engine::Animator>();
  Morvent::MessageRouter::AddListener<NetworkBusyStateMessage>(Engine::Bind<&BusyLoading::HandleBusy>(this));
}

void BusyLoading::HandleBusy(const NetworkBusyStateMessage& message) {
  _busyCount = std::max(_busyCount + (message.Busy ? 1 : -1), 0);
}

// Checks in every frame, because a message that arrives during the intro takes effect only after it.
void BusyLoading::HandleFrame() {
  const bool isBusy = _busyCount > 0;
  if (isBusy == (_runner != nullptr) || The<QuibStateManager>()->CurrentState() == GameState::Intro) return;
  _runner = isBusy ? UIManagerUtils::ShowRunner() : nullptr;
  if (_animator) _animator->SetBool("Zipplet On", isBusy);
}

}  // namespace Quib
