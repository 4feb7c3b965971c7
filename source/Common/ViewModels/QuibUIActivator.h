#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Quib {

// Is notified when its screen starts and ends, even on an object that was never active.
class IQuibUIActivatorObserver {
 public:
  virtual ~IQuibUIActivatorObserver() = default;
  virtual bool HasActivatedOnce() const = 0;
  virtual void SetUIActive(bool active) = 0;
};

// Activates the observers on its object and below when its scene starts, and deactivates them at its end. Objects below
// a nested activator belong to that one. A derived HandleDestruction must call this one. Put the code for a screen's
// start into OnSceneStart.
class QuibUIActivator : public Engine::Component {
 public:
  void HandleDestruction() override;
  void HandleSceneStart() final;
  virtual void OnSceneStart() {}  // all observers have been activated

 protected:
  bool _destroyed = false;  // the screen is being destroyed

 private:
  void CollectObservers(const Engine::SceneObject& object);
  void CollectObserversBelow(const Engine::SceneObject& object);

  std::vector<Engine::Ref<IQuibUIActivatorObserver>> _observers;
  DESCRIBED(QuibUIActivator)
};

}  // namespace Quib
