#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "source/Features/Home/Town/TimeBasedSmoothedStep.h"

namespace Quib {

// Adapts the camera's field of view and distance to the shape of the screen, to show as much of the town as possible.
class HomeScreenFOVFitter : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;
  void AnimFovToHome(float time);  // from the view of the city, in seconds

 private:
  void FollowState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void Set(float fieldOfView, float distance);

  Engine::Ref<Engine::Camera> _camera;
  Engine::Ref<Engine::SceneObject> _cameraPosition;  // its local z is the distance
  Engine::Curve _fovCurve, _distanceCurve;           // by the screen's width divided by its height
  float _cityFov = 20;

  bool _updatingCameraFOV = false;
  TimeBasedSmoothedStep _fovSmoothedStep, _distSmoothedStep;
  DESCRIBED(HomeScreenFOVFitter)
};

}  // namespace Quib
