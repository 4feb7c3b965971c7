/*
 * Gathers the keys and values of one ad event in a map and hands them to the analytics. The
 * chained methods fill the map, and those for settings look up the configuration when they are
 * called, using the ad type from the constructor. Send then adds frame rates and time, forms the
 * event's name and lets the sampling decide whether it goes out.
 */
#include "sdk/ads/events/EventPayload.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "sdk/ads/config/AdsSupplyConfig.h"
#include "sdk/ads/events/FpsReporter.h"
#include "sdk/ads/services/AdsEventsSamplingService.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

static AdsEventsSamplingService& Sampling() { return KestrixServiceFactory::GetService<AdsEventsSamplingService>(); }

// ---- Content of an event

EventPayload::EventPayload(EventType eventType, AdType adType) : _eventType(eventType), _adType(adType) {
  if (adType != AdType::NONE) With(EventKey::AD_TYPE, adType);
}

EventPayload& EventPayload::With(const char* key, Engine::Any value) {
  _info.Add(key, std::move(value));
  return *this;
}
EventPayload& EventPayload::WithPlacement(const char* key, const Placement& placement) {
  With(key, placement.Primary);
  _info.Add(std::string(key) + "_extras", placement.SerializeExtras());
  return *this;
}
EventPayload& EventPayload::WithNetwork(const std::string& network) {
  // An empty name becomes "unknown", so the key is present in either case.
  return With(EventKey::AD_NETWORK, network.empty() ? "unknown" : Engine::ToLower(network));
}
EventPayload& EventPayload::WithAdsEnabled() {
  ConfigSource source = AdsSupplyConfig::GetAdsEnabledSource(_adType);
  return With(EventKey::ADS_ENABLED_ID, source.Id)
      .With(EventKey::ADS_ENABLED_DESCRIPTION, source.Description)
      .With(EventKey::ADS_ENABLED_VERSION, source.Version);
}
EventPayload& EventPayload::WithSupplyConfig(const Placement& placement) {
  ConfigSource source = AdsSupplyConfig::GetSupplyConfigSource(_adType, placement);
  return With(EventKey::SUPPLY_CONFIG_ID, source.Id)
      .With(EventKey::SUPPLY_CONFIG_DESCRIPTION, source.Description)
      .With(EventKey::SUPPLY_CONFIG_VERSION, source.Version);
}
EventPayload& EventPayload::AddIsSessionTracked() {
  return With(EventKey::IS_TRACKED_SESSION, Sampling().IsSamplingEnabled());
}

// ---- Sending it

void EventPayload::Send() {
  // Comes before the sampling decision because it also starts and ends the banner's recording,
  // which must happen even if this event is not sent.
  AddFrames();
  AddTime();
  const std::string name = "sys." + Engine::ToLower(Engine::EnumName(_eventType));
  auto events = Analytics::AnalyticsPackage::AnalyticsEventApi;
  if (events && Sampling().ShouldSendEvent(name)) {
    events->TrackCustomEvent(name, _info, Analytics::EventPriority::High);
  }
}

// Measures the frame rate while a banner is shown, and adds it to the event for the banner's end.
void EventPayload::AddFrames() {
  auto reporter = KestrixServiceFactory::GetServiceIfExists<FpsReporter>();
  if (!reporter || _adType != AdType::BANNER) return;
  if (_eventType == EventType::AD_DISPLAYED) reporter->StartBanner();
  if (_eventType != EventType::AD_DISMISSED) return;
  // Ends the recording as well. The result is null if no banner was started.
  auto banner = reporter->EndBanner();
  // Without a frame the average would be 0 / 0. Both recorders receive the same frames, so one
  // count is enough.
  if (!banner || banner->Right.Count() == 0) return;
  _info[EventKey::FPS_AVG] = banner->Left.FpsAvg();
  _info[EventKey::FPS_MIN] = banner->Left.FpsMin();
  _info[EventKey::FPS_MAX] = banner->Left.FpsMax();
  _info[EventKey::FPS_WELFORD_MEAN] = banner->Right.Mean();
  _info[EventKey::FPS_WELFORD_VARIANCE] = banner->Right.Variance();
}

void EventPayload::AddTime() {
  if (auto found = _info.find(EventKey::UNIX_TIMESTAMP_MS); found != _info.end()) {
    static const int64_t unixEpoch = Engine::DateTime::FromUnixSeconds(0).FileTime();
    // Converts the caller's milliseconds since 1970 to file time in units of 100 nanoseconds:
    // 1,000 ms add 10,000,000. The original key is then removed and not sent.
    _info[EventKey::TIME_OVERRIDE] = unixEpoch + found->second.ToInt() * 10'000;
    _info.erase(EventKey::UNIX_TIMESTAMP_MS);
  }
  // Does nothing if the key exists, so the current time is used only when the event has no time
  // yet.
  _info.emplace(EventKey::TIME_OVERRIDE, Engine::Time::Utc().FileTime());
}

}  // namespace Kestrix::Ads
