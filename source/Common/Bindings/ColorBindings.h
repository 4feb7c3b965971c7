#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
}  // namespace Engine

namespace Quib {

// The colour of the graphic on its object.
class ColorBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Graphic> _graphic;
  DESCRIBED(ColorBinding)
};

// One of two colours, or only some of their channels; never transparent.
class ColorByActiveStateBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Color _activeColor, _deactiveColor;
  bool _r = true, _g = true, _b = true;
  Engine::Ref<Engine::Graphic> _graphic;
  DESCRIBED(ColorByActiveStateBinding)
};

}  // namespace Quib
