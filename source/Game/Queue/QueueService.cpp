#include "source/Game/Queue/QueueService.h"

#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

using Morvent::UIManager;

QueueService::QueueService() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&QueueService::HandleViewState>(this));
}
QueueService::~QueueService() {
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&QueueService::HandleViewState>(this));
}

void QueueService::HandleViewState(const std::string&, const std::string&, int32_t, const Engine::Any&) {
  TryExecuteOnNextFrame();
}

// ---- The waiting commands

void QueueService::Enqueue(std::shared_ptr<BaseQueueCommand> command, bool executeNextQueueItem) {
  auto place =
      std::ranges::upper_bound(_queue, command->Priority, {}, [](const auto& known) { return known->Priority; });
  _queue.insert(place, std::move(command));
  if (executeNextQueueItem) TryExecuteOnNextFrame();
}

bool QueueService::IsEmpty() const {
  return std::ranges::none_of(_queue, [](const auto& command) { return command->IsValid(); });
}

std::string QueueService::DumpQueue() const {
  std::string text = StringUtils::TryFormat("Queue Service Dump (Count={0}): \n", int32_t(_queue.size()));
  for (size_t i = 0; i < _queue.size(); ++i) {
    text += StringUtils::TryFormat("[{0}] {1}\n", int32_t(i), _queue[i]->ToString());
  }
  return text;
}

// ---- Running the next command

void QueueService::TryExecuteOnNextFrame() {
  if (_isPaused || _pendingCheck.IsRunning()) return;
  _pendingCheck = Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&QueueService::TryExecute>(this));
}

void QueueService::TryExecute() {
  _pendingCheck = {};
  if (!std::exchange(_ignoresNext, false)) ExecuteNext();
}

// Returns false if the condition throws, so that a faulty command doesn't block the others.
template <bool (BaseQueueCommand::*Condition)()>
static bool IsTrue(const std::shared_ptr<BaseQueueCommand>& command) {
  bool result = false;
  Engine::FrameClock::Guard(
      [&] { return Engine::TypeName(typeid(*command)) + ", which is waiting in the queue, has failed"; },
      [&] { result = ((*command).*Condition)(); });
  return result;
}

void QueueService::ExecuteNext() {
  if (!Active) return;
  std::erase_if(_queue, std::not_fn(&IsTrue<&BaseQueueCommand::IsValid>));
  auto next = std::ranges::find_if(_queue, &IsTrue<&BaseQueueCommand::CanExecute>);
  if (next == _queue.end()) return;
  std::shared_ptr<BaseQueueCommand> command = std::move(*next);
  _queue.erase(next);  // first: the command may add others, or fail
  command->Execute();
}

void QueueService::Resume() {
  _isPaused = false;
  TryExecuteOnNextFrame();
}

void QueueService::Dispose() {
  Pause();
  _queue.clear();
  _ignoresNext = false;
  Active = true;
}

}  // namespace Quib
