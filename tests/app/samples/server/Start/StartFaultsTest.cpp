// Whatever fails once, the player must get home in the end.
#include <map>
#include <set>

#include "app/samples/server/Campaigns.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Start/LoadingErrorViewModelContext.h"
#include "source/Features/Start/ServiceSteps.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;

struct StartFaultsTest : StartedGame {
  void StartAsNewPlayer() {
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
  }
  std::string Log() const {
    std::string all;
    for (const auto& line : Engine::Log::Lines()) all += line.Text + "\n";
    return all;
  }
  // Starts the game and only answers the legal questions.
  bool StartUntil(const std::function<bool()>& holds) {
    Start();
    return App->FramesUntil([&] {
      for (const char* button : {"Agree", "Accept"}) {
        if (CanTap(button)) Touch(button);
      }
      return holds();
    });
  }
  static bool IsInPlay() { return Locator().Resolve<QuibStateManager>()->CurrentState() == GameState::Home; }
  static void Fail() {
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
        .Behaviour = EErrorBehaviour::CriticalError, .Service = EServiceErrorGroup::Inbox, .Code = 7});
  }
};

// A way to fail, and the first request that fails in this way; from there on every fifth one does. So the tests can run
// in parallel.
struct FailedRequestTest : StartFaultsTest, testing::WithParamInterface<std::pair<Fault, size_t>> {
  // Returns all requests of a start. Bundles of one folder are downloaded in the same way, so they are grouped.
  std::vector<std::vector<std::string>> Requests() {
    StartAsNewPlayer();
    EXPECT_TRUE(GoHome());
    std::map<std::string, std::set<std::string>> groups;
    for (const std::string& path : Server.RequestedPaths()) {
      const bool isBundle = path.starts_with("/bundles/");
      groups[isBundle ? path.substr(0, path.rfind('/') + 1) : path].insert(path);
    }
    std::vector<std::vector<std::string>> requests;
    for (const auto& [name, paths] : groups) requests.emplace_back(paths.begin(), paths.end());
    return requests;
  }
};

TEST_P(FailedRequestTest, TheStartSucceedsAfterAnyFailedRequest) {
  EngineRequestExecutor::TransferTimeoutSeconds = Belvox::Pusher::AuthorizationTimeoutSeconds = 1;
  ContentStallSeconds = 1;
  const auto requests = Requests();
  EXPECT_GE(requests.size(), 60u);
  const auto [way, share] = GetParam();
  const bool triesAll = way != Fault::Refused && std::getenv("LONG_RUNS");
  for (size_t i = triesAll ? 0 : share; i < requests.size(); i += triesAll ? 1 : 5) {
    for (const std::string& path : requests[i]) Server.InjectFault(path, way);
    StartAsNewPlayer();
    EXPECT_TRUE(GoHome(8000)) << requests[i].front() << "\n" << Log();
    Server.ClearFaults();
  }
}

// Each request is refused, and fails in one of the other ways; in a long run in all of them.
INSTANTIATE_TEST_SUITE_P(By, FailedRequestTest,
                         testing::Values(std::pair(Fault::Refused, 0), std::pair(Fault::Refused, 1),
                                         std::pair(Fault::Refused, 2), std::pair(Fault::Refused, 3),
                                         std::pair(Fault::Refused, 4), std::pair(Fault::Fails, 0),
                                         std::pair(Fault::Silence, 1), std::pair(Fault::Broken, 2),
                                         std::pair(Fault::Swallowed, 3), std::pair(Fault::Garbled, 4)),
                         [](const auto& test) {
                           return Engine::EnumName(test.param.first) + std::to_string(test.param.second);
                         });

