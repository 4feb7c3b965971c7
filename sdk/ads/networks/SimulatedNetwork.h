#pragma once

#include "engine/core/Routine.h"
#include "engine/device/Bridge.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// Plays the library of an ad network where there is none. It starts; a load takes five seconds and brings an ad half of
// the time; a show ends by itself, with a reward if there is one.
class SimulatedNetwork : public Engine::Object {
 public:
  explicit SimulatedNetwork(ProviderType provider);

  // What it reports of its ads from now on.
  double Revenue = 0.01;  // of one impression
  std::string Precision = "exact", Network = "simulated", LineItem = "line-1", Creative = "creative-1";

  void TellLoaded(AdType type);  // a banner that shows by itself does so now
  void TellLoadFailed(AdType type, const std::string& reason = "NO_FILL") const;
  void TellShown(AdType type) const;
  void EndShow(AdType type) const;
  void EndShow(AdType type, const std::string& currency, int32_t amount) const;           // with a reward
  void Say(const std::string& operation, std::vector<Engine::Any> arguments = {}) const;  // "OnRewardedClicked"

 protected:
  // What it is asked for; false: refused.
  virtual bool Start();
  virtual bool Load(AdType type);
  virtual void Show(AdType type);

  // Its operations end in its name; those for Amazon's ads through it name Amazon, too: "loadRewardedAmazonMax".
  struct Library {
    ProviderType Provider;
    std::string Bridge, Mediator, Name;
  };
  const Library& _library;

 private:
  static const Library& LibraryOf(ProviderType provider);
  void Answer(const std::string& operation, std::function<bool(const Engine::BridgeCall&)> answer);
  void AnswerFullScreenAds(AdType type);
  void AnswerBanners();
  void AnswerConsent();
  void RenewBanner();
  void RenewRewarded();
  std::string Impression() const;

  std::map<AdType, bool> _isAvailable;
  bool _showsBannerWhenLoaded = false;
  GdprConsentStatus _consent = GdprConsentStatus::DOES_NOT_APPLY;
  Engine::RoutineHandle _nextBanner;
};

}  // namespace Kestrix::Ads
