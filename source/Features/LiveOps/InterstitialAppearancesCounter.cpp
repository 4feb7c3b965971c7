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
  Preferences::Save();  // a game that is killed must not show it once more
}

}  // namespace Quib
