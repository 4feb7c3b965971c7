#pragma once

#include <deque>
#include <string>

#include "engine/core/Any.h"

namespace Quib {

// Rewards may come while the player still looks at others. They wait until he has gone on, so that each of them is seen
// and whoever showed them hears of it.
class RewardQueue : public Engine::Object {
 public:
  RewardQueue();

 private:
  struct Popup {
    std::string State;  // "": none
    Engine::Any Context;
    bool operator==(const Popup&) const = default;
  };
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void ShowNext();

  Popup _shown;
  std::deque<Popup> _waiting;
};

}  // namespace Quib
