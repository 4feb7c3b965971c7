#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(MaestroCameraComponent, BaseSceneComponent);

void MaestroCameraComponent::SwitchToCamera(const Engine::Ref<Engine::Camera>&, const Engine::Ref<Engine::SceneObject>&,
                                            bool, bool) {
  Engine::NotBuilt("MaestroCameraComponent::SwitchToCamera");
}
void MaestroCameraComponent::HideSceneCameras() { Engine::NotBuilt("MaestroCameraComponent::HideSceneCameras"); }
void MaestroCameraComponent::ShowSceneCameras() { Engine::NotBuilt("MaestroCameraComponent::ShowSceneCameras"); }
Engine::Vector3 MaestroCameraComponent::GetObjectRenderingPosition(const Engine::SceneObject&) const {
  Engine::NotBuilt("MaestroCameraComponent::GetObjectRenderingPosition");
}
Engine::Vector3 MaestroCameraComponent::GetObjectMirrorPosition(const Engine::SceneObject&) const {
  Engine::NotBuilt("MaestroCameraComponent::GetObjectMirrorPosition");
}
Engine::Vector2 MaestroCameraComponent::GetObjectScreenPosition(const Engine::SceneObject&, Engine::Vector3) const {
  Engine::NotBuilt("MaestroCameraComponent::GetObjectScreenPosition");
}
void MaestroCameraComponent::HandleSceneStart() { Engine::NotBuilt("MaestroCameraComponent::HandleSceneStart"); }

}  // namespace Quib
