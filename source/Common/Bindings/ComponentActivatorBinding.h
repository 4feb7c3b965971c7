#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Switches a component on or off by a flag.
class ComponentActivatorBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  void Activate(bool isActive);

 private:
  Engine::Ref<Engine::Component> _component;
  bool _inverse = false;
  DESCRIBED(ComponentActivatorBinding)
};

}  // namespace Quib
