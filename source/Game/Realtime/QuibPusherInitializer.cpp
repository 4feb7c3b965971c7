#include "source/Game/Realtime/QuibPusherInitializer.h"

#include "source/Game/Realtime/QuibPusher.h"

namespace Quib {

DESCRIBE(QuibPusherInitializer, Engine::Component);

void QuibPusherInitializer::HandleCreation() { Engine::KeepAcrossScenes(Owner()); }

void QuibPusherInitializer::StartPusher() {
  if (!std::exchange(_isStarted, true)) QuibPusher::Instance().StartPusher();
}
void QuibPusherInitializer::StopPusher() {
  if (std::exchange(_isStarted, false)) QuibPusher::Instance().Reset();
}

}  // namespace Quib
