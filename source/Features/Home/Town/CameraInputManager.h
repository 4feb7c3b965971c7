#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "source/Features/Home/HomeMessages.h"
#include "source/Features/Home/Town/TimeBasedSmoothedStep.h"

namespace Quib {

class IInteractable;

// A finger before the town: it drags the camera along the street, or taps what stands there. The first one counts.
class CameraInputManager : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDisable() override;
  void HandleDestruction() override;

 private:
  void PanBySelf();
  void Coast();

  void BeginTouch(const Engine::Touch& touch);
  void MoveTouch(const Engine::Touch& touch);
  void EndTouch();
  void DropTarget();
  void Translate(float distance);  // the town follows the finger
  void SetRigPosition(float x);
  float KeepOnStreet(float x) const;

  void HandleCentralize(const CentralizeCameraMessage& message);
  void HandleInput(const SetInputMessage& message);

  EInputSystem _type = EInputSystem::HomeInput;
  Engine::Ref<Engine::Camera> _camera;
  Engine::Ref<Engine::SceneObject> _cameraParent;                       // what moves
  Engine::Ref<Engine::SceneObject> _minPosTransform, _maxPosTransform;  // as far as that
  Engine::LayerMask _defaultLayer, _tutorialLayer;                      // what can be tapped, and during a tutorial
  Engine::Curve _delayAndDistanceCurve;                                 // seconds to go by itself, by distance
  float _minDeltaToCancelInteraction = 25;                              // pixels that make a tap a drag
  float _panSpeed = 8;
  float _inertiaFilterStrength = 0.8f, _inertiaDrag = 5;  // a second

  Engine::Vector2 _touchOrigin;
  float _lastMoveSpeed = 0;
  bool _mustWaitZeroTouch = false;  // that finger has had its say
  Engine::Ref<IInteractable> _target;

  bool _isAutoPanEnabled = false;
  TimeBasedSmoothedStep _xPositionSmoothedStep;
  Engine::Callback<void()> _pendingCameraPanCallback;
  DESCRIBED(CameraInputManager)
};

}  // namespace Quib
