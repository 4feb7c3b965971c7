#pragma once

#include "engine/core/Type.h"
#include "source/Game/Links/DeepLinkCommand.h"

namespace Quib {

ENUM(EDeepLinkInvokerState, Initializing = 0, Ready = 1, Blocked = 2);

// Runs the commands of links. One waits while the game loads, the last that has come; none runs while the player must not
// be led away.
class DeepLinkInvoker {
 public:
  EDeepLinkInvokerState State() const { return _state; }
  void SetState(EDeepLinkInvokerState state);
  void ExecuteDeepLinkCommand(DeepLinkCommand command, bool ignoreTutorialCheck);
  void Reset();

 private:
  EDeepLinkInvokerState _state = EDeepLinkInvokerState::Initializing;
  DeepLinkCommand _pendingDeepLinkCommand;
  bool _ignoreTutorialCheck = false;  // of the link that waits
};

}  // namespace Quib
