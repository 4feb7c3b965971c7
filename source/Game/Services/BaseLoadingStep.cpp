#include "source/Game/Services/BaseLoadingStep.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

Engine::Routine BaseLoadingStep::Start() {
  Morvent::MessageRouter::RaiseMessage(LoadingStepStartedMessage{*this});
  co_await StartStep();
  Morvent::MessageRouter::RaiseMessage(LoadingStepFinishedMessage{*this});
}

}  // namespace Quib
