// Kills the game at different moments: the counts must be the last stored ones, without damage.
#include "engine/net/WebRequest.h"
#include "sdk/ads/capping/CappingService.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Ads {
namespace {

constexpr int32_t _places = 60;
const CappingService::Rules _rules{{1'000'000, FrequencyCapping::FrequencyUnit::DAY, 1}};

// Each placement shows one ad, then the player switches to another app.
void Play(const std::string& folder, const std::string& host) {
  AddSdk();
  Engine::Application app({.Assets = folder + "/Assets", .Data = folder + "/device"});
  Engine::WebRequest::Route("https://config.publisher.test", host + "/config");
  app.Start();
  auto& capping = KestrixServiceFactory::GetService<CappingService>();
  while (true) {
    for (int32_t place = 0; place < _places; ++place) {
      capping.AddImpression(AdType::REWARDED, std::to_string(place), _rules);
    }
    capping.OnApplicationFocus(false);
    app.Frame();
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new Quib::KilledGame(&Play));

using KilledCappingTest = StartedSdk;

TEST_F(KilledCappingTest, AKilledGameKeepsConsistentCounts) {
  int32_t before = 0;
  for (int32_t kill = 0; kill < 25 || (before <= 25 && kill < 200); ++kill) {  // more rounds if the game is slow
    Quib::KilledGame::PlayAndKill(Server.Folder.Path, Server, useconds_t(2'300 * kill));
    Start();
    AdsUserStats stats = CappingStorage().Restore("");
    if (before == 0 && stats.empty()) continue;  // killed before the first time
    ASSERT_EQ(stats.size(), size_t(_places));
    const int32_t count = stats.begin()->second.totalImpressions;
    EXPECT_GE(count, before);
    for (const auto& [place, state] : stats) EXPECT_EQ(state.totalImpressions, count) << place;
    before = count;
    App.reset();
  }
  EXPECT_GT(before, 25);
}

}  // namespace
}  // namespace Kestrix::Ads
