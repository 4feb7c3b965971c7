#pragma once

#include "source/Common/Bindings/ActiveBinding.h"

namespace Quib {

// Its object marks an item as a mere piece of a character, as both show the same face.
class PieceMarkBinding : public ActiveBinding {
 public:
  void SetValue(const Engine::Any& value) override;  // the item
  DESCRIBED(PieceMarkBinding)
};

}  // namespace Quib
