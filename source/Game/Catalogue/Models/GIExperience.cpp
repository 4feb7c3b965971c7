#include "source/Game/Catalogue/Models/GIExperience.h"

#include <numeric>

namespace Quib {

void GIExperience::Prepare() {
  _experiencePerLevel.clear();
  for (const auto& [level, entry] : Data().RewardedLevelCurveEntries) {
    if (level < 0) continue;
    _experiencePerLevel.resize(size_t(level) + 1, -1);
    _experiencePerLevel.back() = entry.Value;
  }
}

int32_t GIExperience::MaxLevel() const {
  return Data().MaxLevel >= 1 ? int32_t(Data().MaxLevel) : int32_t(_experiencePerLevel.size()) - 1;
}

const std::string& GIExperience::RewardPerLevel(int32_t level) const {
  static const std::string none;
  auto entry = Data().RewardedLevelCurveEntries.find(level);
  return entry == Data().RewardedLevelCurveEntries.end() ? none : entry->second.RewardReference;
}

int32_t GIExperience::GetExperienceFromLevelInterval(int32_t startLevel, int32_t endLevel) const {
  const auto& levels = _experiencePerLevel;
  const size_t start = size_t(std::max(startLevel, 0)), end = std::min(size_t(std::max(endLevel, 0)), levels.size());
  return start < end ? std::accumulate(levels.begin() + ptrdiff_t(start), levels.begin() + ptrdiff_t(end), 0) : 0;
}

}  // namespace Quib
