#include "source/Core/QuibPlatform/Provider/VadovCharacterDataProvider.h"

#include "source/Business/Gameplay/NewVadov/DataImport/StatsDataAsset.h"

namespace Quib {

using Battle::CharacterData;

std::shared_ptr<const CharacterData> VadovCharacterDataProvider::GetCharacterData(std::string_view characterId) {
  return _characterCache.FindOrRead(characterId, [&] {
    Engine::Ref<StatsDataAsset> asset = LoadStatsAsset(characterId);
    if (!asset) return std::make_shared<const CharacterData>(CharacterData::EmptyData());
    return _characterCache.Keep(characterId, std::make_shared<const CharacterData>(asset->GetCharacterData()));
  });
}

Engine::Ref<StatsDataAsset> VadovCharacterDataProvider::LoadStatsAsset(std::string_view characterId) {
  return BattleDataAssets::LoadFromStats<StatsDataAsset>(
      Battle::JsonCharacterDataProvider::GetCharacterDataKey(characterId));
}

}  // namespace Quib
