#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

namespace Quib {

class GIBaseItem;

// Asks the player before gems are spent, on layer 1 or 2. `confirmed` is called without a question if the player lacks
// the gems (buying then leads to the shop) or is in the first tutorial. It isn't called if the player says no.
struct GemConfirmation {
  using Confirmed = Engine::Callback<void()>;
  // {0} in the text of the key is the price.
  static void Show(int32_t gems, const std::string& messageKey, Confirmed confirmed, int32_t layer = 1);
  // Only prices in gems are asked about. Without a `costItem` the price is money.
  static void Show(int32_t price, const std::shared_ptr<GIBaseItem>& costItem, const std::string& messageKey,
                   Confirmed confirmed, int32_t layer = 1);
};

}  // namespace Quib
