#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A panel beside a list of gadgets. It slides in with its first content, shakes when the content changes, and slides
// out when there is none.
class GadgetPanelViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsOpen;                                                     // true until the panel has slid out
  PropertyBinding<bool> InAnimationState, UpdateAnimationState, OutAnimationState;  // at most one at a time

  void OnShow() override;
  void OnGadgetDetailsPanelOutLastKeyFrame();

 protected:
  bool ShowContentOf(const std::string& id);  // an empty id: nothing to show; returns whether the content has changed

 private:
  void Play(PropertyBinding<bool>* animation);  // null: none of them plays

  std::string _shownId;
  DESCRIBED(GadgetPanelViewModel)
};

}  // namespace Quib
