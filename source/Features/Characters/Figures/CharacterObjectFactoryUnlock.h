#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters of screens that show a single one: the character's own screen, prizes, the tutorial's speakers.
class CharacterObjectFactoryUnlock : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
