#pragma once

#include <map>

#include "engine/core/Time.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// Receives the reports of an ad network. The network's library calls these operations by name on any thread; the events
// are raised on the main thread.
struct AdListener : Engine::Object {
  template <class... A>
  void RaiseOnMainThread(const Engine::Event<A...>& event, A... arguments) const {
    Engine::RunOnMainThread(Engine::Bind(this, [&event, arguments...] { event.Raise(arguments...); }));
  }
};

struct MediatorEventsListener : AdListener {
  Engine::Event<> InitializationSucceeded;
  Engine::Event<std::string> InitializationFailure;

  void OnInitializationSucceeded() { RaiseOnMainThread(InitializationSucceeded); }
  void OnInitializationFailure(const std::string& reason) { RaiseOnMainThread(InitializationFailure, reason); }
  DESCRIBED(MediatorEventsListener)
};

// Events common to all ad types. An ad is described by the network's own JSON, a failure in the format that FailureInfo
// reads.
struct AdEventsListener : AdListener {
  Engine::Event<std::string> Loaded, LoadFailed, Shown, ShowFailed, Impression;
  Engine::Event<> Clicked;
};

struct FullScreenEventsListener : AdEventsListener {
  Engine::Event<> Dismissed;
};

struct InterstitialEventsListener : FullScreenEventsListener {
  void OnInterstitialLoaded(const std::string& loadInfo) { RaiseOnMainThread(Loaded, loadInfo); }
  void OnInterstitialLoadFailed(const std::string& failureInfo) { RaiseOnMainThread(LoadFailed, failureInfo); }
  void OnInterstitialShown(const std::string& impression) { RaiseOnMainThread(Shown, impression); }
  void OnInterstitialShowFailed(const std::string& failureInfo) { RaiseOnMainThread(ShowFailed, failureInfo); }
  void OnInterstitialImpression(const std::string& impression) { RaiseOnMainThread(Impression, impression); }
  void OnInterstitialDismissed() { RaiseOnMainThread(Dismissed); }
  void OnInterstitialClicked() { RaiseOnMainThread(Clicked); }
  DESCRIBED(InterstitialEventsListener)
};

struct RewardedEventsListener : FullScreenEventsListener {
  Engine::Event<std::string> UserRewarded;  // "currencyType&:&coins&,&amount&:&25"

  void OnRewardedLoaded(const std::string& loadInfo) { RaiseOnMainThread(Loaded, loadInfo); }
  void OnRewardedLoadFailed(const std::string& failureInfo) { RaiseOnMainThread(LoadFailed, failureInfo); }
  void OnRewardedShown(const std::string& impression) { RaiseOnMainThread(Shown, impression); }
  void OnRewardedShowFailed(const std::string& failureInfo) { RaiseOnMainThread(ShowFailed, failureInfo); }
  void OnRewardedImpression(const std::string& impression) { RaiseOnMainThread(Impression, impression); }
  void OnUserRewarded(const std::string& reward) { RaiseOnMainThread(UserRewarded, reward); }
  void OnRewardedDismissed() { RaiseOnMainThread(Dismissed); }
  void OnRewardedClicked() { RaiseOnMainThread(Clicked); }
  DESCRIBED(RewardedEventsListener)
};

struct OfferWallEventsListener : FullScreenEventsListener {
  void OnOfferWallLoaded(const std::string& loadInfo) { RaiseOnMainThread(Loaded, loadInfo); }
  void OnOfferWallLoadFailed(const std::string& failureInfo) { RaiseOnMainThread(LoadFailed, failureInfo); }
  void OnOfferWallShown(const std::string& impression) { RaiseOnMainThread(Shown, impression); }
  void OnOfferWallShowFailed(const std::string& failureInfo) { RaiseOnMainThread(ShowFailed, failureInfo); }
  void OnOfferWallImpression(const std::string& impression) { RaiseOnMainThread(Impression, impression); }
  void OnOfferWallDismissed() { RaiseOnMainThread(Dismissed); }
  void OnOfferWallClicked() { RaiseOnMainThread(Clicked); }
  DESCRIBED(OfferWallEventsListener)
};

// Of banners.
struct AdViewEventsListener : AdEventsListener {
  Engine::Event<std::string> WillShow, Dismissed;

  void OnAdViewLoaded(const std::string& loadInfo) { RaiseOnMainThread(Loaded, loadInfo); }
  void OnAdViewLoadFailed(const std::string& failureInfo) { RaiseOnMainThread(LoadFailed, failureInfo); }
  void OnAdViewWillShow(const std::string& impression) { RaiseOnMainThread(WillShow, impression); }
  void OnAdViewShown(const std::string& impression) { RaiseOnMainThread(Shown, impression); }
  void OnAdViewShowFailed(const std::string& failureInfo) { RaiseOnMainThread(ShowFailed, failureInfo); }
  void OnAdViewImpression(const std::string& impression) { RaiseOnMainThread(Impression, impression); }
  void OnAdViewClicked() { RaiseOnMainThread(Clicked); }
  void OnAdViewDismissed(const std::string& dismissal) { RaiseOnMainThread(Dismissed, dismissal); }
  DESCRIBED(AdViewEventsListener)
};

// All events of one network. Those of ad types that it doesn't support are never raised.
struct NetworkListeners {
  MediatorEventsListener Mediator;
  InterstitialEventsListener Interstitial;
  RewardedEventsListener Rewarded;
  OfferWallEventsListener OfferWall;
  AdViewEventsListener Banner;

  AdEventsListener& Of(AdType type);  // throws ArgumentError for a type without ads
};

// Holds one set of listeners per network, shared by its adapters and everyone interested in its ads.
class EventsListenerProvider : public Engine::Object {
 public:
  NetworkListeners& Get(ProviderType provider) { return _listeners[provider]; }

 private:
  std::map<ProviderType, NetworkListeners> _listeners;
};

}  // namespace Kestrix::Ads
