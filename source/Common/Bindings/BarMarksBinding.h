#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Divides a bar into equal parts: as many as a whole number says, or as a fraction has 255ths. Between each two stands
// a copy of the mark, unless they would be too many to count.
class BarMarksBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::SceneObject> _mark;
  int32_t _mostParts = 30;
  std::vector<Engine::Ref<Engine::SceneObject>> _marks;
  DESCRIBED(BarMarksBinding)
};

}  // namespace Quib
