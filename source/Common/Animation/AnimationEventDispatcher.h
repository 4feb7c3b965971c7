#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// Beside an animator: hands on the events of its clips, by name.
class AnimationEventDispatcher : public Engine::Component {
 public:
  using Handler = Engine::Callback<void(const std::string&)>;
  Engine::Event<const std::string&> Event;

  void AnimationEvent(const std::string& eventName) { Event.Raise(eventName); }
  void AddHandler(const Handler& handler) { Event.Add(handler); }
  void RemoveHandler(const Handler& handler) { Event.Remove(handler); }
  DESCRIBED(AnimationEventDispatcher)
};

// Calls a view model's operation at an event of a clip.
class AnimationEventDispatcherBinding : public CommandBinding {
 public:
  void Dispatch() { Invoke(); }
  DESCRIBED(AnimationEventDispatcherBinding)
};

}  // namespace Quib
