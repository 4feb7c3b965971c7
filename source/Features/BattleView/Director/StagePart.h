#pragma once

#include "engine/core/Object.h"

namespace Quib {

class QuibVadovView;

// Works on the stage of a battle as long as it is seen, and knows all others who do.
class StagePart : public Engine::Object {
 public:
  explicit StagePart(QuibVadovView& view) : _view(view) {}

 protected:
  QuibVadovView& _view;
};

}  // namespace Quib
