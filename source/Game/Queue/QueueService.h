#pragma once

#include "framework/Locator/IDisposable.h"
#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// The commands that wait, in the order of their priorities. Each change of the screens' states runs the first that can,
// so they come one by one as the player returns home.
class QueueService : public Engine::Object, public Morvent::IDisposable {
 public:
  bool Active = true;  // false: nothing runs

  void Enqueue(std::shared_ptr<BaseQueueCommand> /*command*/, bool /*executeNextQueueItem*/ = true) {
    Engine::NotBuilt("QueueService::Enqueue");
  }
  void TryExecuteOnNextFrame() { Engine::NotBuilt("QueueService::TryExecuteOnNextFrame"); }
  void TryExecute() { Engine::NotBuilt("QueueService::TryExecute"); }  // at once, also while paused
  void ExecuteNext() { Engine::NotBuilt("QueueService::ExecuteNext"); }
  void IgnoreNextTrigger() { Engine::NotBuilt("QueueService::IgnoreNextTrigger"); }
  void Pause() { Engine::NotBuilt("QueueService::Pause"); }  // as it is at first
  void Resume() { Engine::NotBuilt("QueueService::Resume"); }
  void Dispose() override { _queue.clear(); }

  bool IsEmpty() const { Engine::NotBuilt("QueueService::IsEmpty"); }  // of valid ones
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
  std::string DumpQueue() const { Engine::NotBuilt("QueueService::DumpQueue"); }

 private:
  std::vector<std::shared_ptr<BaseQueueCommand>> _queue;
};

}  // namespace Quib
