#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {

#define FULL_SCREEN(TYPE, Network, Name) \
  {AdType::TYPE,                         \
   &GameWithAds::Network,                \
   &IAdsApi::Load##Name,                 \
   &IAdsApi::Show##Name,                 \
   &IAdsApi::Is##Name##Showing,          \
   &IAdsApi::Is##Name##Available,        \
   &IAdsApi::SetOn##Name##Loaded,        \
   &IAdsApi::SetOn##Name##Available,     \
   &IAdsApi::SetOn##Name##WillShow,      \
   &IAdsApi::SetOn##Name##Shown,         \
   &IAdsApi::SetOn##Name##ShowFailed,    \
   &IAdsApi::SetOn##Name##Finished}
const std::vector<GameWithAds::FullScreen>& GameWithAds::FullScreenAds() {
  static const std::vector<FullScreen> ads = {FULL_SCREEN(INTERSTITIAL, Max, Interstitial),
                                              FULL_SCREEN(REWARDED, Max, Rewarded),
                                              FULL_SCREEN(OFFERWALL, Tapjoy, OfferWall)};
  return ads;
}
#undef FULL_SCREEN

void GameWithAds::AllowBids() {
  const std::string type = "AdsConfig-android";
  Settings.Set(type, "pexwold_enabled", "true")
      .Set(type, "pexwold_auth_token", "t")
      .Set(type, "pexwold_signature_secret", "s");
}

void GameWithAds::Start(const std::function<void()>& prepare) {
  StartedAds::Start([&] {
    Max.emplace(ProviderType::MAX);
    Nimbus.emplace(ProviderType::NIMBUS);
    Tapjoy.emplace(ProviderType::TAPJOY);
    prepare();
  });
  Listen();
  Api().Init(false);
  App->FramesUntil([] { return Api().IsInitialized(); });
  App->Frames(3);
}

void GameWithAds::Listen() {
  Api().SetOnInitializationFinished([this] { Note("started"); });
  for (const FullScreen& ads : FullScreenAds()) {
    const std::string name = Engine::ToLower(Engine::EnumName(ads.Type));
    auto note = [this, name](const char* news) { return [this, text = name + " " + news] { Note(text); }; };
    (Api().*ads.SetOnLoaded)(note("loaded"));
    (Api().*ads.SetOnAvailable)(note("available"));
    (Api().*ads.SetOnWillShow)(
        [this, name](const std::string& network, const std::string&) { Note(name + " will show by " + network); });
    (Api().*ads.SetOnShown)(note("shown"));
    (Api().*ads.SetOnShowFailed)([this, name](const std::string& reason) { Note(name + " failed " + reason); });
    (Api().*ads.SetOnFinished)(note("finished"));
  }
  Api().SetOnRewardedReward([this](const std::string& commodity, int32_t quantity) {
    Note("reported " + std::to_string(quantity) + " " + commodity);
  });
  Api().SetOnRewardedRewardGiven(
      [this](const Reward& reward) { Note("given " + std::to_string(reward.Quantity) + " " + reward.Currency); });
  ListenToBanners();
}

void GameWithAds::ListenToBanners() {
  auto note = [this](const std::string& news) {
    return [this, news](const std::string& text) { Note("banner " + news + " " + text); };
  };
  Api().SetOnBannerLoaded(note("loaded by"));
  Api().SetOnBannerLoadFailed(note("not loaded"));
  Api().SetOnBannerWillShow([this](const std::string&, const std::string&) { Note("banner will show"); });
  Api().SetOnBannerShown([this] { Note("banner shown"); });
  Api().SetOnBannerShowFailed(note("failed"));
  Api().SetOnBannerFinished(note("finished"));
}

}  // namespace Kestrix::Ads
