#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// Notifies an element of a scrolling list whether its origin is visible in the nearest scroll view above it.
class ScrollItemVisibilityViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsScrollItemVisible;

  void HandleEnable() override;
  void HandleLateFrame() override;

 private:
  bool IsInside() const;

  Engine::Ref<Engine::UiRect> _parentRectTransform;  // of the scroll view
  DESCRIBED(ScrollItemVisibilityViewModel)
};

}  // namespace Quib
