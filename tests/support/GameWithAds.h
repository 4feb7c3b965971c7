#pragma once

#include "sdk/ads/AdsPackage.h"
#include "tests/support/AdNetwork.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {

// A game that shows ads, with a simulated network for each type. Records the events that the game receives: "rewarded
// available;rewarded shown;".
struct GameWithAds : StartedAds {
  // The interface functions for one type of full-screen ad.
  struct FullScreen {
    AdType Type;
    std::optional<AdNetwork> GameWithAds::* Network;
    void (IAdsApi::*Load)();
    void (IAdsApi::*Show)(const Placement&);
    bool (IAdsApi::*IsShowing)() const;
    bool (IAdsApi::*IsAvailable)(const Placement&) const;
    void (IAdsApi::*SetOnLoaded)(IAdsApi::Callback);
    void (IAdsApi::*SetOnAvailable)(IAdsApi::Callback);
    void (IAdsApi::*SetOnWillShow)(IAdsApi::WillShowCallback);
    void (IAdsApi::*SetOnShown)(IAdsApi::Callback);
    void (IAdsApi::*SetOnShowFailed)(IAdsApi::ReasonCallback);
    void (IAdsApi::*SetOnFinished)(IAdsApi::Callback);
  };
  static const std::vector<FullScreen>& FullScreenAds();

  GameWithAds() { Settings.AllNetworks(); }
  // Starts all networks: the main mediator, the bidders (which also need AllowBids), and the offer wall.
  void Start(const std::function<void()>& prepare = [] {});
  void AllowBids();
  static IAdsApi& Api() { return *AdsPackage::AdsApi; }
  std::string Received() { return std::exchange(_received, ""); }
  void Wait(double seconds) { App->Frames(int32_t(seconds * 50)); }

  std::optional<AdNetwork> Max, Nimbus, Tapjoy;

 private:
  void Listen();
  void ListenToBanners();
  void Note(const std::string& news) { _received += news + ";"; }

  std::string _received;
};

}  // namespace Kestrix::Ads
