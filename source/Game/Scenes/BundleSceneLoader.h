#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// Adds a scene out of the content's bundles to the one in which it stands.
class BundleSceneLoader : public Engine::Component {
 public:
  void HandleSceneStart() override { Load({}); }

 protected:
  void Load(const std::vector<std::string>& otherBundles);  // which stay open as long as the scene is there

 private:
  std::string _sceneBundlePath, _sceneName;
  DESCRIBED(BundleSceneLoader)
};

}  // namespace Quib
