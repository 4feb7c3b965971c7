#pragma once

#include "sdk/ads/networks/SimulatedNetwork.h"

namespace Kestrix::Ads {

// Simulates an ad network at the Bridge. By default it starts, has an ad for every request, and shows it until the test
// ends the show. To be created after the application, before that starts:
//   AdNetwork max(ProviderType::MAX);
//   max.Fills = AdNetwork::Fill::NoFill;           // from now on
//   max.EndShow(AdType::REWARDED, "coins", 25);    // the player has watched it to the end
//   max.CallListener("OnRewardedClicked");         // any other callback of the network's library
class AdNetwork : public SimulatedNetwork {
 public:
  enum class Fill {
    Ad,       // a frame later
    NoFill,   // a frame later
    Refused,  // the network's library is missing
    Silence,  // until ReportLoaded or ReportLoadFailed
  };
  explicit AdNetwork(ProviderType provider) : SimulatedNetwork(provider) { Network = "applovin"; }

  Fill Starts = Fill::Ad, Fills = Fill::Ad;
  bool HasOwnThread = false;  // calls back from a thread of its own

  // Returns the calls of an operation: "loadRewarded", whatever the network adds to the name.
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
