#pragma once

#include <functional>
#include <map>
#include <optional>

#include "app/samples/server/Endpoint.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_results.h"
#include "protocol/battle_retry.h"
#include "source/Features/Characters/Models/PredefinedStats.h"

namespace Quib::Battle {
class BattleDataFolder;
}

namespace Quib::Samples {

const Battle::BattleDataFolder& BattleData();  // the authored data of fighters and skills

// A battle as the server has set it up. When the player reports the result, the server repeats the battle to check it.
struct OpenBattle {
  Client::TBattleParameters Parameters;  // Begin adds the id and the seed
  Battle::EVadovGameMode Mode = Battle::EVadovGameMode::None;
  std::string RegionId;
  bool FillsStarCrate = true;  // the player's stars count towards the star crate
  // Applies the result to the mode, and fills the mode's part of the response. A lost battle has no stars.
  std::function<void(const Client::TBattleResult& result, Client::TBattleResume& response, ServerCall& call)> Finish;

  // What the game needs to resume the battle after a restart.
  struct ResumeInfo {
    Client::TEBattleType Type;
    std::map<std::string, std::string> Data;  // besides the id of the battle
  };
  std::optional<ResumeInfo> ResumeData;

  std::string Call;  // the call that has begun it, and anything else that distinguishes it from another battle
  bool WasResumed = false;
};
struct Battles {  // per player
  std::optional<OpenBattle> Open;
  // By id: the call that reported the accepted result; "": none, the battle counted as lost.
  std::map<std::string, std::string> Ended;
};

// Adds one of the player's characters in the next free place, with its values kept within `limits`. Refuses characters
// that the player doesn't own or that are already in the team, and more than a team can hold.
void AddFighter(ServerCall& call, const std::string& characterId, std::vector<Client::TBattleCharacter>& team,
                const PredefinedStats& limits = {});
// Adds a fighter described by a record: a defender of a stage or of another player, or an attacker that a stage
// provides.
template <class Record>
void AddFighter(ServerCall& call, const Record& record, std::vector<Client::TBattleCharacter>& team);
int32_t PowerOf(const Client::TBattleCharacter& fighter);  // the same value as the game shows

// Returns the attackers that the stage provides, then the player's own, within the stage's limits. `ids` names both.
template <class Stage>
std::vector<Client::TBattleCharacter> AttackersOf(ServerCall& call, const Stage& stage,
                                                  const std::vector<std::string>& ids) {
  std::vector<Client::TBattleCharacter> attackers;
  for (const Client::TPredefinedAttacker& attacker : stage.PredefinedAttackers) AddFighter(call, attacker, attackers);
  const auto limits = stage.PredefinedStats.IsSet() ? PredefinedStats(*stage.PredefinedStats) : PredefinedStats();
  const std::vector<Client::TBattleCharacter> lent = attackers;
  for (const std::string& id : ids) {
    const bool isLent = std::ranges::any_of(lent, [&](const auto& one) { return one.Identifier == id; });
    if (!isLent) AddFighter(call, id, attackers, limits);
  }
  return attackers;
}

// Calls `pay`, which may refuse the player, and gives the battle an id and a seed. A battle that is still open counts
// as lost. If the client repeats the call because the response was lost, it gets the same battle and doesn't pay twice.
const Client::TBattleParameters& Begin(ServerCall& call, OpenBattle battle, const std::function<void()>& pay = [] {});
void CountAsLost(ServerCall& call);  // ends the open battle as a defeat

}  // namespace Quib::Samples
