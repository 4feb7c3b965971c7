#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"

namespace Quib {

DESCRIBE(GadgetPanelViewModel, ViewModel, IsOpen, InAnimationState, UpdateAnimationState, OutAnimationState,
         OnGadgetDetailsPanelOutLastKeyFrame);

void GadgetPanelViewModel::OnShow() {
  _shownId = "";
  IsOpen = false;
  Play(nullptr);
  ViewModel::OnShow();
}

bool GadgetPanelViewModel::ShowContentOf(const std::string& id) {
  if (id == _shownId) return false;
  Play(id.empty() ? &OutAnimationState : _shownId.empty() ? &InAnimationState : &UpdateAnimationState);
  _shownId = id;
  if (!id.empty()) IsOpen = true;
  return true;
}
void GadgetPanelViewModel::Play(PropertyBinding<bool>* animation) {
  for (auto* state : {&InAnimationState, &UpdateAnimationState, &OutAnimationState}) *state = false;
  if (animation) *animation = true;
}

// The panel stays open if it has got new content while it slid out.
void GadgetPanelViewModel::OnGadgetDetailsPanelOutLastKeyFrame() {
  if (_shownId.empty()) IsOpen = false;
}

}  // namespace Quib
