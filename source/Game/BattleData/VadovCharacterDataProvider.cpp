/*
 * Loads a character's stats asset by its key, converts it to the battle's CharacterData and caches
 * the result, so that the asset itself needn't be kept.
 */
#include "source/Game/BattleData/VadovCharacterDataProvider.h"

#include "source/Game/BattleData/StatsDataAsset.h"

namespace Quib {

using Battle::CharacterData;

const std::shared_ptr<const CharacterData>& VadovCharacterDataProvider::GetCharacterData(std::string_view characterId) {
  return _characterCache.FindOrRead(characterId, [&]() -> const auto& {
    // Static, because the method returns a reference that must outlive the call. All missing
    // characters share this record, and it isn't added to the cache.
    static const auto empty = std::make_shared<const CharacterData>(CharacterData::EmptyData());
    Engine::Ref<StatsDataAsset> asset = LoadStatsAsset(characterId);
    if (!asset) return empty;
    return _characterCache.Add(characterId, std::make_shared<const CharacterData>(asset->GetCharacterData()));
  });
}

Engine::Ref<StatsDataAsset> VadovCharacterDataProvider::LoadStatsAsset(std::string_view characterId) {
  return BattleDataAssets::LoadFromStats<StatsDataAsset>(
      Battle::JsonCharacterDataProvider::GetCharacterDataKey(characterId));
}

}  // namespace Quib
