// Simulates networks that report late, twice, never or on other threads, while the game makes random calls. Each load
// and each show must end once, and when the networks work normally again, there must be ads.
#include <thread>

#include "engine/core/Random.h"
#include "sdk/core/CorePackage.h"
#include "tests/support/GameWithAds.h"

namespace Kestrix::Ads {
namespace {

using enum AdType;

// Keeps two independent accounts: the analytics events of each load and show, and the shows that
// the game has requested but not yet seen end.
struct RandomAdsTest : GameWithAds {
  struct Steps {
    int32_t Requested = 0, Ended = 0, Displayed = 0;
  };
  std::map<std::string, Steps> Loads, Shows;  // by the ids of their events
  std::map<std::string, int32_t> OpenShows;   // by type: the shows whose end hasn't been reported to the game

  // The list must not be empty. The result refers into the list, so with a braced list it has to
  // be used or copied within the same statement, as the callers do.
  template <class T>
  static const T& Any(const std::vector<T>& list) {
    return list[size_t(Engine::Random::Range(0, int32_t(list.size())))];
  }
  void Count() {
    for (const auto& [name, parameters] : Events.Take()) {
      const bool isLoad = name.starts_with("ad_load");
      // These events don't belong to a load or show that was started, so they must not create an
      // entry.
      if (name.ends_with("skipped") || name == "ad_competition" || name == "ad_init_completed") continue;
      Steps& steps =
          isLoad ? Loads[parameters.at("load_funnel_id").ToText()] : Shows[parameters.at("display_funnel_id").ToText()];
      // Adds 1 if the name matches and 0 otherwise.
      steps.Requested += name.ends_with("requested");
      steps.Ended +=
          name == "ad_loaded" || name == "ad_load_failed" || name == "ad_dismissed" || name == "ad_display_failed";
      steps.Displayed += name == "ad_displayed";
    }
  }
  // Returns the number of open funnels; there must be at most one for each source of ads.
  static int32_t CheckAll(const std::map<std::string, Steps>& funnels) {
    int32_t open = 0;
    for (const auto& [id, steps] : funnels) {
      // An end whose id was never requested fails here too, because its entry has no request.
      EXPECT_EQ(steps.Requested, 1) << id;
      EXPECT_LE(steps.Ended, 1) << id;
      EXPECT_LE(steps.Displayed, 1) << id;
      open += steps.Ended == 0;
    }
    return open;
  }

  static std::string NameOf(const FullScreen& ads) { return Engine::ToLower(Engine::EnumName(ads.Type)); }
  // Each show requested by the game must still be running, or its end must have been reported.
  void CheckResponses() {
    std::istringstream received(Received());
    for (std::string event; std::getline(received, event, ';');) {
      // A failure is followed by its reason, hence the second space in " failed ". "banner not
      // loaded NO_FILL" is the end of a load and doesn't match.
      const bool isEnd = event.ends_with(" finished") || event.find(" failed ") != std::string::npos;
      // The first word is the type: "rewarded failed NO_AD_READY" lowers the count of "rewarded".
      OpenShows[event.substr(0, event.find(' '))] -= isEnd;
    }
    for (const FullScreen& ads : FullScreenAds()) {
      // If the game requests two shows in a row and the second fails, 2 - 1 = 1 remains, which
      // must match the one visible ad. A difference means a lost or repeated end.
      ASSERT_EQ(OpenShows[NameOf(ads)], int32_t((Api().*ads.IsShowing)())) << NameOf(ads);
    }
  }

