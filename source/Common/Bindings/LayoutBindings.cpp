#include "source/Common/Bindings/LayoutBindings.h"

#include "engine/ui/Layout.h"

namespace Quib {

DESCRIBE(GridLayoutCellSizeMultiplierBinding, Binding);
DESCRIBE(GridLayoutGroupConstraintBinding, Binding);
DESCRIBE(GridLayoutGroupConstraintCountBinding, Binding);
DESCRIBE(HorizontalLayoutGroupSpacingBinding, Binding, _layoutGroup);
DESCRIBE(LayoutGroupPaddingBinding, Binding, _layoutGroup);
DESCRIBE(LayoutElementResizerBinding, Binding, _inputType, _layoutElement);
DESCRIBE(BindingBasedLayoutGroupUpdate, Binding);

void GridLayoutCellSizeMultiplierBinding::SetValue(const Engine::Any& value) {
  auto grid = Owner().Find<Engine::GridGroup>();
  if (_originalValue == Engine::Vector2()) _originalValue = grid->CellSize;
  grid->CellSize = _originalValue * value.Get<float>();
}

void GridLayoutGroupConstraintBinding::SetValue(const Engine::Any& value) {
  Owner().Find<Engine::GridGroup>()->Constraint = Engine::FromAny<int32_t>(value);
}

void GridLayoutGroupConstraintCountBinding::SetValue(const Engine::Any& value) {
  Owner().Find<Engine::GridGroup>()->ConstraintCount = value.Get<int32_t>();
}

void HorizontalLayoutGroupSpacingBinding::SetValue(const Engine::Any& value) {
  if (!_layoutGroup) _layoutGroup = Owner().Find<Engine::LineGroup>();
  _layoutGroup->Spacing.X = value.Get<float>();
}

void LayoutGroupPaddingBinding::SetValue(const Engine::Any& value) {
  if (!_layoutGroup) _layoutGroup = Owner().Find<Engine::LineGroup>();
  _layoutGroup->Padding = value.Get<Engine::Padding>();
}

void LayoutElementResizerBinding::SetValue(const Engine::Any& value) {
  if (!_layoutElement) _layoutElement = Owner().Find<Engine::LayoutElement>();
  const float size = Engine::FromAny<float>(value);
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

void BindingBasedLayoutGroupUpdate::HandleCreation() { _layoutGroup = Owner().Find<Engine::LayoutGroup>(); }

void BindingBasedLayoutGroupUpdate::SetValue(const Engine::Any&) {
  if (_layoutGroup) Engine::MarkLayout(_layoutGroup->GetRect());
}

}  // namespace Quib
