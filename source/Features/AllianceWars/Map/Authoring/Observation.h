#pragma once

#include "engine/scene/Component.h"

namespace Quib {

class ObserverParent;

// Notifies its listeners and the ObserverParent above it of changes to its object.
class ObservableChild : public Engine::Component {
 public:
  Engine::Event<ObservableChild&> Changed;
  void InvokeChanged() { Changed.Raise(*this); }

  void HandleEnable() override;
  void HandleDestruction() override;

 private:
  Engine::Ref<ObserverParent> _observerParent;
  DESCRIBED(ObservableChild)
};

// Knows all ObservableChild objects below it and reports each change, also when one is added or removed.
class ObserverParent : public Engine::Component {
 public:
  Engine::Event<ObservableChild&> ObservedChanged;

  // Sorted by name.
  const std::vector<Engine::Ref<ObservableChild>>& ObservableChildren() const { return _observableChildren; }
  void AddChild(ObservableChild& child);
  void RemoveChild(ObservableChild& child);
  void HandleDestruction() override { _observableChildren.clear(); }

 private:
  void HandleChange(ObservableChild& child);

  std::vector<Engine::Ref<ObservableChild>> _observableChildren;
  DESCRIBED(ObserverParent)
};

// Reports when its object was moved, turned, scaled or reordered among its siblings.
class TransformChangedDispatcher : public Engine::Component {
 public:
  Engine::Event<> TransformChanged;
  void HandleFrame() override;

 private:
  int32_t _siblingIndex = -1;  // -1: not read yet
  Engine::Vector3 _localPosition, _localScale;
  Engine::Quaternion _localRotation;
  DESCRIBED(TransformChangedDispatcher)
};

}  // namespace Quib
