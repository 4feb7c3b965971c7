#include "source/Features/Store/Cards/OfferWallButton.h"

#include "framework/Frames/EventProxy.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Ads = AdvertisementManager;
using enum EAdvertisementState;

static constexpr const char *_title = "offerwall_popup_title", *_earned = "offerwall_popup_description",
                            *_tryLater = "offerwall_popup_try_later_description";

void OfferWallButton::Show() {
  Hide();
  Ads::OfferWall.OnChanged.Add(Engine::Bind<&OfferWallButton::HandleState>(this));
  _showLoadingWheel = Ads::OfferWall.State != Available;
}
void OfferWallButton::Hide() {
  Ads::OfferWall.OnChanged.Remove(Engine::Bind<&OfferWallButton::HandleState>(this));
  _showLoadingWheel = false;
}

void OfferWallButton::HandleState(EAdvertisementState state) {
  if (state == RewardGiven) UIManagerUtils::MessageBox({.Title = _title, .Message = _earned});
  _showLoadingWheel = state != Available;
}

void OfferWallButton::Press() {
  if (Ads::OfferWall.State == Available && Ads::IsOfferWallPlacementAvailable(EAdPlacement::StoreOfferWall)) {
    Morvent::EventProxy::InvokeNextFrame([] { Ads::ShowOfferWall(); });
  } else {
    UIManagerUtils::MessageBox({.Title = _title, .Message = _tryLater});
  }
}

void OfferWallButton::ReportShownCards() { Ads::SetOfferWallOpportunity(EAdPlacement::StoreOfferWall, ShownCards); }

}  // namespace Quib
