#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Gives a character's model that is part of a scene the animations of the city, the gacha or the unlocking.
class LoadCharacterAnimatorOverride : public Engine::Component {
 public:
  NESTED_ENUM(Region, CityBuilder, Gacha, Unlocking)

  void HandleSceneStart() override;
  void HandleDestruction() override;

 private:
  Region _region = Region::Gacha;
  Engine::Ref<Engine::SceneObject> _character;  // null: does nothing
  AssetHandleRef _override;
  DESCRIBED(LoadCharacterAnimatorOverride)
};

}  // namespace Quib
