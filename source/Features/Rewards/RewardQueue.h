#pragma once

#include <deque>
#include <string>

#include "engine/core/Any.h"

namespace Quib {

// New rewards may come while the player still looks at others. They wait until the player has gone on, so that all of
// them are seen and each caller is told when they have been.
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
