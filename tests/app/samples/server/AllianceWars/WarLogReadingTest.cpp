// Loading the war's log page by page, while realtime messages request it again.
#include "protocol/war_battles.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct WarLogReadingTest : PlayedWar {};

TEST_F(WarLogReadingTest, AfterAFailedRequestTheNextOneLoadsTheLog) {
  ASSERT_TRUE(GoToWar());
  int32_t reportCount = 0;
  Wars()->OnWarLogUpdatedEvent.Add([&reportCount](const auto&) { ++reportCount; });
  Server.InjectFault("/alliancewar/log", Samples::Fault::Refused);
  for (int32_t i = 0; i < 2; ++i) Wars()->UpdateWarLog();
  EXPECT_TRUE(App->FramesUntil([&reportCount] { return reportCount == 1; }));
  Wars()->UpdateWarLog();
  App->Frames(50);
  EXPECT_TRUE(App->FramesUntil([&reportCount] { return reportCount == 2; }));
  EXPECT_EQ(Server.Count("/alliancewar/log"), 3);
}

TEST_F(WarLogReadingTest, EventsDuringTheLoadingOfTheLogAreIncluded) {
  ASSERT_TRUE(GoToWar());
  std::vector<size_t> lines;
  Wars()->OnWarLogUpdatedEvent.Add([&](const auto& entries) { lines.push_back(entries.size()); });
  static std::atomic<bool> isRead = false;
  Server.AlterResponses([](Client::TBase& record) {
    if (dynamic_cast<Client::TAllianceWarLogResponse*>(&record)) isRead = true;
  });
  Server.DelayResponses("/alliancewar/log", 60'000);
  Wars()->UpdateWarLog();
  ASSERT_TRUE(WaitInRealTime([] { return isRead.load(); }));
  {
    const auto war = Server.World().Of<Samples::War>();
    auto& gift = war->Log.emplace_back();
    gift.LogType = int32_t(EAllianceWarEntryType::PlayerDonation);
    gift.AllianceId = "Owls";
  }
  for (int32_t i = 0; i < 2; ++i) Wars()->UpdateWarLog();  // as realtime messages of the war do
  Server.DelayResponses("/alliancewar/log", 0);
  EXPECT_TRUE(WaitInRealTime([&] { return lines == std::vector<size_t>{0, 1}; }));
}

}  // namespace
}  // namespace Quib
