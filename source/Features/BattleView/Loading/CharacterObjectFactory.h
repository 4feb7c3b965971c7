#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters that fight.
class CharacterObjectFactory : public CharacterObjectFactoryBase {
 public:
  // Adds to a model the components that a fighter needs.
  static void MakeFighter(Engine::SceneObject& model);

 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
