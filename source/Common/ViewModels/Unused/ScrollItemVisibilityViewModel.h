#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// Tells an element of a scrolling list whether it can be seen: its origin, within the nearest scroll view above.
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
