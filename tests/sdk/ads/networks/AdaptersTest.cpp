/*
 * Checks what the adapters and provider managers of the ad networks send to the ad libraries, and
 * how they react to answers. The fixture ships settings for several networks, starts the SDK and
 * lets two mediator services register their adapters, which the tests then fetch from
 * `AdsAdapterRepository`. Calls are recorded by `Bridge`, and `Called` turns the new ones into
 * compact text that is compared as a whole, including the order. Answers come from fixed
 * responses, from `AdNetwork`, or from the simulation that runs in the editor. A test has to
 * prepare its settings before it calls `Start`.
 */
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "sdk/ads/networks/AdsMediatorServices.h"
#include "sdk/core/CorePackage.h"
#include "tests/support/AdNetwork.h"
#include "tests/support/AdSettings.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {
namespace {

using Engine::Bridge;
using enum AdType;

struct AdaptersTest : StartedSdk {
  // Only collects settings; they are shipped by `Start`. A test can therefore still add a provider
  // in between, as the Amazon test does.
  AdaptersTest() {
    for (const char* name : {"MAX", "NIMBUS", "TAPJOY", "SOOMLA"}) {
      Settings.Provider(name,
                        R"({"enabled": true, "apiKey": ")" + std::string(name) + R"(-key", "publisherKey": "p"})");
    }
    for (const char* type : {"banner", "interstitial", "rewarded"}) {
      // Doubled braces become single ones in the formatted text, {0} is the ad type and {1} the
      // provider that serves the Amazon slot. So the Amazon slot for rewarded ads belongs to
      // NIMBUS and the other two belong to MAX, which decides who makes the Amazon calls.
      Settings.Type(type, Engine::Format(R"([{{"providerType": "MAX", "enabled": true, "tag": "t-{0}",
                             "adUnits": [{{"adUnitId": "max-{0}", "bundleId": ""}}]}},
                            {{"providerType": "NIMBUS", "enabled": true}},
                            {{"providerType": "AMAZON", "enabled": true, "slotUuid": "slot-{0}",
                              "servingProvider": "{1}"}}])",
                                         type, std::string(type) == "rewarded" ? "NIMBUS" : "MAX"));
    }
    Settings.Type("offerwall", R"([{"providerType": "TAPJOY", "enabled": true, "placementId": "wall",
                                    "contentCardTag": "cards"}])");
  }
  // Ships the settings before the SDK starts, so that they are in place when it does. `prepare` is
  // handed on to the start of the SDK for tests that need bridge responses or another device.
  void Start(const std::function<void()>& prepare = [] {}) {
    Settings.Ship(Server);
    StartedSdk::Start(prepare);
    // Discards the calls made during the start. Those made by the registration below are kept, so
    // a test can check that registering alone calls no library.
    Called();
    for (IAdsMediatorService* service : std::initializer_list<IAdsMediatorService*>{&_default, &_maxService}) {
      service->RegisterAdapters(true, {"Ann", "token"});
    }
  }
  // Returns the calls to the ad libraries since the last call: "loadRewardedMax(max-rewarded);"
  std::string Called() {
    std::string called;
    auto calls = Bridge::Calls("com.");
    // `_known` keeps its value between calls, so each recorded call is returned once. Tests use
    // this to discard earlier calls by ignoring the result.
    for (; _known < calls.size(); ++_known) {
      const std::string& name = calls[_known].Name;
      // Leaves out calls that have nothing to do with ads but still count as known.
      if (name.find(".ads.") == std::string::npos) continue;
      size_t operation = name.rfind('.') + 1;
      // Names of bridge classes are cut down to the operation, while other classes stay visible:
      // "com.kestrix.ads.networks.max.MaxMediator.setMediatorEventsListener" becomes
      // "MaxMediator.setMediatorEventsListener". The last dot is at `operation - 1`, so the search
      // for the dot before the class starts one character to its left.
      called += name.find("Bridge.") == std::string::npos ? name.substr(name.rfind('.', operation - 2) + 1)
                                                          : name.substr(operation);
      std::string arguments;
      for (const Engine::Any& argument : calls[_known].Arguments) {
        // A listener is written as "*", since only its presence matters for the comparison.
        arguments += (arguments.empty() ? "" : ",") + (argument.As<AdListener>() ? "*" : argument.ToText());
      }
      called += "(" + arguments + ");";
    }
    return called;
  }
  static AdsAdapterRepository& Adapters() { return Get<AdsAdapterRepository>(); }
  AdSettings Settings;

 private:
  DefaultAdsMediatorService _default;
  MaxAdsMediatorService _maxService;
  // The number of recorded calls that `Called` has already gone through.
  size_t _known = 0;
};

