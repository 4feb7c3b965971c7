#pragma once

#include "engine/assets/Scenes.h"
#include "engine/scene/Component.h"

namespace Quib {

// The loading picture while the game begins anew: nobody sees how the old screens are taken apart, nor the gap before
// the loading scene, which ends it.
class ResetCover : public Engine::Component {
 public:
  static void Show();
  void HandleCreation() override;

 private:
  void FollowScene(Engine::Scene& scene, Engine::SceneMode);
  DESCRIBED(ResetCover)
};

}  // namespace Quib
