#pragma once

#include <functional>
#include <string>

#include "engine/core/Frame.h"
#include "engine/core/Type.h"

namespace Engine {

bool HasDisplay();  // where there is one, a program that isn't headless gets a window

ENUM(StartPhase, Reset, Registration, Initialisation);
// The program around the frames. One at a time; a second one in the process starts from nothing.
//
// One frame: 1. the clock; calls posted to the main thread; what has ended in the background reports; scene loads and
// unloads asked for earlier. 2. Input. 3. HandleSceneStart of what came to life since. 4. HandleFrame. 5. Later calls
// and routines. 6. Animators, clip players, sound and video. 7. HandleLateFrame; scroll views coast. 8. Layout,
// Canvas::WillDraw, a renderer. 9. Waits for the end of the frame. 10. Destruction. Each handler and routine step is
// guarded by itself: an error is logged, the rest goes on.
struct Application {
  explicit Application(ApplicationSettings settings = {});  // FileError: its data folder can't be written to
  ~Application();  // HandleQuit of all, their destruction, then the AtEnd steps in reverse order
  // Before Start, once per program. Steps run by phase, inside a phase in the order added; objects, routines, web,
  // files and preferences already work there.
  static void AtStart(StartPhase phase, void (*step)());
  static void AtEnd(void (*step)());
  void Start();
  void Frame(float seconds = 0.02f);
  void Frames(int32_t count, float seconds = 0.02f);
  // While background work or a routed request is open, a frame sleeps 1 ms and does not count; gives up when none of it
  // has ended for 10 real seconds.
  bool FramesUntil(std::function<bool()> holds, int32_t most = 1000, float seconds = 0.02f);
  // Real time until Quit, whose status it returns. What the player did last still reaches the server: focus and pause
  // are told, then come the last steps, for `lastSeconds` at most.
  int Run(int32_t lastSeconds = 2);
  static Application& Running();  // none: InvalidOperationError
  static void Quit(int status = 0);
  static void SetFocus(bool hasFocus);  // by the window or a test; handlers run only on a real change,
  static void SetPause(bool isPaused);  // none at the start

 private:
  ApplicationSettings _settings;
  std::string _temporaryData;
  bool _isStarted = false;
};

}  // namespace Engine
