// The game is killed while it saves its catalogue. The next start must have the server's complete catalogue.
#include "app/samples/server/Catalogue.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "tests/support/KilledGame.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  while (true) game.App->Frames(1);
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

struct KilledCatalogueTest : StartedGame {
  static constexpr int32_t Regions = 5000;

  void PublishNamed(const std::string& name) {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& regions = catalogue->Models.RegionListResponse->RegionList;
    regions.resize(Regions);
    for (int32_t i = 0; i < Regions; ++i) {
      regions[size_t(i)].Id = "region_" + std::to_string(i);
      regions[size_t(i)].Name = name;
    }
    catalogue->Publish();
  }
};

TEST_F(KilledCatalogueTest, AfterAKillTheNextStartHasTheServersCatalogue) {
  Start();
  ASSERT_TRUE(GoHome());
  App.reset();
  const int32_t kills = getenv("LONG_RUNS") ? 100 : 8;
  for (int32_t kill = 0; kill < kills; ++kill) {
    const std::string name = "of_round_" + std::to_string(kill);
    PublishNamed(name);
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(200'000 / kills * kill));
    Start();
    ASSERT_TRUE(GoHome()) << "kill " << kill;
    const auto& regions = Service<GameItemService>()->GetGameItemsByType(GameItemType::Region);
    ASSERT_EQ(regions.size(), size_t(Regions));
    for (const auto& region : regions) ASSERT_EQ(region->Name(), name) << "kill " << kill;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
