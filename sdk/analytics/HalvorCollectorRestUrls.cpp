#include "sdk/analytics/HalvorCollectorRestUrls.h"

#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/net/WebRequest.h"
#include "sdk/analytics/AnalyticsConfig.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Analytics {

// Skips an invalid address. The default address contains the API key and must not be logged.
static void Add(std::vector<HalvorUrl>& urls, const std::string& url, bool isDefault) {
  auto address = Engine::Address::Parse(url);
  if (address && !address->Host.empty()) {
    urls.push_back({address->Host, address->Text(), isDefault});
  } else {
    Engine::Log::Error("Invalid URL of the collector: " + (isDefault ? "the default one" : url));
  }
}

static std::vector<HalvorUrl> Urls(const std::string& host, const std::string& path,
                                   const std::vector<std::string>& alternatives) {
  std::vector<HalvorUrl> urls;
  if (!host.empty()) Add(urls, "https://" + CommonConfig::GetApiKey() + "." + host + path, true);
  for (const std::string& url : alternatives) Add(urls, url, false);
  return urls;
}

std::vector<HalvorUrl> HalvorCollectorRestUrlsProvider::RegisterUrls() {
  return Urls(PublisherConfig::GetConfig().CollectorRegisterHost, "/register",
              AnalyticsConfig::GetConfig()._registerAlternativeUrls);
}
std::vector<HalvorUrl> HalvorCollectorRestUrlsProvider::EventsUrls() {
  return Urls(PublisherConfig::GetConfig().CollectorEventsHost, "/event",
              AnalyticsConfig::GetConfig()._eventsAlternativeUrls);
}

static int32_t HashOf(const HalvorUrl& url) { return int32_t(Engine::Crc32({url.Url.begin(), url.Url.end()})); }

HalvorCollectorRestUrlsPrioritizer::HalvorCollectorRestUrlsPrioritizer(std::vector<HalvorUrl> urls, std::string key,
                                                                       IBrisomiPlayerPrefs& prefs)
    : _urls(std::move(urls)), _key(std::move(key)), _prefs(prefs) {
  Sort();
}

void HalvorCollectorRestUrlsPrioritizer::Prioritize(const HalvorUrl& successfulUrl) {
  int32_t hash = HashOf(successfulUrl);
  if (!_prefs.HasKey(_key) || _prefs.GetInt(_key) != hash) {
    _prefs.SetInt(_key, hash);
    _prefs.Save();
  }
  Sort();
}

void HalvorCollectorRestUrlsPrioritizer::Sort() {
  if (!_prefs.HasKey(_key)) return;
  auto last = std::ranges::find(_urls, _prefs.GetInt(_key), HashOf);
  if (last != _urls.end()) std::rotate(_urls.begin(), last, last + 1);
}

}  // namespace Kestrix::Analytics
