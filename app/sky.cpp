#include "app/start/Program.h"
#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"

static const char* _help = R"(sky
Shows the sample screens in a window. Without a display it ends as soon as they stand still.)";

static int Show(const Quib::Arguments&) {
  Quib::ExplainSilence();
  Morvent::AddFramework();
  Engine::Application application({.FirstScene = "sky", .IsHeadless = !Engine::HasDisplay()});
  application.Start();
  auto& services = Glidan::ServiceFactory::Instance();
  services.Resolve<Quib::QuibStateManager>()->RequestStateChange(Quib::GameState::Home);
  services.Resolve<Quib::BackButtonFacade>();
  if (Engine::HasDisplay()) return application.Run();
  application.Frames(50);
  return 0;
}

int main(int count, char** arguments) { return Quib::RunProgram({_help, &Show}, count, arguments); }
