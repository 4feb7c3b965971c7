#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct CanvasGroup;
}  // namespace Engine

namespace Quib {

// Fades a group in or out by a flag. A change in the middle of a fade goes on from where the group is.
class CanvasGroupAlphaActivatorBinding : public Binding {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  bool _inverse = false;
  float _inactiveAlpha = 0, _activeAlpha = 1;
  bool _smoothTransition = false;  // otherwise there is no fade
  float _transitionDelay = 0.3f;   // seconds of a whole fade

  bool _isTransitioning = false;
  float _transitionDelaySum = 0;  // the position in the fade, in seconds
  float _originAlpha = 0, _targetAlpha = 0;
  bool _isFirstSetValueCall = true;  // since the object was made or switched off: no fade
  DESCRIBED(CanvasGroupAlphaActivatorBinding)
};

// The transparency of the group on its object.
class CanvasGroupAlphaBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::CanvasGroup> _canvasGroupInstance;
  bool _hasCanvasGroupReference = false;  // looked for once
  DESCRIBED(CanvasGroupAlphaBinding)
};

}  // namespace Quib
