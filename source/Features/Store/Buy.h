#pragma once

#include "source/Features/Store/StoreFacade.h"

namespace Quib {

// All screens buy with this function what a card offers. If it costs gems, the player is asked first. During the
// payment the facade locks the screen, and then shows the goods. `ended` is called after the purchase or its failure,
// but not if the player says no.
void Buy(const StoreFacade::Card& card, int32_t amount = 1, StoreFacade::Ended ended = {});

// The same for an offer that is paid by a rewarded video. A video that was watched earlier but never claimed is used
// first.
void BuyWithVideo(const StoreFacade::Card& card);

}  // namespace Quib