TEST_F(AdaptersTest, EachLibraryStartsWithItsKeysAndListeners) {
  Start();
  EXPECT_EQ(Called(), "");
  // Takes the calls right after `Init`, so the calls of one network never mix with those of the
  // next.
  auto start = [&](ProviderType provider) {
    Adapters().ProviderManagers[provider]->Init();
    return Called();
  };
  // The listeners have to be set before "initMax", since the library could otherwise report
  // something that nobody hears. The comparison fails if this order changes.
  EXPECT_EQ(start(ProviderType::MAX),
            "MaxMediator.setMediatorEventsListener(*);MaxMediator.setInterstitialEventsListener(*);"
            "MaxMediator.setRewardedEventsListener(*);MaxMediator.setBannerEventsListener(*);"
            "initMax(PMRHKIR2EJAW43RCFQRGIIR2EJ2G623FNYRH2===,True,"
            R"(["max-banner","max-rewarded","max-interstitial"],)"
            R"(["banner:t-banner","interstitial:t-interstitial","rewarded:t-rewarded"]);)");
  EXPECT_EQ(start(ProviderType::NIMBUS),
            "NimbusMediator.setMediatorEventsListener(*);NimbusMediator.setInterstitialEventsListener(*);"
            "NimbusMediator.setRewardedEventsListener(*);NimbusMediator.setBannerEventsListener(*);"
            "initNimbus(p,NIMBUS-key,True);"
            "setNimbusInterstitialLoadTimeOut(5);setNimbusInterstitialCloseButtonDelay(5);"
            "setNimbusInterstitialVideoDuration(15,30);"
            "setNimbusRewardedLoadTimeOut(5);setNimbusRewardedCloseButtonDelay(5);"
            "setNimbusRewardedVideoDuration(15,30);");
  // Unlike the two networks above, Tapjoy gets the status of data sharing first, ahead of its
  // listeners and its own start.
  EXPECT_EQ(start(ProviderType::TAPJOY),
            "setDataSharingConsentStatusTapjoy(1YN-);"
            "TapjoyMediator.setMediatorEventsListener(*);TapjoyMediator.setOfferWallEventsListener(*);"
            "initTapjoy(TAPJOY-key,eyJ1IjoiQW5uIiwiZCI6InRva2VuIn0=,cards);");
  EXPECT_EQ(start(ProviderType::SOOMLA), "SoomlaHelper.setMediatorEventsListener(*);initSoomla(SOOMLA-key,Ann);");
}