TEST_F(StartFaultsTest, TheStartSurvivesANetworkLossAtEachRequest) {
  StartAsNewPlayer();
  ASSERT_TRUE(GoHome());
  auto requestedPaths = Server.RequestedPaths();
  std::vector<std::string> paths(requestedPaths.begin(), requestedPaths.end());
  if (!std::getenv("LONG_RUNS")) paths = {paths[paths.size() / 4], paths[paths.size() / 2], paths.back()};
  for (const std::string& path : paths) {
    const int32_t before = Server.Count(path);
    StartAsNewPlayer();
    while (Server.Count(path) == before && !GoHome(30)) {}
    Engine::Device().Reachability = Engine::Reachability::None;
    Server.InjectFault("/", Fault::Fails, 1000);
    GoHome(300);
    Engine::Device().Reachability = Engine::Reachability::Carrier;
    Server.ClearFaults();
    EXPECT_TRUE(GoHome()) << path << "\n" << Log();
  }
}

TEST_F(StartFaultsTest, WithoutNetworkTheGameWaitsForIt) {
  Start();
  Engine::Device().Reachability = Engine::Reachability::None;
  App->FramesUntil([] { return Shows("NO_INTERNET_POPUP"); });
  EXPECT_FALSE(GoHome(500));
  EXPECT_TRUE(Shows("NO_INTERNET_POPUP"));
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(GoHome());
}

TEST_F(StartFaultsTest, ConsentQuestionsStayOpenWithoutANetwork) {
  for (const char* request : {"TERMS_OF_SERVICE_POPUP", "GDPR_EUROPE_POPUP"}) {
    StartAsNewPlayer();
    ASSERT_TRUE(App->FramesUntil([&] {
      if (CanTap("Agree") && !Shows(request)) Touch("Agree");
      return Shows(request);
    }));
    Engine::Device().Reachability = Engine::Reachability::None;
    Morvent::EventProxy::StartCoroutine(ShowNoInternetPopupCR());  // as each call does that fails now
    App->Frames(100);
    EXPECT_TRUE(Shows(request));
    Engine::Device().Reachability = Engine::Reachability::Carrier;
    EXPECT_TRUE(GoHome()) << request << Texts();
  }
}

// However fast the player taps.
TEST_F(StartFaultsTest, AnUnavailableServerIsContactedLessAndLessOften) {
  const auto callsOfTwoMinutes = [this] {
    const int32_t before = Server.Count();
    GoHome(6000);
    return Server.Count() - before;
  };
  for (const char* down : {"/sharedmodel/listSharedModels", "/"}) {
    SCOPED_TRACE(down);
    StartAsNewPlayer();
    Server.InjectFault(down, Fault::Fails, 1'000'000);
    const int32_t first = callsOfTwoMinutes();
    EXPECT_LE(callsOfTwoMinutes(), first / 2);
    Server.ClearFaults();
    EXPECT_TRUE(GoHome(6000));
  }
}

// The home screen requests these each time that it opens, also after the message about their failure was closed.
TEST_F(StartFaultsTest, APermanentlyRefusedFeatureDoesNotAffectOthers) {
  for (const char* path : {"/leaderboards/getPlayerPosition", "/zaph/alliance/getZaphAllianceEvents"}) {
    Server.Refuse(path, Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 1'000'000);
    StartAsNewPlayer();
    const int32_t before = Server.Count(path);
    EXPECT_TRUE(GoHome(4000)) << path << Texts();
    EXPECT_LE(Server.Count(path) - before, 20) << path;
    Server.ClearFaults();
  }
}

// From the second start on the failure is reported at home, so no popup can be closed while the game loads.
TEST_F(StartFaultsTest, AStartDuringADatabaseFailureFinishesAfterwards) {
  Server.Refuse("/feature/list", Client::TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION, 1'000'000);
  Start();
  EXPECT_FALSE(GoHome(1500));
  Server.ClearFaults();
  EXPECT_TRUE(GoHome()) << Texts();
}

TEST_F(StartFaultsTest, AFailedStartDoesNotSuggestToContinuePlaying) {
  Server.Refuse("/feature/list", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 1'000'000);
  ASSERT_TRUE(StartUntil([] { return Shows("LOADING_ERROR"); }));
  App->Frames(3);
  EXPECT_TRUE(CanRead("The game needs to restart.")) << Texts();
}

