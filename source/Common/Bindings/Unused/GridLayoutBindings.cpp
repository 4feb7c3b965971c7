/*
 * Passes bound values to the layout group on the owner object. Three bindings write a setting of a
 * GridGroup, which must be present once a value arrives; the last ignores the value and takes its
 * arrival as the signal to mark the layout.
 */
#include "source/Common/Bindings/Unused/GridLayoutBindings.h"

#include "engine/ui/Layout.h"

namespace Quib {

DESCRIBE(GridLayoutCellSizeMultiplierBinding, Binding);
DESCRIBE(GridLayoutGroupConstraintBinding, Binding);
DESCRIBE(GridLayoutGroupConstraintCountBinding, Binding);
DESCRIBE(BindingBasedLayoutGroupUpdate, Binding);

void GridLayoutCellSizeMultiplierBinding::SetValue(const Engine::Any& value) {
  auto grid = Owner().Find<Engine::GridGroup>();
  // A zero vector means that the size is not taken yet. Scaling starts from the stored size, so
  // factors don't pile up: 100 by 80 becomes 50 by 40 at 0.5, then 200 by 160 at 2.
  if (_originalValue == Engine::Vector2()) _originalValue = grid->CellSize;
  grid->CellSize = _originalValue * value.Get<float>();
}

void GridLayoutGroupConstraintBinding::SetValue(const Engine::Any& value) {
  Owner().Find<Engine::GridGroup>()->Constraint = Engine::FromAny<int32_t>(value);
}

void GridLayoutGroupConstraintCountBinding::SetValue(const Engine::Any& value) {
  Owner().Find<Engine::GridGroup>()->ConstraintCount = value.Get<int32_t>();
}

void BindingBasedLayoutGroupUpdate::HandleCreation() { _layoutGroup = Owner().Find<Engine::LayoutGroup>(); }

void BindingBasedLayoutGroupUpdate::SetValue(const Engine::Any&) {
  if (_layoutGroup) Engine::MarkLayout(_layoutGroup->GetRect());
}

}  // namespace Quib
