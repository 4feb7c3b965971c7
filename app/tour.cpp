#include <fmt/ranges.h>

#include <filesystem>
#include <iostream>

#include "app/samples/game/Hands.h"
#include "app/samples/game/Tours.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/SampleGame.h"
#include "app/start/OwnFolder.h"
#include "app/start/Program.h"
#include "engine/core/Error.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/TestResults.h"

using namespace Kestrix::Pandrel;
using Names = std::vector<std::string>;

static const char* _help = R"(tour [NAME…]
Replays recordings of a player's taps; without a name, all of them. Each one starts at home on a new phone, and returns
there. Saves pictures, analytics events (events_….txt) and a summary in build/tours/, or in the folder that
PICTURES=folder names, and reports commands that fail.
tour record NAME
Opens the game in a window and records what you do there, until you close it.)";

static const std::string _start = Quib::FirstStartTour;

static std::string NewPhone() {
  static const std::string folder = Quib::LockFreeFolder("build/tour_phone");
  Quib::EmptyFolder(folder);
  return folder;
}

static int Record(const std::string& name) {
  if (!Engine::HasDisplay()) throw Engine::NotSupportedError("Playing needs a window.");
  Quib::Samples::SampleGame game(NewPhone());
  Quib::ScreensSeen seen;
  const std::string problem = name == _start ? "" : Quib::PlayTour(_start, seen);
  if (!problem.empty()) throw Engine::Error(problem);
  std::cout << "Your actions are recorded until you close the window." << std::endl;
  const auto test = PandrelTest::Instantiate();
  PandrelTest::OnCommandRecorded().Add([name](PandrelTest& recorded, PandrelCommand& command) {
    std::cout << command.CommandName() << " " << command.TargetDisplayName() << std::endl;
    recorded.Save(name);  // after each command, because the game may crash at the next one
  });
  auto& recorder = PandrelRecorder::Record(test);
  const int result = game.App.Run();
  Engine::DestroyNow(&recorder);
  return result;
}

// Plays the tour in a new game, so that it doesn't depend on the state that another tour has left.
static std::string PlayAlone(const std::string& name, Quib::ScreensSeen& seen) {
  Quib::UnseenBattle::IsStageSeen = true;
  Quib::Samples::SampleGame game(NewPhone(), false);
  PandrelTestRunner::PictureFolder = Engine::Files::Inside(std::getenv("PICTURES"), name);
  std::string problem = Quib::PlayTour(_start, seen);
  if (problem.empty() && name != _start) problem = Quib::PlayTour(name, seen);
  return problem.empty() ? "" : problem + "\n  What can be read there: " + Hands::Texts();
}

static int Play(Names names) {
  const Names recordings = PandrelTest::Names();
  for (const std::string& name : names) {
    if (std::ranges::count(recordings, name) == 0) {
      throw Engine::ArgumentError(
          fmt::format("Unknown recording: {}. Recordings: {}", name, fmt::join(recordings, " ")));
    }
  }
  if (names.empty()) names = recordings;
  if (!std::getenv("PICTURES")) {
    const std::string pictures = Quib::LockFreeFolder("build/tours");
    Quib::EmptyFolder(pictures);
    setenv("PICTURES", pictures.c_str(), 1);
  }
  std::vector<TestResultSummary> results;
  for (const std::string& name : names) {
    Quib::ScreensSeen seen;
    const std::string problem = PlayAlone(name, seen);
    std::cout << name << ": " << seen.States.size() << " screens" << (problem.empty() ? "" : "\n  " + problem)
              << std::endl;
    results.push_back({.TestName = name, .SummaryMessage = problem});
    (problem.empty() ? results.back().NumberOfSuccesses : results.back().NumberOfFailures) = 1;
  }
  SessionSummaryPublisher summary;
  summary.PublishSuccess("", 0, Engine::Files::Inside(std::getenv("PICTURES"), "summary.txt"), {}, "");
  summary.Finish(results, {});
  std::cout << "Pictures and summary: " << std::getenv("PICTURES") << "\n";
  return std::ranges::all_of(results, &std::string::empty, &TestResultSummary::SummaryMessage) ? 0 : 1;
}

static int Start(const Quib::Arguments& arguments) {
  const Names& names = arguments.Words;
  return names.size() == 2 && names[0] == "record" ? Record(names[1]) : Play(names);
}

int main(int count, char** arguments) {
  return Quib::RunProgram({_help, &Start, Quib::Program::AnyNumber}, count, arguments);
}
