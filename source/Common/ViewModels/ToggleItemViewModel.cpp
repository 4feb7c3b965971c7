#include "source/Common/ViewModels/ToggleItemViewModel.h"

#include "source/Common/Components/ManualFeedbackToggle.h"

namespace Quib {

DESCRIBE(ToggleItemViewModel, ViewModel, _toggle, OnSelect, Select, Deselect);

Engine::Ref<ManualFeedbackToggle> ToggleItemViewModel::Toggle() const {
  if (_toggle) return _toggle;
  if (!_cachedToggle) _cachedToggle = Owner().Find<ManualFeedbackToggle>();
  return _cachedToggle;
}

void ToggleItemViewModel::OnSelect() {
  if (Toggle() && Toggle()->Group) Toggle()->Group->AllOff();
  Select();
}

void ToggleItemViewModel::Select() {
  if (Toggle()) Toggle()->SetIsOn(true);
}

void ToggleItemViewModel::Deselect() {
  if (Toggle()) Toggle()->SetIsOn(false);
}

bool ToggleItemViewModel::Interactable() const { return Toggle() && Toggle()->Interactable; }

void ToggleItemViewModel::SetInteractable(bool isInteractable) {
  if (Toggle()) Toggle()->Interactable = isInteractable;
}

bool ToggleItemViewModel::IsSelected() const { return Toggle() && Toggle()->IsOn(); }

bool ToggleItemViewModel::IsAnyTogglesOn() const { return Toggle() && Toggle()->Group && Toggle()->Group->AnyOn(); }

}  // namespace Quib
