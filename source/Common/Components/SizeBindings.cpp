/*
 * Writes a bound float into the size of an interface object, either as one axis of a layout
 * element's preferred size or straight into the height of the rectangle.
 */
#include "source/Common/Components/SizeBindings.h"

#include "engine/ui/Layout.h"

namespace Quib {

DESCRIBE(PreferredHeightBinding, Binding, _layoutElement);
DESCRIBE(PreferredWidthBinding, Binding, _layoutElement);
DESCRIBE(RectTransformHeightBinding, Binding);

// The member pointer picks the axis. An element found here is stored through the reference, so
// later values skip the search.
static void SetPreferred(const Engine::Component& binding, Engine::Ref<Engine::LayoutElement>& element,
                         float Engine::Vector2::* axis, const Engine::Any& value) {
  if (!element) element = binding.Owner().Find<Engine::LayoutElement>();
  const auto* size = value.As<float>();
  if (element && size) element->Preferred.*axis = *size;
}

void PreferredHeightBinding::SetValue(const Engine::Any& value) {
  SetPreferred(*this, _layoutElement, &Engine::Vector2::Y, value);
}
void PreferredWidthBinding::SetValue(const Engine::Any& value) {
  SetPreferred(*this, _layoutElement, &Engine::Vector2::X, value);
}

void RectTransformHeightBinding::SetValue(const Engine::Any& value) {
  const auto* height = value.As<float>();
  if (height) Owner().Require<Engine::UiRect>().SizeDelta.Y = *height;
}

}  // namespace Quib
