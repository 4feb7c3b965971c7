#include "sdk/qa/PandrelTestRunner.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelInput.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelTestRunner, Engine::Component);

static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  PandrelTestRunner::OnTestFailure.Clear();
  PandrelTestRunner::OnTestSuccess.Clear();
  PandrelTestRunner::LastCommandContext.clear();
  PandrelTestRunner::CustomClickHandler = nullptr;
  PandrelTestRunner::PictureFolder.clear();
});

void ProgressController::SetProgress(const std::string& message, const Engine::Ref<Engine::Object>& context) {
  ProgressMessages.push_back(message);
  Engine::Log::Info("PANDREL: " + message, context);
  ProgressMessage = message;
  OnProgressMessageChanged.Raise();
}

// ---- Playing

// Adds all commands of a recording. A command that plays another recording is followed by the commands of that one.
static void Unwrap(const PandrelTest& test, const PandrelCommand::Pointer& parent,
                   std::vector<PandrelCommand::Pointer>& all) {
  for (const auto& stored : test.Commands) {
    const auto command = stored->Instantiate();
    command->Index = int32_t(&stored - test.Commands.data());
    command->Parent = parent;
    all.push_back(command);
    if (command->CommandType != PandrelCommandType::ExecuteTest) continue;
    for (const PandrelCommand* above = parent.get(); above; above = above->Parent.get()) {
      if (above->TestNameToExecute != command->TestNameToExecute) continue;
      throw Engine::ArgumentError("This recording would start itself.", command->TestNameToExecute);
    }
    Unwrap(*PandrelTest::Load(command->TestNameToExecute), command, all);
  }
}

void PandrelTestRunner::Play(const Engine::Ref<PandrelTest>& test) {
  StopRoutine(_run);
  _hasFailed = false;
  _commands.clear();
  Unwrap(*test, nullptr, _commands);
  test->IsUnwrapped = true;
  _run = StartRoutine(PlayAll(test));
}

Engine::Routine PandrelTestRunner::PlayAll(Engine::Ref<PandrelTest> test) {
  // A run may end in the middle of a drag.
  const Engine::Finally letGo([] { Engine::Input::Release(PandrelRunnerInputModule::Finger); });
  _test = test;
  for (_currentRepetitionIndex = 0; _currentRepetitionIndex < test->TestRepeatCount() && !_hasFailed;
       ++_currentRepetitionIndex) {
    co_await PlayOnce();
    if (GlimmetTestContext::IsAbortRunRequested) _hasFailed = true;
  }
  if (!_hasFailed) OnTestSuccess.Raise(*test);
  OnTestFinished.Raise();
}

// Returns the number of commands to skip after this one has failed, or nothing if it doesn't let the run continue.
static std::optional<int32_t> CommandsToSkipAfterFailure(const PandrelCommand& command) {
  if (command.SucceedImmediatelyOnFailure()) return std::numeric_limits<int32_t>::max();
  if (command.NumberOfCommandsToSkipOnFailure() > 0) return command.NumberOfCommandsToSkipOnFailure();
  return command.IsRequired ? std::nullopt : std::optional(0);
}
static bool IsPartOf(const PandrelCommand& command, const PandrelCommand::Pointer& player) {
  return command.Parent == player || (command.Parent && IsPartOf(*command.Parent, player));
}

// If a command of a nested recording fails, the command that plays that recording fails, too. The innermost one that
// lets the run continue decides, and skips only commands of its own recording.
std::optional<size_t> PandrelTestRunner::FindWayOn(size_t failed) const {
  for (PandrelCommand::Pointer command = _commands[failed]; command; command = command->Parent) {
    auto left = CommandsToSkipAfterFailure(*command);
    if (!left) continue;
    size_t next = failed + 1;
    for (; next < _commands.size() && IsPartOf(*_commands[next], command->Parent); ++next) {
      if (_commands[next]->Parent == command->Parent && (*left)-- == 0) break;
    }
    return next;
  }
  return {};
}

Engine::Routine PandrelTestRunner::PlayOnce() {
  LastCommandContext.clear();
  const float pause = std::max(_test->MinSecondsBetweenClicks(), GlimmetTestContext::MinSecondsBetweenClicks());
  for (size_t next = 0; next < _commands.size() && !GlimmetTestContext::IsAbortRunRequested;) {
    const auto command = _commands[next];
    LastCommandContext.insert(LastCommandContext.begin(), command);
    Controller.SetProgress(command->CommandName() + " " + command->TargetDisplayName());
    co_await command->Execute();
    co_await Engine::RealSeconds(pause);  // lets new objects come to rest and the game react to the tap
    const bool hasFailed = command->Status() == PandrelCommandStatus::Failure;
    const auto wayOn = hasFailed ? FindWayOn(next) : next + 1;
    if (!wayOn) {
      Fail(*command);
      co_return;
    }
    next = *wayOn;
  }
}

void PandrelTestRunner::Fail(PandrelCommand& command) {
  _hasFailed = true;
  GlimmetTestContext::TestFailureObject = TargetFinder::Find(command).TargetObject;
  Controller.SetProgress(CommandStackHandler::GetCommandStackMessage(*_test, command, LastCommandContext) + ": " +
                         command.ProgressMessage());
  CommandKind::TakeScreenshot(_test->Name + "_failure");
  OnTestFailure.Raise(*_test, command);
}

// ---- Error messages

std::string CommandStackHandler::GetCommandStackMessage(const PandrelTest& test, const PandrelCommand& failedCommand,
                                                        const std::vector<PandrelCommand::Pointer>& commands,
                                                        const std::string& separator) {
  std::vector<const PandrelCommand*> chain;
  if (test.IsUnwrapped) {
    for (auto* command = &failedCommand; command; command = command->Parent.get()) chain.push_back(command);
  } else {
    for (const auto& command : commands) chain.push_back(command.get());
  }
  std::string message;
  for (size_t i = chain.size(); i-- > 0;) {
    message += (message.empty() ? "" : separator) + "At command #" + std::to_string(chain[i]->Index) + " : " +
               chain[i]->CommandName() + " " + chain[i]->TargetDisplayName();
  }
  return message;
}

// ---- Waiting

WaitUntilWithTimeout::WaitUntilWithTimeout(std::function<bool()> predicate, float maxSeconds)
    : _predicate(std::move(predicate)), _timeout(Engine::Time::UnscaledNow() + maxSeconds) {}
bool WaitUntilWithTimeout::KeepWaiting() const { return !_predicate() && Engine::Time::UnscaledNow() < _timeout; }
bool WaitUntilWithTimeout::TimedOut() const { return !_predicate() && Engine::Time::UnscaledNow() > _timeout; }

}  // namespace Kestrix::Pandrel
