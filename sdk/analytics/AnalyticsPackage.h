#pragma once

#include "engine/core/Callback.h"
#include "sdk/analytics/AnalyticsEventApi.h"
#include "sdk/core/CommonConfig.h"

namespace Kestrix::Analytics {

// Controls the sending of events.
struct IAnalyticsApi {
  virtual ~IAnalyticsApi() = default;
  // Sends the collected events. `onFinish` is called once per batch, but never without events or without a device
  // token.
  virtual void Flush(Engine::Callback<void(bool isSent)> onFinish = {}) = 0;
  virtual void Flush(Engine::Callback<void()> onFinishSuccessfully) = 0;
  virtual void ChangeBuildType(BuildType buildType) = 0;
  virtual std::string GetDeviceToken() const = 0;  // "" until the device is registered
  virtual bool IsTokenPending() const = 0;         // false if it has arrived or the registration has failed
  virtual Engine::Event<const std::string&>& OnDeviceTokenChanged() = 0;
  virtual void ForceDeviceToken(const std::string& deviceToken) = 0;
  virtual void Stop() = 0;  // sends no batches until Start
  virtual void Start() = 0;
  virtual void StopAutomaticFlush() = 0;
  virtual void StartAutomaticFlush() = 0;
  virtual void OverrideStore(const std::string& store) = 0;
  virtual std::string GetClientID() const = 0;
};

// Tracks the player's way through a series of screens for UI events. While no funnel is running, texts are empty and
// setters do nothing.
struct IFunnelTrackingApi {
  virtual ~IFunnelTrackingApi() = default;
  virtual void StartFunnel(const std::string& flowName) = 0;
  virtual void StopFunnel() = 0;
  virtual std::string FunnelName() const = 0;
  virtual int32_t FunnelOrder() const = 0;
  virtual std::string ScreenId() const = 0;
  virtual void SetScreenId(const std::string& id) = 0;
  virtual std::string ScreenName() const = 0;
  virtual void SetScreenName(const std::string& name) = 0;
  virtual std::string ScreenCategory() const = 0;
  virtual void SetScreenCategory(const std::string& category) = 0;
  virtual std::string ScreenSubcategory() const = 0;
  virtual void SetScreenSubcategory(const std::string& subcategory) = 0;
  virtual std::string PreviousScreenCategory() const = 0;
  virtual void SetPreviousScreenCategory(const std::string& category) = 0;
};

struct IAnalyticsPerformanceApi {
  virtual ~IAnalyticsPerformanceApi() = default;
  virtual void StartupComplete() = 0;
  virtual void StartInstallTimer(bool forceReset) = 0;
  virtual void StopInstallTimer() = 0;
  virtual void StartStartupTimer() = 0;
  virtual void StopStartupTimer() = 0;
  virtual void TrackStartupEvent(const std::string& label) = 0;
};

struct AnalyticsDiagnosticsApi;
class AnalyticsEventInternalApi;
class EventProcessorService;

struct AnalyticsPackage {
  // None until the package has started.
  static inline Engine::Ref<IAnalyticsApi> AnalyticsApi;
  static inline Engine::Ref<IAnalyticsEventApi> AnalyticsEventApi;
  static inline Engine::Ref<Analytics::AnalyticsEventInternalApi> AnalyticsEventInternalApi;
  static inline Engine::Ref<IAnalyticsPerformanceApi> AnalyticsPerformanceApi;
  static inline Engine::Ref<EventProcessorService> EventPipelineProcessorApi;
  static inline Engine::Ref<IFunnelTrackingApi> FunnelTrackingApi;
  static inline Engine::Ref<Analytics::AnalyticsDiagnosticsApi> AnalyticsDiagnosticsApi;
  static void Init();
  static void AfterInit();
};

}  // namespace Kestrix::Analytics
