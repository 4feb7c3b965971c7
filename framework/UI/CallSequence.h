#pragma once

#include <functional>
#include <initializer_list>

namespace Morvent {

// Calls that follow one another. Whoever begins something new from within one of them lets all that is under way finish
// first: so everybody hears of everything, in the order in which it happened. Main thread only.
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
