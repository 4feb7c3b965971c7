#pragma once

#include <string>

#include "engine/core/Any.h"

namespace Quib {

// What a feature tells analytics about its screens. It remembers from which one the player has come there.
class BaseAnalyticsController : public Engine::Object {
 public:
  void SubscribeOnBeforeViewStateChange();  // and forgets what was before

 protected:
  explicit BaseAnalyticsController(std::string screen = "") : _screen(std::move(screen)) {}
  std::string _previousState;

 private:
  void OnBeforeViewStateChange(const std::string& oldState, const std::string& newState, int32_t layer,
                               const Engine::Any& context);

  const std::string _screen;  // whose opening counts; "": every change of screens does
};

}  // namespace Quib
