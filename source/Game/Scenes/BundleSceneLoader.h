#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace Quib {

// Adds a scene out of the content's bundles to the one in which it stands.
class BundleSceneLoader : public Engine::Component {
 public:
  void HandleSceneStart() override { Load({}); }

 protected:
  // The other bundles stay open as long as the scene is there.
  void Load(const std::vector<std::string>& otherBundles, Engine::Callback<void()> failed = {});

 private:
  std::string _sceneBundlePath, _sceneName;
  DESCRIBED(BundleSceneLoader)
};

}  // namespace Quib
