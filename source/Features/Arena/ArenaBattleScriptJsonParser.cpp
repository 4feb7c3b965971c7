/*
 * Reads a finished arena battle from JSON: its result, its scoring and both teams. Parsing goes
 * from the document down to teams, characters and boosts, and numbers pass through one strict
 * check. No error is caught on the way, so a bad value rejects the whole script instead of giving
 * a partial one.
 */
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"

#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Json.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/Gadgets/GadgetService.h"

namespace Quib {

using Engine::Any;

static int32_t ToNumber(const Any& value) {
  // Null, text and booleans become NAN, so that the one check below rejects them too.
  const double number = value.Is<int64_t>() || value.Is<double>() ? value.ToNumber() : NAN;
  // Comparisons with NAN are false, so the negated form catches it, where "> INT32_MAX" would let
  // it through. The limit also excludes -2147483648.
  if (!(std::abs(number) <= INT32_MAX)) throw Engine::FormatError("A battle script has a value that isn't a number.");
  // Drops the fraction: 3.7 becomes 3, -3.7 becomes -3.
  return int32_t(number);
}

static CharacterDto ParseCharacter(const Any& json) {
  CharacterDto character;
  // The script has one promotion level, which serves as both the owned and the activated one.
  character.ActivatedPromotionLevel = character.OwnedPromotionLevel = ToNumber(json["promotion"]);
  const auto& members = json.Get<Engine::ValueMap>();
  const Any identifier = members.at("identifier");  // throws if it is missing; it may be null
  if (!identifier.IsNone()) character.identifier = identifier.Get<std::string>();
  character.evolution = ToNumber(json["evolution"]);
  character.level = ToNumber(json["level"]);
  character.quality = ToNumber(json["quality"]);
  const Any boosts = members.at("boostMapList");  // throws if it is missing; it may be null
  if (!boosts.IsNone()) {
    for (const Any& boost : boosts.Get<Engine::ValueList>()) {
      character.statBoost.push_back({ToNumber(boost["stat"]), ToNumber(boost["value"])});
    }
  }
  character.GadgetsTotalBoosts = GadgetService::ParseGadgetsTotalBoostsFrom(json);
  return character;
}

static std::vector<CharacterDto> ParseTeam(const Any& json) {
  std::vector<CharacterDto> team;
  for (const Any& character : json.Get<Engine::ValueList>()) team.push_back(ParseCharacter(character));
  return team;
}

std::shared_ptr<ArenaBattleScriptDto> ArenaBattleScriptJsonParser::FromJson(std::string_view json) {
  const Any document = Engine::Json::Parse(json);
  auto script = std::make_shared<ArenaBattleScriptDto>();
  const Any result = document["battleResult"];
  script->starsCount = ToNumber(result["starsCount"]);
  script->scoreDelta = ToNumber(result["scoreDelta"]);
  const Any scoring = result["leftScoring"];
  // The scoring is optional: if it isn't a map, leftScoring stays empty.
  if (const auto* points = scoring.As<Engine::ValueMap>()) {
    for (const auto& [rule, value] : *points) script->leftScoring[rule] = ToNumber(value);
  }
  const Any parameters = document["battleParameters"];
  script->leftTeam = ParseTeam(parameters["leftTeam"]);
  script->rightTeam = ParseTeam(parameters["rightTeam"]);
  return script;
}

Battle::StatBoosts StatBoostDTO::ToStatBoost(const std::vector<StatBoostDTO>& boosts) {
  Battle::StatBoosts sum;
  for (const StatBoostDTO& boost : boosts) {
    // Adds up boosts of the same stat, so two entries for one stat end as one sum; an empty list
    // adds nothing.
    sum[Battle::EStatBoostType(boost.stat)] += Battle::CustomFloat(boost.value, Battle::BattleUtils::BoostExpParser);
  }
  return sum;
}

}  // namespace Quib
