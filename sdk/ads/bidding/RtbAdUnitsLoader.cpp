#include "sdk/ads/bidding/RtbAdUnitsLoader.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "engine/net/WebRequest.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Ads {

DESCRIBE(LineItem, void, networkLineItemId, networkName, estimatedCpm, mediatorCpm, paddingPercentage, shouldIgnore,
         isExact, isAdvancedBidding, isBackfill);
DESCRIBE(AdUnit, void, adUnitId, lineItems);

static const std::string _adUnitsKey = "KX.Ads.RTB.AdUnits", _lastDownloadKey = "KX.Ads.RTB.LastDownload";
static constexpr const char* _datePattern = "MM/dd/yyyy HH:mm:ss";

// ---- Parsing a response

bool AdUnit::IsValidAdUnit() const {
  auto isValid = [](const LineItem& item) { return !item.networkLineItemId.empty() && !item.networkName.empty(); };
  return !adUnitId.empty() && std::ranges::all_of(lineItems, isValid);
}

Waterfall::Waterfall(const AdUnit& adUnit) {
  for (const LineItem& item : adUnit.lineItems) AddLineItem(item);
}
void Waterfall::AddLineItem(const LineItem& item) {
  if (!GetLineItem(item.networkLineItemId, item.networkName)) _lineItems.push_back(item);
}

template <class F>
static const LineItem* First(const std::vector<LineItem>& items, F fits) {
  const auto found = std::ranges::find_if(items, fits);
  return found == items.end() ? nullptr : &*found;
}
const LineItem* Waterfall::GetLineItem(const std::string& networkLineItemId, const std::string& networkName) const {
  return First(_lineItems, [&](const LineItem& item) {
    return item.networkLineItemId == networkLineItemId && item.networkName == networkName;
  });
}
const LineItem* Waterfall::GetTopLineItem() const {
  return First(_lineItems, [](const LineItem& item) { return !item.isAdvancedBidding; });
}
const LineItem* Waterfall::GetLineItemBelow(double mediatorCpm) const {
  return First(_lineItems,
               [&](const LineItem& item) { return !item.isAdvancedBidding && item.mediatorCpm < mediatorCpm; });
}

// Returns no value if the response can't be parsed or contains an ad unit twice, and an empty map if any ad unit is
// invalid.
static std::optional<RtbAdUnitsLoader::AdUnits> ParseAdUnits(const std::string& body) {
  std::vector<AdUnit> list;
  try {
    list = Engine::Json::Read<std::vector<AdUnit>>(body);
  } catch (const Engine::Error&) { return {}; }
  RtbAdUnitsLoader::AdUnits adUnits;
  for (const AdUnit& adUnit : list) {
    if (!adUnits.try_emplace(adUnit.adUnitId, adUnit).second) return {};
  }
  if (!std::ranges::all_of(list, &AdUnit::IsValidAdUnit)) adUnits.clear();
  return adUnits;
}

// ---- From the cache, or from the service

bool RtbAdUnitsLoader::IsCacheTimeAboveRefreshInterval() const {
  auto last = Engine::DateTime::Parse(_prefs.GetString(_lastDownloadKey), _datePattern);
  return !last || !DateTimeExt::IsRecent(*last, _config.PexwoldCacheRefreshIntervalHours * 3600.0);
}

void RtbAdUnitsLoader::LoadAdUnits(const std::vector<std::string>& adUnitIds, const std::string& country) {
  auto cached = ParseAdUnits(_prefs.GetString(_adUnitsKey, "[]")).value_or(AdUnits());
  auto isKnown = [&](const std::string& id) { return id.empty() || cached.contains(id); };
  if (!IsCacheTimeAboveRefreshInterval() && std::ranges::all_of(adUnitIds, isKnown)) {
    _adUnits = std::move(cached);
  } else {
    Engine::Routines::Start(Request(adUnitIds, country));
  }
}

void RtbAdUnitsLoader::HandleResponse(const std::string& body) {
  auto adUnits = ParseAdUnits(body);
  if (!adUnits) return;
  _adUnits = std::move(*adUnits);
  _prefs.SetString(_adUnitsKey, body);
  _prefs.SetString(_lastDownloadKey, Engine::Time::Utc().Text(_datePattern));
  _prefs.Save();
}

// ---- The request

std::string RtbAdUnitsLoader::GenerateRequestSignature(const std::string& apiKey, std::vector<std::string> adUnitIds,
                                                       const std::string& secret) {
  std::ranges::sort(adUnitIds, [](const std::string& a, const std::string& b) {
    int32_t order = Engine::CompareText(a, b, true);
    return order != 0 ? order < 0 : Engine::CompareText(a, b) > 0;  // lower case before upper case
  });
  std::string text;
  for (const std::string& id : adUnitIds) text += id + ":";
  return Engine::Hex(Engine::Hmac("sha256", secret, text + apiKey));
}

static std::string Url(const std::string& apiKey, const std::vector<std::string>& adUnitIds,
                       const std::string& country) {
  using Engine::EscapeUrl;
  std::string url = PublisherConfig::GetConfig().AdUnitServiceUrl + "/v2/product/" + EscapeUrl(apiKey) + "/ad-units";
  char separator = '?';
  for (const std::string& id : adUnitIds) url += std::exchange(separator, '&') + ("adUnitId=" + EscapeUrl(id));
  if (!country.empty()) url += "&country=" + EscapeUrl(country);
  return url;
}

Engine::Routine RtbAdUnitsLoader::Request(std::vector<std::string> adUnitIds, std::string country) {
  const std::string apiKey = CommonConfig::GetApiKey();
  if (apiKey.empty() || _config.PexwoldAuthToken.empty() || _config.PexwoldSignatureSecret.empty()) co_return;
  Engine::WebRequest request("GET", Url(apiKey, adUnitIds, country));
  request.Headers = {
      {"Authorization", "Bearer " + _config.PexwoldAuthToken},
      {"X-Pexwold-Signature", GenerateRequestSignature(apiKey, adUnitIds, _config.PexwoldSignatureSecret)}};
  request.FollowsRedirections = false;
  request.TimeoutSeconds = _config.PexwoldRequestTimeoutSeconds;
  Engine::WebReply reply = co_await request.Send();
  if (reply.Result == Engine::WebResult::Success && reply.Status < 300) HandleResponse(reply.Text());
}

}  // namespace Kestrix::Ads
