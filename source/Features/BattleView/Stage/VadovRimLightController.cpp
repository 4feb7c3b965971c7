#include "source/Features/BattleView/Stage/VadovRimLightController.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(VadovRimLightController, Engine::Component);

void VadovRimLightController::Animate(const RimLightParsedArguments&) {
  Engine::NotBuilt("VadovRimLightController::Animate");
}
void VadovRimLightController::Reset() { Engine::NotBuilt("VadovRimLightController::Reset"); }

void VadovRimLightManager::AddDirtyRimLightController(VadovRimLightController&) {
  Engine::NotBuilt("VadovRimLightManager::AddDirtyRimLightController");
}
void VadovRimLightManager::ResetVadovRimLightControllers() {
  Engine::NotBuilt("VadovRimLightManager::ResetVadovRimLightControllers");
}

}  // namespace Quib
