#pragma once

#include <functional>
#include <initializer_list>

namespace Morvent {

// Runs calls one after another, such as those of an event's listeners. A listener may cause another event. So the
// function that raises it, such as UIManager::ChangeState, first calls FinishAll, which runs the remaining calls: all
// listeners receive the events in the order in which they happened. Main thread only.
class CallSequence {
 public:
  static void Run(size_t count, const std::function<void(size_t)>& call);
  static void Run(std::initializer_list<std::function<void()>> calls);
  static void FinishAll();

 private:
  void Finish();

  static CallSequence* _innermost;

  const std::function<void(size_t)>& _call;
  size_t _count, _next = 0;
  CallSequence* _outer;

  CallSequence(size_t count, const std::function<void(size_t)>& call);
  ~CallSequence() { _innermost = _outer; }
};

}  // namespace Morvent
