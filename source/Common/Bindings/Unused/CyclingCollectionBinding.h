#pragma once

#include <string>

#include "source/Common/Bindings/CollectionBinding.h"
#include "source/Common/Bindings/MethodInfoData.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

// Shows a list as an endless vertical wheel in the scroll view above it, of which one slot is visible. The first
// element begins in the middle. Elements that leave at one end come back at the other. A slow wheel is drawn to its
// middle slot.
class CyclingCollectionBinding : public CollectionBinding {
 public:
  std::string IndexSelectionMethod;  // of a view model above; called with the index of the element in the middle
  float SpringStiffness = 0.25f, SpringMass = 0.1f, SpringDamping = 0.015f;

  void HandleCreation() override;
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;

  static float GetSpringForce(float displacement, float velocity, float stiffness, float damping);

 private:
  void CenterScrollRect();
  void OnScrollRectValueChanged(Engine::Vector2 position);
  bool HandleCyclingUp(Engine::Vector2& position);
  bool HandleCyclingDown(Engine::Vector2& position);
  void InvokeIndexSelectionMethod();
  Engine::SceneObject& ItemAt(int32_t slotsFromMiddle) const;

  Engine::Ref<Engine::ScrollView> _scrollRect;
  std::optional<MethodInfoData> _indexSelectionMethod;
  std::vector<Item> _items;          // by their elements
  int32_t _selectedIndex = 0;        // in the middle
  float _normalizedObjectSize = 0;   // of a slot, as a share of the way that the wheel scrolls
  float _scrollRectCenterValue = 0;  // the place that shows the middle slot
  bool _resolvingRectValue = false;
  DESCRIBED(CyclingCollectionBinding)
};

}  // namespace Quib