// In this case the server refuses the whole list.
TEST_F(StartFaultsTest, ACampaignWithAMissingActDoesNotStopTheStart) {
  const auto refer = [this](const std::string& act) {
    auto& chapters = Server.World()->Of<Samples::Campaigns>().Models.ListChaptersResponse->ChapterList;
    return std::exchange(chapters[0].Acts[0].ModelReference, act);
  };
  const std::string act = refer("act_to_come");
  StartAsNewPlayer();
  ASSERT_TRUE(GoHome()) << Texts();
  EXPECT_TRUE(The<CampaignBattleModeFacade>()->Campaigns().empty());
  refer(act);
  Play(70);
  EXPECT_FALSE(The<CampaignBattleModeFacade>()->Campaigns().empty());
}

// Home would have no pictures, because the downloads have stopped.
TEST_F(StartFaultsTest, HomeDoesNotOpenBehindAFailedStart) {
  Start();
  ASSERT_TRUE(GoHome());
  const std::string last = "/battle/retry/evaluate";  // home waits for this response
  Server.DelayResponses(last, 30'000);
  Start();
  bool isLoaded = false;
  Morvent::MessageRouter::AddListener<LoadingStepFinishedMessage>([&isLoaded](const auto& message) {
    isLoaded |= dynamic_cast<const PreloadScenes*>(message.Step.Get()) != nullptr;
  });
  for (int32_t frame = 0; frame < 50'000 && !isLoaded; ++frame) {  // FramesUntil would wait for the response
    usleep(500);
    App->Frame();
  }
  EXPECT_TRUE(isLoaded && !IsInPlay());
  Fail();
  Server.DelayResponses(last, 0);
  EXPECT_TRUE(WaitForResponses());
  App->Frames(100);
  EXPECT_TRUE(Shows("LOADING_ERROR") && !IsInPlay());
  EXPECT_TRUE(GoHome());
}

// The home screen's popups open one frame later.
TEST_F(StartFaultsTest, AFailureInTheFirstFrameAtHomeIsShownThere) {
  ASSERT_TRUE(StartUntil(&IsInPlay));
  Fail();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }, 500)) << Texts();
  EXPECT_TRUE(AssetBundleLoadFacade::AssetLoader().IsInitialized());
}

TEST_F(StartFaultsTest, AFailedStartShowsNoInternalNames) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto fail = [this](const Engine::Any& reason) {
    Morvent::UIManager::Instance().ChangeState("LOADING_ERROR", reason);
    App->Frames(3);
  };
  fail(LoadingErrorViewModelContext{"299", "ERROR_UNKNOWN", ECloseOperation::ReturnToHome});  // interrupted battle
  EXPECT_TRUE(CanRead("Something isn't working right now. You can keep playing, and try again later.")) << Texts();
  Tap("OK");
  ASSERT_TRUE(GoHome());
  fail(ErrorNotificationMessage{.Message = "Event Error"});
  EXPECT_TRUE(CanRead("The game needs to restart.")) << Texts();
}

// The start fails before the first texts are loaded.
TEST_F(StartFaultsTest, AFailedStartShowsTextsNotKeys) {
  Start();
  Engine::Device().Reachability = Engine::Reachability::None;
  App->FramesUntil([] { return Shows("NO_INTERNET_POPUP"); });
  for (const std::string state : {"LOADING_ERROR", "CONNECTION_LOST", "STORAGE_ERROR", "LOADING_MAINTENANCE_POPUP",
                                  "PLAYER_BANNED", "FORCE_UPDATE"}) {
    Morvent::UIManager::Instance().ChangeState(state, ErrorNotificationMessage{.Code = 7});
    App->Frames(3);
    EXPECT_TRUE(Shows(state));
    const std::string texts = Texts();
    EXPECT_TRUE(texts.find(" | ") != std::string::npos && texts.find('_') == std::string::npos) << state << texts;
  }
}

}  // namespace
}  // namespace Quib
