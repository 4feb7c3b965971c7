#pragma once

#include "sdk/ads/networks/SimulatedNetwork.h"

namespace Kestrix::Ads {

// An ad network, played by a test at the Bridge. Left alone it starts, has an ad for every request and shows it until
// the test ends the show. Made once the application is, before it starts:
//   AdNetwork max(ProviderType::MAX);
//   max.Fills = AdNetwork::Fill::NoFill;           // from now on
//   max.EndShow(AdType::REWARDED, "coins", 25);    // the player has seen it all
//   max.Say("OnRewardedClicked");                  // whatever else its library can tell
class AdNetwork : public SimulatedNetwork {
 public:
  enum class Fill {
    Ad,       // a frame later
    NoFill,   // a frame later
    Refused,  // its library is not there
    Silence,  // until TellLoaded or TellLoadFailed
  };
  explicit AdNetwork(ProviderType provider) : SimulatedNetwork(provider) { Network = "applovin"; }

  Fill Starts = Fill::Ad, Fills = Fill::Ad;
  bool HasOwnThread = false;  // it speaks from there

  // What it was asked for: "loadRewarded", whatever the network adds to the name.
  std::vector<Engine::BridgeCall> Calls(const std::string& operation) const {
    return Engine::Bridge::Calls(_library.Bridge + operation);
  }

 private:
  bool Start() override;
  bool Load(AdType type) override;
  void Show(AdType type) override;
  void Later(std::function<void()> call) const;
};

}  // namespace Kestrix::Ads
