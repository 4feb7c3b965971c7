#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Has a character move as he does at home, when he is won or when he is unlocked: for models that a scene brings itself.
class LoadCharacterAnimatorOverride : public Engine::Component {
 public:
  NESTED_ENUM(Region, CityBuilder, Gacha, Unlocking)

  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  Region _region = Region::Gacha;
  Engine::Ref<Engine::SceneObject> _character;  // none: nothing happens
  AssetHandleRef _override;
  DESCRIBED(LoadCharacterAnimatorOverride)
};

}  // namespace Quib
