#include "source/Features/BattleView/Stage/BaseSceneObject.h"

#include "engine/animation/Animator.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"

namespace Quib {

DESCRIBE(BaseSceneObject, Engine::Component);
DESCRIBE(BaseSceneComponent, Engine::Component);
DESCRIBE(SceneActor, BaseSceneObject);

void BaseSceneObject::SetLayer(int32_t layer) {
  using Layers = VadovViewConstants;
  if (RenderAtParticleLayer) {
    layer = layer == Layers::DefenderSceneLayer() ? Layers::ParticleDefenderSceneLayer()
                                                  : Layers::ParticleAttackerSceneLayer();
  }
  Morvent::GameObjectUtils::SetLayerRecursive(Owner(), layer);
  _onChangeLayer.Raise(layer);
}

// In scenes without the battle's cameras nothing is mirrored.
Engine::Vector3 BaseSceneObject::RenderPosition() const {
  const auto cameras = MaestroCameraComponent::Instance();
  return cameras ? cameras->GetObjectRenderingPosition(Owner()) : Owner().Position();
}
Engine::Vector3 BaseSceneObject::MirrorPosition() const {
  const auto cameras = MaestroCameraComponent::Instance();
  return cameras ? cameras->GetObjectMirrorPosition(Owner()) : Owner().Position();
}
Engine::Vector2 BaseSceneObject::GetScreenPosition(Engine::Vector3 worldOffset) const {
  const auto cameras = MaestroCameraComponent::Instance();
  return cameras ? cameras->GetObjectScreenPosition(Owner(), worldOffset) : Engine::Vector2();
}

void BaseSceneObject::HandleSceneStart() {
  if (Owner().Find<Engine::Camera>()) Owner().Require<CameraHelperComponent>();
  if (Owner().Find<Engine::Animator>()) Owner().Require<AnimationComponent>();
}

void SceneActor::SetUpComponent(CharacterComponent& characterComponent) { _characterComponent = characterComponent; }
void SceneActor::PlayFadeInAnimation() { _characterComponent->PlayFadeInAnimation(); }
void SceneActor::PlayFadeOutAnimation() { _characterComponent->PlayFadeOutAnimation(); }

}  // namespace Quib
