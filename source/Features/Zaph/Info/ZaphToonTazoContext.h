#pragma once

#include <memory>

#include "engine/core/Any.h"

namespace Quib {

namespace Battle {
class CharacterData;
}
class CharacterDataInfo;
class GICharacterAttributeData;

// A character's disc in the popup that explains a stage.
struct ZaphToonTazoContext {
  bool DifferentiateLockedToons = false;  // characters that the player doesn't have are shown as locked
  bool StripToonTazoIndex = false;        // all characters get the plainest disc
  std::shared_ptr<const Battle::CharacterData> CharacterData;  // none: the character is unknown to the battle's data
  Engine::Any TazoData;                                        // what the disc shows; none: it is empty

  ZaphToonTazoContext() = default;
  ZaphToonTazoContext(const std::shared_ptr<GICharacterAttributeData>& member, bool differentiateLockedToons,
                      bool stripToonTazoIndex);
  ZaphToonTazoContext(const std::shared_ptr<CharacterDataInfo>& character, bool differentiateLockedToons,
                      bool stripToonTazoIndex);
};

}  // namespace Quib
