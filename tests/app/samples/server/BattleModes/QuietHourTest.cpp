// What the game does while the player leaves it open at home.
#include <malloc.h>

#include "app/samples/server/Wars.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct QuietHourTest : ClockedGame {
  static std::map<std::string, int32_t> Counted(const std::vector<std::string>& paths) {
    std::map<std::string, int32_t> counts;
    for (const std::string& path : paths) ++counts[path];
    return counts;
  }
};

TEST_F(QuietHourTest, AnHourAtHomeCausesFewRequestsAndNoMemoryGrowth) {
  const std::map<std::string, int32_t> most{{"/arena/evaluate", 20},  // every four minutes, and as tournaments change
                                            {"/leaderboards/event/getLeaderboards", 41},
                                            {"/enduranceTower/evaluate", 13},
                                            {"/alliancewar/evaluate", 0},  // until the invasion ends
                                            {"/alliancewar/getstate", 0},
                                            {"/alliancewar/log", 0},
                                            {"/team/evaluate", 7}};
  ASSERT_TRUE(Begin(Midnight + 8 * Hour));
  {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
  }
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  Play(300);
  const auto wars = Locator().Resolve<AllianceWarsFacade>();
  wars->Evaluate({}, {}, true);
  Play(300);
  ASSERT_EQ(wars->GetWarPhase(), EAllianceWarsPhase::Invasion1);
  auto before = Counted(Server.RequestedPaths());
  const size_t used = mallinfo2().uordblks;
  const double end = Engine::Time::UnscaledNow() + 3600;
  const auto isOver = [end] { return Engine::Time::UnscaledNow() >= end; };
  while (!isOver()) App->FramesUntil(isOver, 1000, 0.1f);  // long frames are faster, and enough here
  for (const auto& [path, count] : Counted(Server.RequestedPaths())) {
    const auto known = most.find(path);
    EXPECT_LE(count - before[path], known == most.end() ? 61 : known->second) << path;
  }
  EXPECT_LT(mallinfo2().uordblks, used + 800'000);  // twenty bytes a frame
}

}  // namespace
}  // namespace Quib
