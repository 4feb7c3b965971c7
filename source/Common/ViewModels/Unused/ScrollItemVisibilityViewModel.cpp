#include "source/Common/ViewModels/Unused/ScrollItemVisibilityViewModel.h"

#include "engine/ui/ScrollView.h"

namespace Quib {

DESCRIBE(ScrollItemVisibilityViewModel, ViewModel, IsScrollItemVisible);

void ScrollItemVisibilityViewModel::HandleEnable() {
  auto scrollView = Owner().FindAbove<Engine::ScrollView>();
  _parentRectTransform = scrollView ? &scrollView->GetRect() : nullptr;
  IsScrollItemVisible = false;
}

void ScrollItemVisibilityViewModel::HandleLateFrame() {
  const bool isVisible = IsInside();
  if (IsScrollItemVisible != isVisible) IsScrollItemVisible = isVisible;
}

bool ScrollItemVisibilityViewModel::IsInside() const {
  if (!_parentRectTransform) return false;
  const Engine::Vector3 place = _parentRectTransform->Owner().ToLocal(Owner().Position());
  return _parentRectTransform->Local().Contains({place.X, place.Y});
}

}  // namespace Quib
