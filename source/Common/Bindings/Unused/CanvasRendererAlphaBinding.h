#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
}  // namespace Engine

namespace Quib {

// One of two transparencies of a graphic, beside that of its colour.
class CanvasRendererAlphaBinding : public Binding {
 public:
  void HandleSceneStart() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Graphic> _canvasRenderer;
  bool _inverse = false;
  float _inactiveAlpha = 0, _activeAlpha = 1;
  DESCRIBED(CanvasRendererAlphaBinding)
};

}  // namespace Quib
