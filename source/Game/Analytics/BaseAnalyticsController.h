#pragma once

#include <string>

#include "engine/core/Any.h"

namespace Quib {

// The base of the classes that report a feature's screens to analytics. Remembers from which screen the player came.
class BaseAnalyticsController : public Engine::Object {
 public:
  void SubscribeOnBeforeViewStateChange();  // also forgets the previous state

 protected:
  explicit BaseAnalyticsController(std::string screen = "") : _screen(std::move(screen)) {}
  std::string _previousState;

 private:
  void OnBeforeViewStateChange(const std::string& oldState, const std::string& newState, int32_t layer,
                               const Engine::Any& context);

  // The state before this screen opened is remembered; "": that before any change of screens.
  const std::string _screen;
};

}  // namespace Quib
