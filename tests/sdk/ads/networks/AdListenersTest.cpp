/*
 * Checks how messages that an ad library sends over `Bridge` become events on the listeners of an
 * ad network. The fixture registers the five listeners of one network under a mediator name, and
 * the tests raise messages by that name or let a simulated network raise them. The bound handlers
 * append what they hear to one string, so a single comparison covers both content and order. A
 * message from another thread is delivered only when the application runs a frame, so frames must
 * be run before such results are compared.
 */
#include "sdk/ads/networks/AdListeners.h"

#include <thread>

#include "tests/support/AdNetwork.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {
namespace {

using Engine::Bridge;

struct AdListenersTest : testing::Test {
  // All five listeners share one mediator name, so only the function name tells their messages
  // apart: "m.onRewardedLoaded" has to raise an event of the rewarded listener although the other
  // four listen to "m" as well.
  void AddListeners(ProviderType provider, const std::string& mediator) {
    NetworkListeners& listeners = Provider.Get(provider);
    for (AdListener* listener :
         std::initializer_list<AdListener*>{&listeners.Mediator, &listeners.Interstitial, &listeners.Rewarded,
                                            &listeners.OfferWall, &listeners.Banner}) {
      Bridge::Listen(mediator, listener);
    }
  }
  // The handler writes its own name before the text it receives, so a message that raised the
  // wrong event would show up as a mismatched pair such as "Shown Loaded;".
  Engine::Event<std::string>::Listener Note(std::string name) {
    return Engine::Bind(&Provider, [this, name](const std::string& text) { Received += name + " " + text + ";"; });
  }
  Engine::Application App{{}};
  EventsListenerProvider Provider;
  std::string Received;
};

// Each function that the bridge lists for a network must raise the event of its ad type.
TEST_F(AdListenersTest, EveryMessageOfANetworkRaisesItsEvent) {
  AddListeners(ProviderType::MAX, "m");
  NetworkListeners& max = Provider.Get(ProviderType::MAX);
  struct Kind {
    const char* Name;
    AdType Type;
  };
  for (auto [name, type] : {Kind{"Interstitial", AdType::INTERSTITIAL}, Kind{"Rewarded", AdType::REWARDED},
                            Kind{"OfferWall", AdType::OFFERWALL}, Kind{"AdView", AdType::BANNER}}) {
    AdEventsListener& listener = max.Of(type);
    listener.Loaded.Add(Note("Loaded"));
    listener.LoadFailed.Add(Note("LoadFailed"));
    listener.Shown.Add(Note("Shown"));
    listener.ShowFailed.Add(Note("ShowFailed"));
    listener.Impression.Add(Note("Impression"));
    listener.Clicked.Add(Engine::Bind(&Provider, [this] { Received += "Clicked;"; }));
    // Drops what the previous ad type left, because each pass is compared with the same complete
    // text.
    Received.clear();
    for (const char* word : {"Loaded", "LoadFailed", "Shown", "ShowFailed", "Impression"}) {
      Bridge::Raise("m.on" + std::string(name) + word, {word});
    }
    Bridge::Raise("m.on" + std::string(name) + "Clicked");
    EXPECT_EQ(Received,
              "Loaded Loaded;LoadFailed LoadFailed;Shown Shown;ShowFailed ShowFailed;Impression Impression;Clicked;")
        << name;
  }
}

TEST_F(AdListenersTest, MessagesFromOtherThreadsWaitForTheMainThread) {
  AddListeners(ProviderType::NIMBUS, "n");
  NetworkListeners& nimbus = Provider.Get(ProviderType::NIMBUS);
  auto first = Note("first"), second = Note("second");
  nimbus.Rewarded.UserRewarded.Add(first);
  // `join` ensures that both messages were reported before the first check, so an empty string
  // there shows that delivery waits for a frame and is not merely late.
  std::thread([] {
    Bridge::Raise("n.OnUserRewarded", {"a"});
    Bridge::Raise("n.OnUserRewarded", {"b"});
  }).join();
  EXPECT_EQ(Received, "");
  // The event reaches the listeners that exist in the next frame, not those at the time of the report.
  nimbus.Rewarded.UserRewarded.Remove(first);
  nimbus.Rewarded.UserRewarded.Add(second);
  App.Frames(1);
  EXPECT_EQ(Received, "second a;second b;");
}

TEST_F(AdListenersTest, ASimulatedNetworkRespondsAsConfigured) {
  AddListeners(ProviderType::MAX, "com.kestrix.ads.networks.max.MaxMediator");
  NetworkListeners& listeners = Provider.Get(ProviderType::MAX);
  listeners.Rewarded.Loaded.Add(Engine::Bind(&Provider, [this](const std::string&) { Received += "loaded;"; }));
  listeners.Rewarded.LoadFailed.Add(Engine::Bind(&Provider, [this](const std::string&) { Received += "failed;"; }));
  listeners.Rewarded.Shown.Add(Engine::Bind(&Provider, [this](const std::string&) { Received += "shown;"; }));
  listeners.Rewarded.UserRewarded.Add(Note("reward"));
  listeners.Rewarded.Dismissed.Add(Engine::Bind(&Provider, [this] { Received += "dismissed;"; }));
  AdNetwork max(ProviderType::MAX);
  auto callLibrary = [&](const std::string& operation) {
    bool result =
        Engine::FromAny<bool>(Bridge::Call("com.brisomi.sdk.ads.max.MaxBridge." + operation, {"unit"}, false));
    // The frame delivers events that the call may have caused before the next step changes the
    // setup.
    App.Frames(1);
    return result;
  };
  // The three settings differ in result and event: `Refused` returns false and raises nothing,
  // `NoFill` returns true and raises "failed;", and `Silence` returns true and raises nothing
  // until `ReportLoaded` is called.
  max.Fills = AdNetwork::Fill::Refused;
  EXPECT_FALSE(callLibrary("loadRewardedMax"));
  max.Fills = AdNetwork::Fill::NoFill;
  EXPECT_TRUE(callLibrary("loadRewardedMax"));
  max.Fills = AdNetwork::Fill::Silence;
  EXPECT_TRUE(callLibrary("loadRewardedMax"));
  EXPECT_FALSE(callLibrary("isRewardedAvailableMax"));
  max.ReportLoaded(AdType::REWARDED);
  max.HasOwnThread = true;
  EXPECT_TRUE(callLibrary("isRewardedAvailableMax"));
  callLibrary("showRewardedMax");
  max.EndShow(AdType::REWARDED, "coins", 25);
  EXPECT_EQ(Received, "failed;loaded;shown;reward currencyType&:&coins&,&amount&:&25;dismissed;");
  // The refused load counts as well, which gives one call for each of the three settings.
  EXPECT_EQ(max.Calls("loadRewarded").size(), 3u);
}

}  // namespace
}  // namespace Kestrix::Ads
