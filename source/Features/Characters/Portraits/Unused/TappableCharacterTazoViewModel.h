#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"

namespace Quib {

// A tap leads to the character's screen, but only while the player doesn't own the character.
class TappableCharacterTazoViewModel : public CharacterTazoViewModel {
 public:
  void OnClick();
  DESCRIBED(TappableCharacterTazoViewModel)
};

}  // namespace Quib
