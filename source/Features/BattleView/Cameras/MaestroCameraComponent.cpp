#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"

namespace Quib {

DESCRIBE(MaestroCameraComponent, BaseSceneComponent);

void MaestroCameraComponent::SwitchToCamera(const Engine::Ref<Engine::Camera>&, const Engine::Ref<Engine::SceneObject>&,
                                            bool, bool) {
  Engine::NotBuilt("MaestroCameraComponent::SwitchToCamera");
}
void MaestroCameraComponent::HideSceneCameras() { Engine::NotBuilt("MaestroCameraComponent::HideSceneCameras"); }
void MaestroCameraComponent::ShowSceneCameras() { Engine::NotBuilt("MaestroCameraComponent::ShowSceneCameras"); }
// ---- Where things are seen

Engine::Vector3 MaestroCameraComponent::GetObjectMirrorPosition(const Engine::SceneObject& referenceObject) const {
  const Engine::Vector3 position = referenceObject.Position();
  return {2 * _currentMirrorReference->Position().X - position.X, position.Y, position.Z};
}

Engine::Vector3 MaestroCameraComponent::GetObjectRenderingPosition(const Engine::SceneObject& referenceObject) const {
  return referenceObject.Layer == VadovViewConstants::DefenderSceneLayer() ? GetObjectMirrorPosition(referenceObject)
                                                                           : referenceObject.Position();
}

Engine::Vector2 MaestroCameraComponent::GetObjectScreenPosition(const Engine::SceneObject& referenceObject,
                                                                Engine::Vector3 offset) const {
  return _currentCamera->ToScreen(GetObjectRenderingPosition(referenceObject) + offset);
}

void MaestroCameraComponent::HandleSceneStart() { Engine::NotBuilt("MaestroCameraComponent::HandleSceneStart"); }

}  // namespace Quib
