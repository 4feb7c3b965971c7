/*
 * Copies the global numbers out of their asset once, in the constructor, and answers all later
 * questions from that copy. If the asset is missing, the provider still works and gives zeros.
 */
#include "source/Game/BattleData/GlobalVadovDataProvider.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/BattleData/BattleDataAssets.h"
#include "source/Game/BattleData/GlobalDataAsset.h"

namespace Quib {

GlobalVadovDataProvider::GlobalVadovDataProvider(std::string version) : _version(std::move(version)) {
  if (Engine::Ref<GlobalDataAsset> asset = LoadGlobalDataAsset()) {
    _globalVariableMap = asset->GetGlobalData();
  } else {
    QuibDebug::LogError("The battle has no global data, so all global variables are 0.");
  }
}

Battle::CustomFloat GlobalVadovDataProvider::GetGlobalVariableValue(Battle::EGlobalVadovVariable variable) const {
  size_t place = size_t(variable);
  // A negative value becomes a huge size_t, so this one check covers both ends.
  if (place >= _globalVariableMap.size()) return Battle::CustomFloat::Zero;
  // A variable that the data don't mention counts as 0.
  return _globalVariableMap[place].value_or(Battle::CustomFloat::Zero);
}

Engine::Ref<GlobalDataAsset> GlobalVadovDataProvider::LoadGlobalDataAsset() {
  return BattleDataAssets::LoadFromStats<GlobalDataAsset>(Battle::JsonGlobalVadovDataProvider::GetGlobalFileKey());
}

}  // namespace Quib
