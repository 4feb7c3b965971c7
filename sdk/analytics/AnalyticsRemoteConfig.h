#pragma once

#include "sdk/core/RemoteSettings.h"

namespace Kestrix::Analytics {

// The analytics settings that the publisher can change remotely.
struct AnalyticsRemoteConfig : RemoteSettings {
  RemoteValue<bool> HeartbeatPulseEnabled{this, true, "heartbeat/enabled", "KX.Heartbeat.Enabled"};
  RemoteValue<float> HeartbeatPulseInterval{this, 15, "heartbeat/interval", "KX.Heartbeat.Interval", {1, 60}};
  RemoteValue<float> HeartbeatBackfillThreshold{
      this, 60, "heartbeat/backfill_threshold", "KX.Heartbeat.BackfillThreshold", {1, 60}};

  RemoteValue<bool> PerformanceFPSReportingEnabled{this, true, "performance_reporting/fps_reporting_enabled",
                                                   "KX.Performance.FPSReportingEnabled"};
  RemoteValue<float> PerformanceFPSReportingInterval{
      this, 60, "performance_reporting/fps_reporting_interval", "KX.Performance.FPSReportingInterval", {.AtLeast = 1}};

  RemoteValue<int32_t> FlushTime{
      this, 120, "analytics_config/flush_time", "KX.Analytics.FlushTime", {.AtLeast = 1}};  // seconds
  RemoteValue<float> RegisterRetryBaseDelay{
      this, 0.5f, "analytics_config/register_retry_base_delay", "KX.Analytics.RegisterBaseDelay", {.Above = 0}};
  RemoteValue<float> RegisterRetryMaxDelay{
      this, 15, "analytics_config/register_retry_max_delay", "KX.Analytics.RegisterMaxDelay", {.Above = 0}};
  RemoteValue<int32_t> RegisterRetryMaxRetries{
      this, 5, "analytics_config/register_retry_max_retries", "KX.Analytics.RegisterMaxRetries", {.AtLeast = 1}};
  RemoteValue<float> SendEventsRetryBaseDelay{
      this, 0.5f, "analytics_config/send_events_retry_base_delay", "KX.Analytics.SendEventsBaseDelay", {.Above = 0}};
  RemoteValue<float> SendEventsRetryMaxDelay{
      this, 5, "analytics_config/send_events_retry_max_delay", "KX.Analytics.SendEventsMaxDelay", {.Above = 0}};
  RemoteValue<int32_t> SendEventsRetryMaxRetries{
      this, 5, "analytics_config/send_events_retry_max_retries", "KX.Analytics.SendEventsMaxRetries", {.AtLeast = 1}};
  RemoteValue<int32_t> MaxStoredBatches{
      this, 300, "analytics_config/max_batches_stored", "KX.Analytics.MaxBatchesStored", {.AtLeast = 1}};
  RemoteValue<int32_t> WatchdogFeatureFlagPercentage{
      this, 100, "analytics_config/watchdog_percent", "KX.Analytics.WatchdogPercent", {.AtLeast = 0}};
  RemoteValue<std::string> FilteringEventsToTrack{this, "", "analytics_config/filtering_events_to_track",
                                                  "KX.Analytics.Filtering.EventsToTrack"};  // names; "": no such list

  void ClearCachedValues() override;
  void ProcessRemoteConfig(const Engine::Any& document) override;

 private:
  int32_t HeartbeatSamplingId();
};

}  // namespace Kestrix::Analytics
