#include "source/Features/BattleView/Stage/FollowerComponent.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(FollowerComponent, BaseSceneComponent, Smooth, FollowParentLayer);
DESCRIBE(SmoothComponent, BaseSceneComponent);

void FollowerComponent::SetTargetHelper(Engine::Ref<HelperComponent>) {
  Engine::NotBuilt("FollowerComponent::SetTargetHelper");
}
void FollowerComponent::ResetToDefault() { Engine::NotBuilt("FollowerComponent::ResetToDefault"); }
void FollowerComponent::UpdatePosition() { Engine::NotBuilt("FollowerComponent::UpdatePosition"); }
void FollowerComponent::GlidePosition(const ISceneObject&, const ISceneObject&, float, bool, float, char) {
  Engine::NotBuilt("FollowerComponent::GlidePosition");
}
void FollowerComponent::SetSmoothTime(float) { Engine::NotBuilt("FollowerComponent::SetSmoothTime"); }
void FollowerComponent::SetDefaultSmoothTime() { Engine::NotBuilt("FollowerComponent::SetDefaultSmoothTime"); }

void SmoothComponent::ResetTargetHelper(const Engine::Ref<HelperComponent>&) {
  Engine::NotBuilt("SmoothComponent::ResetTargetHelper");
}

}  // namespace Quib
