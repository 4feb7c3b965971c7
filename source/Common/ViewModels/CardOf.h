#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A card in a list that listens to something while it shows a T. Lists release a card, or give it the next element,
// without hiding it. This class then calls OnHide itself, so that OnShow and OnHide always alternate.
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
