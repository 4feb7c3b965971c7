#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Tells the player at home that one of his characters can be promoted.
class PromotionAvailableInfoPopupViewModel : public ViewModel {
 public:
  void OpenCollectionScreen();  // with those characters in front
  void ClosePopup();
  DESCRIBED(PromotionAvailableInfoPopupViewModel)
};

}  // namespace Quib
