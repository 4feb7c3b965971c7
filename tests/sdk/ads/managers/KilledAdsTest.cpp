// Kills the game while ads are loaded, shown and counted: after the next start, ads must be available, and no count may
// have decreased.
#include "engine/net/WebRequest.h"
#include "sdk/ads/capping/CappingStorage.h"
#include "sdk/core/ServiceBehaviours.h"
#include "tests/support/GameWithAds.h"
#include "tests/support/KilledGame.h"

namespace Kestrix::Ads {
namespace {

// Plays one video after another; each takes the focus from the game.
void Play(const std::string& folder, const std::string& host) {
  AddSdk();
  Engine::Application app({.Assets = folder + "/Assets", .Data = folder + "/device"});
  for (const char* service : {"config", "adunits"}) {
    Engine::WebRequest::Route(Engine::Format("https://{0}.publisher.test", service), host + "/" + service);
  }
  AdNetwork max(ProviderType::MAX), nimbus(ProviderType::NIMBUS), tapjoy(ProviderType::TAPJOY);
  app.Start();
  AdsPackage::AdsApi->Init(false);
  while (true) {
    AdsPackage::AdsApi->ShowRewarded({"totem"});
    app.Frame();
    ServiceBehaviourRegister::NotifyAll([](AbstractServiceBehaviour& service) { service.OnApplicationFocus(false); });
    max.EndShow(AdType::REWARDED, "coins", 25);
    nimbus.EndShow(AdType::REWARDED, "coins", 25);
    app.Frame();
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new Quib::KilledGame(&Play));

using KilledAdsTest = GameWithAds;

TEST_F(KilledAdsTest, AdsStillWorkAndCountsNeverDropAfterKills) {
  AllowBids();
  Server.SetAdUnits(R"([{"adUnitId": "unit-rewarded", "lineItems": []}, {"adUnitId": "unit-interstitial"}])");
  Settings.Set("AdsSupplyConfig", "properties",
               R"({"cappingRules": [{"impressions": 1000000, "period": 1, "unit": "DAY"}]})", {"type_rewarded"});
  Settings.Ship(Server);
  int32_t before = 0;
  for (int32_t kill = 0; kill < 15 || (before <= 15 && kill < 200); ++kill) {  // more rounds if the game is slow
    Quib::KilledGame::PlayAndKill(Server.Folder.Path, Server, useconds_t(7'000 * kill));
    Start();
    const AdsUserStats stats = CappingStorage().Restore("");
    const int32_t count = stats.contains("REWARDED.totem") ? stats.at("REWARDED.totem").totalImpressions : 0;
    EXPECT_GE(count, before);
    before = count;
    Received();
    Api().ShowRewarded({"totem"});
    App->Frames(2);
    EXPECT_NE(Received().find("rewarded shown;"), std::string::npos) << kill;
    App.reset();
  }
  EXPECT_GT(before, 15);
}

}  // namespace
}  // namespace Kestrix::Ads
