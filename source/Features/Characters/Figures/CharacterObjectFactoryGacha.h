#pragma once

#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

// Makes the characters that stand beside the gacha wheels.
class CharacterObjectFactoryGacha : public CharacterObjectFactoryBase {
 protected:
  void ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) override;
  bool KeepsPlaceOfTemplate() const override { return true; }
};

}  // namespace Quib
