#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Tells the player at home that a character can be promoted.
class PromotionAvailableInfoPopupViewModel : public ViewModel {
 public:
  void OpenCollectionScreen();  // shows those characters first
  void ClosePopup();
  DESCRIBED(PromotionAvailableInfoPopupViewModel)
};

}  // namespace Quib
