#pragma once

#include "engine/device/Bridge.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

// An ad network, played by a test at the Bridge. Left alone it starts, has an ad for every request and shows it until the
// test ends the show. Made once the application is, before it starts:
//   AdNetwork max(ProviderType::MAX);
//   max.Fills = AdNetwork::Fill::NoFill;           // from now on
//   max.EndShow(AdType::REWARDED, "coins", 25);    // the player has seen it all
// Anything else it can do or say is a call of the Bridge away: Say("OnRewardedClicked").
class AdNetwork : public Engine::Object {
 public:
  enum class Fill {
    Ad,       // a frame later
    NoFill,   // a frame later
    Refused,  // its library is not there
    Silence,  // until TellLoaded or TellLoadFailed
  };
  explicit AdNetwork(ProviderType provider);

  Fill Starts = Fill::Ad, Fills = Fill::Ad;
  bool HasOwnThread = false;  // it speaks from there
  // Of the ads from now on.
  double Revenue = 0.01;  // of one impression
  std::string Precision = "exact", Network = "applovin", LineItem = "line-1", Creative = "creative-1";

  void TellLoaded(AdType type);
  void TellLoadFailed(AdType type, const std::string& reason = "NO_FILL");
  void EndShow(AdType type);  // without a reward
  void EndShow(AdType type, const std::string& currency, int32_t amount);
  void Say(const std::string& operation, std::vector<Engine::Any> arguments = {}) const;

  // What it was asked for: "loadRewarded". All its calls have such names, whoever the network is.
  std::vector<Engine::BridgeCall> Calls(const std::string& operation) const;

 private:
  void AnswerStart();
  void AnswerFullScreenAds(AdType type);
  void AnswerBanners();
  void Answer(const std::string& operation, std::function<bool(const Engine::BridgeCall&)> answer);
  bool Take(AdType type);  // a request to load
  void TellShown(AdType type);
  void Later(std::function<void()> call);
  std::string ImpressionJson() const;

  struct Library;
  const Library& _library;
  std::map<AdType, bool> _isAvailable;
};

}  // namespace Kestrix::Ads
