// Makes each call to the ad libraries fail: the game must continue, and so must all ads that don't need that call.
#include <set>

#include "sdk/core/CorePackage.h"
#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

// The first run breaks nothing and records the names of the library calls; the test then repeats
// the run for each name, with that call throwing.
struct BrokenLibraryTest : GameWithAds {
  void Play(const std::string& broken = "") {
    Start([&] {
      // Installed while the game starts, so that calls made during the initialization fail as
      // well.
      Engine::Bridge::SetResponder(broken, [](const Engine::BridgeCall&) -> Engine::Any {
        throw Engine::Error("java.lang.NullPointerException");
      });
    });
    Api().GrantGdprConsent();
    Api().RevokeGdprConsent();
    CorePackage::ConsentApi->SetDataSharingGranted(true);
    CorePackage::CoreApi->SetProfileUserId("Ann");
    for (const FullScreen& ads : FullScreenAds()) {
      (Api().*ads.Show)({"totem"});
      App->Frames(3);
      (this->*ads.Network)->EndShow(ads.Type);
      // Either the mediator or the bidder may have won the show, so both report its end; the one
      // without a visible ad has no effect.
      Nimbus->EndShow(ads.Type);
    }
    Api().LoadAndShowBanner({"hub"}, 1, 2);
    App->Frames(3);
    Api().MoveBanner({"hub"}, 1, 3);
    Api().FadeOutBanner(1);
    Api().FadeInBanner(1);
    Api().HideBanner();
    AdsPackage::AdsExperimentalApi->ShowMediationDebugger();
  }
  static std::set<std::string> AllCalls() {
    // A set, because a call that occurs several times needs just one run.
    std::set<std::string> names;
    for (const char* package : {"com.brisomi.sdk.ads.", "com.kestrix.ads."}) {
      for (const Engine::BridgeCall& call : Engine::Bridge::Calls(package)) names.insert(call.Name);
    }
    return names;
  }
};

TEST_F(BrokenLibraryTest, AFailingLibraryCallDoesNotAffectTheOthers) {
  AllowBids();
  Play();
  const std::set<std::string> calls = AllCalls();
  // Without this, an empty list of calls would let the loop below pass without testing anything.
  EXPECT_GT(calls.size(), 50u);
  for (const std::string& call : calls) {
    Received();
    ASSERT_NO_THROW(Play(call)) << call;
    const std::string received = Received();
    EXPECT_TRUE(received.starts_with("started;")) << call;
    // Counts the types, of four, that were shown at least once. A broken call may cost one type
    // its ad, so three must remain.
    int32_t shown = 0;
    for (const char* name : {"interstitial", "rewarded", "offerwall", "banner"}) {
      shown += received.find(std::string(name) + " shown;") != std::string::npos;
    }
    // Without this call, no events of the main mediator arrive.
    const bool isForAllTypes = call.find(".MaxMediator.") != std::string::npos;
    EXPECT_GE(shown, isForAllTypes ? 1 : 3) << call << ": " << received;
    // Tapjoy is called first; the calls to the others must follow nevertheless.
    if (call.find("Tapjoy") == std::string::npos) continue;
    EXPECT_EQ(Max->Calls("setDataSharingConsentStatus").size(), 2u) << call;
  }
}

TEST_F(BrokenLibraryTest, AdsCanBeLoadedAsSoonAsTheNetworksHaveStarted) {
  // Starts without initializing the ads, so that the callbacks below are set before Init is
  // called.
  StartedAds::Start([this] {
    Max.emplace(ProviderType::MAX);
    Max->Fills = AdNetwork::Fill::Silence;
    Tapjoy.emplace(ProviderType::TAPJOY);
  });
  bool isLoaded = false;
  Api().SetOnRewardedLoaded([&] { isLoaded = true; });
  // Loads from within the callback, the earliest moment at which the game knows that the ads are
  // ready.
  Api().SetOnInitializationFinished([] { Api().LoadRewarded(); });
  Api().Init(false);
  App->FramesUntil([] { return Api().IsInitialized(); });
  App->Frames(3);
  Max->ReportLoaded(REWARDED);
  EXPECT_TRUE(isLoaded);

  const auto calls = Engine::Bridge::Calls("com.");
  // Both searches use the same list, so comparing iterators compares the order of the calls. A
  // consent call that is missing yields the end of the list and fails the comparison.
  auto find = [&](const char* name) {
    return std::ranges::find_if(calls, [&](const auto& call) { return call.Name.ends_with(name); });
  };
  // The networks must know the user's consent before the first request for an ad.
  EXPECT_LT(find("setDataSharingConsentStatusMax"), find("loadRewardedMax"));
  EXPECT_LT(find("setFacebookDataSharingConsentStatus"), find("loadRewardedMax"));
}

}  // namespace
}  // namespace Kestrix::Ads
