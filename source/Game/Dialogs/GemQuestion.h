#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

namespace Quib {

class GIBaseItem;

// Asks before gems are spent, on layer 1 or 2. Who can't pay isn't asked, for he is led to the shop, and neither is who
// is still being taught: then it is done at once. Nothing is told of a no.
struct GemQuestion {
  using Confirmed = Engine::Callback<void()>;
  // {0} in the text of the key is the price.
  static void Ask(int32_t gems, const std::string& messageKey, Confirmed confirmed, int32_t layer = 1);
  // A price of something else is paid at once, and so is money: there the item is null.
  static void Ask(int32_t price, const std::shared_ptr<GIBaseItem>& costItem, const std::string& messageKey,
                  Confirmed confirmed, int32_t layer = 1);
};

}  // namespace Quib
