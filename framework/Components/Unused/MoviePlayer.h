#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Morvent {

// Placeholder for an intro movie. No supported platform plays one, so the following step starts immediately.
class MoviePlayer : public Engine::Component {
 public:
  Engine::Color BGColor{0, 0, 0, 1};                         // has no effect
  Engine::Ref<Engine::SceneObject> DisableObjectAfterStart;  // has no effect
  Engine::Ref<Engine::SceneObject> EnableObjectAfterDone;
  bool PlayOnStart = true;
  std::vector<std::string> MovieFilenames;  // has no effect

  void Play();
  void HandleSceneStart() override;

 private:
  Engine::Routine PlayMoviesRoutine();
  DESCRIBED(MoviePlayer)
};

}  // namespace Morvent
