#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/Pointer.h"

namespace Quib {

// Dragging over this area turns the character. When the finger is lifted, the character turns back.
class CharacterModelRotation : public Engine::Component,
                               public Engine::IBeginDragHandler,
                               public Engine::IDragHandler,
                               public Engine::IEndDragHandler,
                               public Engine::IClickHandler {
 public:
  static Engine::Event<> OnClicked;  // raised for a tap, not for a drag

  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleBeginDrag(Engine::PointerEvent& event) override;
  void HandleDrag(Engine::PointerEvent& event) override;
  void HandleEndDrag(Engine::PointerEvent& event) override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
  int32_t _velocity = 30;                                // degrees a second for each pixel of the drag
  float _goBackVelocity = 1;                             // speed along the curve
  Engine::Curve _rotationCurve;                          // the share of the way back
  Engine::Quaternion _originalRotation, _cacheRotation;  // _cacheRotation: when the finger was lifted
  bool _goBackOriginalRotation = false;
  float _yRotation = 0, _currentRotationTime = 0, _previousPointerDragX = 0;
  DESCRIBED(CharacterModelRotation)
};

}  // namespace Quib
