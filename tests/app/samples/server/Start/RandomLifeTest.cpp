// Days with many errors at once. At the end the player must be at home, and everything must work again.
#include <random>

#include "client/QuibPlatformFacade.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "protocol/endpoints/player.h"
#include "protocol/player_accounts.h"
#include "sdk/core/CorePackage.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Common/Storage/LoginData.h"
#include "source/Features/Arena/ArenaPersonalPusherService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/RandomLives.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

// Plays seeded days in which thirty random events, such as server faults, lost networks and
// changes of account, hit a running game, and then checks that it recovers. Begin starts the game,
// brings the player home and keeps the paths called so far in Paths, from which the events choose
// their targets. Events draw from Random through Draw and OneOf, so a seed decides what is drawn,
// and Story records the names of the events and the paths for the failure messages. After the last
// event the test takes away the faults, leads the player home and lets IsWell ask for a response
// and a realtime message.
struct RandomLifeTest : StartedGame {
  std::mt19937 Random;
  std::vector<std::string> Paths;  // the paths of all calls of a start
  std::string Story;

  // Returns 0 to count - 1, so Draw(3) is nonzero in about two of three cases. The count must not
  // be 0, because the remainder would divide by zero; OneOf therefore needs a list that isn't
  // empty.
  int32_t Draw(size_t count) { return int32_t(Random() % count); }
  template <class T>
  const T& OneOf(const std::vector<T>& things) {
    return things[size_t(Draw(things.size()))];
  }
  // Returns a reference into Paths, which holds until Begin fills the list again. Each draw is
  // also added to Story, so the message shows which call an event was aimed at.
  const std::string& Path() {
    const std::string& path = OneOf(Paths);
    Story += path + " ";
    return path;
  }
  // Asks for the owner at each call, because the event "another" can change the account in the
  // middle of a life.
  static std::string Own() { return "private-player-" + AccountSystem::Instance().Owner(); }

  // Clears the log before the start, so that the exceptions of the start itself count too. An
  // ASSERT that fails here leaves just this method, so the caller has to check HasFatalFailure.
  void Begin(uint32_t seed) {
    Random.seed(seed);
    Story.clear();
    Engine::Log::Clear();
    Start();
    ASSERT_TRUE(GoHome()) << Present();
    const auto paths = Server.RequestedPaths();
    Paths.assign(paths.begin(), paths.end());
    std::erase(Paths, "/pusher/auth");  // without a response to this call the test would take too long
  }

  static bool IsLoading() { return Locator().Resolve<QuibStateManager>()->IsLoadingState(); }
  // While the game is loading, the request is dropped and not made up for later. That's why the
  // end of a life still needs GoHome after Enter(GameState::Home).
  static void Enter(GameState state) {
    if (!IsLoading()) Locator().Resolve<QuibStateManager>()->RequestStateChange(state);
  }

