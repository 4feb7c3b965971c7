#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Divides a bar into as many equal parts as the value says, in parts of 255: a copy of the mark between each two.
class HealthMarksBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::SceneObject> _mark;
  std::vector<Engine::Ref<Engine::SceneObject>> _marks;
  DESCRIBED(HealthMarksBinding)
};

}  // namespace Quib
