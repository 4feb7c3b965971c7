/*
 * Turns typed tracking calls, from the game and from the SDK itself, into events that have a name
 * and parameters. The private Track method takes an event's name, its own parameters and those
 * passed in by the caller. The filter calls go straight to the filtering service, whose state is
 * kept there and not here. The services are held by reference, so they must exist before this
 * object and outlive it.
 */
#pragma once

#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/analytics/FunnelTrackingService.h"

namespace Kestrix::Analytics {

// The numbers start at 0 and the texts empty, so an unfilled record still has defined values.
// Samples is a float like the rest, so whole counts are exact only up to 16,777,216. Braced
// initialisation goes by position with BatteryLevel first, so inserting or reordering fields
// shifts the values of callers that use it.
struct FrameRate {
  float BatteryLevel = 0, Average = 0, High = 0, Low = 0, Samples = 0, StandardDeviation = 0;
  std::string Scene, Context;
  float DropRate = 0;
};

// Gives each event its name and parameters. Besides the game's events, it has those of the SDK itself.
class AnalyticsEventInternalApi : public Engine::Object, public IAnalyticsEventApi {
 public:
  // _prefs is also a reference member but not an argument, so the constructor has to obtain it
  // elsewhere; a reference can't be bound later.
  AnalyticsEventInternalApi(BatchBuilderService& batchBuilder, FilteringService& filter, FunnelTrackingService& funnel);

  // Default arguments follow the static type of the call. Those written here apply to calls
  // through this class, not to calls through IAnalyticsEventApi.
  void TrackCustomEvent(const std::string& eventName, const Parameters& parameters = {},
                        EventPriority priority = EventPriority::High) override;
  void TrackCustomEvent(EventType eventType, const std::string& eventName, const Parameters& parameters,
                        EventPriority priority) override;
  void TrackAppOpen(const Text& deeplinkId, const Text& context, const Parameters& parameters) override;
  void TrackFirstTimeExperienceFlow(const FirstTimeExperienceStep& step, const Parameters& parameters) override;
  void TrackPayment(const Payment& payment, const Parameters& parameters) override;
  void TrackLevelUp(const Text& level, const Text& previousLevel, const Text& levelReached,
                    const Parameters& parameters) override;
  // isNew has three states: true, false and not given. Passing false is therefore not the same as
  // leaving it out.
  void TrackRegistration(const Text& type, bool success, const Text& email, const Text& error,
                         std::optional<bool> isNew, const Parameters& parameters) override;
  void TrackConnect(const Connection& connection, const Parameters& parameters) override;
  void TrackGameTransaction(const GameTransaction& transaction, const Parameters& parameters) override;
  void TrackAchievement(const Text& achievementId, const Text& achievementName, const Text& achievementSystem,
                        const Text& metric, std::optional<int32_t> requiredQuantity, const Text& rewardCommodityKey,
                        std::optional<int32_t> rewardQuantity, const Parameters& parameters) override;
  void TrackTransmissionFlowControl(const Vocabulary::TransmissionFlow& flow,
                                    const Vocabulary::TransmissionMessageType& messageType, const Text& message,
                                    const Text& requester, const Vocabulary::Product& productName, const Text& id,
                                    const Text& context) override;
  void TrackGDPRConsentShown() override;
  void TrackGDPRConsentGiven() override;
  void TrackUI(const UIEvent& event, const Parameters& parameters) override;
  void TrackLogging(const Vocabulary::LoggingSource& source, const Vocabulary::LoggingLevel& level,
                    const Text& reference, const Text& message, const Text& screen, const Text& lastAction,
                    const Text& stacktrace, const Parameters& parameters) override;
  void TrackSocialInteractions(const SocialInteraction& interaction, const Parameters& parameters) override;
  void TrackGameSettings(const Text& language, bool areEffectsOn, bool isMusicOn, std::optional<bool> arePushEnabled,
                         const Text& alias, const Text& customJsonString, const Parameters& parameters) override;
  void TrackGameRedeemPromoCode(const RedeemedPromoCode& code, const Parameters& parameters) override;
  void TrackDeviceProperty(const std::string& propertyName, const Engine::Any& propertyValue) override;

  bool FilteringEnabled() const override { return _filter.FilteringEnabled(); }
  void SetFilteringEnabled(bool isEnabled) override { _filter.SetFilteringEnabled(isEnabled); }
  // Wraps the name in a list of one, so single names and lists take the same path into the filter.
  void AddEventToTrack(const std::string& eventName) override { _filter.AddEventsToTrack({eventName}); }
  void AddEventsToTrack(const std::vector<std::string>& eventNames) override { _filter.AddEventsToTrack(eventNames); }

  // ---- Events of the SDK
  void TrackInstall();  // once per installation
  void TrackAdvertisingTracking(const std::string& advertisingId, const Vocabulary::AdvertisingType& type,
                                const Vocabulary::Platform& platform, const Vocabulary::AuthorisationStatus& status);
  void TrackFpsRecorder(const FrameRate& frameRate);
  void TrackHeartbeat(const Text& heartbeatContext = {}, std::optional<Engine::DateTime> time = {});  // default: now
  void TrackStartupTimingEvent(const std::string& phaseCompleted, float phaseTime, float totalTime, bool firstOpen);
  void TrackInstallTime(float duration);
  void TrackStartupComplete(float timeSinceStartup);
  // The type of the second argument selects between this and the overload of the public interface,
  // which takes a single Engine::Any.
  void TrackDeviceProperty(const std::string& propertyName, const Parameters& properties);
  void TrackDeviceProperties();
  void TrackSDKPackages(const Vocabulary::Engine& engine, const std::string& engineVersion,
                        const std::string& identifier, const std::string& packages);
  void TrackSessionContext(bool isEmulator, const std::string& context);

 private:
  // Only declared here, so its layout can change without touching this header. It must be fully
  // defined before any code that calls or defines Track, which takes it by value.
  class EventParameters;
  void Track(const std::string& eventName, EventParameters own, const Parameters& external = {});
  void HandleStored(const EventBatch& batch);

  BatchBuilderService& _batchBuilder;
  FilteringService& _filter;
  FunnelTrackingService& _funnel;
  IBrisomiPlayerPrefs& _prefs;
  // Atomic, so that threads can share the counter. Take a number with one operation such as
  // _uiIndex++, as a separate read and write could give two threads the same one.
  std::atomic<int32_t> _uiIndex = 1;
  // Both flags live in memory and are false again at each start of the application. What must hold
  // across starts can't rest on them alone.
  std::atomic<bool> _isWarmStart = false, _isInstallTracked = false;
};

}  // namespace Kestrix::Analytics
