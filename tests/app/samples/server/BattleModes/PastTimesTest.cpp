// A server that keeps sending a time in the past: the game must soon stop requesting what should follow, or request it
// rarely.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Wars.h"
#include "protocol/arena_leaderboards.h"
#include "protocol/character_tags.h"
#include "protocol/player_login_calendar.h"
#include "protocol/promotions.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

// Times that a server can leave in the past. Because of one of these, the game repeats each call at most twice in an
// hour at home.
const std::set<std::string> _requestedTwice{"AllianceWarConfig.EndDate",
                                            "TAllianceCheckInEventState.NextClaimTimestamp",
                                            "TAllianceCheckInLiveOpsEvent.EndDate",
                                            "TArenaTournamentLiveOpsEvent.ClaimDate",
                                            "TArenaTournamentLiveOpsEvent.EndDate",
                                            "TArenaTournamentLiveOpsEvent.StartDate",
                                            "TCrateInjectionEventConfig.EndTimestamp",
                                            "TCrateInjectionWave.EndTimestamp",
                                            "TCrateInjectionWave.StartTimestamp",
                                            "TGetQuestsResponse.DailyQuestsNextResetAt",
                                            "TInboxMessage.ExpireDate",
                                            "TLeaderboardEventInfo.ClaimDate",
                                            "TLeaderboardEventInfo.EndDate",
                                            "TLeaderboardEventInfo.EventClaimedEndTimestamp",
                                            "TLeagueResetInfo.NextResetTimestamp",
                                            "TLoginCalendarState.EndDate",
                                            "TPlayerAllianceCrateLiveOpsEvent.ClaimDate",
                                            "TPlayerAllianceCrateLiveOpsEvent.EndDate",
                                            "TPlayerLiveOpsEvent.EndDate",
                                            "TPlayerLiveOpsEvent.StartDate",
                                            "TPlayerLiveOpsEvent.StartedDate",
                                            "TPrioritizedModelReference.NextRotationTime",
                                            "TQuestLiveOpsEvent.ClaimDate",
                                            "TQuestLiveOpsEvent.EndDate",
                                            "TZaphAllianceEvent.ClaimDate",
                                            "TZaphAllianceEvent.EndDate",
                                            "TZaphAllianceEvent.StartDate"};
// For these, RequestSchedule determines when to ask: up to seven additional calls. New times belong here.
const std::set<std::string> _requestedRarely{"TEvaluateLoginCalendarResponse.NextEventStartTime",
                                             "TPlayerCampaignStatus.NextResetTime",
                                             "TPlayerEnduranceTowerEvent.EndDate"};
// For these the game never stops asking, but finally only once a minute.
const std::set<std::string> _requestedEndlessly{
    "TGetPlayerPromotionStoreResponse.NextStoreResetAt", "TGiftGrabEvaluateResponse.NextResetAt",
    "TStatBoostGetResponse.NextRefundCounterReset", "TToonTags.RecurrenceEnd"};

// Requested whenever responses overtake each other, which depends on the machine, but at most once a minute.
const std::set<std::string> _reloads{"/energy/listCounterPlayerPayment",
                                     "/liveops/events/evaluate",
                                     "/playermodel/listPlayerModels",
                                     "/promotion/listPlayerCharacterPromotions",
                                     "/quests2/get",
                                     "/sharedmodel/listSharedModels"};

struct PastTimesTest : ClockedGame {
  using Counts = std::map<std::string, int32_t>;  // by path
  static constexpr int64_t Morning = Midnight + 8 * Hour, Stop = Morning + 10 * Minute;

  // From now on the server sends no times later than `Stop` in these fields.
  void Stick(const std::set<std::string>& times) {
    Server.AlterResponses([this, times](Client::TBase& response) {
      if (auto* calendars = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&response)) {
        calendars->NextEventStartTime = Morning + Day;
      }
      const int64_t now = Server.Time();
      Samples::ForEachRecord(response, [&](Client::TBase& record) {
        for (const Client::FieldEntry& field : record.Table()) {
          if (field.Type != Client::WireType::I64) continue;
          int64_t& value = *reinterpret_cast<int64_t*>(reinterpret_cast<char*>(&record) + field.Offset);
          if (value <= now || value > now + 1000 * Day) continue;  // not a time in the future
          const std::string name = std::string(record.Table().Name) + "." + field.Name;
          if (times.empty()) _received.insert(name);
          if (times.contains(name)) value = std::min(value, Stop);
        }
      });
    });
  }
  void PlayFast(double seconds) {  // with long frames
    const double end = Engine::Time::UnscaledNow() + seconds;
    const auto isOver = [end] { return Engine::Time::UnscaledNow() >= end; };
    while (!isOver()) App->FramesUntil(isOver, 1000, 1);
  }
  Counts CallsInAnHour(const std::set<std::string>& stuckTimes) {
    Stick(stuckTimes);
    EXPECT_TRUE(Begin(Morning));
    Play(120);
    const size_t before = Server.RequestedPaths().size();
    PlayFast(3600);
    Counts counts;
    const auto paths = Server.RequestedPaths();
    for (size_t i = before; i < paths.size(); ++i) ++counts[paths[i]];
    return counts;
  }

  std::set<std::string> _received;  // future times; written while the server is locked
};

