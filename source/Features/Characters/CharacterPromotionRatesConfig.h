#pragma once

#include <array>
#include <optional>
#include <string>
#include <unordered_map>

#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"

namespace Quib {

namespace Client {
struct TCharacterPromotionConfig;
}

// The rewards in exchange for a promotion that the player already owns.
class CharacterPromotionRatesConfig {
 public:
  static constexpr int32_t MAX_ITEMS = 7;  // promotion levels
  using Rate = std::optional<GIQuantifiedGameItemReference>;

  explicit CharacterPromotionRatesConfig(const Client::TCharacterPromotionConfig& record);
  Rate GetDefaultRate(const std::string& productId, int32_t promotionLevel) const;  // "": it wasn't bought
  Rate GetRotationStoreRate(int32_t promotionLevel) const;

 private:
  using Rates = std::array<Rate, MAX_ITEMS>;  // index 0 is level 1
  template <class Records>
  static Rates Read(const Records& records);
  static Rate Get(const Rates& rates, int32_t promotionLevel);

  Rates _default, _rotationStore;
  std::unordered_map<std::string, Rates> _byProduct;  // only products with rates of their own
};

}  // namespace Quib