TEST_F(AdaptersTest, EachOperationMakesOneCallToTheLibrary) {
  Start();
  struct Row {
    const char* Call;
    std::function<void(MediatorAdapter&)> Do;
  };
  // Each action starts with no unread calls and is compared with exactly one call, so a second
  // call to the library would fail the row just like a wrong argument.
  auto expect = [&](MediatorAdapter& adapter, const std::vector<Row>& rows) {
    Called();
    for (const auto& [call, act] : rows) {
      act(adapter);
      EXPECT_EQ(Called(), std::string(call) + ";");
    }
  };
  using Adapter = MediatorAdapter;
  // The adapter registered for rewarded ads also handles the other types of MAX. Some arguments
  // stop at the adapter: the 7 given to `Load` is missing from the call, and `SetBannerLayout`
  // passes on only the first four of its six numbers.
  expect(*Adapters().MediatorAdapters[REWARDED],
         {{"loadRewardedMax(max-rewarded)", [](Adapter& max) { max.Load(REWARDED, 7); }},
          {"isInterstitialAvailableMax(max-interstitial)", [](Adapter& max) { max.IsAvailable(INTERSTITIAL); }},
          {"isBannerAvailableMax()", [](Adapter& max) { max.IsAvailable(BANNER); }},
          {"showInterstitialMax(max-interstitial,home)", [](Adapter& max) { max.Show(INTERSTITIAL, "home"); }},
          {"showRewardedMax(max-rewarded,home,)", [](Adapter& max) { max.Show(REWARDED, "home"); }},
          {R"(showRewardedMax(max-rewarded,,{"reward":{"currency":"coins","quantity":25,"signature":"s"}}))",
           [](Adapter& max) { max.Show(REWARDED, "", Reward{"coins", 25, "s"}); }},
          {"setBannerLayoutMax(1,2,3,4)", [](Adapter& max) { max.SetBannerLayout(1, 2, 3, 4, 5, 6); }},
          {"loadBannerMax(max-banner,True)", [](Adapter& max) { max.LoadBanner(true); }},
          {"fadeInBannerMax(0.5)", [](Adapter& max) { max.FadeInBanner(0.5f); }},
          {"revokeGdprConsentMax()", [](Adapter& max) { max.SetGdprConsent(false); }}});
  // NIMBUS does receive the number given to `Load`, here 7.5, but neither the placement and reward
  // given to `Show` nor the flag given to `LoadBanner`. It names the ad type where MAX names an ad
  // unit.
  expect(*Adapters().RtbMediatorAdapters[INTERSTITIAL],
         {{"loadInterstitialNimbus(interstitial,7.5)", [](Adapter& nimbus) { nimbus.Load(INTERSTITIAL, 7.5f); }},
          {"showRewardedNimbus()", [](Adapter& nimbus) { nimbus.Show(REWARDED, "home", Reward()); }},
          {"dismissRewardedNimbus()", [](Adapter& nimbus) { nimbus.Dismiss(REWARDED); }},
          {"loadBannerNimbus(banner)", [](Adapter& nimbus) { nimbus.LoadBanner(true); }},
          {"setDataSharingConsentStatusNimbus(1YY-)",
           [](Adapter& nimbus) { nimbus.SetDataSharingConsentStatus(false); }}});
  expect(*Adapters().MediatorAdapters[OFFERWALL],
         {{"loadOfferWall(wall)", [](Adapter& tapjoy) { tapjoy.Load(OFFERWALL); }},
          {"isOfferwallAvailable()", [](Adapter& tapjoy) { tapjoy.IsAvailable(OFFERWALL); }},
          {"showOfferWall()", [](Adapter& tapjoy) { tapjoy.Show(OFFERWALL, "home"); }},
          {"setUserIdTapjoy(Qm9i)", [](Adapter& tapjoy) { tapjoy.SetUserInfo({"Bob", ""}); }}});
  Adapters().MediatorAdapters[OFFERWALL]->LoadBanner(true);  // Tapjoy has no banners
  EXPECT_EQ(Called(), "");
}

// Without a response from the device, all functions return false, as on a device without the library.
TEST_F(AdaptersTest, CallsToAMissingLibraryFailImmediately) {
  Start();
  std::string failure;
  auto note = [&](AdType type) {
    // Puts the ad type in front of the reason, so the text also shows which listener was reached.
    return Engine::Bind(&Adapters(), [&failure, type](const std::string& json) {
      failure = Engine::EnumName(type) + Engine::Json::Parse(json)["reason_detail"].ToText();
    });
  };
  for (auto [type, adapter, expected] :
       {std::tuple(REWARDED, Adapters().MediatorAdapters[REWARDED], "REWARDEDKestrix Max SDK not present"),
        std::tuple(INTERSTITIAL, Adapters().RtbMediatorAdapters[INTERSTITIAL],
                   "INTERSTITIALKestrix Nimbus SDK not present"),
        std::tuple(OFFERWALL, Adapters().MediatorAdapters[OFFERWALL], "OFFERWALLKestrix Tapjoy SDK not present")}) {
    adapter->Listeners().Of(type).LoadFailed.Add(note(type));
    // No frame runs between this call and the check, so the failure has to be raised while `Load`
    // is still on the stack.
    adapter->Load(type);
    EXPECT_EQ(failure, expected);
  }
  auto& max = Adapters().MediatorAdapters[BANNER];
  max->Listeners().Banner.LoadFailed.Add(note(BANNER));
  max->LoadBanner(false);
  // Empties `failure` while checking it. Showing a banner gives the same text as loading it, so
  // without this the next check could pass on the old value.
  EXPECT_EQ(std::exchange(failure, ""), "BANNERKestrix Max SDK not present");
  max->Listeners().Banner.ShowFailed.Add(note(BANNER));
  max->ShowBanner();
  EXPECT_EQ(failure, "BANNERKestrix Max SDK not present");
  // Without a library, `Init` ends with the start marked as skipped for every registered manager.
  for (auto& [provider, manager] : Adapters().ProviderManagers) {
    manager->Init();
    EXPECT_TRUE(manager->GetInitializationSkipped()) << Engine::EnumName(provider);
  }
}

