#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

namespace Engine {

struct ApplicationSettings {
  std::string Assets = "Assets";
  std::string Data;        // writable folder; empty: a temporary one, removed at the end
  std::string FirstScene;  // empty: none is loaded
  bool IsHeadless = true;  // simulated clock; web requests reach only WebRequest::SetServer and Route
  std::vector<std::string> CommandLine;
};

// Registers a part of the engine as a step of the frame, from that part's own .cpp file, so the frame doesn't depend on
// it:
//   static const FrameStep _animators(FrameStep::When::Animate, [] { … });
// Steps of the same `when` run in ascending `order`.
struct FrameStep {
  enum class When {
    Load,     // scene loads and unloads requested earlier
    Input,    // updates touches and keys and sends pointer events
    Animate,  // after the routines: animators, clip players, sound and video
    Coast,    // after HandleLateFrame: scroll views
    Layout,   // then Canvas::WillDraw, then rendering
  };
  FrameStep(When when, void (*step)(), int order = 0);
  static void Run(When when);
};

// Starts and ends a part of the program with each Application: `start` functions run in the order of `phase`, `end`
// functions in reverse.
struct ApplicationPart {
  enum class Phase { Device, Files, Workers, Network, Assets, Bundles, Scenes, Game };
  ApplicationPart(Phase phase, void (*start)(const ApplicationSettings& settings), void (*end)());
  static void StartAll(const ApplicationSettings& settings);
  static void EndAll();
};

// Work to finish after the player has quit and before the program ends:
//   static const ShutdownStep _silence([] { …; return ShutdownStep::IsDone(); });
// Frames continue until every IsDone returns true, but not longer than Application::Run allows. An empty IsDone means
// that there is nothing to wait for.
struct ShutdownStep {
  using IsDone = std::function<bool()>;
  explicit ShutdownStep(IsDone (*step)());
  static std::vector<IsDone> RunAll();
};

// Waits until finished background work has a result to report in the next frame, for `most` at the longest.
void AwaitReport(std::chrono::milliseconds most);

}  // namespace Engine
