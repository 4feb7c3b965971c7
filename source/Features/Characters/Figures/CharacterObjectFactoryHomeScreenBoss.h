#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the boss of an event, who stands in the home town.
class CharacterObjectFactoryHomeScreenBoss : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
