#pragma once

#include <vector>

#include "engine/animation/Animator.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/Held.h"

namespace Quib {

// A character in a scene, from the moment at which he is asked for. Letting go of him frees all that came with him.
class CharacterInstanceHandle : public IInstanceHandle<Engine::SceneObject> {
 public:
  explicit CharacterInstanceHandle(std::string characterId);
  CharacterInstanceHandle(const CharacterInstanceHandle&) = delete;
  CharacterInstanceHandle& operator=(const CharacterInstanceHandle&) = delete;
  ~CharacterInstanceHandle() override;

  std::string Id() const override;                             // "" once he is freed
  Engine::Ref<Engine::SceneObject> Instance() const override;  // none before his template is there
  Engine::Ref<Engine::Animator> Animator() const;              // none: the character doesn't move
  void Free() override;  // for all who hold him; whoever waits for him hears nothing

  // For those who make him; freed with him.
  void SetInstance(Engine::SceneObject& instance, const AssetHandleRef& itsTemplate);
  void AddAssetHandle(AssetHandleRef handle);
  void AddInstanceHandle(std::shared_ptr<IInstanceHandle<Engine::SceneObject>> handle);
  void SetVoice(Held voice) { _voice = std::move(voice); }

 private:
  std::string _id;
  Engine::Ref<Engine::SceneObject> _instance;
  std::vector<AssetHandleRef> _assetHandles;
  std::vector<std::shared_ptr<IInstanceHandle<Engine::SceneObject>>> _instanceHandles;
  Held _voice;
};

}  // namespace Quib
