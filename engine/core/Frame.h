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
  bool IsHeadless = true;  // simulated clock; the web is what WebRequest::SetServer and Route give
  std::vector<std::string> CommandLine;
};

// A part of the engine adds itself to the frame from its own .cpp file, so that the frame knows no folder's insides:
//   static const FrameStep _animators(FrameStep::When::Animate, [] { … });
// Within a step they run in ascending `order`.
struct FrameStep {
  enum class When {
    Load,     // scene loads and unloads asked for earlier
    Input,    // touches and keys become current, pointer events go out
    Animate,  // after the routines: animators, clip players, sound and video
    Coast,    // after HandleLateFrame: scroll views
    Layout,   // then the canvases' WillDraw, then a renderer
  };
  FrameStep(When when, void (*step)(), int order = 0);
  static void Run(When when);
};

// What a folder keeps begins anew with each Application: in the order of the places at its start, the other way round
// at its end.
struct ApplicationPart {
  enum class Place { Device, Files, Workers, Network, Assets, Bundles, Scenes, Game };
  ApplicationPart(Place place, void (*start)(const ApplicationSettings& settings), void (*end)());
  static void StartAll(const ApplicationSettings& settings);
  static void EndAll();
};

// What is left to do once the player has left, before anything ends:
//   static const LastStep _silence([] { …; return LastStep::IsDone(); });
// Frames go on until every IsDone holds, two seconds at the longest. None: there is nothing to wait for.
struct LastStep {
  using IsDone = std::function<bool()>;
  explicit LastStep(IsDone (*step)());
  static std::vector<IsDone> RunAll();
};

// Until something that ended in the background has to be told in the next frame; `most` at the longest.
void AwaitReport(std::chrono::milliseconds most);

}  // namespace Engine
