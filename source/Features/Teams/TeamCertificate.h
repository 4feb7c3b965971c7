#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Shows the badge of a ready-made team, which is a template of its own. The badge disappears with this object.
class TeamCertificate : public Engine::Object {
 public:
  ~TeamCertificate() override { Clear(); }
  // `shown` is called as soon as the badge is a child of `place`. If the badge can't be loaded, `shown` isn't called.
  void Show(const std::string& badge, const Engine::Ref<Engine::SceneObject>& place, Engine::Callback<void()> shown);
  void Clear();

 private:
  AssetHandleRef _asset;
  Engine::Ref<Engine::SceneObject> _badge;
};

}  // namespace Quib
