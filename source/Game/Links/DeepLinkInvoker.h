#pragma once

#include "engine/core/Type.h"
#include "source/Game/Links/DeepLinkCommand.h"

namespace Quib {

ENUM(EDeepLinkInvokerState, Initializing = 0, Ready = 1, Blocked = 2);

// Runs the commands of links. While the game loads, the last command waits. Commands are dropped where the player must
// not be interrupted, as in a battle.
class DeepLinkInvoker {
 public:
  EDeepLinkInvokerState State() const { return _state; }
  void SetState(EDeepLinkInvokerState state);
  void ExecuteDeepLinkCommand(DeepLinkCommand command, bool ignoreTutorialCheck);
  void Reset();

 private:
  EDeepLinkInvokerState _state = EDeepLinkInvokerState::Initializing;
  DeepLinkCommand _pendingDeepLinkCommand;
  bool _ignoreTutorialCheck = false;  // of the waiting command
};

}  // namespace Quib
