#pragma once

#include <memory>

#include "engine/core/Any.h"

namespace Quib {

namespace Battle {
class CharacterData;
}
class CharacterDataInfo;
class GICharacterAttributeData;

// A character on a disc of the popup about a stage.
struct ZaphToonTazoContext {
  bool DifferentiateLockedToons = false;                       // whom the player lacks looks it
  bool StripToonTazoIndex = false;                             // the plainest disc for everybody
  std::shared_ptr<const Battle::CharacterData> CharacterData;  // none: the battles don't know him
  Engine::Any TazoData;                                        // what the disc shows; none: nobody

  ZaphToonTazoContext() = default;
  ZaphToonTazoContext(const std::shared_ptr<GICharacterAttributeData>& member, bool differentiateLockedToons,
                      bool stripToonTazoIndex);
  ZaphToonTazoContext(const std::shared_ptr<CharacterDataInfo>& character, bool differentiateLockedToons,
                      bool stripToonTazoIndex);
};

}  // namespace Quib
