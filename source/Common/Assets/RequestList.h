#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/Text.h"

namespace Quib {

// Compares paths and names, ignoring letter case.
struct HashIgnoringCase : Engine::EqualIgnoringCase {
  size_t operator()(std::string_view text) const { return Hash(text); }
};
template <class T>
using CaseInsensitiveMap = std::unordered_map<std::string, T, HashIgnoringCase, Engine::EqualIgnoringCase>;

// Requests in the order in which they are processed, each with a Stage of its own. A pending request can be found by
// its name; finished ones are removed.
template <class T>
class RequestList {
 public:
  using Request = std::shared_ptr<T>;

  Request FindWaiting(const std::string& name) const {  // null if there is none, or if it is finished
    auto known = _byName.find(name);
    return known == _byName.end() || IsDone(*known->second) ? nullptr : known->second;
  }
  // The request is processed only once it is queued.
  void Enter(const std::string& name, Request request) { _byName[name] = std::move(request); }
  void Queue(Request request) { _queue.push_back(std::move(request)); }
  template <class F>
  void EraseIf(F isOver) {
    std::erase_if(_byName, [&](const auto& entry) { return isOver(*entry.second); });
    std::erase_if(_queue, [&](const Request& request) { return isOver(*request); });
  }
  std::vector<Request> TakeAll() {
    _byName.clear();
    return std::exchange(_queue, {});
  }
  // Processing a request may add others, which are then processed, too. It may also call this function again.
  template <class F>
  void ForEachWaiting(F serve) {
    const Walk walk(*this);
    for (size_t i = 0; i < _queue.size(); ++i) {
      const Request request = _queue[i];
      if (!IsDone(*request)) serve(request);
    }
  }

 private:
  struct Walk {  // indices in the queue stay valid until the outermost loop ends
    explicit Walk(RequestList& list) : List(list) { ++List._walkCount; }
    Walk(const Walk&) = delete;
    ~Walk() {
      if (--List._walkCount == 0) List.EraseIf(&IsDone);
    }
    RequestList& List;
  };
  static bool IsDone(const T& request) { return request.Stage == T::EStage::Done; }

  std::vector<Request> _queue;
  CaseInsensitiveMap<Request> _byName;
  int32_t _walkCount = 0;
};

}  // namespace Quib
