// Plays recordings of what a player did, each from home and back on a new phone: tour bank wheel
// Without a name all of them. It leaves pictures and a summary in build/tours/, and tells which command fails.
// tour record bank opens the game in a window and writes down what is done there, until it is closed.

#include <filesystem>
#include <iostream>

#include "app/samples/game/Hands.h"
#include "app/samples/game/Tours.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/SampleGame.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/TestResults.h"

using namespace Kestrix::Pandrel;
using Names = std::vector<std::string>;

static const std::string _phone = "build/tour_phone";
static const std::string _start = Quib::TheWayHome;

static int Record(const std::string& name) {
  if (!Engine::HasDisplay()) throw Engine::NotSupportedError("There is no window in which you could play.");
  Quib::Samples::SampleGame game(_phone);
  Quib::ScreensSeen seen;
  const std::string problem = name == _start ? "" : Quib::PlayTour(_start, seen);
  if (!problem.empty()) throw Engine::Error(problem);
  std::cout << "What you do now is written down, until you close the window." << std::endl;
  const auto test = PandrelTest::Instantiate();
  PandrelTest::OnCommandRecorded().Add([name](PandrelTest& recorded, PandrelCommand& command) {
    std::cout << command.CommandName() << " " << command.TargetDisplayName() << std::endl;
    recorded.Save(name);  // saved after each command, because the game may fail at the next one
  });
  auto& recorder = PandrelRecorder::Record(test);
  const int result = game.App.Run();
  Engine::DestroyNow(&recorder);
  return result;
}

// Plays the tour in a game of its own, so that it doesn't depend on what another one has left.
static std::string PlayAlone(const std::string& name, Quib::ScreensSeen& seen) {
  Engine::Files::Delete(_phone);
  Quib::UnseenBattle::IsStageSeen = true;
  Quib::Samples::SampleGame game(_phone, false);
  PandrelTestRunner::PictureFolder = Engine::Files::Inside(std::getenv("PICTURES"), name);
  std::string problem = Quib::PlayTour(_start, seen);
  if (problem.empty() && name != _start) problem = Quib::PlayTour(name, seen);
  return problem.empty() ? "" : problem + "\n  What can be read there: " + Hands::Texts();
}

static int Play(Names names) {
  if (names.empty()) names = PandrelTest::Names();
  if (!std::getenv("PICTURES")) {
    const std::string pictures = "build/tours";
    Engine::Files::Delete(pictures);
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

int main(int count, char** arguments) {
  const Names names(arguments + 1, arguments + count);
  try {
    Engine::Files::Delete(_phone);
    if (names.size() == 2 && names[0] == "record") return Record(names[1]);
    return Play(names);
  } catch (const Engine::Error& error) {
    Engine::Log::Error(error.Text());
    return 1;
  }
}
