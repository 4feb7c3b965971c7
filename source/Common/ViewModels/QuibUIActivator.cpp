#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Quib {

DESCRIBE(QuibUIActivator, Engine::Component);

void QuibUIActivator::HandleSceneStart() {
  _observers.clear();
  CollectObservers(Owner());
  CollectObserversBelow(Owner());
  // The observers are copied: what comes alive may bring up others.
  for (const auto& observer : std::vector(_observers)) {
    if (observer) Engine::FrameClock::Guard("Part of a screen failed to start", [&] { observer->SetUIActive(true); });
  }
  OnSceneStart();
}

void QuibUIActivator::HandleDestruction() {
  _destroyed = true;
  // Observers that end together with the screen read as missing by now, but still answer.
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