  using Event = std::pair<const char*, void (*)(RandomLifeTest&)>;
  // The functions capture nothing, because Event holds plain function pointers; they get the test
  // as a parameter. OneOf draws an index, so adding, removing or moving an entry gives the known
  // seeds different lives.
  static const std::vector<Event>& Events() {
    static const std::vector<Event> events{
        {"injects a fault",
         [](RandomLifeTest& life) {
           // Silence is missing here because it has an event of its own, which doesn't draw a
           // number of times.
           static const std::vector<Fault> quick{Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
           life.Server.InjectFault(life.Draw(3) ? life.Path() : "/", life.OneOf(quick), 1 + life.Draw(8));
         }},
        {"silence", [](RandomLifeTest& life) { life.Server.InjectFault(life.Path(), Fault::Silence); }},
        {"refuses",
         [](RandomLifeTest& life) {
           static const std::vector<TECustomErrorType> reasons{
               TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE,
               TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH,
               TECustomErrorType::ERROR_EXPIRED_ACCESS_TOKEN,
               TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION,
               TECustomErrorType::ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH,
               TECustomErrorType::ERROR_INVALID_BATTLE,
               TECustomErrorType::ERROR_FILTER_ITEMS_PERSISTENCE};
           life.Server.Refuse(life.Draw(3) ? life.Path() : "/", life.OneOf(reasons), 1 + life.Draw(4));
         }},
        {"heals", [](RandomLifeTest& life) { life.Server.ClearFaults(); }},
        {"offline", [](RandomLifeTest&) { Engine::Device().Reachability = Engine::Reachability::None; }},
        {"online", [](RandomLifeTest&) { Engine::Device().Reachability = Engine::Reachability::Carrier; }},
        {"expired", [](RandomLifeTest& life) { life.Server.EndLogins(); }},
        {"cut", [](RandomLifeTest& life) { life.Server.Channel.Cut(); }},
        {"lost", [](RandomLifeTest& life) { life.Server.Channel.Lose(1 + life.Draw(3)); }},
        {"pushed",
         [](RandomLifeTest& life) {
           // The second text can't be parsed at all. The others are valid JSON of different
           // shapes: an empty object, an object with one field, a nested list and a plain string.
           static const std::vector<std::string> news{"{}", "no JSON", R"({"typeVersion":7})", "[[1]]", R"("text")"};
           life.Server.Channel.Push(Own(), "news", life.OneOf(news));
         }},
        {"reset", [](RandomLifeTest&) { Reset(); }},
        {"sleeps",  // for hours
         [](RandomLifeTest& life) {
           // The logins end and the channel breaks during the pause, so the game finds both losses
           // when it wakes up.
           Engine::Application::SetPause(true);
           life.Server.EndLogins();
           life.Server.Channel.Cut();
           Engine::Application::SetPause(false);
         }},
        {"battle", [](RandomLifeTest&) { Enter(GameState::Pranking); }},
        {"home", [](RandomLifeTest&) { Enter(GameState::Home); }},
        {"another",
         [](RandomLifeTest& life) {
           // The account changes only if the game is connected and not loading. Otherwise the
           // event does nothing, though its name is already in Story.
           if (AccountSystem::Instance().State() != EAccountState::Connected || IsLoading()) return;
           // There are just three names, ann0 to ann2, so one life can come back to a name it has
           // used before.
           const auto ann = life.Server.World()->Register("ann" + std::to_string(life.Draw(3)));
           AccountSystem::Instance().SaveLogin(LoginData{ann.Id, ann.Login, ann.Password}, "",
                                               PlayerInfo{.Name = ann.Name}, true);
         }},
        {"pause", [](RandomLifeTest&) { Engine::Application::SetPause(true); }},
        {"resume", [](RandomLifeTest&) { Engine::Application::SetPause(false); }},
        {"link",
         [](RandomLifeTest&) { Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://settings"); }},
        {"popup",
         [](RandomLifeTest&) {
           Locator().Resolve<QueueService>()->Enqueue(std::make_shared<InterstitialPopupQueueCommand>(
               "GAME_SETTINGS", EQueuePriority::UIState_InterstitialPopup));
         }},
        {"asks",
         [](RandomLifeTest&) {
           Client::QuibPlatformFacade::Instance().MakeRequest(
               std::make_shared<Client::GetPlayer>(std::make_shared<Client::TPlayer>(), nullptr, nullptr));
         }},
        {"plays", [](RandomLifeTest& life) { life.GoHome(life.Draw(200)); }}};
    return events;
  }

  // For messages: where the player is stuck.
  std::string Present() const {
    std::string present = "\nshown:";
    for (const auto& state : Morvent::UIManager::Instance().CurrentStates()) present += " " + state;
    present += " " + Texts();
    present += "\nscenes:";
    for (const auto* scene : Engine::World::Scenes()) present += " " + scene->Name;
    present += "\nlogin: " + Engine::EnumName(AccountSystem::Instance().State()) + "\nrequests:";
    for (const auto& [priority, requests] : Client::QuibPlatformFacade::Instance().Queue()) {
      for (const auto& request : requests) {
        present += " " + Engine::TypeName(typeid(*request)) + " " + Engine::EnumName(request->RequestState);
      }
    }
    present += "\nasked last:";
    const auto paths = Server.RequestedPaths();
    // Shows the last ten paths at most. With 25 paths the loop begins at 15, with 4 at 0; without
    // the minimum the unsigned subtraction would wrap around for short lists.
    for (size_t i = paths.size() - std::min<size_t>(paths.size(), 10); i < paths.size(); ++i) present += " " + paths[i];
    return present;
  }

  // Returns whether the server responds, and the game receives the player's realtime messages. The game may restart
  // meanwhile.
  bool IsWell() {
    HasResponse = HasNews = false;
    // Ends early once both signs of life have come. Otherwise it gives up after 8000 frames, which
    // last at least 1.6 seconds of real time because of the 200 microseconds of sleep in each.
    for (int32_t frame = 0; frame < 8000 && !(HasResponse && HasNews); ++frame) {
      // Listens again every 1000 frames, eight times at most, because a restart can discard the
      // request and the service along with their callbacks.
      if (frame % 1000 == 0) Listen();
      // Repeats the message every 50 frames, since one that is sent while nobody listens doesn't
      // set HasNews.
      if (frame % 50 == 0) {
        Server.Channel.Push(Own(), "arena-player-defended-event", R"({"battleId":"1","tournamentId":"2"})");
      }
      App->Frame();
      usleep(200);
    }
    return HasResponse && HasNews;
  }
  // May run several times for one check: the callbacks do no more than set a flag to true, so
  // additional ones do no harm. They capture this and must not be called after the test has ended.
  void Listen() {
    auto call = std::make_shared<Client::GetPlayer>(std::make_shared<Client::TPlayer>(), nullptr, nullptr);
    call->ParsedServiceResponseCallback = [this](const auto&) { HasResponse = true; };
    Client::QuibPlatformFacade::Instance().MakeRequest(call);
    // During a restart there may be no such service. Then the subscription is left out until
    // IsWell calls this method again.
    if (const Engine::Ref<ArenaPersonalPusherService> arena = ServiceLookup()) {
      arena->OnBattleDefendedPusherMessage.Add([this](const auto&) { HasNews = true; });
    }
  }
  bool HasResponse = false, HasNews = false;
};

TEST_F(RandomLifeTest, AfterRandomErrorsThePlayerGetsHome) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ContentStallSeconds = 1;
  ForEachLife(3, 100, [this](uint32_t seed) {
    Begin(seed);
    // Without this return the events would go on after a failed start, when Paths may still be
    // empty and Draw would divide by zero.
    if (HasFatalFailure()) return;
    for (int32_t step = 0; step < 30; ++step) {
      const Event& event = OneOf(Events());
      Story += std::string(event.first) + " ";
      event.second(*this);
      // In three of four cases 0 to 9 frames pass, otherwise 0 to 199. Many events therefore
      // strike while the game is still busy with the one before.
      App->Frames(Draw(4) ? Draw(10) : Draw(200));
    }
    Story += "| ";
    // Undoes what the events may have left behind: faults, a missing network and a pause. A life
    // that ends with "offline", for example, could not get home otherwise.
    Server.ClearFaults();
    Engine::Device().Reachability = Engine::Reachability::Carrier;
    Engine::Application::SetPause(false);
    Enter(GameState::Home);
    EXPECT_TRUE(GoHome(8000)) << Story << Present();
    EXPECT_TRUE(IsWell()) << Story << (HasResponse ? "" : "no response") << Present();
    // Errors of lower severity are expected after so many faults, but an exception anywhere in
    // this life fails the test, even if the player got home.
    for (const Engine::LogLine& line : Engine::Log::Lines()) {
      EXPECT_NE(line.Level, Engine::Severity::Exception) << line.Text << ": " << Story;
    }
  });
}

}  // namespace
}  // namespace Quib
