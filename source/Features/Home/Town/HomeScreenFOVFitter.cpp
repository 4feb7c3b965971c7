#include "source/Features/Home/Town/HomeScreenFOVFitter.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(HomeScreenFOVFitter, Engine::Component, _camera, _cameraPosition, _fovCurve, _distanceCurve, _cityFov,
         AnimFovToHome);

void HomeScreenFOVFitter::HandleSceneStart() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&HomeScreenFOVFitter::FollowState>(this));
  FollowState("", UIStateConstants::HOME, 0, {});
}

void HomeScreenFOVFitter::FollowState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  if (next == UIStateConstants::HOME) Set(_fovCurve.At(_camera->Aspect()), _distanceCurve.At(_camera->Aspect()));
}

void HomeScreenFOVFitter::AnimFovToHome(float time) {
  _fovSmoothedStep.SetValue(_cityFov, _fovCurve.At(_camera->Aspect()), time);
  _distSmoothedStep.SetValue(0, _distanceCurve.At(_camera->Aspect()), time);
  _updatingCameraFOV = true;
}
void HomeScreenFOVFitter::HandleFrame() {
  if (!_updatingCameraFOV) return;
  Set(_fovSmoothedStep.GetValue(), _distSmoothedStep.GetValue());
  _updatingCameraFOV = !_fovSmoothedStep.Finished() || !_distSmoothedStep.Finished();
}

void HomeScreenFOVFitter::Set(float fieldOfView, float distance) {
  _camera->FieldOfView = fieldOfView;
  const Engine::Vector3 position = _cameraPosition->LocalPosition();
  _cameraPosition->SetLocalPosition({position.X, position.Y, distance});
}

}  // namespace Quib
