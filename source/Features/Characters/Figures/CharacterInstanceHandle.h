#pragma once

#include <vector>

#include "engine/animation/Animator.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/SharedGuard.h"

namespace Quib {

// A character in a scene, from the moment it is requested. Releasing the handle frees everything that was loaded for
// it.
class CharacterInstanceHandle : public IInstanceHandle<Engine::SceneObject> {
 public:
  explicit CharacterInstanceHandle(std::string characterId);
  CharacterInstanceHandle(const CharacterInstanceHandle&) = delete;
  CharacterInstanceHandle& operator=(const CharacterInstanceHandle&) = delete;
  ~CharacterInstanceHandle() override;

  std::string Id() const override;                             // "" once it is freed
  Engine::Ref<Engine::SceneObject> Instance() const override;  // null until the template is loaded
  Engine::Ref<Engine::Animator> Animator() const;              // null, too, if the character doesn't move
  void Free() override;  // for all holders of the handle; pending callbacks aren't called

  // Called by the factory that creates the character. The given objects are freed with the handle.
  void SetInstance(Engine::SceneObject& instance, const AssetHandleRef& itsTemplate);
  void AddAssetHandle(AssetHandleRef handle);
  void AddInstanceHandle(std::shared_ptr<IInstanceHandle<Engine::SceneObject>> handle);
  void SetVoice(SharedGuard voice) { _voice = std::move(voice); }

 private:
  std::string _id;
  Engine::Ref<Engine::SceneObject> _instance;
  std::vector<AssetHandleRef> _assetHandles;
  std::vector<std::shared_ptr<IInstanceHandle<Engine::SceneObject>>> _instanceHandles;
  SharedGuard _voice;
};

}  // namespace Quib
