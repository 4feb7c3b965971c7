#pragma once

#include <functional>
#include <string>

#include "engine/core/Frame.h"
#include "engine/core/Type.h"

namespace Engine {

bool HasDisplay();  // if true, a program that isn't headless opens a window

ENUM(StartPhase, Reset, Registration, Initialisation);
// The running program with its frame loop. Only one exists at a time; a second one in the same process starts from
// scratch.
//
// One frame: 1. The clock advances; calls posted to the main thread run; finished background work reports its result;
// requested scene loads and unloads happen. 2. Input. 3. HandleSceneStart of the components activated since. 4.
// HandleFrame. 5. Delayed calls and routines. 6. Animators, clip players, sound and video. 7. HandleLateFrame; scroll
// views coast. 8. Layout, Canvas::WillDraw, rendering. 9. Routines that wait for the end of the frame. 10. Destruction.
// An error in a handler or routine step is logged, and the frame continues.
struct Application {
  explicit Application(ApplicationSettings settings = {});  // throws FileError if the data folder isn't writable
  ~Application();  // calls HandleQuit, destroys all objects, then runs the AtEnd steps in reverse order
  // Registers a step of the start; call it before Start, once per program. Steps run by phase, within a phase in the
  // order in which they were added. Objects, routines, web, files and preferences are available to them.
  static void AtStart(StartPhase phase, void (*step)());
  static void AtEnd(void (*step)());
  void Start();
  void Frame(float seconds = 0.02f);
  void Frames(int32_t count, float seconds = 0.02f);
  // Runs frames until `holds` returns true, `maxFrames` at most. While background work or a routed request is pending,
  // the clock stands still and frames aren't counted; the call gives up if nothing finishes for 10 real seconds.
  bool FramesUntil(std::function<bool()> holds, int32_t maxFrames = 1000, float seconds = 0.02f);
  // Runs in real time until Quit and returns the exit status. Before it returns, components are notified of lost focus
  // and pause, and the last steps, such as sending the player's last actions to the server, get up to `lastSeconds`.
  int Run(int32_t lastSeconds = 2);
  static Application& Running();  // throws InvalidOperationError if there is none
  static void Quit(int status = 0);
  static void SetFocus(bool hasFocus);  // components are notified only if the value changes
  static void SetPause(bool isPaused);  // likewise

 private:
  ApplicationSettings _settings;
  std::string _temporaryData;
  bool _isStarted = false;
};

}  // namespace Engine
