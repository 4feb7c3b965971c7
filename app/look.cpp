#include "app/start/Program.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiRect.h"
#include "framework/Framework.h"
#include "framework/UI/AbstractView.h"

static const char* _help = R"(look SCENE…
Shows scenes without the game, with all their views open, each scene above the previous one: look look_kit look_popup
If a file names something that doesn't exist, the rest is shown, and the exit status is 1.
In a window, the back key closes the top scene. Without a window, put these before the command:
  PICTURES=folder   saves a picture of each scene
  SCREEN=1600x720   sets the size of the pictures
  HELD=Collect      holds down the object of that name)";

// Lets the back key close the uppermost scene, but never the first one, to which this object belongs.
struct BackKeyHandler : Engine::Component {
  void HandleFrame() override {
    const Engine::Scene* top = Engine::Scenes::All().back();
    if (top != Owner().GetScene().Get() && Engine::Input::KeyWentDown("escape")) Engine::Scenes::Unload(top->Name);
  }
  DESCRIBED(BackKeyHandler)
};
DESCRIBE(BackKeyHandler, Engine::Component);

// True if the log names a file of Assets/: it does so if something in the file is unknown or missing.
static bool HasMistakes() {
  const auto lines = Engine::Log::Lines();
  return std::ranges::any_of(lines, [](const Engine::LogLine& line) { return line.Text.starts_with("Assets/"); });
}

static int Show(const Quib::Arguments& arguments) {
  const auto& names = arguments.Words;
  if (names.empty()) throw Engine::ArgumentError("Name at least one scene, for example: look look_kit");
  Quib::ExplainSilence();
  Morvent::AddFramework();
  Engine::Application application({.IsHeadless = !Engine::HasDisplay()});
  application.Start();
  for (const std::string& name : names) {
    const auto load =
        Engine::Scenes::Load(name, &name == &names[0] ? Engine::SceneMode::Single : Engine::SceneMode::Additive);
    application.Frame();
    if (!load.Result()) return 1;  // the log says why
    if (!Engine::EventSystem::Current()) Engine::SceneObject::Create("events").Add<Engine::EventSystem>();
    for (auto* view : Engine::Scenes::FindAll<Morvent::AbstractView>(true)) view->Owner().SetActive(true);
    if (!Engine::HasDisplay()) application.Frames(60);
  }
  if (Engine::HasDisplay()) {
    Engine::SceneObject::Create("way back").Add<BackKeyHandler>();
    return application.Run();
  }
  if (const char* held = std::getenv("HELD")) {
    const auto object = Engine::Scenes::FindObject(held);
    if (!object) throw Engine::MissingError(std::string("Not found: ") + held + ".");
    Engine::Input::Press(Engine::EventSystem::MiddleOf(*object->Find<Engine::UiRect>()));
    application.Frames(10);
  }
  return HasMistakes() ? 1 : 0;
}

int main(int count, char** arguments) {
  return Quib::RunProgram({_help, &Show, Quib::Program::AnyNumber}, count, arguments);
}
