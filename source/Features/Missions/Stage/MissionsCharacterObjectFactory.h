#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters that walk about on the missions' stage. Their parent object moves them.
class MissionsCharacterObjectFactory : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
