#include "source/Features/Home/Town/Unused/HomeCanvasSetup.h"

#include "engine/ui/UiRect.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

DESCRIBE(HomeCanvasSetup, Engine::Component);

void HomeCanvasSetup::HandleSceneStart() {
  const auto canvas = Owner().Find<Engine::Canvas>();
  const auto home = HomeScreenCamera::Instance();
  if (canvas && home) canvas->Camera = home->GetCamera();
}

}  // namespace Quib
