#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// Wants to know when its screen comes alive and goes, also on an object that was never active.
class IQuibUIActivatorObserver {
 public:
  virtual ~IQuibUIActivatorObserver() = default;
  virtual bool HasActivatedOnce() const = 0;
  virtual void SetUIActive(bool active) = 0;
};

// Switches on the observers on its object and below, when its scene starts, and off at its end. What lies below a
// nested activator is left to that one. A derived HandleDestruction calls this one; what a screen has to do at its
// start goes into OnSceneStart.
class QuibUIActivator : public Engine::Component {
 public:
  void HandleDestruction() override;
  void HandleSceneStart() final;
  virtual void OnSceneStart() {}  // all parts of the screen are alive

 protected:
  bool _destroyed = false;  // the screen is going away

 private:
  void CollectObservers(const Engine::SceneObject& object);
  void CollectObserversBelow(const Engine::SceneObject& object);

  std::vector<Engine::Ref<IQuibUIActivatorObserver>> _observers;
  DESCRIBED(QuibUIActivator)
};

}  // namespace Quib
