// Simulates networks that report on their own threads, late, twice or inconsistently. Each load and each show must
// still have at most one result.
#include <thread>

#include "engine/core/Random.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/funnels/ShowFunnel.h"
#include "sdk/ads/networks/AdListeners.h"
#include "tests/support/StartedAds.h"

namespace Kestrix::Ads {
namespace {

// Connects one listener to the load and the show of the current round. Speak sends random notices,
// the handlers from Listen pass them to the funnels and add up the results, and Count finds the
// matching events in Reported. The counters are plain integers, so the handlers must not run at
// the same time.
struct RandomNoticesTest : StartedAds {
  using Notice = void (*)(RewardedEventsListener&);

  // Adds up the return values of the funnels, which must match the reported events.
  void Listen() {
    // Wraps a step that gets the test itself, so it finds the Load and Show of the moment. Listen
    // is therefore needed once, although each round replaces both funnels.
    auto received = [this](auto step) {
      return Engine::Bind(&Network, [this, step](const std::string&) { step(*this); });
    };
    // A result of true adds 1, so a repeated or late notice that the funnel rejects adds nothing.
    Network.Loaded.Add(received([](auto& test) { test.Loads += test.Load->SetIsLoaded({}); }));
    Network.LoadFailed.Add(received([](auto& test) { test.Loads += test.Load->SetIsFailed({}); }));
    // Being displayed is not an end, so it has its own counter; a failure and a dismissal share
    // Shows.
    Network.Shown.Add(received([](auto& test) { test.Displays += test.Show->SetIsShowing(ImpressionData()); }));
    Network.ShowFailed.Add(received([](auto& test) { test.Shows += test.Show->SetIsFailed({}); }));
    Network.Impression.Add(received([](auto& test) { test.Show->SetImpressionData({}); }));
    Network.UserRewarded.Add(received([](auto& test) { test.Show->SetIsRewarded({}); }));
    Network.Dismissed.Add(Engine::Bind(&Network, [this] { Shows += Show->SetIsDismissed(); }));
    Network.Clicked.Add(Engine::Bind(&Network, [this] { Show->Tapped(); }));
  }
  // Sends 1 to 11 notices in random order, as the upper end of Range is excluded. Repeats are
  // likely, and so are contradictions such as a dismissal before the ad is shown.
  void Speak() {
    static constexpr Notice notices[] = {
        [](RewardedEventsListener& network) { network.OnRewardedLoaded("{}"); },
        [](RewardedEventsListener& network) { network.OnRewardedLoadFailed("{}"); },
        [](RewardedEventsListener& network) { network.OnRewardedShown("{}"); },
        [](RewardedEventsListener& network) { network.OnRewardedShowFailed("{}"); },
        [](RewardedEventsListener& network) { network.OnRewardedImpression("{}"); },
        [](RewardedEventsListener& network) { network.OnUserRewarded(""); },
        [](RewardedEventsListener& network) { network.OnRewardedDismissed(); },
        [](RewardedEventsListener& network) { network.OnRewardedClicked(); },
    };
    for (int32_t i = Engine::Random::Range(1, 12); i > 0; --i) {
      notices[Engine::Random::Range(0, int32_t(std::size(notices)))](Network);
    }
  }
  int32_t Count(std::initializer_list<std::string_view> names) const {
    return int32_t(std::ranges::count_if(Reported, [&](const auto& event) {
      return std::ranges::find(names, std::string_view(event.Name)) != names.end();
    }));
  }

  RewardedEventsListener Network;
  std::shared_ptr<LoadFunnel> Load;
  std::shared_ptr<ShowFunnel> Show;
  int32_t Loads = 0, Displays = 0, Shows = 0;
  std::vector<RecordingAdEvents::Event> Reported;
};

TEST_F(RandomNoticesTest, EachLoadAndShowEndsAtMostOnce) {
  Start();
  Listen();
  int32_t ended = 0;
  for (int32_t round = 0; round < 1500; ++round) {
    Load = std::make_shared<LoadFunnel>(AdType::REWARDED, AdMediator::MAX);
    Show = std::make_shared<ShowFunnel>(AdType::REWARDED, AdMediator::MAX);
    Loads = Displays = Shows = 0;
    Load->SetIsLoading("unit");
    Show->SetIsRequested("unit");
    // In rounds 0, 4, 8 and so on the show has no ad yet, so notices also meet a show that is not
    // ready.
    if (round % 4 != 0) Show->SetIsReady(Load);
    // Together with the main thread below, three threads speak at once.
    std::thread first([this] { Speak(); }), second([this] { Speak(); });
    Speak();
    first.join();
    second.join();
    // Both threads must have ended before this frame and before the events are taken, or a late
    // notice would count in the next round.
    App->Frame();
    Reported = Events.Take();
    // Compares three views of the same result: the events sent, the return values and, below, the
    // state of the funnel. The state allows just 0 or 1, which rules out a second result.
    ASSERT_EQ(Count({"ad_loaded", "ad_load_failed"}), Loads);
    ASSERT_EQ(Count({"ad_dismissed", "ad_display_failed"}), Shows);
    ASSERT_EQ(Count({"ad_displayed"}), Displays);
    ASSERT_EQ(Loads, Load->HasFinishedLoadProcess() ? 1 : 0);
    ASSERT_EQ(Shows, Show->IsFinished() ? 1 : 0);
    ASSERT_EQ(Displays, Show->HasBeenDisplayed() ? 1 : 0);
    // A requested show is in exactly one of these two states.
    ASSERT_NE(Show->IsInShowingProcess(), Show->IsFinished());
    ended += Loads + Shows;
  }
  // At most 3,000 ends are possible, two in each of 1,500 rounds. The bound makes sure that enough
  // rounds reached an end for the checks to mean something.
  EXPECT_GT(ended, 2000);
}

}  // namespace
}  // namespace Kestrix::Ads
