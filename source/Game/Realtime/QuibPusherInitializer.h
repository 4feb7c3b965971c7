#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// From the first scene that has one on, the game has its line to the realtime service. A reset opens it anew, for
// whoever plays then.
class QuibPusherInitializer : public Engine::Component {
 public:
  static void StartPusher();
  static void StopPusher();

 private:
  void HandleCreation() override;
  void HandleSceneStart() override { StartPusher(); }
  void HandleDestruction() override;

  static inline Engine::Ref<QuibPusherInitializer> _kept;
  static inline bool _isStarted = false;
  DESCRIBED(QuibPusherInitializer)
};

}  // namespace Quib
