// The sample screens, in a window; without a display only until they stand still.

#include "app/start/Options.h"
#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"

int main() {
  Quib::ExplainSilence();
  Morvent::AddFramework();
  Engine::Application application({.FirstScene = "sky", .IsHeadless = !Engine::HasDisplay()});
  application.Start();
  auto& services = Glidan::ServiceFactory::Instance();
  services.Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
  services.Resolve<Quib::BackButtonFacade>();
  if (Engine::HasDisplay()) return application.Run();
  application.Frames(50);
}
