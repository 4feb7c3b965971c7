#pragma once

#include <memory>

#include "source/Battle/BattleInstanceData.h"

namespace Quib {

// The record of an arena battle: the teams at its start, and its result.
struct StatBoostDTO {
  int32_t stat = 0, value = 0;  // an EStatBoostType; ten-thousandths
  static Battle::StatBoosts ToStatBoost(const std::vector<StatBoostDTO>& boosts);
};
struct CharacterDto {
  std::string identifier;
  int32_t level = 0, quality = 0, evolution = 0, ActivatedPromotionLevel = 0, OwnedPromotionLevel = 0;
  std::vector<StatBoostDTO> statBoost;
  Battle::StatBoosts GadgetsTotalBoosts;
};
struct ArenaBattleScriptDto {
  std::vector<CharacterDto> leftTeam, rightTeam;         // the attackers, the defenders
  int64_t scoreDelta = 0;                                // points for the attacker
  int32_t starsCount = 0;                                // below 0: the battle ran out of time
  Engine::OrderedMap<std::string, int32_t> leftScoring;  // points by scoring rule, as the record lists them
  bool IsTimeoutBattle() const { return starsCount < 0; }
};

struct ArenaBattleScriptJsonParser {
  // Can be called on any thread. Throws FormatError or InvalidCastError if something is missing or has another type.
  static std::shared_ptr<ArenaBattleScriptDto> FromJson(std::string_view json);
};

}  // namespace Quib
