#pragma once

#include <functional>
#include <initializer_list>

namespace Morvent {

// Runs calls one after another. Code that may run within one of them and causes new events calls FinishAll first. That
// runs the remaining calls of all sequences, so that all listeners receive all events in the order in which they
// happened. Main thread only.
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
