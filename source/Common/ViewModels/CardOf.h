#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A card of a list that listens to something while it shows a T. Lists let go of a card, or hand it the next element,
// without hiding it; this one hides then, so that OnShow and OnHide always come in turns.
template <class T>
class CardOf : public ViewModelOf<T> {
 public:
  void UpdateIfDirty(const Engine::Any& data) override {
    HideIfShown();
    ViewModelOf<T>::UpdateIfDirty(data);
  }
  void HandleDisable() override {
    HideIfShown();
    ViewModelOf<T>::HandleDisable();
  }

 private:
  void HideIfShown() {
    if (this->IsShown()) this->OnHide();
  }
};

}  // namespace Quib
