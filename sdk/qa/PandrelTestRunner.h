#pragma once

#include <functional>
#include <optional>
#include <typeindex>

#include "sdk/qa/Metrics.h"
#include "sdk/qa/PandrelRecorder.h"
#include "sdk/qa/PandrelTest.h"
#include "sdk/qa/TargetFinder.h"

namespace Kestrix::Pandrel {

struct ProgressController {
  Engine::Event<> OnProgressMessageChanged;
  std::vector<std::string> ProgressMessages;
  std::string ProgressMessage;  // the latest one
  void SetProgress(const std::string& message, const Engine::Ref<Engine::Object>& context = {});
};

// Plays a recording. Starting another one ends the current run.
struct PandrelTestRunner : Engine::Component {
  static inline Engine::Event<PandrelTest&, PandrelCommand&> OnTestFailure;
  static inline Engine::Event<PandrelTest&> OnTestSuccess;
  Engine::Event<> OnTestFinished;
  static inline std::vector<PandrelCommand::Pointer> LastCommandContext;  // the newest first
  // Called before an object is tapped; returns true if the handler has done the tap itself.
  static inline Engine::Callback<bool(Engine::Ref<Engine::SceneObject>)> CustomClickHandler;
  // Returns whether the game currently accepts taps; the tool waits until it does. Null: always.
  static inline bool (*IsTapAllowed)() = nullptr;
  static inline std::string PictureFolder;  // "": no pictures are saved
  ProgressController Controller;
  const Engine::Owned<IMetricsManager> Manager = Engine::MakeOwned<MetricsManager>();

  void Play(const Engine::Ref<PandrelTest>& test);
  bool IsPlaying() const { return _run.IsRunning(); }
  bool HasFailed() const { return _hasFailed; }
  void NotifyUserInteracted() {}

 private:
  Engine::Routine PlayAll(Engine::Ref<PandrelTest> test);
  Engine::Routine PlayOnce();
  std::optional<size_t> FindWayOn(size_t failed) const;  // the next command; none: the run has failed
  void Fail(PandrelCommand& command);

  Engine::Ref<PandrelTest> _test;
  std::vector<PandrelCommand::Pointer> _commands;
  Engine::RoutineHandle _run;
  bool _hasFailed = false;
  int32_t _currentRepetitionIndex = 0;
  DESCRIBED(PandrelTestRunner)
};

// Describes the position of a command, beginning with the outermost recording.
struct CommandStackHandler {
  static std::string GetCommandStackMessage(const PandrelTest& test, const PandrelCommand& failedCommand,
                                            const std::vector<PandrelCommand::Pointer>& commands,
                                            const std::string& separator = "\n");
};

// In a routine: co_await wait.AsWait(); if (wait.TimedOut()) …
class WaitUntilWithTimeout {
 public:
  WaitUntilWithTimeout(std::function<bool()> predicate, float maxSeconds);  // in real seconds
  bool KeepWaiting() const;
  bool TimedOut() const;
  Engine::Wait AsWait() const {
    return Engine::Until([wait = *this] { return !wait.KeepWaiting(); });
  }

 private:
  std::function<bool()> _predicate;
  double _timeout;
};

// The classes that the tool uses.
struct PandrelServiceConfig {
  static inline std::type_index RecorderType = typeid(PandrelRecorder), TargetFinderType = typeid(TargetFinder),
                                TestRunnerType = typeid(PandrelTestRunner);
};
struct DownloadResult {
  Engine::Ref<PandrelTest> DownloadedTest;
  bool IsNetworkError = false, IsHttpError = false;
  std::string ErrorMessage;
  int64_t ResponseCode = 0;
};

}  // namespace Kestrix::Pandrel
