// Shows scenes without the game around them, with all their views open: look look_home look_popup
// SCREEN=1600x720 gives them another screen, HELD=Collect holds the object of that name down.

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiRect.h"
#include "framework/Framework.h"
#include "framework/UI/AbstractView.h"

int main(int count, char** names) {
  Morvent::AddFramework();
  Engine::Application application({.IsHeadless = !Engine::HasDisplay()});
  application.Start();
  if (const char* screen = std::getenv("SCREEN")) {
    std::sscanf(screen, "%dx%d", &Engine::Device().ScreenWidth, &Engine::Device().ScreenHeight);
  }
  for (int i = 1; i < count; ++i) {
    Engine::Scenes::Load(names[i], i == 1 ? Engine::SceneMode::Single : Engine::SceneMode::Additive);
  }
  application.Frame();
  for (auto* view : Engine::Scenes::FindAll<Morvent::AbstractView>(true)) view->Owner().SetActive(true);
  if (Engine::HasDisplay()) return application.Run();
  application.Frames(60);
  if (const char* held = std::getenv("HELD")) {
    const auto corners = Engine::Scenes::FindObject(held)->Find<Engine::UiRect>()->WorldCorners();
    Engine::Input::Press({(corners[0].X + corners[2].X) / 2, (corners[0].Y + corners[2].Y) / 2});
    application.Frames(10);
  }
}
