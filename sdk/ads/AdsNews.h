#pragma once

#include "engine/core/Time.h"
#include "sdk/ads/AdsModels.h"

namespace Kestrix::Ads {

// An event that reports something about ads to the game. An exception in the listener is logged and doesn't affect the
// ad.
template <class... A>
struct News : Engine::Event<A...> {
  void Set(Engine::Callback<void(A...)> listener) {  // replaces the previous listeners
    this->Clear();
    if (listener) this->Add(std::move(listener));
  }
  void Tell(const A&... arguments) const {
    Engine::FrameClock::Guard("The game has not taken news of an ad", [&] { this->Raise(arguments...); });
  }
};
using WillShowNews = News<const std::string& /*network*/, const std::string& /*creativeId*/>;
using ReasonNews = News<const std::string&>;
using ImpressionNews = News<const ImpressionData&>;

struct FullScreenNews {
  News<> Loaded, Available, Shown, Finished;
  WillShowNews WillShow;
  ImpressionNews ShownWithInfo;
  ReasonNews ShowFailed;
  void Clear();
};
struct RewardedNews : FullScreenNews {
  News<const std::string& /*commodity*/, int32_t /*quantity*/> Reward;  // as reported by the network
  News<const Ads::Reward&> RewardGiven;                                 // as promised to the player
  void Clear();
};
struct BannerNews {
  News<const std::string& /*network*/> Loaded;
  ImpressionNews LoadedWithInfo;
  WillShowNews WillShow;
  News<> Shown;
  ReasonNews LoadFailed, ShowFailed, Finished;
  void Clear();
};

struct AdsNews {
  News<> InitializationFinished, OfferWallInitSuccess, OfferWallInitFailure;
  FullScreenNews Interstitial, OfferWall;
  RewardedNews Rewarded;
  BannerNews Banner;
  void Clear();
};

}  // namespace Kestrix::Ads
