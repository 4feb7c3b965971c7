/*
 * Writes values into the layout components: the spacing or padding of a line group, or one
 * requested size of an element. Each binding uses its authored reference, or else finds the
 * component on its own object at the first value and keeps it.
 */
#include "source/Common/Bindings/LayoutBindings.h"

#include "engine/ui/Layout.h"

namespace Quib {

DESCRIBE(HorizontalLayoutGroupSpacingBinding, Binding, _layoutGroup);
DESCRIBE(LayoutGroupPaddingBinding, Binding, _layoutGroup);
DESCRIBE(LayoutElementResizerBinding, Binding, _inputType, _layoutElement);

void HorizontalLayoutGroupSpacingBinding::SetValue(const Engine::Any& value) {
  if (!_layoutGroup) _layoutGroup = Owner().Find<Engine::LineGroup>();
  // Only the horizontal part changes; Spacing.Y keeps its value.
  _layoutGroup->Spacing.X = value.Get<float>();
}

void LayoutGroupPaddingBinding::SetValue(const Engine::Any& value) {
  if (!_layoutGroup) _layoutGroup = Owner().Find<Engine::LineGroup>();
  _layoutGroup->Padding = value.Get<Engine::Padding>();
}

void LayoutElementResizerBinding::SetValue(const Engine::Any& value) {
  if (!_layoutElement) _layoutElement = Owner().Find<Engine::LayoutElement>();
  // Converts, unlike the strict Get in the two bindings above, so a text with a number works too.
  const float size = Engine::FromAny<float>(value);
  // One binding sets one axis of one size. To drive both width and height, an element needs two
  // bindings.
  switch (_inputType) {
    case ELayoutAttribute::PreferredWidth:
      _layoutElement->Preferred.X = size;
      break;
    case ELayoutAttribute::PreferredHeight:
      _layoutElement->Preferred.Y = size;
      break;
    case ELayoutAttribute::FlexibleWidth:
      _layoutElement->Flexible.X = size;
      break;
    case ELayoutAttribute::FlexibleHeight:
      _layoutElement->Flexible.Y = size;
      break;
    case ELayoutAttribute::MinWidth:
      _layoutElement->Min.X = size;
      break;
    case ELayoutAttribute::MinHeight:
      _layoutElement->Min.Y = size;
      break;
  }
}

}  // namespace Quib
