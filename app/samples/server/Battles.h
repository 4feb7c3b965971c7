#pragma once

#include <functional>
#include <optional>
#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "protocol/battle_retry.h"
#include "source/Features/Characters/Attributes/PredefinedStats.h"

namespace Quib::Battle {
class BattleDataFolder;
}

namespace Quib::Samples {

const Battle::BattleDataFolder& BattleData();  // what the designers say of fighters and skills

// A battle as the server has set it up. It plays it again when the player says how it ended.
struct OpenBattle {
  Client::TBattleParameters Parameters;  // both teams; the rest comes when it begins
  Battle::EVadovGameMode Mode = Battle::EVadovGameMode::None;
  std::string RegionId;
  // What the mode makes of it, its part of the answer included. A lost battle has no stars.
  std::function<void(const Client::TBattleResult& result, Client::TBattleResume& told, Visit& visit)> Finish;

  // Whether a game that was closed meanwhile may go on with it, and what it has to know for that.
  struct Kind {
    Client::TEBattleType Type;
    std::map<std::string, std::string> Data;  // besides its id
  };
  std::optional<Kind> GoesOnAs;

  std::string Call;  // that has begun it
  bool WentOn = false;
};
struct Battles {  // of a player
  std::optional<OpenBattle> Open;
  std::set<std::string> Ended;  // their ids
};

// One of the player's characters, in the place that is free next, within the stage's limits. Refused: whom he doesn't
// have, who is in the team already, and more than a team holds.
void AddFighter(Visit& visit, const std::string& characterId, std::vector<Client::TBattleCharacter>& team,
                const PredefinedStats& limits = {});
// Somebody whom a record describes: a defender of a stage or of another player, or an attacker whom a stage lends.
template <class Record>
void AddFighter(Visit& visit, const Record& record, std::vector<Client::TBattleCharacter>& team);

// Those whom the stage lends, then the player's own, within its limits. The game names both.
template <class Stage>
std::vector<Client::TBattleCharacter> AttackersOf(Visit& visit, const Stage& stage,
                                                  const std::vector<std::string>& ids) {
  std::vector<Client::TBattleCharacter> attackers;
  for (const Client::TPredefinedAttacker& attacker : stage.PredefinedAttackers) AddFighter(visit, attacker, attackers);
  const auto limits = stage.PredefinedStats.IsSet() ? PredefinedStats(*stage.PredefinedStats) : PredefinedStats();
  const std::vector<Client::TBattleCharacter> lent = attackers;
  for (const std::string& id : ids) {
    const bool isLent = std::ranges::any_of(lent, [&](const auto& one) { return one.Identifier == id; });
    if (!isLent) AddFighter(visit, id, attackers, limits);
  }
  return attackers;
}

// Has the player pay, which may refuse him, and gives the battle an id and a seed. The one that he has left counts as
// lost. A call that comes again, since its answer was lost, gets the battle that it has begun, and nobody pays twice.
const Client::TBattleParameters& Begin(Visit& visit, OpenBattle battle, const std::function<void()>& pay = [] {});
void CountAsLost(Visit& visit);  // the open battle, which nobody fights any more

}  // namespace Quib::Samples
