#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/Text.h"

namespace Quib {

// Compares paths and names in any letter case.
struct HashOfText : Engine::SameText {
  size_t operator()(std::string_view text) const { return Hash(text); }
};
template <class T>
using AnyCaseMap = std::unordered_map<std::string, T, HashOfText, Engine::SameText>;

// Requests in the order in which they are to be served, each at a Stage of its own. One that waits for its answer is
// found by its name; those that are answered are forgotten.
template <class T>
class RequestList {
 public:
  using Request = std::shared_ptr<T>;

  Request FindWaiting(const std::string& name) const {  // none: nobody has asked, or it is answered
    auto known = _byName.find(name);
    return known == _byName.end() || IsAnswered(*known->second) ? nullptr : known->second;
  }
  // Served only once it is queued.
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
  // Serving one may bring others, which then have their turn, too, and may serve all of them from within.
  template <class F>
  void ForEachWaiting(F serve) {
    const Walk walk(*this);
    for (size_t i = 0; i < _queue.size(); ++i) {
      const Request request = _queue[i];
      if (!IsAnswered(*request)) serve(request);
    }
  }

 private:
  struct Walk {  // the places in the queue hold until the outermost one ends
    explicit Walk(RequestList& list) : List(list) { ++List._walkCount; }
    Walk(const Walk&) = delete;
    ~Walk() {
      if (--List._walkCount == 0) List.EraseIf(&IsAnswered);
    }
    RequestList& List;
  };
  static bool IsAnswered(const T& request) { return request.Stage == T::EStage::Answered; }

  std::vector<Request> _queue;
  AnyCaseMap<Request> _byName;
  int32_t _walkCount = 0;
};

}  // namespace Quib
