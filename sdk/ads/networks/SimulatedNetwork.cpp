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
  if (found == std::end(libraries)) throw Engine::ArgumentError("No such network.", Engine::EnumName(provider));
  return *found;
}

SimulatedNetwork::SimulatedNetwork(ProviderType provider) : _library(LibraryOf(provider)) {
  Answer("init", [this](const BridgeCall&) { return Start(); });
  for (AdType type : {AdType::INTERSTITIAL, AdType::REWARDED, AdType::OFFERWALL}) AnswerFullScreenAds(type);
  AnswerBanners();
  AnswerConsent();
}

// ---- Functions of the library

void SimulatedNetwork::Answer(const std::string& operation, std::function<bool(const BridgeCall&)> answer) {
  for (const std::string& name : {operation, operation + _library.Name, operation + "Amazon" + _library.Name}) {
    Bridge::AnswerWith(_library.Bridge + name,
                       Engine::Bind(this, [answer](const BridgeCall& call) { return Engine::Any(answer(call)); }));
  }
}

static std::string NameOf(AdType type) {
  return type == AdType::INTERSTITIAL ? "Interstitial"
         : type == AdType::REWARDED   ? "Rewarded"
         : type == AdType::OFFERWALL  ? "OfferWall"
                                      : "AdView";
}

void SimulatedNetwork::AnswerFullScreenAds(AdType type) {
  std::string name = NameOf(type);
  auto isAvailable = [this, type](const BridgeCall&) { return _isAvailable[type]; };
  Answer("load" + name, [this, type](const BridgeCall&) { return Load(type); });
  Answer(type == AdType::OFFERWALL ? "isOfferwallAvailable" : "is" + name + "Available", isAvailable);
  Answer("show" + name, [this, type](const BridgeCall&) {
    _isAvailable[type] = false;
    Show(type);
    return true;
  });
  Answer("dismiss" + name, [this, type](const BridgeCall&) { return _isAvailable[type] = false; });
}

void SimulatedNetwork::AnswerBanners() {
  Answer("loadBanner", [this](const BridgeCall& call) {
    const bool* showsWhenLoaded = call.Arguments.back().As<bool>();  // without this argument, banners are always shown
    _showsBannerWhenLoaded = !showsWhenLoaded || *showsWhenLoaded;
    return Load(AdType::BANNER);
  });
  Answer("isBannerAvailable", [this](const BridgeCall&) { return _isAvailable[AdType::BANNER]; });
  Answer("showBanner", [this](const BridgeCall&) {
    Show(AdType::BANNER);
    return true;
  });
  Answer("hideBanner", [this](const BridgeCall&) {
    EngineFacade::StopRoutine(_nextBanner);
    return _isAvailable[AdType::BANNER] = false;
  });
}

// Only the main mediator has these functions.
void SimulatedNetwork::AnswerConsent() {
  auto answer = [this](const char* operation, std::function<Engine::Any()> reply) {
    Bridge::AnswerWith(_library.Bridge + operation, Engine::Bind(this, [reply](const BridgeCall&) { return reply(); }));
  };
  auto take = [this](GdprConsentStatus consent) {
    return [this, consent] {
      _consent = consent;
      return Engine::Any();
    };
  };
  answer("getCountry", [] { return Engine::Any("ES"); });
  answer("getGdprConsentStatusMax", [this] { return Engine::Any(Engine::EnumName(_consent)); });
  answer("grantGdprConsentMax", take(GdprConsentStatus::YES));
  answer("revokeGdprConsentMax", take(GdprConsentStatus::NO));
}

// ---- Simulated behaviour

bool SimulatedNetwork::Start() {
  Engine::OnMainThread(Engine::Bind(this, [this] { Say("OnInitializationSucceeded"); }), true);
  return true;
}

bool SimulatedNetwork::Load(AdType type) {
  DelayedActionUtils::ExecuteAfterTime(_loadSeconds, Engine::Bind(this, [this, type] {
                                         if (Engine::Random::Unit() <= 0.5) return TellLoadFailed(type);
                                         TellLoaded(type);
                                         if (type == AdType::REWARDED) RenewRewarded();
                                       }));
  return true;
}

void SimulatedNetwork::Show(AdType type) {
  TellShown(type);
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

// A rewarded ad expires after a while, and the network replaces it.
void SimulatedNetwork::RenewRewarded() {
  DelayedActionUtils::ExecuteAfterTime(_rewardedSeconds, Engine::Bind(this, [this] {
                                         if (_isAvailable[AdType::REWARDED]) TellLoaded(AdType::REWARDED);
                                       }));
}

void SimulatedNetwork::RenewBanner() {
  if (Engine::Random::Unit() > 0.2) {
    _showsBannerWhenLoaded = true;
    TellLoaded(AdType::BANNER);
  } else if (_library.Provider == ProviderType::NIMBUS) {
    TellLoadFailed(AdType::BANNER);
  } else {
    Say("OnAdViewShowFailed", {R"({"reason":"NO_FILL","reason_detail":"Simulated"})"});
  }
}

// ---- Reports

void SimulatedNetwork::Say(const std::string& operation, std::vector<Engine::Any> arguments) const {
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

void SimulatedNetwork::TellLoaded(AdType type) {
  _isAvailable[type] = true;
  Say("On" + NameOf(type) + "Loaded", {Impression()});
  if (type == AdType::BANNER && _showsBannerWhenLoaded) Show(type);
}
void SimulatedNetwork::TellLoadFailed(AdType type, const std::string& reason) const {
  Say("On" + NameOf(type) + "LoadFailed",
      {Engine::Json::Write(Engine::ValueMap{{"reason", reason}, {"reason_detail", "Simulated"}})});
}
void SimulatedNetwork::TellShown(AdType type) const {
  if (type == AdType::BANNER) Say("OnAdViewWillShow", {""});
  Say("On" + NameOf(type) + "Shown", {Impression()});
  Say("On" + NameOf(type) + "Impression", {Impression()});
}
void SimulatedNetwork::EndShow(AdType type) const { Say("On" + NameOf(type) + "Dismissed"); }
void SimulatedNetwork::EndShow(AdType type, const std::string& currency, int32_t amount) const {
  Say("OnUserRewarded", {"currencyType&:&" + currency + "&,&amount&:&" + std::to_string(amount)});
  EndShow(type);
}

}  // namespace Kestrix::Ads
