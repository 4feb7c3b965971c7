#pragma once

#include "source/Common/ViewModels/PropertyBinding.h"
#include "source/Features/Ads/AdvertisementManager.h"

namespace Quib {

// What opens the wall of other offers, as long as an ad network has one. A member of the view model:
//   OfferWallButton _offerWall{ShowLoadingWheel};  // Show in OnShow, Hide in OnHide
class OfferWallButton : public Engine::Object {
 public:
  explicit OfferWallButton(PropertyBinding<bool>& showLoadingWheel) : _showLoadingWheel(showLoadingWheel) {}
  void Show();  // the wheel turns until the wall can be opened; the player is told of what he earns there
  void Hide();
  static void Press();  // tells the player when there is no wall now

  static inline int32_t ShownCards = 0;  // that have offered it, since the game was started
  static void ReportShownCards();

 private:
  void HandleState(EAdvertisementState state);
  PropertyBinding<bool>& _showLoadingWheel;
};

}  // namespace Quib
