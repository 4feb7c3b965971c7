#pragma once

#include "engine/core/Object.h"

namespace Quib {

class QuibVadovView;

// A part of the battle's view. It lives as long as the view, through which it reaches all other parts.
class StagePart : public Engine::Object {
 public:
  explicit StagePart(QuibVadovView& view) : _view(view) {}

 protected:
  QuibVadovView& _view;
};

}  // namespace Quib
