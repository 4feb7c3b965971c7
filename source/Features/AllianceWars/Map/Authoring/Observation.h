#pragma once

#include "engine/scene/Component.h"

namespace Quib {

class ObserverParent;

// Tells of changes to its object: whoever listens, and the ObserverParent above.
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

// Knows all that can change below it, and tells of each change, also when one of them comes or goes.
class ObserverParent : public Engine::Component {
 public:
  Engine::Event<ObservableChild&> ObservedChanged;

  const std::vector<Engine::Ref<ObservableChild>>& ObservableChildren() const {
    return _observableChildren;
  }  // by name
  void AddChild(ObservableChild& child);
  void RemoveChild(ObservableChild& child);
  void HandleDestruction() override { _observableChildren.clear(); }

 private:
  void HandleChange(ObservableChild& child);

  std::vector<Engine::Ref<ObservableChild>> _observableChildren;
  DESCRIBED(ObserverParent)
};

// Tells when its object was moved, turned, scaled or put to another place among its siblings.
class TransformChangedDispatcher : public Engine::Component {
 public:
  Engine::Event<> TransformChanged;
  void HandleFrame() override;

 private:
  int32_t _siblingIndex = -1;  // not looked at yet
  Engine::Vector3 _localPosition, _localScale;
  Engine::Quaternion _localRotation;
  DESCRIBED(TransformChangedDispatcher)
};

}  // namespace Quib