TEST_F(PastTimesTest, TimesInThePastCauseFewRequests) {
  Server.SetTime(Morning);
  {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world, Server.Channel, Morning, world->Players.begin()->second);
    world->Of<Samples::War>() = {};  // the player is now in an alliance that isn't at war
    world->Of<Samples::LoginCalendars>().AreOpen = true;
  }
  Counts usual = CallsInAnHour({});
  for (const std::string& time : _received) {
    EXPECT_TRUE(_requestedTwice.contains(time) || _requestedRarely.contains(time) || _requestedEndlessly.contains(time))
        << time << " needs a row above.";
  }
  // Each game tests several of these fields, which is faster. Fields of the same record are tested in different games,
  // because they may cause the same call.
  std::vector<std::set<std::string>> games(6);
  size_t place = 0;
  for (const std::string& time : _requestedTwice) games[place++ % games.size()].insert(time);
  games.push_back(_requestedRarely);
  games.push_back(_requestedEndlessly);
  for (const auto& times : games) {
    const int32_t maximum = times == _requestedEndlessly ? 66 : times == _requestedRarely ? 7 : 2;
    for (const auto& [path, count] : CallsInAnHour(times)) {
      EXPECT_LE(count, std::max(usual[path] + maximum, _reloads.contains(path) ? 70 : 0))
          << path << " for one of " << testing::PrintToString(times);
    }
  }
}

TEST_F(PastTimesTest, ATimeOfZeroCausesNoRequests) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* store = dynamic_cast<Client::TGetPlayerPromotionStoreResponse*>(&record)) store->NextStoreResetAt = 0;
    auto* tags = dynamic_cast<Client::TListToonTagsResponse*>(&record);
    if (tags) tags->ActiveToonTags.at(0).RecurrenceEnd = 0;
  });
  ASSERT_TRUE(Begin(Morning));
  Play(120);
  const auto count = [this] {
    return std::pair(Server.Count("/promotion/getPlayerPromotionStoreOffers"), Server.Count("/toontags/evaluate"));
  };
  const auto before = count();
  PlayFast(600);
  EXPECT_EQ(count(), before);
}

// Otherwise the game would sell wins that the player already has.
TEST_F(PastTimesTest, NewDailyWinsArriveEvenIfTheServerIsLate) {
  const auto setWins = [this](int32_t wins) {
    Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = wins};
  };
  const auto winsLeft = [] {
    return Locator().Resolve<CampaignBattleModeFacade>()->GetStageById("stage_peaks_1")->RemainingCompletionsInPeriod;
  };
  setWins(5);
  Stick({"TPlayerCampaignStatus.NextResetTime"});
  ASSERT_TRUE(Begin(Morning));
  PlayFast(20 * 60);
  EXPECT_EQ(winsLeft(), 0);
  setWins(0);
  PlayFast(10 * 60);
  EXPECT_EQ(winsLeft(), 5);
}

TEST_F(PastTimesTest, ATournamentCanBeJoinedSoonEvenIfTheServerIsLate) {
  const auto storm = [] { return Locator().Resolve<ArenaTournamentFacade>()->GetTournamentById("arena_storm"); };
  ASSERT_TRUE(Begin(Morning) && WaitInRealTime([&] { return storm() != nullptr; }));
  const int64_t start = storm()->StartDate;
  Server.AlterResponses([this, start](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TEvaluateArenaTournamentResponse*>(&record);
    if (!response || Server.Time() > start + 20 * Second) return;
    for (auto& offer : response->ArenaEventResults) {
      if (offer.EventId == "arena_storm") offer.State = Client::TELiveOpsEventState::PREVIEW;
    }
  });
  ASSERT_TRUE(Begin(start - Minute));
  Play(100);
  EXPECT_EQ(storm()->EventState, ELiveOpsEventState::Started);
}

// The game continues to ask silently, less and less often. The first message may cause a restart, after which the
// player is told once more.
TEST_F(PastTimesTest, ARepeatedRefusalIsReportedOnce) {
  for (const auto& [time, path, least] :  // a player who may have new wins isn't kept waiting long
       {std::tuple("TPlayerCampaignStatus.NextResetTime", "/campaign/v2/getPlayerCampaignStatusList", 12),
        {"TPlayerCampaignStatus.NextResetTime", "/campaign/v2/getUpdatedCampaignInfoList", 12},
        {"TEvaluateLoginCalendarResponse.NextEventStartTime", "/loginCalendar/evaluate", 5},
        {"TPlayerEnduranceTowerEvent.EndDate", "/enduranceTower/evaluate", 5}}) {
    SCOPED_TRACE(time);
    Stick({time});
    ASSERT_TRUE(Begin(Morning));
    PlayFast(5 * 60);
    Server.InjectFault(path, Samples::Fault::Refused, 1000);
    const int32_t requestCount = Server.Count(path);
    int32_t messages = 0;
    for (int32_t minute = 0; minute < 60; ++minute) {
      PlayFast(60);
      messages += Shows("ERROR");
      ASSERT_TRUE(GoHome()) << Texts();
    }
    EXPECT_GE(messages, 1);
    EXPECT_LE(messages, 2);
    EXPECT_GE(Server.Count(path) - requestCount, least);
    EXPECT_LE(Server.Count(path) - requestCount, 20);
    Server.ClearFaults();
  }
}

// Otherwise the stages that were won today would stay won until the next start.
TEST_F(PastTimesTest, ResetTimesThatFailedToLoadAtTheStartArriveLater) {
  const std::string path = "/campaign/v2/getPlayerCampaignStatusList";
  Server.InjectFault(path, Samples::Fault::Refused, 1000);
  ASSERT_TRUE(Begin(Morning));
  Server.ClearFaults();
  Locator().Resolve<CampaignBattleModeFacade>()->UpdateCampaignsInfo({});  // its response contains no resets
  const int32_t requestCount = Server.Count(path);
  Play(5 * 60);
  EXPECT_GT(Server.Count(path), requestCount);
}

}  // namespace
}  // namespace Quib
