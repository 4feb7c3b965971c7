#pragma once

#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"

namespace Quib {

// Puts the boss of an event before the player's town, below itself: one at a time.
class ZaphEventCharacterLoader : public Engine::Component {
 public:
  void SpawnEventCharacter(const std::string& characterId, const Engine::Callback<void()>& callback);  // "": nobody
  void DeleteCharacter();

 private:
  std::string _characterId;
  std::shared_ptr<CharacterInstanceHandle> _characterInstanceHandle;  // frees him
  DESCRIBED(ZaphEventCharacterLoader)
};

}  // namespace Quib
