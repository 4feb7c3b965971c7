// Days on which the player claims everything, while many calls fail. Each evening the game must match the server, and
// each morning it must have the new day.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/LoginCalendars.h"
#include "app/samples/server/Quests.h"
#include "client/QuibPlatformFacade.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/TutorialFinishedMessage.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Samples::Fault;

struct RandomDaysTest : ClockedGame {
  using Quests = DailyGoalsAndQuestsService;

  std::mt19937 Random;
  std::string Story;

  int32_t Draw(size_t count) { return int32_t(Random() % count); }
  static Engine::Ref<LoginCalendarFacade> Calendars() { return Locator().Resolve<LoginCalendarFacade>(); }

  static Quests::Quests AllQuests() {
    Quests::Quests all = Service<EventQuestServiceOnline>()->GetQuestsCached(false);
    const auto goals = Service<Quests>();
    for (const auto& list : {goals->CachedDailyGoals, goals->CachedQuests, {goals->HeaderDailyGoal}}) {
      std::ranges::copy_if(list, std::back_inserter(all), [](const auto& quest) { return quest != nullptr; });
    }
    return all;
  }
  std::string AnyQuest() {
    const Quests::Quests all = AllQuests();
    const std::string id = all.empty() ? "" : all[size_t(Draw(all.size()))]->UniqueId;
    Story += id + " ";
    return id;
  }
  template <class F>
  void AtServer(F change) {
    auto world = Server.World();
    change(world->Players.begin()->second.Of<Samples::PlayerQuests>());
  }

  using Event = std::pair<const char*, void (*)(RandomDaysTest&)>;
  static const std::vector<Event>& Events() {
    static const std::vector<Event> events{
        {"loads",
         [](RandomDaysTest& test) { Service<Quests>()->LoadQuestsIfNotLoadingYet(test.Draw(2) * 10, {}, {}); }},
        {"claims",
         [](RandomDaysTest& test) {
           Quests::Quests claimable = AllQuests();
           std::erase_if(claimable, [](const auto& quest) {
             return quest->State != EGoalQuestState::Claimable || !quest->PremiumRewards.empty();
           });
           if (claimable.empty()) return;
           const auto quest = claimable[size_t(test.Draw(claimable.size()))];
           test.Story += quest->UniqueId + " ";
           Service<Quests>()->ClaimQuest(quest, [id = quest->UniqueId](bool) { Service<Quests>()->GetNextQuest(id); });
         }},
        {"sends", [](RandomDaysTest&) { Service<Quests>()->ExecuteClaim(); }},
        {"claims all", [](RandomDaysTest&) { Service<EventQuestServiceOnline>()->ClaimAllBattlePassQuests({}, {}); }},
        {"claims a day",
         [](RandomDaysTest& test) {
           const auto calendars = Calendars()->GetCalendars();
           if (!calendars.empty()) Calendars()->RequestClaimDrop(calendars[size_t(test.Draw(calendars.size()))]);
         }},
        {"levels up", [](RandomDaysTest&) { Service<LoginCalendarService>()->ApplyStateRefresh(); }},
        {"injects a fault", [](RandomDaysTest& test) { test.InjectFault(); }},
        {"slows", [](RandomDaysTest& test) { test.Server.DelayResponses(test.AnyPath(), test.Draw(60)); }},
        {"elsewhere",
         [](RandomDaysTest& test) {
           const std::string id = test.AnyQuest();
           test.AtServer([&](Samples::PlayerQuests& quests) {
             Client::TQuest* quest = quests.Find(id);
             if (!quest) return;
             const bool wasOpen = quest->Progress->State == Client::TEQuestState::AVAILABLE;
             quest->Progress->State = wasOpen ? Client::TEQuestState::CLAIMABLE : Client::TEQuestState::COMPLETED;
             quests.ChangedAt[id] = test.Server.Time();
           });
         }},
        {"refuses",
         [](RandomDaysTest& test) {
           test.AtServer([id = test.AnyQuest()](Samples::PlayerQuests& quests) { quests.Refused.insert(id); });
         }},
        {"buys",
         [](RandomDaysTest& test) {
           test.AtServer([](Samples::PlayerQuests& quests) { quests.HasPremiumBattlePass = true; });
           Service<EventQuestServiceOnline>()->GetPlayerBattlePassStatus();
         }},
        {"publishes", [](RandomDaysTest& test) { test.Server.World()->Of<Samples::Catalogue>().Publish(); }},
        {"turns the device", [](RandomDaysTest& test) { TurnDevice((test.Draw(3) - 1) * Day); }},
        {"sleeps", [](RandomDaysTest& test) { test.Sleep(test.Draw(60) * Minute); }},
        {"restarts", [](RandomDaysTest& test) { test.Restart(); }},
    };
    return events;
  }

