// The war's log is read page by page, while news ask for it again.
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"

namespace Quib {
namespace {

struct WarLogReadingTest : PlayedModes {};

TEST_F(WarLogReadingTest, WhoWaitsForARefusedReadingHasTheNextOne) {
  GoToWar(*this);
  const auto wars = Locator().Resolve<AllianceWarsFacade>();
  wars->Evaluate({}, {}, true);
  ASSERT_TRUE(App->FramesUntil([wars] { return wars->GetWarGroupStateInfo() != nullptr; }));
  int32_t told = 0;
  wars->OnWarLogUpdatedEvent.Add([&told](const auto&, bool) { ++told; });
  Server.Spoil("/alliancewar/log", Samples::Mishap::Refused);
  for (int32_t i = 0; i < 2; ++i) wars->UpdateWarLog(false);
  EXPECT_TRUE(App->FramesUntil([&told] { return told == 1; }));
  wars->UpdateWarLog(false);
  App->Frames(50);
  EXPECT_TRUE(App->FramesUntil([&told] { return told == 2; }));
  EXPECT_EQ(Server.Count("/alliancewar/log"), 3);
}

}  // namespace
}  // namespace Quib
