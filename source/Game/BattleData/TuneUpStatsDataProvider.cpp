/*
 * Looks up tune-ups by id and keeps each converted one in a map, so that its asset is loaded and
 * parsed only once.
 */
#include "source/Game/BattleData/TuneUpStatsDataProvider.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/BattleData/BattleDataAssets.h"
#include "source/Game/BattleData/TuneUpStatsData.h"

namespace Quib {

std::string TuneUpStatsDataProvider::GetTuneUpStatsDataKey(std::string_view tuneUpStatsName) {
  return std::string(TUNEUP_STATS_PREFIX) + std::string(tuneUpStatsName);
}

std::shared_ptr<const TuneUpStatsData> TuneUpStatsDataProvider::GetTuneUpStatsData(const std::string& id) {
  auto known = _tuneUpStatsCache.find(id);
  if (known != _tuneUpStatsCache.end()) return known->second;
  Engine::Ref<TuneUpStatsAsset> asset = LoadTuneUpStatsData(id);
  if (!asset) {
    QuibDebug::LogError("Unknown tune-up: '" + id + "'.");
    // A failure isn't cached: the next request for this id tries to load it again and logs again.
    return nullptr;
  }
  auto stats = std::make_shared<const TuneUpStatsData>(asset->TuneUpStatsData);
  _tuneUpStatsCache.emplace(id, stats);
  return stats;
}

Engine::Ref<TuneUpStatsAsset> TuneUpStatsDataProvider::LoadTuneUpStatsData(const std::string& id) const {
  // The id "x" leads to the file "tuneup_stats_x.asset".
  return BattleDataAssets::LoadFromStats<TuneUpStatsAsset>(GetTuneUpStatsDataKey(id) + ".asset");
}

}  // namespace Quib
