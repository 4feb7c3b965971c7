#pragma once

#include "engine/core/Routine.h"
#include "engine/device/Bridge.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// Simulates the library of an ad network on devices without one. Starting always succeeds. A load takes a few seconds
// and succeeds half of the time. A full-screen ad ends by itself, a rewarded one with a reward.
class SimulatedNetwork : public Engine::Object {
 public:
  explicit SimulatedNetwork(ProviderType provider);

  // The values reported for all following ads.
  double Revenue = 0.01;  // of one impression
  std::string Precision = "exact", Network = "simulated", LineItem = "line-1", Creative = "creative-1";

  void ReportLoaded(AdType type);  // also shows a banner that is set to appear automatically
  void ReportLoadFailed(AdType type, const std::string& reason = "NO_FILL") const;
  void ReportShown(AdType type) const;
  void EndShow(AdType type) const;
  void EndShow(AdType type, const std::string& currency, int32_t amount) const;  // with a reward
  void CallListener(const std::string& operation,
                    std::vector<Engine::Any> arguments = {}) const;  // such as "OnRewardedClicked"

 protected:
  // Called by the game; false: refused.
  virtual bool Start();
  virtual bool Load(AdType type);
  virtual void Show(AdType type);

  // The names of most functions in the library end with `Name`; those for Amazon's ads also contain "Amazon":
  // "loadRewardedAmazonMax".
  struct Library {
    ProviderType Provider;
    std::string Bridge, Mediator, Name;
  };
  const Library& _library;

 private:
  static const Library& LibraryOf(ProviderType provider);
  void SetResponder(const std::string& operation, std::function<bool(const Engine::BridgeCall&)> respond);
  void SimulateFullScreenAds(AdType type);
  void SimulateBanners();
  void SimulateConsent();
  void RenewBanner();
  void RenewRewarded();
  std::string Impression() const;

  std::map<AdType, bool> _isAvailable;
  bool _showsBannerWhenLoaded = false;
  GdprConsentStatus _consent = GdprConsentStatus::DOES_NOT_APPLY;
  Engine::RoutineHandle _nextBanner;
};

}  // namespace Kestrix::Ads
