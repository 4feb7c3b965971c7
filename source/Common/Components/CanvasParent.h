#pragma once

#include <unordered_map>
#include <vector>

#include "engine/ui/UiRect.h"

namespace Quib {

// If the sorting order of its canvas changes, changes that of the canvases and meshes below it by the same amount.
// Those below another CanvasParent follow that one.
class CanvasParent : public Engine::Component {
 public:
  bool StaticChildren = false;  // the children are looked for only once

  void UpdateAllSortingOrders();
  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  using Children = std::vector<Engine::Ref<Engine::Component>>;
  void FindCanvas();
  const Children& GetChildrenComponents();
  void UpdateChildren(int32_t delta);

  Engine::Ref<Engine::Canvas> _canvas;
  int32_t _canvasOriginalSortingOrder = 0;
  int32_t _canvasSortingOrder = 0;  // last applied
  std::unordered_map<Engine::Ref<Engine::Component>, int32_t> _componentsOriginalSortingOrders;
  Children _childrenComponents;
  bool _initialized = false;
  DESCRIBED(CanvasParent)
};

}  // namespace Quib
