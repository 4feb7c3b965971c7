// A start with a slow server, or without one of its services, for a player who taps everything. Uses the game's clock.
#include <set>

#include "protocol/envelope.h"
#include "protocol/game_models.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Start/CallsOfAStart.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;

// Delivers responses to the game later than they arrive.
class LateExecutor : public EngineRequestExecutor {
 public:
  // Compared with the part of the request's path after BasePath, so "/" holds back every call
  // whose path begins there. Static because the game creates the executors, not the test.
  static inline std::string Path;  // or its beginning
  // Each executor copies this in Prepare, so a new value doesn't change requests that are already
  // prepared.
  static inline double Seconds = 0;

  // Reads the path before the request is moved on, because the pointer is empty afterwards.
  void Prepare(std::shared_ptr<Client::Request> request) override {
    if (request->GetPath().starts_with(request->BasePath + Path)) _late = Seconds;
    EngineRequestExecutor::Prepare(std::move(request));
  }
  // The wait begins when a poll first finds the response complete, not when the request was sent.
  // If the limit were 30, a delay of 12 would end after 12 seconds and one of 1e9 after 30, when
  // the request counts as given up.
  bool IsDone() const override {
    if (!EngineRequestExecutor::IsDone()) return false;
    if (_cameAt < 0) _cameAt = Engine::Time::Real();
    return Engine::Time::Real() - _cameAt >= std::min(_late, SilenceLimit());
  }
  // Reports no error before the wait is over, so an early failure is held back like any other
  // response.
  bool IsError() const override { return IsDone() && (IsGivenUp() || EngineRequestExecutor::IsError()); }

 protected:
  bool IsLost() const override { return IsGivenUp() || EngineRequestExecutor::IsLost(); }
  // A response that has arrived but is still held back must look like silence to the game.
  bool IsSilent() const override { return !IsDone(); }

 private:
  // A delay of exactly the limit still delivers the response; only a longer one gives up.
  bool IsGivenUp() const { return _late > SilenceLimit(); }
  double _late = 0;
  // Negative until the response has come. Mutable because IsDone, which is const, notes the
  // moment.
  mutable double _cameAt = -1;
};

struct SlowStartTest : StartedGame {
  struct Begun {
    bool IsHome = false, HasReported = false;  // HasReported: a failure was reported
    double Seconds = 0;
    std::vector<std::string> Calls;
  };

  // The delay is static and would slow down the tests that follow in the same process.
  ~SlowStartTest() override { LateExecutor::Seconds = 0; }
  static void HoldBack(const std::string& path, double seconds) {
    LateExecutor::Path = path;
    LateExecutor::Seconds = seconds;
  }
  // Ends the old game before it deletes the folder, so that nothing is using or rewriting the
  // files and the next start finds no saved player.
  Begun Begin(double maximum) {  // with a new player
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    // The server's list goes on over several starts, so this start's calls begin at this position.
    const auto before = ptrdiff_t(Server.RequestedPaths().size());
    Start();
    const EngineRequestExecutorFactory::Entry<LateExecutor> _late(ExecutorType::EngineWebRequestExecutor);
    _hasReported = false;
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const auto&, const std::string& state, int32_t, const auto&) {
          // Keeps the failure in mind even if the screen is gone again by the time the player is
          // home.
          _hasReported |= state == "ERROR" || state == "LOADING_ERROR" || state == "CONNECTION_LOST";
        });
    Begun begun;
    // Converts seconds to frames at 50 per second: 60 seconds become 3000 frames.
    begun.IsHome = GoHome(int32_t(maximum * 50));
    begun.HasReported = _hasReported;
    // This is the reading of the clock at the end, not a difference from an earlier reading.
    begun.Seconds = Engine::Time::Real();
    const auto paths = Server.RequestedPaths();
    begun.Calls.assign(paths.begin() + before, paths.end());
    std::erase_if(begun.Calls, [](const std::string& path) {  // files, which are downloaded in other ways
      static constexpr const char* files[] = {"/bundles/", "/localization/", "/static-content/"};
      return std::ranges::any_of(files, [&path](const char* start) { return path.starts_with(start); });
    });
    return begun;
  }

 private:
  bool _hasReported = false;
};

TEST_F(SlowStartTest, EachCallOfAStartIsInTheTable) {
  for (const std::string& path : Begin(60).Calls) {
    EXPECT_TRUE(CallOfAStart::Find(path)) << path << ": say in CallsOfAStart.h whether a game can start without it";
  }
}

TEST_F(SlowStartTest, LateResponsesCauseNoRepeatedRequests) {
  const size_t quick = Begin(60).Calls.size();
  for (const double late : {12, 25, 45}) {
    SCOPED_TRACE(late);
    HoldBack("/", late);
    const Begun begun = Begin(1500);
    EXPECT_TRUE(begun.IsHome);
    EXPECT_FALSE(begun.HasReported);
    // The limit grows with the delay: 216 seconds for 12, 810 for 45. Both are well below the 1500
    // that Begin allows.
    EXPECT_LE(begun.Seconds, 18 * late);
    EXPECT_LE(begun.Calls.size(), quick + 5);
  }
}

