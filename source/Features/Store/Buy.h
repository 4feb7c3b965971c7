#pragma once

#include "source/Features/Store/StoreFacade.h"

namespace Quib {

// The one way in which screens buy what a card offers. Before gems are spent he is asked. While it is paid the facade
// locks the screen, and then shows what he has got; `ended` hears of that, but not of a no.
void Buy(const StoreFacade::Card& card, int32_t amount = 1, StoreFacade::Ended ended = {});

// The same where a rewarded video pays: one that he has watched before and never claimed, or a new one.
void BuyWithVideo(const StoreFacade::Card& card);

}  // namespace Quib
