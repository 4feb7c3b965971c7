#include "source/Features/BattleView/Stage/BaseSceneObject.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"

namespace Quib {

DESCRIBE(BaseSceneObject, Engine::Component);
DESCRIBE(BaseSceneComponent, Engine::Component);
DESCRIBE(SceneActor, BaseSceneObject);

void BaseSceneObject::SetLayer(int32_t) { Engine::NotBuilt("BaseSceneObject::SetLayer"); }
Engine::Vector3 BaseSceneObject::RenderPosition() const { Engine::NotBuilt("BaseSceneObject::RenderPosition"); }
Engine::Vector3 BaseSceneObject::MirrorPosition() const { Engine::NotBuilt("BaseSceneObject::MirrorPosition"); }
Engine::Vector2 BaseSceneObject::GetScreenPosition(Engine::Vector3) const {
  Engine::NotBuilt("BaseSceneObject::GetScreenPosition");
}
void BaseSceneObject::HandleSceneStart() { Engine::NotBuilt("BaseSceneObject::HandleSceneStart"); }

void SceneActor::SetUpComponent(CharacterComponent& characterComponent) { _characterComponent = characterComponent; }
void SceneActor::PlayFadeInAnimation() { Engine::NotBuilt("SceneActor::PlayFadeInAnimation"); }
void SceneActor::PlayFadeOutAnimation() { Engine::NotBuilt("SceneActor::PlayFadeOutAnimation"); }

}  // namespace Quib
