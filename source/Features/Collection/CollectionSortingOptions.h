#pragma once

#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class CharacterDataInfo;
class LocalizationService;

ENUM(ESortingCriteria, Default, Power, Rank, LevelUp, TuneUp, Rarity, Alphanumeric, MaxPower, RankUpProgress,
     CharacterPromotion);

// The sort orders for the player's characters.
struct CollectionSortingOptions {
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  // Equal characters keep their order.
  static void Order(ESortingCriteria criteria, Characters& characters, const std::unordered_set<std::string>& favorites,
                    LocalizationService& localization);
};

}  // namespace Quib
