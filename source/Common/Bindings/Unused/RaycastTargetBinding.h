#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
}

namespace Quib {

// Whether a graphic stands in the pointer's way; and whether the control on its object can be used.
class RaycastTargetBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  bool _inverse = false;
  Engine::Ref<Engine::Graphic> _graphic;  // null: the one on its object
  DESCRIBED(RaycastTargetBinding)
};

}  // namespace Quib
