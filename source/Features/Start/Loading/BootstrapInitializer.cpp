#include "source/Features/Start/Loading/BootstrapInitializer.h"

#include "engine/assets/Scenes.h"
#include "source/Game/Scenes/SceneConstants.h"

namespace Quib {

DESCRIBE(BootstrapInitializer, Engine::Component);

void BootstrapInitializer::HandleSceneStart() { Engine::Scenes::Load(SceneConstants::SCENE_INITIALIZATION); }

}  // namespace Quib
