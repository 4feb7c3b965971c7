#pragma once

#include "source/Features/Store/StoreFacade.h"

namespace Quib {

// All screens buy with this function what a card offers. If it costs gems, the player is asked first. During the
// payment the facade locks the screen, and then shows the goods. `tried` is called at once with whether a purchase has
// begun: the player may lack the means, or another one be under way. It isn't called if he says no.
// An offer that a rewarded video pays for shows one, without `tried`. One that was watched earlier but never claimed is
// used first.
void Buy(const StoreFacade::Card& card, int32_t amount = 1, Engine::Callback<void(bool hasBegun)> tried = {});

// For a popup that sells one product and has asked about its gems itself. False: no purchase has begun. `ended` isn't
// called if there is no video, or it isn't seen to its end.
bool BuyConfirmed(const std::shared_ptr<StoreProduct>& product, bool isInterstitial, StoreFacade::Ended ended = {});

// What the button of an offer that a video pays for says: "Watch a video", or "Free" if one waits to be claimed.
std::string PriceInVideos();

}  // namespace Quib
