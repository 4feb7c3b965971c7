#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Quib {

DESCRIBE(QuibUIActivator, Engine::Component);

void QuibUIActivator::HandleSceneStart() {
  _observers.clear();
  CollectObservers(Owner());
  CollectObserversBelow(Owner());
  // Copied, because an observer may create others.
  for (const auto& observer : std::vector(_observers)) {
    if (observer) Engine::FrameClock::Guard("Part of a screen failed to start", [&] { observer->SetUIActive(true); });
  }
  OnSceneStart();
}

void QuibUIActivator::HandleDestruction() {
  _destroyed = true;
  // Observers that are destroyed with the screen already count as null, but can still be called.
  for (const auto& observer : _observers) {
    if (observer.GetLife()->IsGone()) continue;
    Engine::FrameClock::Guard("Part of a screen failed to end", [&] { observer->SetUIActive(false); });
  }
}

void QuibUIActivator::CollectObservers(const Engine::SceneObject& object) {
  object.ReadComponents([this](Engine::Component& component) {
    auto* observer = dynamic_cast<IQuibUIActivatorObserver*>(&component);
    if (observer && !observer->HasActivatedOnce()) _observers.push_back(observer);
  });
}

void QuibUIActivator::CollectObserversBelow(const Engine::SceneObject& object) {
  object.ReadChildren([this](Engine::SceneObject& child) {
    CollectObservers(child);
    if (!child.Find<QuibUIActivator>()) CollectObserversBelow(child);
  });
}

}  // namespace Quib
