#pragma once

#include <algorithm>

#include "engine/core/Routine.h"
#include "framework/Locator/IDisposable.h"
#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// The commands that wait, in the order of their priorities. Each change of the UI states runs the first command that
// can run, so they come one by one as the player returns home. The queue begins paused; the game resumes it at home.
class QueueService : public Engine::Object, public Morvent::IDisposable {
 public:
  QueueService();
  ~QueueService() override;

  bool Active = true;  // false: nothing runs

  void Enqueue(std::shared_ptr<BaseQueueCommand> command, bool executeNextQueueItem = true);
  void TryExecuteOnNextFrame();
  void TryExecute();  // at once, also while paused
  void ExecuteNext();
  void IgnoreNextTrigger() { _ignoresNext = true; }
  void Pause() { _isPaused = true; }
  void Resume();
  void Dispose() override;

  bool IsEmpty() const;  // of valid ones
  template <class T>
  bool QueueContainsCommand(const Engine::Any& queueCommandContext = {}) const {
    return std::ranges::any_of(_queue, [&](const auto& command) {
      return dynamic_cast<const T*>(command.get()) && command->ContainsContext(queueCommandContext);
    });
  }
  template <class T>
  void RemoveAllCommandsOfType() {
    std::erase_if(_queue, [](const auto& command) { return dynamic_cast<const T*>(command.get()) != nullptr; });
  }
  std::string DumpQueue() const;

 private:
  void HandleViewState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);

  std::vector<std::shared_ptr<BaseQueueCommand>> _queue;
  Engine::RoutineHandle _pendingCheck;
  bool _isPaused = true, _ignoresNext = false;
};

}  // namespace Quib
