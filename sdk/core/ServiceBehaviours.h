#pragma once

#include <functional>
#include <vector>

#include "engine/core/Object.h"

namespace Kestrix {

// Base class of SDK services that need frame or application events. They are called by KestrixPlatform, lower
// priorities first, equal ones in the order of addition. An exception in one is logged, and the others are still
// called.
struct AbstractServiceBehaviour : Engine::Object {
  virtual int32_t Priority() const = 0;  // read once, by Add
  virtual void Start() {}                // before the first frame; not for one that is added later
  virtual void Update() {}
  virtual void OnApplicationFocus(bool /*hasFocus*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}
};

struct ServiceBehaviourRegister : Engine::Object {
  static void Add(AbstractServiceBehaviour& behaviour);
  static void Remove(AbstractServiceBehaviour& behaviour);
  static void NotifyAll(const std::function<void(AbstractServiceBehaviour&)>& call);

 private:
  struct Entry {
    int32_t Priority;
    Engine::Ref<AbstractServiceBehaviour> Behaviour;
  };
  std::vector<Entry> _entries;
};

}  // namespace Kestrix