  void NetworkActs() {
    using Fill = AdNetwork::Fill;
    AdNetwork& network = *(this->*Any<std::optional<AdNetwork> GameWithAds::*>(
                                      {&GameWithAds::Max, &GameWithAds::Nimbus, &GameWithAds::Tapjoy}));
    // Chosen independently of the network, so networks also report on ads that they were never
    // asked for.
    const AdType type = Any<AdType>({BANNER, INTERSTITIAL, REWARDED, OFFERWALL});
    const std::string name = type == BANNER         ? "AdView"
                             : type == INTERSTITIAL ? "Interstitial"
                             : type == REWARDED     ? "Rewarded"
                                                    : "OfferWall";
    // Builds all the actions and runs one. The threads are joined at once: the report comes from
    // another thread, but the step waits for it. Revenues from 0 to 0.02 let bids fall on both
    // sides of 0.01.
    Any<std::function<void()>>({
        [&] { network.Fills = Any<Fill>({Fill::Ad, Fill::Ad, Fill::NoFill, Fill::Refused, Fill::Silence}); },
        [&] { network.HasOwnThread = !network.HasOwnThread; },
        [&] { network.Revenue = Engine::Random::Unit() / 50; },
        [&] { network.ReportLoaded(type); },
        [&] { std::thread([&] { network.ReportLoadFailed(type); }).join(); },
        [&] { std::thread([&] { network.ReportShown(type); }).join(); },
        [&] { network.EndShow(type); },
        [&] { network.EndShow(REWARDED, "coins", 25); },
        [&] { network.CallListener("On" + name + "ShowFailed", {R"({"reason": "NO_FILL"})"}); },
        [&] { network.CallListener("On" + name + "Clicked"); },
    })();
  }
  void GameActs() {
    const FullScreen& ads = Any(FullScreenAds());
    const auto show = [&] {
      ++OpenShows[NameOf(ads)];
      (Api().*ads.Show)({"totem"});
    };
    // Shows are listed twice to make them more frequent. The wait of 12 seconds exceeds the 10
    // after which an unfinished show of the mediator is ended.
    Any<std::function<void()>>({
        [&] { (Api().*ads.Load)(); },
        show,
        show,
        [&] { Api().LoadBanner(); },
        [&] { Api().ShowBanner({"hub"}, 0, 0); },
        [&] { Api().LoadAndShowBanner({"hub"}, 0, 0); },
        [&] { Api().HideBanner(); },
        [&] { CorePackage::CoreApi->SetProfileUserId(Any<std::string>({"Ann", "Bob", ""})); },
        [&] { CorePackage::ConsentApi->SetDataSharingGranted(Engine::Random::Unit() < 0.5); },
        [&] { Wait(Engine::Random::Unit() * 3); },
        [&] { Wait(12); },
    })();
  }
};

TEST_F(RandomAdsTest, EveryLoadAndEveryShowEndsOnce) {
  AllowBids();
  Start();
  // An ASSERT inside CheckResponses leaves just that method, so the loop has to ask for failures
  // itself.
  for (int32_t step = 0; step < 4000 && !HasFailure(); ++step) {
    Engine::Random::Unit() < 0.5 ? NetworkActs() : GameActs();
    App->Frame();
    Count();
    ASSERT_LE(CheckAll(Loads), 8) << step;
    // At most one open show for each of the four types.
    ASSERT_LE(CheckAll(Shows), 4) << step;
    CheckResponses();
  }
  // Makes sure that the random steps really led to many loads and shows, since the checks above
  // would also pass with none.
  EXPECT_GT(Loads.size(), 200u);
  EXPECT_GT(Shows.size(), 200u);
}

TEST_F(RandomAdsTest, AdsWorkAgainOnceTheNetworksRecover) {
  AllowBids();
  Start();
  for (int32_t round = 0; round < 40; ++round) {
    for (int32_t step = 0; step < 30; ++step) {
      Engine::Random::Unit() < 0.5 ? NetworkActs() : GameActs();
      App->Frame();
    }
    // Just the responses are repaired; the random threads and revenues stay as they are.
    for (auto* network : {&Max, &Nimbus, &Tapjoy}) {
      (*network)->Fills = AdNetwork::Fill::Ad;
      for (AdType type : {BANNER, INTERSTITIAL, REWARDED, OFFERWALL}) {  // ends all ads that are still open
        (*network)->ReportLoadFailed(type);
        if (type != BANNER) (*network)->EndShow(type);
      }
    }
    // The loop above skips the end of banners, so a visible one is removed here.
    Api().HideBanner();
    Wait(129);  // the longest delay between two attempts
    for (const FullScreen& ads : FullScreenAds()) {
      Received();
      (Api().*ads.Show)({"totem"});
      // Three frames leave time for a network that still reports on its own thread.
      App->Frames(3);
      ASSERT_NE(Received().find(" shown;"), std::string::npos) << round << Engine::EnumName(ads.Type);
      (this->*ads.Network)->EndShow(ads.Type);
      // The bidder may have won this show, in which case the call to the type's own network has
      // ended nothing.
      Nimbus->EndShow(ads.Type);
    }
    Api().LoadAndShowBanner({"hub"}, 0, 0);
    App->Frames(3);
    ASSERT_NE(Received().find("banner shown;"), std::string::npos) << round;
    Api().HideBanner();
  }
}

}  // namespace
}  // namespace Kestrix::Ads
