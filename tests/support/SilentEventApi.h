#pragma once

#include "engine/core/Json.h"
#include "sdk/analytics/AnalyticsEventApi.h"

namespace Kestrix::Analytics {

// An analytics API that ignores all events. Tests derive from it and override what they need.
struct SilentEventApi : Engine::Object, IAnalyticsEventApi {
  void TrackCustomEvent(const std::string&, const Parameters&, EventPriority) override {}
  void TrackCustomEvent(EventType, const std::string&, const Parameters&, EventPriority) override {}
  void TrackAppOpen(const Text&, const Text&, const Parameters&) override {}
  void TrackFirstTimeExperienceFlow(const FirstTimeExperienceStep&, const Parameters&) override {}
  void TrackPayment(const Payment&, const Parameters&) override {}
  void TrackLevelUp(const Text&, const Text&, const Text&, const Parameters&) override {}
  void TrackRegistration(const Text&, bool, const Text&, const Text&, std::optional<bool>, const Parameters&) override {
  }
  void TrackGameTransaction(const GameTransaction&, const Parameters&) override {}
  void TrackAchievement(const Text&, const Text&, const Text&, const Text&, std::optional<int32_t>, const Text&,
                        std::optional<int32_t>, const Parameters&) override {}
  void TrackTransmissionFlowControl(const Vocabulary::TransmissionFlow&, const Vocabulary::TransmissionMessageType&,
                                    const Text&, const Text&, const Vocabulary::Product&, const Text&,
                                    const Text&) override {}
  void TrackGDPRConsentShown() override {}
  void TrackGDPRConsentGiven() override {}
  void TrackLogging(const Vocabulary::LoggingSource&, const Vocabulary::LoggingLevel&, const Text&, const Text&,
                    const Text&, const Text&, const Text&, const Parameters&) override {}
  void TrackSocialInteractions(const SocialInteraction&, const Parameters&) override {}
  void TrackGameSettings(const Text&, bool, bool, std::optional<bool>, const Text&, const Text&,
                         const Parameters&) override {}
  void TrackGameRedeemPromoCode(const RedeemedPromoCode&, const Parameters&) override {}
  void TrackDeviceProperty(const std::string&, const Engine::Any&) override {}
  bool FilteringEnabled() const override { return false; }
  void SetFilteringEnabled(bool) override {}
  void AddEventToTrack(const std::string&) override {}
  void AddEventsToTrack(const std::vector<std::string>&) override {}
  void TrackConnect(const Connection&, const Parameters&) override {}
  void TrackUI(const UIEvent&, const Parameters&) override {}
};

// Records the tracked events: helpshift{"faq_opened":true};
struct RecordingEventApi : SilentEventApi {
  using SilentEventApi::TrackCustomEvent;
  void TrackCustomEvent(const std::string& name, const Parameters& parameters, EventPriority) override {
    Tracked += name + Engine::Json::Write(parameters) + ";";
  }
  std::string TakeTracked() { return std::exchange(Tracked, ""); }
  std::string Tracked;
};

}  // namespace Kestrix::Analytics
