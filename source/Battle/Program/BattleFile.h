#pragma once

#include <string>

#include "engine/core/Any.h"
#include "source/Battle/BattleReplay.h"

namespace Quib::Battle {

class BattleDataFolder;

// A battle as a JSON document: who fights, the seed, what is counted, and for a finished one the player's decisions.
struct BattleFile {
  Engine::Any Document;
  BattleValidationData Battle;

  // An error's message says what is wrong where.
  static BattleFile Open(const std::string& path, const BattleDataFolder& data);
  static BattleFile Parse(std::string_view json, const BattleDataFolder& data);
  static BattleFile Parse(std::string_view json);  // for callers with their own battle data: the names aren't checked
  static EVadovGameMode GetGameMode(std::string_view word);  // any other word: the campaign

 private:
  void Check(const BattleDataFolder& data) const;
};

}  // namespace Quib::Battle
