#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace Morvent {

// A part of a screen and whether it is visible.
struct ScreenElement {
  Engine::Ref<Engine::SceneObject> Element;
  bool IsActive = false;
  void ForceDeactivate() const { Element->SetActive(false); }
  void ScreenActive() const { Element->SetActive(IsActive); }
  RECORD(ScreenElement)
};

// Shows or hides a group of elements for one value of T, such as the type of a screen.
template <class T>
struct ScreenElementConfiguration {
  T _type{};
  std::vector<ScreenElement> _elements;

  void DeactivateAll() const {
    for (const ScreenElement& element : _elements) element.ForceDeactivate();
  }
  void NotifyType(const T& pType) const {  // ignores other values
    if (!(_type == pType)) return;
    for (const ScreenElement& element : _elements) element.ScreenActive();
  }
  RECORD(ScreenElementConfiguration)
};
template <class T>
DESCRIBE(ScreenElementConfiguration<T>, void, _type, _elements);

}  // namespace Morvent
