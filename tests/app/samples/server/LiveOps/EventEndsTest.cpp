// Operators extend events.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/LoginCalendars.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct EventEndsTest : ClockedGame {
  using Ends = std::map<std::string, std::set<int64_t>>;  // by record

  Ends ReportedAtStart(int64_t time) {
    Ends ends;  // written while the server is locked
    Server.AlterResponses([&ends](Client::TBase& response) {
      Samples::ForEachRecord(response, [&ends](Client::TBase& record) {
        for (const Client::FieldEntry& field : record.Table()) {
          if (field.Name != std::string("EndDate") || !Client::FieldAccess::IsSet(field, record)) continue;
          ends[record.Table().Name].insert(
              *reinterpret_cast<const int64_t*>(reinterpret_cast<const char*>(&record) + field.Offset));
        }
      });
    });
    EXPECT_TRUE(Begin(time));
    Play(2);
    Server.AlterResponses({});
    return ends;
  }
};

TEST_F(EventEndsTest, RunningEventsAreExtendedAndEndedOnesStayEnded) {
  const int64_t morning = Midnight + 8 * Hour, later = morning + 4 * Day + Hour;
  Server.SetTime(morning);
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::JoinInvited(call, "Foxes"); });
  ReportedAtStart(morning);
  Ends before = ReportedAtStart(later);  // one boss event, the race and the cup have ended
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::MoveEndsOfEvents(call, 7 * Day); });
  Ends after = ReportedAtStart(later);
  for (const char* record :
       {"TArenaTournamentLiveOpsEvent", "TLeaderboardEventInfo", "TLoginCalendarState",
        "TPlayerAllianceCrateLiveOpsEvent", "TPlayerEnduranceTowerEvent", "TQuestLiveOpsEvent", "TZaphAllianceEvent"}) {
    std::set<int64_t> due;
    for (const int64_t end : before[record]) due.insert(end > later ? end + 7 * Day : end);
    EXPECT_FALSE(due.empty()) << record;
    EXPECT_EQ(after[record], due) << record;
  }
}

TEST_F(EventEndsTest, ACampaignEventIsExtendedButOffersAreNot) {
  const char* record = "TPlayerLiveOpsEvent";
  const std::set<int64_t> before = ReportedAtStart(Midnight + Hour)[record];
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::MoveEndsOfEvents(call, 7 * Day); });
  const std::set<int64_t> after = ReportedAtStart(Midnight + Hour)[record];
  EXPECT_EQ(std::ranges::count_if(before, [&](int64_t end) { return after.contains(end + 7 * Day); }), 1);
}

}  // namespace
}  // namespace Quib
