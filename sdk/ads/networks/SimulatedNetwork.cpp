#include "sdk/ads/networks/SimulatedNetwork.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "sdk/ads/DelayedActionUtils.h"

namespace Kestrix::Ads {

using Engine::Bridge;
using Engine::BridgeCall;

static constexpr double _loadSeconds = 5, _showSeconds = 4, _bannerSeconds = 10, _rewardedSeconds = 60;

const SimulatedNetwork::Library& SimulatedNetwork::LibraryOf(ProviderType provider) {
  static const Library libraries[] = {
      {ProviderType::MAX, "com.brisomi.sdk.ads.max.MaxBridge.", "com.kestrix.ads.networks.max.MaxMediator.", "Max"},
      {ProviderType::NIMBUS, "com.kestrix.ads.NimbusBridge.", "com.kestrix.ads.networks.nimbus.NimbusMediator.",
       "Nimbus"},
      {ProviderType::TAPJOY, "com.kestrix.ads.TapjoyBridge.", "com.kestrix.ads.networks.tapjoy.TapjoyMediator.",
       "Tapjoy"},
      {ProviderType::SOOMLA, "com.kestrix.ads.SoomlaBridge.", "com.kestrix.ads.services.soomla.SoomlaHelper.",
       "Soomla"}};
  auto found = std::ranges::find(libraries, provider, &Library::Provider);
  if (found == std::end(libraries)) throw Engine::ArgumentError("Unknown ad network.", Engine::EnumName(provider));
  return *found;
}

SimulatedNetwork::SimulatedNetwork(ProviderType provider) : _library(LibraryOf(provider)) {
  SetResponder("init", [this](const BridgeCall&) { return Start(); });
  for (AdType type : {AdType::INTERSTITIAL, AdType::REWARDED, AdType::OFFERWALL}) SimulateFullScreenAds(type);
  SimulateBanners();
  SimulateConsent();
}

// ---- Functions of the library

void SimulatedNetwork::SetResponder(const std::string& operation, std::function<bool(const BridgeCall&)> respond) {
  for (const std::string& name : {operation, operation + _library.Name, operation + "Amazon" + _library.Name}) {
    Bridge::SetResponder(_library.Bridge + name,
                         Engine::Bind(this, [respond](const BridgeCall& call) { return Engine::Any(respond(call)); }));
  }
}

static std::string NameOf(AdType type) {
  return type == AdType::INTERSTITIAL ? "Interstitial"
         : type == AdType::REWARDED   ? "Rewarded"
         : type == AdType::OFFERWALL  ? "OfferWall"
                                      : "AdView";
}

void SimulatedNetwork::SimulateFullScreenAds(AdType type) {
  std::string name = NameOf(type);
  auto isAvailable = [this, type](const BridgeCall&) { return _isAvailable[type]; };
  SetResponder("load" + name, [this, type](const BridgeCall&) { return Load(type); });
  SetResponder(type == AdType::OFFERWALL ? "isOfferwallAvailable" : "is" + name + "Available", isAvailable);
  SetResponder("show" + name, [this, type](const BridgeCall&) {
    _isAvailable[type] = false;
    Show(type);
    return true;
  });
  SetResponder("dismiss" + name, [this, type](const BridgeCall&) { return _isAvailable[type] = false; });
}

void SimulatedNetwork::SimulateBanners() {
  SetResponder("loadBanner", [this](const BridgeCall& call) {
    const bool* showsWhenLoaded = call.Arguments.back().As<bool>();  // without this argument, banners are always shown
    _showsBannerWhenLoaded = !showsWhenLoaded || *showsWhenLoaded;
    return Load(AdType::BANNER);
  });
  SetResponder("isBannerAvailable", [this](const BridgeCall&) { return _isAvailable[AdType::BANNER]; });
  SetResponder("showBanner", [this](const BridgeCall&) {
    Show(AdType::BANNER);
    return true;
  });
  SetResponder("hideBanner", [this](const BridgeCall&) {
    EngineFacade::StopRoutine(_nextBanner);
    return _isAvailable[AdType::BANNER] = false;
  });
}

// Only the main mediator has these functions.
void SimulatedNetwork::SimulateConsent() {
  auto respond = [this](const char* operation, std::function<Engine::Any()> reply) {
    Bridge::SetResponder(_library.Bridge + operation,
                         Engine::Bind(this, [reply](const BridgeCall&) { return reply(); }));
  };
  auto setConsent = [this](GdprConsentStatus consent) {
    return [this, consent] {
      _consent = consent;
      return Engine::Any();
    };
  };
  respond("getCountry", [] { return Engine::Any("ES"); });
  respond("getGdprConsentStatusMax", [this] { return Engine::Any(Engine::EnumName(_consent)); });
  respond("grantGdprConsentMax", setConsent(GdprConsentStatus::YES));
  respond("revokeGdprConsentMax", setConsent(GdprConsentStatus::NO));
}

// ---- Simulated behaviour

bool SimulatedNetwork::Start() {
  Engine::RunOnMainThread(Engine::Bind(this, [this] { CallListener("OnInitializationSucceeded"); }), true);
  return true;
}

bool SimulatedNetwork::Load(AdType type) {
  DelayedActionUtils::ExecuteAfterTime(_loadSeconds, Engine::Bind(this, [this, type] {
                                         if (Engine::Random::Unit() <= 0.5) return ReportLoadFailed(type);
                                         ReportLoaded(type);
                                         if (type == AdType::REWARDED) RenewRewarded();
                                       }));
  return true;
}

void SimulatedNetwork::Show(AdType type) {
  ReportShown(type);
  if (type == AdType::BANNER) {
    _nextBanner =
        DelayedActionUtils::ExecuteAfterTime(_bannerSeconds, Engine::Bind<&SimulatedNetwork::RenewBanner>(this));
    return;
  }
  DelayedActionUtils::ExecuteAfterTime(_showSeconds, Engine::Bind(this, [this, type] {
                                         if (type == AdType::REWARDED) {
                                           EndShow(type, "TestReward", 1);
                                         } else {
                                           EndShow(type);
                                         }
                                       }));
}

// A rewarded ad that isn't shown expires after a while, and the network replaces it.
void SimulatedNetwork::RenewRewarded() {
  DelayedActionUtils::ExecuteAfterTime(_rewardedSeconds, Engine::Bind(this, [this] {
                                         if (_isAvailable[AdType::REWARDED]) ReportLoaded(AdType::REWARDED);
                                       }));
}

void SimulatedNetwork::RenewBanner() {
  if (Engine::Random::Unit() > 0.2) {
    _showsBannerWhenLoaded = true;
    ReportLoaded(AdType::BANNER);
  } else if (_library.Provider == ProviderType::NIMBUS) {
    ReportLoadFailed(AdType::BANNER);
  } else {
    CallListener("OnAdViewShowFailed", {R"({"reason":"NO_FILL","reason_detail":"Simulated"})"});
  }
}

// ---- Reports

void SimulatedNetwork::CallListener(const std::string& operation, std::vector<Engine::Any> arguments) const {
  Bridge::Raise(_library.Mediator + operation, std::move(arguments));
}

// Contains the members for all networks; each reads its own.
std::string SimulatedNetwork::Impression() const {
  return Engine::Json::Write(Engine::ValueMap{{"network_placement_id", LineItem},
                                              {"creative_id", Creative},
                                              {"network_name", Network},
                                              {"impression_revenue", Revenue},
                                              {"impression_precision", Precision},
                                              {"auction_id", "auction-1"},
                                              {"network", Network},
                                              {"bid_raw", Revenue * 1000}});
}

void SimulatedNetwork::ReportLoaded(AdType type) {
  _isAvailable[type] = true;
  CallListener("On" + NameOf(type) + "Loaded", {Impression()});
  if (type == AdType::BANNER && _showsBannerWhenLoaded) Show(type);
}
void SimulatedNetwork::ReportLoadFailed(AdType type, const std::string& reason) const {
  CallListener("On" + NameOf(type) + "LoadFailed",
               {Engine::Json::Write(Engine::ValueMap{{"reason", reason}, {"reason_detail", "Simulated"}})});
}
void SimulatedNetwork::ReportShown(AdType type) const {
  if (type == AdType::BANNER) CallListener("OnAdViewWillShow", {""});
  CallListener("On" + NameOf(type) + "Shown", {Impression()});
  CallListener("On" + NameOf(type) + "Impression", {Impression()});
}
void SimulatedNetwork::EndShow(AdType type) const { CallListener("On" + NameOf(type) + "Dismissed"); }
void SimulatedNetwork::EndShow(AdType type, const std::string& currency, int32_t amount) const {
  CallListener("OnUserRewarded", {"currencyType&:&" + currency + "&,&amount&:&" + std::to_string(amount)});
  EndShow(type);
}

}  // namespace Kestrix::Ads
