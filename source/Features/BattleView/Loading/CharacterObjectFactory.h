#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Creates the fighters' objects.
class CharacterObjectFactory : public CharacterObjectFactoryBase {
 public:
  // Adds to a model the components that a fighter needs.
  static void MakeFighter(Engine::SceneObject& model);

 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
};

}  // namespace Quib
