#pragma once

#include "sdk/analytics/AnalyticsPackage.h"
#include "tests/support/AdSettings.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {

// Records the analytics events for ads, in order.
class RecordingAdEvents : public Analytics::SilentEventApi {
 public:
  struct Event {
    std::string Name;  // "ad_loaded"
    Analytics::Parameters Parameters;
  };
  void TrackCustomEvent(const std::string& name, const Analytics::Parameters& parameters,
                        Analytics::EventPriority) override {
    if (name.starts_with("sys.ad_")) _events.push_back({name.substr(4), parameters});
  }
  std::vector<Event> Take() { return std::exchange(_events, {}); }
  std::string TakeNames() {  // "ad_load_requested ad_loaded"
    std::string names;
    for (const Event& event : Take()) names += (names.empty() ? "" : " ") + event.Name;
    return names;
  }

 private:
  std::vector<Event> _events;
};

// The SDK with the publisher's settings for ads.
struct StartedAds : StartedSdk {
  void Start(const std::function<void()>& prepare = [] {}) {
    Settings.Ship(Server);
    StartedSdk::Start(prepare);
    Analytics::AnalyticsPackage::AnalyticsEventApi = Events;
  }
  AdSettings Settings;
  RecordingAdEvents Events;
};

}  // namespace Kestrix::Ads
