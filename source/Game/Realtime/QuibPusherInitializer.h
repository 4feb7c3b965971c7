#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Starts the connection to the realtime service with the first scene that has this component. After a reset of the game
// it reconnects as the player who is logged in then.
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
