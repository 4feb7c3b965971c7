#pragma once

#include "source/Features/Store/StoreFacade.h"

namespace Quib {

// Buys what a card offers. If the offer costs gems, the player is asked first. The facade locks the screen during the
// payment, and then shows the goods. `tried` receives whether a purchase has begun: the player may be unable to pay, or
// another purchase may be under way. It isn't called if the player says no. If an offer is paid for with a rewarded
// video, this shows one, and `tried` isn't called. A video that was watched earlier but never claimed is used first.
void Buy(const StoreFacade::Card& card, int32_t amount = 1, Engine::Callback<void(bool hasBegun)> tried = {});

// For a popup that sells one product, and has already asked whether to spend the gems. Returns false if no purchase has
// begun. For an offer that is paid for with a video, `ended` is called only if the video was watched and claimed.
bool BuyConfirmed(const std::shared_ptr<StoreProduct>& product, bool isInterstitial, StoreFacade::Ended ended = {});

// Returns the button's text for an offer that is paid for with a video: "Watch a video", or "Free" if a watched one is
// unclaimed.
std::string VideoButtonText();

}  // namespace Quib