TEST_F(AdaptersTest, AmazonIsUsedOnlyWhereConfiguredAndNeverForChildren) {
  // Must come before `Start`, which ships the settings.
  Settings.Provider("AMAZON", R"({"enabled": true, "apiKey": "amazon"})");
  Start([] {
    // The adapters use the Amazon calls only if the library says that its Amazon mediator exists,
    // so both libraries have to answer true.
    Bridge::SetResponse("com.brisomi.sdk.ads.max.MaxBridge.existsAmazonMaxMediator", true);
    Bridge::SetResponse("com.kestrix.ads.NimbusBridge.existsAmazonNimbusMediator", true);
  });
  auto load = [&] {
    Called();
    for (AdType type : {INTERSTITIAL, REWARDED}) {
      Adapters().MediatorAdapters[type]->Load(type);
      Adapters().RtbMediatorAdapters[type]->Load(type, 5);
    }
    return Called();
  };
  // Each type is loaded once by MAX and once by NIMBUS, and the Amazon variant with its slot
  // appears only at the serving provider: MAX for interstitial and NIMBUS for rewarded. The other
  // network makes its ordinary call.
  EXPECT_EQ(load(),
            "loadInterstitialAmazonMax(max-interstitial,slot-interstitial);loadInterstitialNimbus(interstitial,5);"
            "loadRewardedMax(max-rewarded);loadRewardedAmazonNimbus(rewarded,slot-rewarded,5);");
  // The same adapters are used again, so the flag must be read at each load and not just once when
  // they are registered.
  CorePackage::ConsentApi->SetCoppaGranted(true);
  EXPECT_EQ(load(),
            "loadInterstitialMax(max-interstitial);loadInterstitialNimbus(interstitial,5);"
            "loadRewardedMax(max-rewarded);loadRewardedNimbus(rewarded,5);");
  // The flag affects the loads above but not the start: the Amazon parts are still initialized.
  Adapters().MainProviderManager->Init();
  std::string called = Called();
  // A text that isn't found has the largest possible position, so the Amazon call must be present.
  // For MAX it comes before the start of the network itself, for NIMBUS below it comes after.
  EXPECT_LT(called.find("initAmazonMax(amazon,True);"), called.find("initMax("));
  Adapters().ProviderManagers[ProviderType::NIMBUS]->Init();
  called = Called();
  EXPECT_LT(called.find("initNimbus(p,"), called.find("initAmazonNimbus(amazon,True);"));
  Adapters().RtbMediatorAdapters[REWARDED]->SetDataSharingConsentStatus(false);
  // One change of the status has to reach both parts, NIMBUS itself and the Amazon part that runs
  // within it.
  EXPECT_EQ(Called(), "setDataSharingConsentStatusNimbus(1YY-);setDataSharingConsentStatusAmazonNimbus(1YY-);");
}

TEST_F(AdaptersTest, ANetworkReceivesConsentAfterItsStart) {
  Start();
  // Simulates the library, so that `Init` is answered and the start can finish.
  AdNetwork nimbus(ProviderType::NIMBUS);
  auto& manager = *Adapters().ProviderManagers[ProviderType::NIMBUS];
  std::string finished;
  manager.OnInitializationFinished.Add(
      Engine::Bind(&manager, [&finished](bool hasSucceeded) { finished += hasSucceeded ? "yes;" : "no;"; }));
  Called();
  // The manager doesn't pass consent on before the network has started, so this makes no call at
  // all.
  manager.GrantGdprConsent();
  EXPECT_EQ(Called(), "");
  manager.Init();
  EXPECT_EQ(finished, "");
  // Drops the calls made by `Init`, so that only those caused by the end of the start remain. That
  // end is reported in the next frame, not within `Init`.
  Called();
  App->Frames(1);
  EXPECT_EQ(finished, "yes;");
  EXPECT_EQ(Called(), "setDataSharingConsentStatusNimbus(1YN-);");
  // The same call as before the start now reaches the library.
  manager.GrantGdprConsent();
  EXPECT_EQ(Called(), "setNimbusGdprConsent(True);");
  // Tapjoy receives the consent before its start, too, but not by `GrantGdprConsent` and `RevokeGdprConsent`.
  Adapters().ProviderManagers[ProviderType::TAPJOY]->RevokeGdprConsent();
  Adapters().ProviderManagers[ProviderType::TAPJOY]->SetGdprConsent(false);
  EXPECT_EQ(Called(), "setGdprConsentStatusTapjoy(False);");
  CorePackage::ConsentApi->SetGdprGranted(true);
  CorePackage::ConsentApi->SetCoppaGranted(true);
  // Drops whatever the changes of consent caused, so the check below sees only the calls made by
  // `Init`.
  Called();
  Adapters().ProviderManagers[ProviderType::TAPJOY]->Init();
  // Only the beginning is compared, because the listeners and the start of the library follow. All
  // three privacy values have to come before them.
  EXPECT_TRUE(
      Called().starts_with("setGdprConsentStatusTapjoy(True);setDataSharingConsentStatusTapjoy(1YN-);"
                           "setIsAgeRestrictedTapjoy(True);"));
}

