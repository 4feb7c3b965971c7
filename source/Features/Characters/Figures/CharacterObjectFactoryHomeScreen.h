#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters that walk through the home town.
class CharacterObjectFactoryHomeScreen : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
