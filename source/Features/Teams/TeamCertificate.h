#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// The badge of a ready-made team, an object of its own. It goes with the screen that holds this.
class TeamCertificate : public Engine::Object {
 public:
  ~TeamCertificate() override { Clear(); }
  // `shown` hears of it once it stands below `place`; never, if it can't be had.
  void Show(const std::string& badge, const Engine::Ref<Engine::SceneObject>& place, Engine::Callback<void()> shown);
  void Clear();

 private:
  AssetHandleRef _asset;
  Engine::Ref<Engine::SceneObject> _badge;
};

}  // namespace Quib
