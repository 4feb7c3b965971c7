#pragma once

#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"

namespace Quib {

// Loads the boss of an event and places it below this object, one at a time.
class ZaphEventCharacterLoader : public Engine::Component {
 public:
  // Without an id no character is loaded.
  void SpawnEventCharacter(const std::string& characterId, const Engine::Callback<void()>& callback);
  void DeleteCharacter();

 private:
  std::string _characterId;
  std::shared_ptr<CharacterInstanceHandle> _characterInstanceHandle;  // frees the character when it is destroyed
  DESCRIBED(ZaphEventCharacterLoader)
};

}  // namespace Quib
