#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace Quib {

// Loads a scene from the content bundles in addition to the scene that contains this component.
class BundleSceneLoader : public Engine::Component {
 public:
  void HandleSceneStart() override { Load({}); }

 protected:
  // The other bundles stay open as long as the scene exists.
  void Load(const std::vector<std::string>& otherBundles, Engine::Callback<void()> failed = {});

 private:
  std::string _sceneBundlePath, _sceneName;
  DESCRIBED(BundleSceneLoader)
};

}  // namespace Quib
