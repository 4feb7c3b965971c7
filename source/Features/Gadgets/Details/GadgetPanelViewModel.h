#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A panel beside a list of gadgets. It comes with the first thing that it tells of, shakes with the next one, and goes.
class GadgetPanelViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsOpen;                                                     // until it has gone
  PropertyBinding<bool> InAnimationState, UpdateAnimationState, OutAnimationState;  // of these one at a time

  void OnShow() override;
  void OnGadgetDetailsPanelOutLastKeyFrame();

 protected:
  bool TellOf(const std::string& id);  // "": nothing. Whether it is something else now

 private:
  void Play(PropertyBinding<bool>* animation);  // null: none

  std::string _told;
  DESCRIBED(GadgetPanelViewModel)
};

}  // namespace Quib
