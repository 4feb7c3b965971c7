#include "app/samples/game/Tours.h"

#include "engine/Application.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelInput.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "source/Game/Screens/SkipPopup.h"

namespace Quib {

using namespace Kestrix::Pandrel;

std::string PlayTour(const std::string& name) {
  SkipPopup::SkipPopups = name == TheWayHome;  // what pops up there depends on the day
  GlimmetTestContext::InitializeContext({std::make_shared<GlimmetInputEnvironmentModule>()});
  const Engine::Finally end([] {
    GlimmetTestContext::Abrogate();
    SkipPopup::SkipPopups = false;
  });
  auto& runner = PandrelRoutineRunner::ActiveRunner().Owner().Require<PandrelTestRunner>();
  runner.Play(PandrelTest::Load(name));
  constexpr int32_t most = 100'000;  // half an hour of the game
  if (!Engine::Application::Running().FramesUntil([&runner] { return !runner.IsPlaying(); }, most)) {
    return "Nothing happens any more after: " + runner.Controller.ProgressMessage;
  }
  return runner.HasFailed() ? runner.Controller.ProgressMessage : "";
}

}  // namespace Quib
