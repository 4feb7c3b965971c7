#include "source/Game/BattleData/GlobalDataAsset.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(GlobalDataAsset, Engine::DataAsset, GlobalData);

Battle::GlobalVariableMap GlobalDataAsset::GetGlobalData() const {
  Battle::GlobalVariableMap map;
  for (const auto& [name, value] : GlobalData) {
    auto variable = Engine::EnumValue<Battle::EGlobalVadovVariable>(name, true);
    if (!variable || size_t(*variable) >= map.size()) {
      throw Engine::ArgumentError("There is no global variable '" + name + "'.", "Variable");
    }
    map[size_t(*variable)] = Battle::CustomFloat::Parse(value);
  }
  return map;
}

}  // namespace Quib
