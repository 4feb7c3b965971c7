#include "source/Game/Scenes/Unused/UICameraClearFlagsComponent.h"

#include "engine/render/Camera.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

DESCRIBE(UICameraClearFlagsComponent, Engine::Component);

void UICameraClearFlagsComponent::HandleSceneStart() {
  auto camera = Owner().Find<Engine::Camera>();
  const auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>();
  if (camera && scenes->LoadedSceneCount() >= 2) camera->ClearMode = "Depth";
}

}  // namespace Quib
