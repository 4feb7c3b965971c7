/*
 * Writes bound values into the transform, rect or renderer of the owner object, which is looked up
 * anew for each value. The two vector bindings first convert the value and leave the object alone
 * if that yields nothing; the sorting order is read directly as an int32_t.
 */
#include "source/Common/Bindings/Unused/FilteredRectBindings.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Layout.h"
#include "source/Common/Bindings/VectorValue.h"

namespace Quib {

DESCRIBE(RectFilteredLocalPositionBinding, Binding, _ignoreX, _ignoreY, _ignoreZ);
DESCRIBE(RectNormalizedSizeDeltaBinding, Binding, _updateX, _updateY);
DESCRIBE(RendererOrderInLayerBinding, Binding);

void RectFilteredLocalPositionBinding::SetValue(const Engine::Any& value) {
  auto position = VectorValue(value);
  if (!position) return;
  const Engine::Vector3 current = Owner().LocalPosition();
  if (_ignoreX) position->X = current.X;
  if (_ignoreY) position->Y = current.Y;
  // The axis is held only for a Vector3; with any other vector, Z stays as the conversion gave it.
  if (_ignoreZ && value.Is<Engine::Vector3>()) position->Z = current.Z;
  Owner().SetLocalPosition(*position);
}

void RectNormalizedSizeDeltaBinding::SetValue(const Engine::Any& value) {
  auto share = VectorValue(value);
  // A single float serves as the share for both axes.
  if (const auto* both = value.As<float>()) share = Engine::Vector3{*both, *both, 0};
  if (!share) return;
  auto rect = Owner().Find<Engine::UiRect>();
  const Engine::Rect area = GetAnchorPoints(*rect);
  if (_updateX) rect->SetSize(0, share->X * area.Width);
  if (_updateY) rect->SetSize(1, share->Y * area.Height);
}

Engine::Rect RectNormalizedSizeDeltaBinding::GetAnchorPoints(const Engine::UiRect& rect) {
  const Engine::Rect own = rect.Local();
  const Engine::Vector2 lower = rect.OffsetMin(), upper = rect.OffsetMax();
  // Taking the offsets out leaves the anchor area: a width of 100 with offsets 10 and -20 gives
  // 100 - (-20 - 10) = 130.
  return {own.X - lower.X, own.Y - lower.Y, own.Width - (upper.X - lower.X), own.Height - (upper.Y - lower.Y)};
}

void RendererOrderInLayerBinding::SetValue(const Engine::Any& value) {
  Owner().Find<Engine::Renderer>()->SortingOrder = value.Get<int32_t>();
}

}  // namespace Quib
