#include "source/Features/BattleView/Stage/CameraManager.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(CameraProp, Engine::Component);

void CameraManager::SetCamera(const std::string&, const Engine::Ref<Engine::SceneObject>&) {
  Engine::NotBuilt("CameraManager::SetCamera");
}
void CameraManager::ShakeStageCamera(const Engine::Ref<ShakePresetData>&) {
  Engine::NotBuilt("CameraManager::ShakeStageCamera");
}

void CameraProp::HandleEnable() { Engine::NotBuilt("CameraProp::HandleEnable"); }
void CameraProp::HandleDisable() { Engine::NotBuilt("CameraProp::HandleDisable"); }

}  // namespace Quib
