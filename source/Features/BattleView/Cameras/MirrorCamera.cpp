/*
 * Sets the camera's mirroring at creation and again at each stage change that applies to it.
 */
#include "source/Features/BattleView/Cameras/MirrorCamera.h"

#include "source/Features/BattleView/Cameras/ListenToMessages.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(MirrorCamera, Engine::Component, MirrorByDefault, _isCamera3);

void MirrorCamera::HandleCreation() {
  // A value set before creation wins over the default.
  if (!_isMirrorSet) SetMirror(MirrorByDefault);
}
void MirrorCamera::Listen(bool isOn) { ListenToMessages<&MirrorCamera::HandleStageChange>(this, isOn); }

void MirrorCamera::SetMirror(bool active) {
  _isMirrorSet = true;
  if (const auto camera = Owner().Find<Engine::Camera>()) camera->IsMirrored = active;
}
void MirrorCamera::HandleStageChange(const StageChangeMessage& change) {
  // The inequality reverses the default on request: if both values are true, the picture is not
  // mirrored; if just one is, it is mirrored.
  if (!_isCamera3 || change.Stage != EStage::Stage1) SetMirror(change.ShouldMirrorImage != MirrorByDefault);
}

}  // namespace Quib
