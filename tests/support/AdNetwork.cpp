#include "tests/support/AdNetwork.h"

#include <thread>

#include "engine/core/Json.h"
#include "engine/core/Time.h"

namespace Kestrix::Ads {

using Engine::Bridge;
using Engine::BridgeCall;

// The calls of a library end in its name; those for Amazon's ads through it name Amazon, too: "loadRewardedAmazonMax".
struct AdNetwork::Library {
  ProviderType Provider;
  std::string Bridge, Mediator, Name;
};

static std::string NameOf(AdType type) {
  return type == AdType::INTERSTITIAL ? "Interstitial"
         : type == AdType::REWARDED   ? "Rewarded"
         : type == AdType::OFFERWALL  ? "OfferWall"
                                      : "AdView";
}

AdNetwork::AdNetwork(ProviderType provider)
    : _library([provider]() -> const Library& {
        static const Library libraries[] = {{ProviderType::MAX, "com.brisomi.sdk.ads.max.MaxBridge.",
                                             "com.kestrix.ads.networks.max.MaxMediator.", "Max"},
                                            {ProviderType::NIMBUS, "com.kestrix.ads.NimbusBridge.",
                                             "com.kestrix.ads.networks.nimbus.NimbusMediator.", "Nimbus"},
                                            {ProviderType::TAPJOY, "com.kestrix.ads.TapjoyBridge.",
                                             "com.kestrix.ads.networks.tapjoy.TapjoyMediator.", "Tapjoy"},
                                            {ProviderType::SOOMLA, "com.kestrix.ads.SoomlaBridge.",
                                             "com.kestrix.ads.services.soomla.SoomlaHelper.", "Soomla"}};
        return *std::ranges::find(libraries, provider, &Library::Provider);
      }()) {
  AnswerStart();
  for (AdType type : {AdType::INTERSTITIAL, AdType::REWARDED, AdType::OFFERWALL}) AnswerFullScreenAds(type);
  AnswerBanners();
}

void AdNetwork::Answer(const std::string& operation, std::function<bool(const BridgeCall&)> answer) {
  for (const std::string& name : {operation, operation + _library.Name, operation + "Amazon" + _library.Name}) {
    Bridge::AnswerWith(_library.Bridge + name,
                       Engine::Bind(this, [answer](const BridgeCall& call) { return Engine::Any(answer(call)); }));
  }
}

void AdNetwork::AnswerStart() {
  Answer("init", [this](const BridgeCall&) {
    if (Starts == Fill::Ad) Later([this] { Say("OnInitializationSucceeded"); });
    if (Starts == Fill::NoFill) Later([this] { Say("OnInitializationFailure", {"No answer"}); });
    return Starts != Fill::Refused;
  });
}

void AdNetwork::AnswerFullScreenAds(AdType type) {
  std::string name = NameOf(type);
  Answer("load" + name, [this, type](const BridgeCall&) { return Take(type); });
  for (const std::string& asked : {"is" + name + "Available", std::string("isOfferwallAvailable")}) {
    if (asked == "isOfferwallAvailable" && type != AdType::OFFERWALL) continue;
    Answer(asked, [this, type](const BridgeCall&) { return _isAvailable[type]; });
  }
  Answer("show" + name, [this, type](const BridgeCall&) {
    _isAvailable[type] = false;
    Later([this, type] { TellShown(type); });
    return true;
  });
  Answer("dismiss" + name, [this, type](const BridgeCall&) { return _isAvailable[type] = false; });
}

void AdNetwork::AnswerBanners() {
  Answer("loadBanner", [this](const BridgeCall& call) {
    bool showsAtOnce = Engine::FromAny<bool>(call.Arguments.back()) && Fills == Fill::Ad;
    bool isTaken = Take(AdType::BANNER);
    if (showsAtOnce) Later([this] { TellShown(AdType::BANNER); });
    return isTaken;
  });
  Answer("isBannerAvailable", [this](const BridgeCall&) { return _isAvailable[AdType::BANNER]; });
  Answer("showBanner", [this](const BridgeCall&) {
    Later([this] { TellShown(AdType::BANNER); });
    return true;
  });
  Answer("hideBanner", [this](const BridgeCall&) { return _isAvailable[AdType::BANNER] = false; });
}

bool AdNetwork::Take(AdType type) {
  if (Fills == Fill::Ad) Later([this, type] { TellLoaded(type); });
  if (Fills == Fill::NoFill) Later([this, type] { TellLoadFailed(type); });
  return Fills != Fill::Refused;
}

// ---- What it says

void AdNetwork::Later(std::function<void()> call) {
  if (HasOwnThread) {
    std::thread(call).join();
  } else {
    Engine::OnMainThread(Engine::Bind(this, call), true);
  }
}

void AdNetwork::Say(const std::string& operation, std::vector<Engine::Any> arguments) const {
  Bridge::Raise(_library.Mediator + operation, std::move(arguments));
}

std::string AdNetwork::ImpressionJson() const {
  return Engine::Json::Write(Engine::ValueMap{{"ad_unit_id", "unit-1"},
                                              {"network_placement_id", LineItem},
                                              {"creative_id", Creative},
                                              {"network_name", Network},
                                              {"impression_revenue", Revenue},
                                              {"impression_precision", Precision},
                                              {"auction_id", "auction-1"},
                                              {"network", Network},
                                              {"bid_raw", Revenue * 1000}});
}

void AdNetwork::TellLoaded(AdType type) {
  _isAvailable[type] = true;
  Say("On" + NameOf(type) + "Loaded", {ImpressionJson()});
}
void AdNetwork::TellLoadFailed(AdType type, const std::string& reason) {
  Say("On" + NameOf(type) + "LoadFailed",
      {Engine::Json::Write(Engine::ValueMap{{"reason", reason}, {"reason_detail", "by the test"}})});
}
void AdNetwork::TellShown(AdType type) {
  if (type == AdType::BANNER) Say("OnAdViewWillShow", {""});
  Say("On" + NameOf(type) + "Shown", {ImpressionJson()});
  Say("On" + NameOf(type) + "Impression", {ImpressionJson()});
}

void AdNetwork::EndShow(AdType type) { Say("On" + NameOf(type) + "Dismissed"); }
void AdNetwork::EndShow(AdType type, const std::string& currency, int32_t amount) {
  Say("OnUserRewarded", {"currencyType&:&" + currency + "&,&amount&:&" + std::to_string(amount)});
  EndShow(type);
}

std::vector<BridgeCall> AdNetwork::Calls(const std::string& operation) const {
  return Bridge::Calls(_library.Bridge + operation);
}

}  // namespace Kestrix::Ads
