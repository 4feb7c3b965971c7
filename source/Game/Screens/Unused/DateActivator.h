#pragma once

#include <vector>

#include "engine/render/Renderer.h"
#include "engine/ui/UiRect.h"

namespace Quib {

ENUM(ActivationMode, ActivateWhenInsideRange = 0, ActivateWhenOutsideRange = 1);

// Shows decorations only between two dates, or only outside them, by the server's clock.
class DateActivator : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleLateFrame() override { RunActivationCheck(); }
  void RunActivationCheck();
  void SetSplashScreenHalloween(int64_t time);  // Unix milliseconds

 private:
  bool IsWanted(int64_t time) const;
  void Fade(float alpha);

  int64_t _startDate = 0, _endDate = 0;  // both dates are included; Unix milliseconds
  ActivationMode _mode = ActivationMode::ActivateWhenInsideRange;
  std::vector<Engine::Ref<Engine::SceneObject>> _targetObjects;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;  // fades in, in place of the objects
  Engine::Ref<Engine::MeshRenderer> _meshRenderer;
  float _durationTime = 0.5f;
  double _startTime = 0;
  DESCRIBED(DateActivator)
};

}  // namespace Quib
