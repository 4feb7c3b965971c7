#pragma once

#include <functional>
#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "source/Features/Characters/PredefinedStats.h"

namespace Quib::Samples {

// A battle as the server has set it up. It plays it again when the player says how it ended.
struct OpenBattle {
  Client::TBattleParameters Parameters;  // both teams; the rest comes when it begins
  Battle::EVadovGameMode Mode = Battle::EVadovGameMode::None;
  std::string RegionId;
  // What the mode makes of it, its part of the answer included. A lost battle has no stars.
  std::function<void(const Client::TBattleResult& result, Client::TBattleResume& told, Visit& visit)> Finish;
};
struct Battles {                           // of a player
  std::map<std::string, OpenBattle> Open;  // by id
  std::set<std::string> Ended;
};

// One of the player's characters, in the place that is free next, within the stage's limits. He is refused whom he
// doesn't have.
void AddFighter(Visit& visit, const std::string& characterId, std::vector<Client::TBattleCharacter>& team,
                const PredefinedStats& limits = {});
// Somebody whom the catalogue describes: a defender of a stage, or an attacker whom it lends.
template <class Record>
void AddFighter(Visit& visit, const Record& record, std::vector<Client::TBattleCharacter>& team);

// Gives it an id and a seed.
const Client::TBattleParameters& Begin(Visit& visit, OpenBattle battle);

}  // namespace Quib::Samples
