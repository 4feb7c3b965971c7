#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Quib {

// Passes on the events in the clips of the animator on its object, by name.
class AnimationEventDispatcher : public Engine::Component {
 public:
  using Handler = Engine::Callback<void(const std::string&)>;
  Engine::Event<const std::string&> Event;

  void AnimationEvent(const std::string& eventName) { Event.Raise(eventName); }
  void AddHandler(const Handler& handler) { Event.Add(handler); }
  void RemoveHandler(const Handler& handler) { Event.Remove(handler); }
  DESCRIBED(AnimationEventDispatcher)
};

}  // namespace Quib
