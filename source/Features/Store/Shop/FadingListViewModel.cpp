#include "source/Features/Store/Shop/FadingListViewModel.h"

#include "engine/scene/SceneObject.h"
#include "source/Common/Animation/Play.h"

namespace Quib {

DESCRIBE(FadingListViewModel, ViewModel);

void FadingListViewModel::OnHide() {
  StopRoutine(_fading);
  ViewModel::OnHide();
}

void FadingListViewModel::Change(bool fades) {
  if (!fades) return ShowElements();
  StopRoutine(_fading);
  _fading = StartRoutine(Fade());
}

Engine::Routine FadingListViewModel::Fade() {
  const auto animator = Owner().Find<Engine::Animator>();
  co_await Play(animator, "out", "Out");
  ShowElements();
  co_await Play(animator, "in", "In");
}

}  // namespace Quib
