#pragma once

#include "engine/assets/Scenes.h"
#include "engine/scene/Component.h"

namespace Quib {

// Shows the loading picture while the game is reset. It hides how the old screens are removed, and disappears once the
// loading scene is there.
class ResetCover : public Engine::Component {
 public:
  static void Show();
  void HandleCreation() override;

 private:
  void FollowScene(Engine::Scene& scene, Engine::SceneMode);
  DESCRIBED(ResetCover)
};

}  // namespace Quib
