#include "source/Features/LiveOps/InterstitialAppearancesCounter.h"

#include <map>

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;
using Appearances = std::map<std::string, int32_t>;

static constexpr EPersistentDataKey _key = EPersistentDataKey::InterstitialAppearances;

int32_t InterstitialAppearancesCounter::GetAppearancesCount(const std::string& eventId) {
  const auto appearances = Preferences::GetObject<Appearances>(_key);
  const auto known = appearances.find(eventId);
  return known == appearances.end() ? 0 : known->second;
}

void InterstitialAppearancesCounter::AddAppearancesCount(const std::string& eventId) {
  auto appearances = Preferences::GetObject<Appearances>(_key);
  ++appearances[eventId];
  Preferences::SetObject(_key, appearances);
  Preferences::Save();  // at once, so that a game that is killed doesn't show the popup once too often
}

}  // namespace Quib
