#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// A bar whose right edge shows a fraction. It never looks empty.
class CharProgressBarBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::UiRect> _rect;
  DESCRIBED(CharProgressBarBinding)
};

}  // namespace Quib
