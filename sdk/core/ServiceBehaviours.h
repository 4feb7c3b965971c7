#pragma once

#include <functional>
#include <vector>

#include "engine/core/Object.h"

namespace Kestrix {

// What of the SDK lives with the frames. The platform calls it, lower priorities first, equal ones in the order added;
// an error of one is logged, the others are called all the same.
struct AbstractServiceBehaviour : Engine::Object {
  virtual int32_t Priority() const = 0;  // asked once, by Add
  virtual void Start() {}                // before the first frame; not for one that is added later
  virtual void Update() {}
  virtual void OnApplicationFocus(bool /*hasFocus*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}
};

struct ServiceBehaviourRegister : Engine::Object {
  static void Add(AbstractServiceBehaviour& behaviour);
  static void Remove(AbstractServiceBehaviour& behaviour);
  static void Tell(const std::function<void(AbstractServiceBehaviour&)>& call);

 private:
  struct Entry {
    int32_t Priority;
    Engine::Ref<AbstractServiceBehaviour> Behaviour;
  };
  std::vector<Entry> _entries;
};

}  // namespace Kestrix
