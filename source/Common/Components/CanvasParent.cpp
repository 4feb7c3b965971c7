#include "source/Common/Components/CanvasParent.h"

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(CanvasParent, Engine::Component, StaticChildren);

void CanvasParent::FindCanvas() {
  if (_canvas) return;
  _canvas = Owner().Find<Engine::Canvas>();
  if (_canvas) _canvasOriginalSortingOrder = _canvas->SortingOrder;
}

void CanvasParent::HandleCreation() { FindCanvas(); }
void CanvasParent::HandleSceneStart() { FindCanvas(); }

void CanvasParent::HandleFrame() {
  if (_canvas && _canvas->SortingOrder != _canvasSortingOrder) UpdateAllSortingOrders();
}

void CanvasParent::UpdateAllSortingOrders() {
  if (!_canvas) return;
  _canvasSortingOrder = _canvas->SortingOrder;
  UpdateChildren(_canvasSortingOrder - _canvasOriginalSortingOrder);
}

const CanvasParent::Children& CanvasParent::GetChildrenComponents() {
  if (StaticChildren && _initialized) return _childrenComponents;
  _initialized = true;
  _childrenComponents.clear();
  auto add = [this](const auto& components) {
    for (Engine::Component* component : components) {
      if (&component->Owner() == &Owner()) continue;
      const auto nearest = component->Owner().Parent()->FindAbove<CanvasParent>();
      if (nearest.Get() == this) _childrenComponents.emplace_back(component);
    }
  };
  add(Owner().FindAllBelow<Engine::Canvas>());
  add(Owner().FindAllBelow<Engine::MeshRenderer>());
  return _childrenComponents;
}

static int32_t& SortingOrderOf(Engine::Component& component) {
  if (auto* canvas = dynamic_cast<Engine::Canvas*>(&component)) return canvas->SortingOrder;
  return dynamic_cast<Engine::Renderer&>(component).SortingOrder;
}

void CanvasParent::UpdateChildren(int32_t delta) {
  for (const auto& child : GetChildrenComponents()) {
    if (!child) continue;
    int32_t& order = SortingOrderOf(*child);
    const int32_t original = _componentsOriginalSortingOrders.try_emplace(child, order).first->second;
    order = original + delta;
  }
  // Keeps parts that are only disabled, because they may come back and need their original order.
  std::erase_if(_componentsOriginalSortingOrders, [](const auto& entry) { return !entry.first; });
}

}  // namespace Quib