TEST_F(AdaptersTest, TheEditorSimulatesNetworks) {
  // Set in `prepare`, so the device already counts as an editor while the SDK starts.
  Start([] { Engine::Device().IsEditor = true; });
  Adapters().MainProviderManager->Init();
  MediatorAdapter& max = *Adapters().MediatorAdapters[REWARDED];
  std::string received;
  auto note = [&](const char* name) {
    return Engine::Bind(&max, [&received, name](const std::string&) { received += std::string(name) + ";"; });
  };
  max.Listeners().Rewarded.LoadFailed.Add(note("failed"));
  max.Listeners().Rewarded.Loaded.Add(note("loaded"));
  max.Listeners().Rewarded.UserRewarded.Add(note("rewarded"));
  max.Listeners().Rewarded.Dismissed.Add(Engine::Bind(&max, [&received] { received += "dismissed;"; }));
  // Lies on both sides of the limit that the simulation uses: a draw of 0.5 fails the load and
  // 0.51 fills it, which gives "failed;loaded;".
  for (double luck : {0.5, 0.51}) {
    Engine::Random::Script({luck});
    max.Load(REWARDED);
    App->Frames(260);
  }
  EXPECT_TRUE(max.IsAvailable(REWARDED));
  max.Show(REWARDED, "");
  App->Frames(210);
  // Showing the ad uses it up, so a new load would be needed before another show.
  EXPECT_FALSE(max.IsAvailable(REWARDED));
  EXPECT_EQ(received, "failed;loaded;rewarded;dismissed;");
}

TEST_F(AdaptersTest, SimulatedNetworksReplaceExpiredAds) {
  Start([] { Engine::Device().IsEditor = true; });
  for (const auto& [provider, manager] : Adapters().ProviderManagers) manager->Init();
  std::string received;
  auto note = [&](const char* name) {
    return Engine::Bind(&Adapters(), [&received, name](const std::string&) { received += std::string(name) + ";"; });
  };
  MediatorAdapter& max = *Adapters().MediatorAdapters[REWARDED];
  max.Listeners().Rewarded.Loaded.Add(note("loaded"));
  Engine::Random::Script({0.6});
  max.Load(REWARDED);
  App->Frames(66 * 50);
  // One `Load` leads to two "loaded;" within these frames: the second comes from the simulation,
  // which replaces the expired ad without being asked.
  EXPECT_EQ(std::exchange(received, ""), "loaded;loaded;");

  // The networks report a failed replacement of a banner differently, MAX as a failure to show and
  // NIMBUS as a failure to load. Listeners for both events are added to both, so an event of the
  // wrong kind would change the text.
  for (auto [adapters, end] : {std::pair(&Adapters().MediatorAdapters, "shown;not shown;"),
                               {&Adapters().RtbMediatorAdapters, "shown;not loaded;"}}) {
    MediatorAdapter& network = *(*adapters)[BANNER];
    network.Listeners().Banner.Shown.Add(note("shown"));
    network.Listeners().Banner.LoadFailed.Add(note("not loaded"));
    network.Listeners().Banner.ShowFailed.Add(note("not shown"));
    // The first draw lets the banner appear, and the second lets its replacement fail.
    Engine::Random::Script({0.6, 0.2});
    network.LoadBanner(true);
    App->Frames(16 * 50);
    EXPECT_EQ(std::exchange(received, ""), end);
  }
}

}  // namespace
}  // namespace Kestrix::Ads
