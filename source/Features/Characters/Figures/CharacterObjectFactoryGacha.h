#pragma once

#include "engine/core/Error.h"
#include "engine/core/Math.h"
#include "source/Features/Characters/Figures/ICharacterInstanceHandle.h"

namespace Quib {

// Where a character stands beside a gacha wheel.
struct GachaCharacterObjectInfo {
  Engine::Vector3 LocalScale{1, 1, 1};
  Engine::Ref<Engine::SceneObject> ObjectParent;
};

// Makes the characters that stand beside the gacha wheels.
class CharacterObjectFactoryGacha : public Engine::Object {
 public:
  using Handle = std::shared_ptr<ICharacterInstanceHandle>;

  int32_t UILayer() const { Engine::NotBuilt("CharacterObjectFactoryGacha::UILayer"); }
  // The callback follows in a later frame, once the character can be seen.
  Handle BuildCharacter(const std::string& /*characterId*/, Engine::Callback<void(const Handle&)> /*callback*/,
                        const GachaCharacterObjectInfo& /*parameters*/, int32_t /*layer*/, int32_t /*skin*/) {
    Engine::NotBuilt("CharacterObjectFactoryGacha::BuildCharacter");
  }
};

}  // namespace Quib
