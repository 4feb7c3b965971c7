#include "source/Features/AllianceWars/Map/Authoring/Observation.h"

#include <algorithm>

namespace Quib {

DESCRIBE(ObservableChild, Engine::Component);
DESCRIBE(ObserverParent, Engine::Component);
DESCRIBE(TransformChangedDispatcher, Engine::Component);

void ObservableChild::HandleEnable() {
  const auto above = Owner().Parent();
  _observerParent = above ? above->FindAbove<ObserverParent>() : nullptr;
  if (_observerParent) _observerParent->AddChild(*this);
}

void ObservableChild::HandleDestruction() {
  if (_observerParent) _observerParent->RemoveChild(*this);
}

void ObserverParent::AddChild(ObservableChild& child) {
  if (std::ranges::find(_observableChildren, Engine::Ref(child)) != _observableChildren.end()) return;
  child.Changed.Add(Engine::Bind<&ObserverParent::HandleChange>(this));
  _observableChildren.emplace_back(child);
  HandleChange(child);
}

void ObserverParent::HandleChange(ObservableChild& child) {  // the change may be a new name
  std::ranges::stable_sort(_observableChildren, {}, [](const auto& observed) { return observed->Owner().Name; });
  ObservedChanged.Raise(child);
}

void ObserverParent::RemoveChild(ObservableChild& child) {
  child.Changed.Remove(Engine::Bind<&ObserverParent::HandleChange>(this));
  std::erase(_observableChildren, Engine::Ref(child));
  ObservedChanged.Raise(child);
}

void TransformChangedDispatcher::HandleFrame() {
  const auto isSame = [](Engine::Vector3 a, Engine::Vector3 b) { return Dot(a - b, a - b) < 1e-10f; };
  const Engine::SceneObject& object = Owner();
  const Engine::Quaternion before = _localRotation, now = object.LocalRotation();
  const bool isTurned = before.X * now.X + before.Y * now.Y + before.Z * now.Z + before.W * now.W <= 0.999999f;
  const bool isMoved = !isSame(_localPosition, object.LocalPosition()) || !isSame(_localScale, object.LocalScale());
  const bool hasOtherPlace = std::exchange(_siblingIndex, object.SiblingIndex()) != object.SiblingIndex();
  if (!isTurned && !isMoved && !hasOtherPlace) return;
  _localPosition = object.LocalPosition();
  _localScale = object.LocalScale();
  _localRotation = now;
  TransformChanged.Raise();
}

}  // namespace Quib
