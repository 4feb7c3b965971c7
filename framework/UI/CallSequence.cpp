#include "framework/UI/CallSequence.h"

namespace Morvent {

CallSequence* CallSequence::_innermost = nullptr;

CallSequence::CallSequence(size_t count, const std::function<void(size_t)>& call)
    : _call(call), _count(count), _outer(_innermost) {
  _innermost = this;
}

void CallSequence::Run(size_t count, const std::function<void(size_t)>& call) { CallSequence(count, call).Finish(); }

void CallSequence::Run(std::initializer_list<std::function<void()>> calls) {
  Run(calls.size(), [&calls](size_t i) { calls.begin()[i](); });
}

void CallSequence::FinishAll() {
  for (CallSequence* sequence = _innermost; sequence; sequence = sequence->_outer) sequence->Finish();
}

void CallSequence::Finish() {
  while (_next < _count) _call(_next++);
}

}  // namespace Morvent
