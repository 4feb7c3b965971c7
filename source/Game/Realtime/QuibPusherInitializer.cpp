#include "source/Game/Realtime/QuibPusherInitializer.h"

#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

DESCRIBE(QuibPusherInitializer, Engine::Component);

static const QuibSceneManager::ResetStep _reset(10, [] { QuibPusherInitializer::StopPusher(); });

void QuibPusherInitializer::HandleCreation() {
  if (_kept) Engine::Destroy(_kept->Owner());
  _kept = *this;
  Engine::KeepAcrossScenes(Owner());
}

void QuibPusherInitializer::HandleDestruction() {
  if (_kept == this) StopPusher();
}

void QuibPusherInitializer::StartPusher() {
  if (!std::exchange(_isStarted, true)) QuibPusher::Instance().StartPusher();
}
void QuibPusherInitializer::StopPusher() {
  if (std::exchange(_isStarted, false)) QuibPusher::Instance().Reset();
}

}  // namespace Quib