  const std::string& AnyPath() {
    static const std::vector<std::string> paths{"/quests2/get",
                                                "/quests2/claim",
                                                "/battlePass/claimAllQuests",
                                                "/loginCalendar/claim",
                                                "/loginCalendar/evaluate",
                                                "/liveops/events/evaluate",
                                                "/"};
    const std::string& path = paths[size_t(Draw(paths.size()))];
    Story += path + " ";
    return path;
  }
  void InjectFault() {
    const std::string& path = AnyPath();
    auto fault = Fault(Draw(6));
    // Without any responses the test would take too long.
    if (path == "/" && fault == Fault::Silence) fault = Fault::Broken;
    Story += Engine::EnumName(fault) + " ";
    Server.InjectFault(path, fault, 1 + Draw(3));
  }
  void Restart() {
    ASSERT_TRUE(Begin(Server.Time())) << Story;
    if (Draw(2)) Morvent::MessageRouter::RaiseMessage(TutorialFinishedMessage{ETutorialStepType::Basics});
  }
  static std::string Waiting() {  // for messages: the pending calls
    auto& server = Client::QuibPlatformFacade::Instance();
    std::string waiting = "\nwaits: claim " + std::to_string(Service<Quests>()->IsClaimingQuestAsync) + ", load " +
                          std::to_string(Service<Quests>()->IsLoadingQuestsAsync) + ", " +
                          Engine::EnumName(server.RequestQueueMode());
    for (const auto& [priority, requests] : server.Queue()) {
      for (const auto& request : requests) {
        waiting += " " + Engine::TypeName(typeid(*request)) + " " + Engine::EnumName(request->RequestState);
      }
    }
    waiting += " " + Texts();
    return waiting;
  }
  void Rest() {
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << Story;
    const auto isQuiet = [] {
      return !Service<Quests>()->IsClaimingQuestAsync && !Service<Quests>()->IsLoadingQuestsAsync &&
             Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0;
    };
    ASSERT_TRUE(App->FramesUntil(isQuiet)) << Story << Waiting();
    Play(3);
    ASSERT_TRUE(App->FramesUntil(isQuiet)) << Story;
  }
  void Load() {
    bool isOver = false;
    const auto end = [&] { isOver = true; };
    Service<Quests>()->LoadQuestsIfNotLoadingYet(0, end, end);
    ASSERT_TRUE(App->FramesUntil([&] { return isOver; })) << Story;
  }

  // Expects the game to match the server.
  void ExpectTruth() {
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << Story;
    for (const auto& quest : AllQuests()) {
      AtServer([&](Samples::PlayerQuests& quests) {
        const Client::TQuest* response = quests.Find(quest->UniqueId);
        EXPECT_TRUE(response && ParseState(response->Progress->State) == quest->State)
            << quest->UniqueId << " " << Engine::EnumName(quest->State) << ": " << Story;
      });
    }
    std::map<std::string, int32_t> claimed;
    for (const auto& calendar : Calendars()->GetCalendars()) claimed[calendar->EventKey] = calendar->LastClaimIndex;
    Service<LoginCalendarService>()->RequestEvaluate();
    Rest();
    for (const auto& calendar : Calendars()->GetCalendars()) {
      EXPECT_EQ(claimed[calendar->EventKey], calendar->LastClaimIndex) << calendar->EventKey << ": " << Story;
    }
  }
  std::string Today() {
    std::string reported;
    for (const auto& event : Locator().Resolve<LiveOpsEventFacade>()->GetPlayerEvents(ELiveOpsEventState::Started)) {
      if (event->ItemId.ends_with("_day")) reported += event->ItemId + " ";  // other events last longer
    }
    for (const auto& event : Service<EventQuestServiceOnline>()->GetEventQuestsCached(false))
      reported += event->Id + " ";
    return reported;
  }
  std::string ServersDay() {
    const int64_t day = Server.Time() / Day;
    return (day % 2 ? "music_day " : "market_day ") + ("season@" + std::to_string(day / 28)) + " season_quests@" +
           std::to_string(day / 28) + " harvest@" + std::to_string(day) + " ";
  }
};

TEST_F(RandomDaysTest, AfterRandomDaysTheGameMatchesTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  ForEachLife(1, 60, [this](uint32_t seed) {
    Random.seed(seed);
    Server.SetTime(Midnight + (17 + seed * 28) * Day + 12 * Hour);
    Restart();
    for (int32_t day = 0; day < 5 && !HasFailure(); ++day) {
      Story = "day " + std::to_string(day) + ": ";
      Load();
      for (int32_t step = 0; step < 15; ++step) {
        const Event& event = Events()[size_t(Draw(Events().size()))];
        Story += std::string(event.first) + " ";
        event.second(*this);
        Play(double(Draw(30)) / 10, true);
      }
      for (int32_t time = 0; time < 2; ++time) Rest();  // a late failure may restart the game
      Play(62);                                         // failed calls are repeated
      Load();
      Rest();
      ExpectTruth();

      Story += "| ";
      Sleep(Day - Server.Time() % Day - (3 + Draw(10)) * Second);
      Play(1);
      const bool hasFault = Draw(3) == 0;
      if (hasFault) InjectFault();
      if (Draw(2)) {
        Story += "asleep ";
        Sleep(Draw(10) * Hour + Minute);
        Play(2 + 1.5);
      } else {
        Play(double(Day - Server.Time() % Day) / Second + 2 + 1.5);
      }
      if (hasFault) {
        Rest();
        Play(62);
        if (Service<EventQuestServiceOnline>()->IsFirstTimeRunningGetList) Load();  // the game has restarted
      }
      EXPECT_EQ(Today(), ServersDay()) << Story;
    }
  });
}

}  // namespace
}  // namespace Quib
