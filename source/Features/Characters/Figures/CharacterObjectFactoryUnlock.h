#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters of the screens that show one of them: his own, prizes, the tutorial's speakers.
class CharacterObjectFactoryUnlock : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
