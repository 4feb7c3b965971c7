#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class ManualFeedbackToggle;

// The base of elements of which the player selects one, by the toggle on their object.
class ToggleItemViewModel : public ViewModel {
 public:
  virtual void OnSelect();  // switches on this toggle only, of all in its group
  void Select();
  void Deselect();

  bool Interactable() const;
  void SetInteractable(bool isInteractable);
  bool IsSelected() const;
  bool IsAnyTogglesOn() const;  // of its group

 protected:
  ToggleItemViewModel() = default;

 private:
  Engine::Ref<ManualFeedbackToggle> Toggle() const;

  Engine::Ref<ManualFeedbackToggle> _toggle;  // null: the one on its object
  mutable Engine::Ref<ManualFeedbackToggle> _cachedToggle;
  DESCRIBED(ToggleItemViewModel)
};

}  // namespace Quib
