/*
 * Turns the stored pairs of name and value into a table with a place for each variable. The place
 * of a variable that the data don't mention stays empty.
 */
#include "source/Game/BattleData/GlobalDataAsset.h"

#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(GlobalDataAsset, Engine::DataAsset, GlobalData);

Battle::GlobalVariableMap GlobalDataAsset::GetGlobalData() const {
  Battle::GlobalVariableMap map;
  for (const auto& [name, value] : GlobalData) {
    auto variable = Engine::EnumValue<Battle::EGlobalVadovVariable>(name, true);
    // The second check keeps the index below inside the table.
    if (!variable || size_t(*variable) >= map.size()) {
      QuibDebug::LogWarning("This version of the game doesn't know the global variable '" + name +
                            "' of newer battle data.");
      continue;
    }
    // If a name occurs twice, the last value counts.
    map[size_t(*variable)] = Battle::CustomFloat::Parse(value);
  }
  return map;
}

}  // namespace Quib
