#pragma once

#include "app/samples/server/World.h"

namespace Quib::Samples {

struct PlayerStatBoosts {
  std::map<std::string, std::map<std::string, int16_t>> Levels;  // by group and category
  std::map<std::string, int32_t> Refunds;                        // by tab
  int64_t Day = 0;                                               // the day to which the refunds belong
};

// Returns what the boosts add to a character's stats, in ten-thousandths.
std::map<int32_t, int32_t> StatBoostsOf(ServerPlayer& player, const std::string& characterId);

}  // namespace Quib::Samples
