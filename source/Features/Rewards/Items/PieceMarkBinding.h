#pragma once

#include "source/Common/Bindings/ActiveBinding.h"

namespace Quib {

// Shows its object only for a piece of a character, because the piece and the character have the same picture.
class PieceMarkBinding : public ActiveBinding {
 public:
  void SetValue(const Engine::Any& value) override;  // the item
  DESCRIBED(PieceMarkBinding)
};

}  // namespace Quib
