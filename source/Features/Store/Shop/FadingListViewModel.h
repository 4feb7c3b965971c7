#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// A list that fades out before it shows other elements, and then in again. Its object has the animator.
class FadingListViewModel : public ViewModel {
 public:
  void OnHide() override;

 protected:
  void Change(bool fades);          // fades false: changes at once
  virtual void ShowElements() = 0;  // shows the newest elements

 private:
  Engine::Routine Fade();
  Engine::RoutineHandle _fading;
  DESCRIBED(FadingListViewModel)
};

}  // namespace Quib
