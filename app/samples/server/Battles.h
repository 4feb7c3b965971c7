#pragma once

#include <functional>
#include <map>
#include <optional>

#include "app/samples/server/Answer.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "protocol/battle_retry.h"
#include "source/Features/Characters/Models/PredefinedStats.h"

namespace Quib::Battle {
class BattleDataFolder;
}

namespace Quib::Samples {

const Battle::BattleDataFolder& BattleData();  // what the designers say of fighters and skills

// A battle as the server has set it up. When the player reports the result, the server plays the battle again to check
// it.
struct OpenBattle {
  Client::TBattleParameters Parameters;  // both teams; the rest comes when it begins
  Battle::EVadovGameMode Mode = Battle::EVadovGameMode::None;
  std::string RegionId;
  bool FillsStarCrate = true;  // by the stars that the player wins
  // Applies the result for the mode, and fills the mode's part of the answer. A lost battle has no stars.
  std::function<void(const Client::TBattleResult& result, Client::TBattleResume& told, Visit& visit)> Finish;

  // Tells a game that was closed meanwhile what it needs to go on with the battle.
  struct Kind {
    Client::TEBattleType Type;
    std::map<std::string, std::string> Data;  // besides the battle's id
  };
  std::optional<Kind> GoesOnAs;

  std::string Call;  // the call that has begun it, and what else makes it another battle
  bool WentOn = false;
};
struct Battles {  // of a player
  std::optional<OpenBattle> Open;
  std::map<std::string, std::string> Ended;  // by id: the call whose result has counted; "": none, it was given up
};

// Adds one of the player's characters in the next free place, within the stage's limits. Refuses characters whom the
// player lacks or who are in the team already, and more than a team holds.
void AddFighter(Visit& visit, const std::string& characterId, std::vector<Client::TBattleCharacter>& team,
                const PredefinedStats& limits = {});
// Adds a fighter described by a record: a defender of a stage or of another player, or an attacker whom a stage lends.
template <class Record>
void AddFighter(Visit& visit, const Record& record, std::vector<Client::TBattleCharacter>& team);
int32_t PowerOf(const Client::TBattleCharacter& fighter);  // as the game shows it

// The attackers whom the stage lends, then the player's own, within the stage's limits. The game names both.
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

// Calls `pay`, which may refuse the player, and gives the battle an id and a seed. An open battle counts as lost. A
// call that is repeated because its answer was lost gets the same battle, and is not paid twice.
const Client::TBattleParameters& Begin(Visit& visit, OpenBattle battle, const std::function<void()>& pay = [] {});
void CountAsLost(Visit& visit);  // the open battle, which isn't fought any more

}  // namespace Quib::Samples
