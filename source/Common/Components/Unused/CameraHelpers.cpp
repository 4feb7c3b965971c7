/*
 * Blends a target towards a reference object, and sets a camera's depth just before another camera
 * culls.
 */
#include "source/Common/Components/Unused/CameraHelpers.h"

#include "engine/render/Camera.h"

namespace Quib {

DESCRIBE(LookAtUICamera, Engine::Component, _target, _referencePos, _startTransition, _lookTransition, _moveTransition,
         _postTransformOffset, _postRotationOffset);
DESCRIBE(SetDepthOnRender, Engine::Component, _targetCamera, _targetDepth);

// Each frame blends from the place recorded here, not from the last result, so the same shares
// give the same place.
void LookAtUICamera::HandleEnable() {
  if (!_target) return;
  _originalPosition = _target->Position();
  _originalRotation = _target->Rotation();
}

void LookAtUICamera::HandleFrame() {
  if (!_startTransition || !_referencePos || !_target) return;
  const Engine::Quaternion turn = Engine::Slerp(_originalRotation, _referencePos->Rotation(), _lookTransition);
  _target->SetAngles(turn.Angles() + _postRotationOffset);
  // The offset counts in full at any share: from X 0 to 8 with a share of 0.25 and an offset of 1,
  // the target stands at 3.
  _target->SetPosition(Engine::Lerp(_originalPosition, _referencePos->Position(), _moveTransition) +
                       _postTransformOffset);
}

void SetDepthOnRender::HandleRender(Engine::RenderStep step, Engine::Camera& camera) {
  const bool isOwn = &camera == Owner().Find<Engine::Camera>().Get() && camera.IsEnabled();
  if (step == Engine::RenderStep::BeforeCull && isOwn && _targetCamera) _targetCamera->Depth = _targetDepth;
}

}  // namespace Quib
