#include "source/Features/BattleView/Cameras/Unused/MirrorEffectCameraComponent.h"

#include "source/Features/BattleView/Cameras/ListenToMessages.h"
#include "source/Features/BattleView/StageMessages.h"

namespace Quib {

DESCRIBE(MirrorEffectCameraComponent, Engine::Component);

void MirrorEffectCameraComponent::Listen(bool isOn) {
  ListenToMessages<&MirrorEffectCameraComponent::HandleStageChange>(this, isOn);
}
void MirrorEffectCameraComponent::HandleStageChange(const StageChangeMessage& change) {
  if (const auto camera = Owner().Find<Engine::Camera>()) camera->SetEnabled(change.ShouldMirrorImage);
}

}  // namespace Quib
