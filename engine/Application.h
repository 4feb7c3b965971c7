#pragma once

#include "engine/core/Type.h"

namespace Engine {

ENUM(StartPhase, Reset, Registration, Initialisation);
struct ApplicationSettings {
  std::string Assets = "Assets";
  std::string Data;        // writable folder; empty: a temporary one, removed at the end
  std::string FirstScene;  // empty: none is loaded
  bool IsHeadless = true;  // simulated clock, web answers only from WebRequest::SetServer
  std::vector<std::string> CommandLine;
};
struct Application {  // one at a time; a second one in the process starts from nothing
  explicit Application(ApplicationSettings settings = {});
  ~Application();                                         // the end, as above
  static void AtStart(StartPhase phase, void (*step)());  // before Start; sdk and framework each have one explicit list
  static void AtEnd(void (*step)());
  void Start();
  void Frame(float seconds = 0.02f);
  void Frames(int32_t count, float seconds = 0.02f);
  bool FramesUntil(
      std::function<bool()> holds, int32_t most = 1000,
      float seconds =
          0.02f);  // while background work or a routed request is open, a frame sleeps 1 ms and does not count; gives up after 10 real seconds
  int Run();       // real time until Quit
  static void Quit();
  static void SetFocus(bool hasFocus);  // by the window or a test; handlers run only on a real change,
  static void SetPause(bool isPaused);  // none at the start
};

}  // namespace Engine
