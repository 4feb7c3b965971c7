#include "sdk/analytics/AnalyticsRemoteConfig.h"

#include "engine/core/Random.h"

namespace Kestrix::Analytics {

static const std::string _samplingIdKey = "KX.Heartbeat.SamplingId";

void AnalyticsRemoteConfig::ClearCachedValues() {
  RemoteSettings::ClearCachedValues();
  for (const std::string& key : {_samplingIdKey, std::string("KX.ClientMetrics.SamplingEventPercentage"),
                                 std::string("KX.ClientMetrics.SamplingDevicePercentage"),
                                 std::string("Kestrix.FeatureFlag.Analytics.Watchdog")}) {
    Prefs.DeleteKey(key);
  }
}

// Returns the device's random number from 1 to 99. It is stored, so that a percentage always selects the same devices.
int32_t AnalyticsRemoteConfig::HeartbeatSamplingId() {
  int32_t id = Prefs.GetInt(_samplingIdKey, 100);
  if (id != 100) return id;
  id = Engine::Random::Range(1, 100);
  Prefs.SetInt(_samplingIdKey, id);
  Prefs.Save();
  return id;
}

void AnalyticsRemoteConfig::ProcessRemoteConfig(const Engine::Any& document) {
  RemoteSettings::ProcessRemoteConfig(document);
  // A list is valid only while the configuration contains it. It isn't cleared before reading, since other threads that
  // track events at that moment would miss it.
  if (document["analytics_config"]["filtering_events_to_track"].IsNone()) FilteringEventsToTrack.Set("");
  int32_t samplingId = HeartbeatSamplingId();
  Engine::Any heartbeat = document["heartbeat"];
  if (!heartbeat.IsNone() && heartbeat["samplingPercentage"].ToInt() < samplingId) HeartbeatPulseEnabled.Set(false);
}

}  // namespace Kestrix::Analytics
