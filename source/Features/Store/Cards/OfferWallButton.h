#pragma once

#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Features/Ads/AdvertisementManager.h"

namespace Quib {

// The button that opens an ad network's wall of offers, if one has such a wall. Make it a member of the view model:
//   OfferWallButton _offerWall{ShowLoadingWheel};  // Show in OnShow, Hide in OnHide
class OfferWallButton : public Engine::Object {
 public:
  explicit OfferWallButton(PropertyBinding<bool>& showLoadingWheel) : _showLoadingWheel(showLoadingWheel) {}
  // Shows the wheel until the wall can be opened. Until Hide is called, the player sees a message for each reward
  // earned there.
  void Show();
  void Hide();
  static void Press();  // if there is no wall now, the player sees a message

  static inline int32_t ShownCards = 0;  // how many cards have offered the wall since the start of the game
  static void ReportShownCards();

 private:
  void HandleState(EAdvertisementState state);
  PropertyBinding<bool>& _showLoadingWheel;
};

}  // namespace Quib
