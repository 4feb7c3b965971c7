#include "sdk/analytics/AnalyticsProviders.h"

#include "sdk/core/NativeInfo.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Analytics {

static const std::string _clientIdKey = "Kestrix.Analytics.ClientGeneratedKey";

// Returns the stored id, or a new one. Earlier versions used other keys. They are checked in the same order as then, so
// that a device keeps its id.
static std::string FindClientId(const IBrisomiPlayerPrefs& prefs) {
  for (const std::string& key : {std::string("Kestrix.Analytics.Default.ClientGeneratedKey"),
                                 std::string("Kestrix.Analytics.Web.ClientGeneratedKey"), _clientIdKey,
                                 std::string("Kestrix.Analytics.ClientGeneratedId")}) {
    std::string id = prefs.GetString(key);
    if (!id.empty()) return id;
  }
  return IdGenerator::GetUniqueId();
}

ClientIdProvider::ClientIdProvider(IBrisomiPlayerPrefs& prefs) : ClientId(FindClientId(prefs)) {
  prefs.SetString(_clientIdKey, ClientId);
  prefs.Save();
}

std::string StoreProvider::Store() const {
  return _overriddenStore.empty() ? Engine::EnumName(NativeInfo::GetHalvorStore()) : _overriddenStore;
}
void StoreProvider::OverrideStore(const std::string& store) { _overriddenStore = Engine::ToLower(store); }

void DistributionChannelProvider::OverrideDistributionChannel(const std::string& channel) {
  _distributionChannel = Engine::ToLower(channel);
}

}  // namespace Kestrix::Analytics
