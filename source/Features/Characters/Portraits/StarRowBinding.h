#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Shows a character's rank on the kit's row of stars, promoted stars in another colour.
class StarRowBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;  // Battle::CharacterStarsData

 private:
  Engine::Color _promotedColor{0.69f, 0.42f, 1, 1};
  DESCRIBED(StarRowBinding)
};

}  // namespace Quib
