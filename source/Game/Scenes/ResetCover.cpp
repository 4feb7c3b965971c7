#include "source/Game/Scenes/ResetCover.h"

#include "engine/assets/Resources.h"
#include "engine/scene/SceneObject.h"
#include "source/Game/Scenes/SceneConstants.h"

namespace Quib {

DESCRIBE(ResetCover, Engine::Component);

void ResetCover::Show() {
  const auto cover = Engine::Resources::Load<Engine::SceneObject>("reset_cover");
  if (cover) Engine::KeepAcrossScenes(Engine::Copy(*cover));
}

void ResetCover::HandleCreation() { Engine::Scenes::Loaded().Add(Engine::Bind<&ResetCover::FollowScene>(this)); }

void ResetCover::FollowScene(Engine::Scene& scene, Engine::SceneMode) {
  if (scene.Name == SceneConstants::SCENE_LOADING) Engine::Destroy(Owner());
}

}  // namespace Quib
