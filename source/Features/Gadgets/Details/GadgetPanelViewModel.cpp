#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"

namespace Quib {

DESCRIBE(GadgetPanelViewModel, ViewModel, IsOpen, InAnimationState, UpdateAnimationState, OutAnimationState,
         OnGadgetDetailsPanelOutLastKeyFrame);

void GadgetPanelViewModel::OnShow() {
  _told = "";
  IsOpen = false;
  Play(nullptr);
  ViewModel::OnShow();
}

bool GadgetPanelViewModel::TellOf(const std::string& id) {
  if (id == _told) return false;
  Play(id.empty() ? &OutAnimationState : _told.empty() ? &InAnimationState : &UpdateAnimationState);
  _told = id;
  if (!id.empty()) IsOpen = true;
  return true;
}
void GadgetPanelViewModel::Play(PropertyBinding<bool>* animation) {
  for (auto* one : {&InAnimationState, &UpdateAnimationState, &OutAnimationState}) *one = false;
  if (animation) *animation = true;
}

// The panel stays open if it has got new content while it slid out.
void GadgetPanelViewModel::OnGadgetDetailsPanelOutLastKeyFrame() {
  if (_told.empty()) IsOpen = false;
}

}  // namespace Quib
