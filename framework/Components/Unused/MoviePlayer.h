#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Morvent {

// The place of an opening film. No platform of ours shows one, so what comes after it comes at once.
class MoviePlayer : public Engine::Component {
 public:
  Engine::Color BGColor{0, 0, 0, 1};                         // without effect
  Engine::Ref<Engine::SceneObject> DisableObjectAfterStart;  // without effect
  Engine::Ref<Engine::SceneObject> EnableObjectAfterDone;
  bool PlayOnStart = true;
  std::vector<std::string> MovieFilenames;  // without effect

  void Play();
  void HandleSceneStart() override;

 private:
  Engine::Routine PlayMoviesRoutine();
  DESCRIBED(MoviePlayer)
};

}  // namespace Morvent
