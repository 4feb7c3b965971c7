#pragma once

#include <memory>
#include <set>
#include <string>

namespace Quib {

// Marks requests as pending, so that none is sent twice. The mark disappears with the callbacks that contain it,
// whatever happens to the request:
//   if (auto mark = _states.Begin(eventId)) {  // false while a request is pending
//     _service->GetState(eventId, Engine::Bind(this, [this, mark](const auto& state) { Store(state); }));
//   }
class PendingCalls {
 public:
  class Mark {
   public:
    explicit operator bool() const { return _held != nullptr; }
    void Release() const {  // call it first if the callback sends the request again
      if (_held) _held->Release();
    }

   private:
    friend PendingCalls;
    struct Held {
      std::weak_ptr<std::set<std::string>> Ids;
      std::string Id;
      ~Held() { Release(); }
      void Release() {
        if (auto ids = Ids.lock()) ids->erase(Id);
        Ids.reset();
      }
    };
    std::shared_ptr<Held> _held;
  };

  Mark Begin(const std::string& id = "") {
    Mark mark;
    if (_ids->insert(id).second) mark._held.reset(new Mark::Held{_ids, id});
    return mark;
  }
  bool IsPending(const std::string& id = "") const { return _ids->contains(id); }
  bool IsAnyPending() const { return !_ids->empty(); }

 private:
  std::shared_ptr<std::set<std::string>> _ids = std::make_shared<std::set<std::string>>();
};

}  // namespace Quib
