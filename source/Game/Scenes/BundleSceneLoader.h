#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Quib {

// Adds a scene out of the content's bundles to the one in which it stands.
class BundleSceneLoader : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  std::string _sceneBundlePath, _sceneName;
  DESCRIBED(BundleSceneLoader)
};

}  // namespace Quib
