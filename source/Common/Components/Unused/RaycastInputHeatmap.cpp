/*
 * Lays a coloured image over a given object, as a new child of it, and remembers each cover it has
 * made.
 */
#include "source/Common/Components/Unused/RaycastInputHeatmap.h"

#include "engine/assets/Scenes.h"
#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(RaycastInputHeatmap, Engine::Component, _debugMaterial, _debugColor, _sorting);

void RaycastInputHeatmap::InstantiateDebug(Engine::SceneObject& parent) {
  Engine::SceneObject& cover = Engine::SceneObject::Create("found_raycast", parent);
  cover.Layer = Engine::Scenes::Layer("UI");
  auto& rect = cover.Require<Engine::UiRect>();
  // Anchors at opposite corners and no extra size make the cover follow its parent's rectangle.
  rect.AnchorMin = rect.SizeDelta = {};
  rect.AnchorMax = {1, 1};
  auto& image = cover.Add<Engine::Image>();
  image.Material = _debugMaterial;
  image.Color = _debugColor;
  image.ReceivesPointer = false;
  auto& canvas = cover.Add<Engine::Canvas>();
  // With an order of its own the cover isn't bound to its parent's place in the drawing order.
  canvas.OverrideSorting = true;
  canvas.SortingOrder = _sorting;
  _raycastDebugs.push_back(cover);
}

}  // namespace Quib
