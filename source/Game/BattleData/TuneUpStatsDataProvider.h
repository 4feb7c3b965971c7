#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace Quib {

struct TuneUpStatsAsset;
struct TuneUpStatsData;

// The tune-ups of the stats bundle, by their exact ids. Main thread only.
class TuneUpStatsDataProvider {
 public:
  static constexpr std::string_view TUNEUP_STATS_PREFIX = "tuneup_stats_";
  static std::string GetTuneUpStatsDataKey(std::string_view tuneUpStatsName);
  static bool CheckIsTuneUpStatsFileName(std::string_view filename) {
    return filename.starts_with(TUNEUP_STATS_PREFIX);
  }

  std::shared_ptr<const TuneUpStatsData> GetTuneUpStatsData(const std::string& id);  // null: unknown; FormatError
  Engine::Ref<TuneUpStatsAsset> LoadTuneUpStatsData(const std::string& id) const;

 private:
  std::map<std::string, std::shared_ptr<const TuneUpStatsData>> _tuneUpStatsCache;
};

}  // namespace Quib
