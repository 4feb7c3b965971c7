#pragma once

#include <map>
#include <string>

#include "engine/core/Any.h"

namespace Quib::Samples {

struct World;

// A battle of the arena that players can look up later. TeamOf creates its teams.
struct ArenaRecord {
  Engine::ValueList Attackers, Defenders;
  int32_t Stars = 0;  // negative: the time ran out
  int32_t Score = 0;
  std::map<std::string, int32_t> Scoring;  // points by scoring rule
};

// Stores the record, and returns its path below the address of all records.
std::string Keep(World& world, const ArenaRecord& record);

// Describes a TBattleCharacter or a TCharacterInfo.
template <class T>
Engine::Any FighterOf(const T& fighter) {
  std::string id;
  if constexpr (requires { fighter.CharacterId; }) {
    id = fighter.CharacterId;
  } else {
    id = fighter.Identifier;
  }
  Engine::ValueList boosts;
  for (const auto& [stat, value] : fighter.BoostMap) {
    boosts.push_back(Engine::ValueMap{{"stat", int32_t(stat)}, {"value", int32_t(value)}});
  }
  return Engine::ValueMap{{"identifier", id},
                          {"level", int32_t(fighter.Level)},
                          {"quality", int32_t(fighter.Quality)},
                          {"evolution", int32_t(fighter.Evolution)},
                          {"promotion", int32_t(fighter.Promotion)},
                          {"boostMapList", boosts}};
}
template <class List>
Engine::ValueList TeamOf(const List& fighters) {
  Engine::ValueList team;
  for (const auto& fighter : fighters) team.push_back(FighterOf(fighter));
  return team;
}

}  // namespace Quib::Samples
