#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/Pointer.h"

namespace Quib {

// The player turns a character by dragging over this area; let go, he turns back.
class CharacterModelRotation : public Engine::Component,
                               public Engine::IBeginDragHandler,
                               public Engine::IDragHandler,
                               public Engine::IEndDragHandler,
                               public Engine::IClickHandler {
 public:
  static Engine::Event<> OnClicked;  // tapped, not turned

  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleBeginDrag(Engine::PointerEvent& event) override;
  void HandleDrag(Engine::PointerEvent& event) override;
  void HandleEndDrag(Engine::PointerEvent& event) override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
  int32_t _velocity = 30;                                // degrees a second for each pixel of the drag
  float _goBackVelocity = 1;                             // along the curve
  Engine::Curve _rotationCurve;                          // how far the character is back
  Engine::Quaternion _originalRotation, _cacheRotation;  // the latter: when he was let go
  bool _goBackOriginalRotation = false;
  float _yRotation = 0, _currentRotationTime = 0, _previousPointerDragX = 0;
  DESCRIBED(CharacterModelRotation)
};

}  // namespace Quib
