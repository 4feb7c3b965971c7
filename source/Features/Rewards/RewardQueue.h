#pragma once

#include <deque>
#include <string>

#include "engine/core/Any.h"

namespace Quib {

// A queue for popups with rewards. New rewards may arrive while the player still looks at others; they wait until those
// popups have closed. So the player sees all of them, and each caller is informed when its own have been seen.
class RewardQueue : public Engine::Object {
 public:
  RewardQueue();

 private:
  struct Popup {
    std::string State;  // "": no popup
    Engine::Any Context;
    bool operator==(const Popup&) const = default;
  };
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ShowNext();

  Popup _shown;
  std::deque<Popup> _waiting;
};

}  // namespace Quib
