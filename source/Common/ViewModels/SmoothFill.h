#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

// Fills and empties a bar smoothly, more slowly towards the end. It is a member of the view model whose number it sets.
//   SmoothFill _fill{Progress};
class SmoothFill : public Engine::Object {
 public:
  explicit SmoothFill(PropertyBinding<float>& bar) : _bar(bar) {}
  void Set(float value);                // at once
  void GoTo(float value, float speed);  // from the bar's current value; 1: two thirds of the way in a second

 private:
  Engine::Routine Fill();

  PropertyBinding<float>& _bar;
  float _target = 0, _speed = 0;
  Engine::RoutineHandle _filling;
};

}  // namespace Quib
