#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "engine/ui/Pointer.h"
#include "source/Features/Home/Town/TimeBasedSmoothedStep.h"
#include "source/Game/Scenes/HomeMessages.h"

namespace Quib {

class IInteractable;

// Where the player has left the street. Kept because the town is loaded again after a battle.
struct PlaceInTown : Engine::Object {
  std::optional<float> X;
};

// Handles touches in the town: they drag the camera along the street, or tap houses and characters. Only the first
// finger counts.
class CameraInputManager : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  void PanBySelf();
  void Coast();

  void BeginTouch(const Engine::Touch& touch);
  void MoveTouch(const Engine::Touch& touch);
  void EndTouch();
  void DropTarget();
  void Translate(float distance);  // moves the town with the finger
  void SetRigPosition(float x);
  float KeepOnStreet(float x) const;

  void HandleCentralize(const CentralizeCameraMessage& message);
  void HandleInput(const SetInputMessage& message);

  EInputSystem _type = EInputSystem::HomeInput;
  Engine::Ref<Engine::Camera> _camera;
  Engine::Ref<Engine::SceneObject> _cameraParent;                       // the object that is moved
  Engine::Ref<Engine::SceneObject> _minPosTransform, _maxPosTransform;  // the ends of the street
  Engine::Ref<PlaceInTown> _place;
  Engine::LayerMask _defaultLayer, _tutorialLayer;  // what can be tapped normally, and during the tutorial
  Engine::Curve _delayAndDistanceCurve;             // seconds for an automatic movement, by its distance
  float _minDeltaToCancelInteraction = 25;          // pixels from which a touch is a drag, not a tap
  float _panSpeed = 8;
  float _inertiaFilterStrength = 0.8f, _inertiaDrag = 5;  // a second

  Engine::Vector2 _touchOrigin;
  float _lastMoveSpeed = 0;
  bool _mustWaitZeroTouch = false;  // ignores the current touch until no finger is down
  Engine::Ref<IInteractable> _target;

  bool _isAutoPanEnabled = false;
  TimeBasedSmoothedStep _xPositionSmoothedStep;
  Engine::Callback<void()> _pendingCameraPanCallback;
  DESCRIBED(CameraInputManager)
};

}  // namespace Quib
