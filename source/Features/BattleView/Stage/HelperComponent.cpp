#include "source/Features/BattleView/Stage/HelperComponent.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"

namespace Quib {

DESCRIBE(HelperComponent, BaseSceneComponent, _type, _referenceObject);
DESCRIBE(SubHelperComponent, HelperComponent);
DESCRIBE(SubHelperContainerComponent, BaseSceneComponent);

Engine::SceneObject& HelperComponent::GetReferenceTransform() const {
  Engine::NotBuilt("HelperComponent::GetReferenceTransform");
}
void HelperComponent::SetReferenceTransform(Engine::Ref<Engine::SceneObject>) {
  Engine::NotBuilt("HelperComponent::SetReferenceTransform");
}
void HelperComponent::StoreTransformAsDefault(const Engine::SceneObject&) {
  Engine::NotBuilt("HelperComponent::StoreTransformAsDefault");
}
void HelperComponent::ResetToDefaultTransform() { Engine::NotBuilt("HelperComponent::ResetToDefaultTransform"); }
void HelperComponent::BindObject(FollowerComponent&) { Engine::NotBuilt("HelperComponent::BindObject"); }
void HelperComponent::UnbindObject(FollowerComponent&) { Engine::NotBuilt("HelperComponent::UnbindObject"); }
void HelperComponent::HandleSceneStart() { Engine::NotBuilt("HelperComponent::HandleSceneStart"); }
void HelperComponent::HandleDestruction() { Engine::NotBuilt("HelperComponent::HandleDestruction"); }
void HelperComponent::UpdateFollowersLayer(int32_t) { Engine::NotBuilt("HelperComponent::UpdateFollowersLayer"); }

void SubHelperContainerComponent::HandleSceneStart() {
  Engine::NotBuilt("SubHelperContainerComponent::HandleSceneStart");
}

}  // namespace Quib