// Like a server that fills each envelope with default records.
TEST_F(SlowStartTest, TheStartEndsEvenIfEachResponseContainsChanges) {
  const size_t quick = Begin(60).Calls.size();
  Server.AlterResponses([](Client::TBase& record) {
    auto* envelope = dynamic_cast<Client::TResponseWrapper*>(&record);
    // An envelope that already carries models keeps them, since replacing them would take real
    // data from the game. The others get an empty list, which still counts as set.
    if (!envelope || envelope->ModifiedPlayerModels.IsSet()) return;
    envelope->ModifiedPlayerModels = Client::TListPlayerModelsResponse();
  });
  for (const double late : {0.0, 0.3}) {
    SCOPED_TRACE(late);
    HoldBack("/", late);
    const Begun begun = Begin(60);
    EXPECT_TRUE(begun.IsHome);
    EXPECT_LE(begun.Calls.size(), quick + 100);
    const int32_t readings = Server.Count("/playermodel/listPlayerModels");
    // At home, too, the lists must not set off one another without end: at most 25 more readings
    // in this time.
    Play(60);
    EXPECT_LE(Server.Count("/playermodel/listPlayerModels"), readings + 25);
  }
}

TEST_F(SlowStartTest, ASilentServiceIsUsedAgainHoweverSlowTheServer) {
  ASSERT_TRUE(Begin(60).IsHome);
  const auto isFound = [this] {
    // Shared with the callback, which may come after this function has returned and then still
    // needs a place to write to.
    const auto found = std::make_shared<bool>(false);
    The<AllianceFacade>()->DoSearchAlliances("Owls", [found](const auto&) { *found = true; });
    Play(100);
    return *found;
  };
  HoldBack("/", 8);
  EXPECT_TRUE(isFound());
  // This delay is beyond any limit, so the search is given up. The search after it shows that the
  // game asks the service again and waits long enough for a slow response.
  HoldBack("/alliance/search", 1e9);
  EXPECT_FALSE(isFound());
  HoldBack("/", 8);
  EXPECT_TRUE(isFound());
}

// For calls that don't wait for each other, for example while a new player's real account is being loaded.
TEST_F(SlowStartTest, SlowItemListsDoNotReplaceEachOtherEndlessly) {
  ASSERT_TRUE(Begin(60).IsHome);
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  int32_t readings = 0;
  for (const double late : {9, 20, 20}) {  // the first one shows the game how long to wait
    // The pause of 12 is longer than the first delay but shorter than 20, so the third request
    // begins while the second is still under way.
    HoldBack("/playermodel/listPlayerModels", late);
    The<InventoryFacade>()->UpdatePlayerModels([&readings] { ++readings; });
    Play(12, true);
  }
  Play(60, true);
  // Each of the three updates has to call back exactly once, even where two of them overlap.
  EXPECT_EQ(readings, 3);
}

struct Route {
  const char* Name;
  double Late;                // in seconds
  std::optional<Fault> Else;  // an error for each response
  // True for the delays of 12, 25 and 45. The delay of 1e9 means no response at all, and the
  // routes with a fault have no delay.
  bool IsOnlyLate() const { return !Else && Late < 60; }
};
constexpr Route _routes[] = {{"Late12", 12, {}},  {"Late25", 25, {}},         {"Late45", 45, {}},
                             {"Silent", 1e9, {}}, {"Fails", 0, Fault::Fails}, {"Cut", 0, Fault::Swallowed}};

// The parameter is an index and not the route itself, because it also decides which calls a short
// run tests.
struct SlowCallTest : SlowStartTest, testing::WithParamInterface<size_t> {};

TEST_P(SlowCallTest, ASlowCallLeadsHomeOrKeepsTheStartWaiting) {
  const Route& route = _routes[GetParam()];
  const Begun quick = Begin(60);
  const std::set<std::string> paths(quick.Calls.begin(), quick.Calls.end());
  // Shifts the choice for each route: route 0 tests the paths at 0, 12 and 24, route 1 those at 11
  // and 23. The set is sorted and free of duplicates, so the positions don't depend on the order
  // of the calls.
  size_t number = GetParam();
  for (const std::string& path : paths) {
    if (number++ % 12 != 0 && !std::getenv("LONG_RUNS")) continue;  // in a short run each way tests other calls
    SCOPED_TRACE(path);
    const bool isNeeded = CallOfAStart::IsNeededAt(path);
    HoldBack(path, route.Late);
    if (route.Else) Server.InjectFault(path, *route.Else, 1'000'000);
    const Begun begun = Begin(150);
    // The player must be home if the game can do without the call or if its response is merely
    // late. If a needed call fails for good, the start must not get there.
    EXPECT_EQ(begun.IsHome, !isNeeded || route.IsOnlyLate()) << Texts();
    if (route.IsOnlyLate()) {
      EXPECT_FALSE(begun.HasReported && isNeeded);
      EXPECT_LE(begun.Calls.size(), quick.Calls.size() + 5);
    }
    // Ends the trouble without a new start: the game that is still running has to find its own way
    // home.
    HoldBack("", 0);
    Server.ClearFaults();
    EXPECT_TRUE(GoHome(6000)) << Texts();
  }
}

INSTANTIATE_TEST_SUITE_P(Of, SlowCallTest, testing::Range(size_t(0), std::size(_routes)),
                         [](const auto& way) { return _routes[way.param].Name; });

}  // namespace
}  // namespace Quib
