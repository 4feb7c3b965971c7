#pragma once

#include "engine/core/Time.h"
#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// An event that reports something about ads to the game. An exception in the listener is logged and doesn't affect the
// ad.
template <class... A>
struct AdEvent : Engine::Event<A...> {
  void Set(Engine::Callback<void(A...)> listener) {  // replaces the previous listeners
    this->Clear();
    if (listener) this->Add(std::move(listener));
  }
  void Notify(const A&... arguments) const {
    Engine::FrameClock::Guard("The game's listener for an ad event failed", [&] { this->Raise(arguments...); });
  }
};
using WillShowEvent = AdEvent<const std::string& /*network*/, const std::string& /*creativeId*/>;
using ReasonEvent = AdEvent<const std::string&>;
using ImpressionEvent = AdEvent<const ImpressionData&>;

struct FullScreenEvents {
  AdEvent<> Loaded, Available, Shown, Finished;
  WillShowEvent WillShow;
  ImpressionEvent ShownWithInfo;
  ReasonEvent ShowFailed;
  void Clear();
};
struct RewardedEvents : FullScreenEvents {
  AdEvent<const std::string& /*commodity*/, int32_t /*quantity*/> Reward;  // as reported by the network
  AdEvent<const Ads::Reward&> RewardGiven;                                 // as promised to the player
  void Clear();
};
struct BannerEvents {
  AdEvent<const std::string& /*network*/> Loaded;
  ImpressionEvent LoadedWithInfo;
  WillShowEvent WillShow;
  AdEvent<> Shown;
  ReasonEvent LoadFailed, ShowFailed, Finished;
  void Clear();
};

struct AdsEvents {
  AdEvent<> InitializationFinished, OfferWallInitSuccess, OfferWallInitFailure;
  FullScreenEvents Interstitial, OfferWall;
  RewardedEvents Rewarded;
  BannerEvents Banner;
  void Clear();
};

}  // namespace Kestrix::Ads
