#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A list that fades out before it shows something else, and in again. Its object has the animator.
class FadingListViewModel : public ViewModel {
 public:
  void OnHide() override;

 protected:
  void Change(bool fades);          // else at once
  virtual void ShowElements() = 0;  // the newest ones

 private:
  Engine::Routine Fade();
  Engine::RoutineHandle _fading;
  DESCRIBED(FadingListViewModel)
};

}  // namespace Quib
