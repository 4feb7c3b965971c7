#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// While it stands in a scene, the game has its line to the realtime service.
class QuibPusherInitializer : public Engine::Component {
 public:
  static void StartPusher();
  static void StopPusher();

 private:
  void HandleCreation() override;
  void HandleSceneStart() override { StartPusher(); }
  void HandleDestruction() override { StopPusher(); }

  static inline bool _isStarted = false;
  DESCRIBED(QuibPusherInitializer)
};

}  // namespace Quib
