#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "source/Features/Home/Town/TimeBasedSmoothedStep.h"

namespace Quib {

// Shows as much of the town as the screen's shape allows.
class HomeScreenFOVFitter : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDestruction() override;
  void AnimFovToHome(float time);  // from the city's view, in seconds

 private:
  void FollowState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void Set(float fieldOfView, float distance);

  Engine::Ref<Engine::Camera> _camera;
  Engine::Ref<Engine::SceneObject> _cameraPosition;  // whose local z is the distance
  Engine::Curve _fovCurve, _distanceCurve;           // by width over height
  float _cityFov = 20;

  bool _updatingCameraFOV = false;
  TimeBasedSmoothedStep _fovSmoothedStep, _distSmoothedStep;
  DESCRIBED(HomeScreenFOVFitter)
};

}  // namespace Quib
