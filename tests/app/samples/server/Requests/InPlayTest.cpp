// Errors that can happen to calls during the game.
#include "app/samples/server/Catalogue.h"
#include "client/QuibPlatformFacade.h"
#include "client/ThriftConvert.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "protocol/player_accounts.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/Crates/CrateInjectionService.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/StatBoosts/TuneUpsService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/SomeService.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

// Runs a started game against a server that refuses, loses or delays chosen calls, and checks that
// the game recovers or tells the player. A test begins with Play, which brings the player home and
// makes a new Service, then sets up the trouble, sends a call and lets frames pass until the
// outcome shows. The outcome is read from the counters of Service, the texts on the screen and the
// number of calls the server has received. The server also counts the calls of the start, so its
// numbers are compared with one taken just before the trouble.
struct InPlayTest : StartedGame {
  static constexpr const char* Login = "/authentication/v2/login";
  static constexpr const char* Path = "/player/v1/getPlayer";
  // Null until PlayOn has run. Its Responses and Failures belong to the object, so they start from
  // zero again after each PlayOn.
  Engine::Owned<SomeService> Service;

  using StartedGame::Play;
  // This would hide the base's Play(seconds) without the using declaration above it.
  void Play() {
    Start();
    PlayOn();
  }
  void PlayOn() {  // a restart creates all services again
    ASSERT_TRUE(GoHome());
    Service = Engine::MakeOwned<SomeService>(*Locator().Resolve<ClientServices>());
  }
  // Compares with the earlier number, so responses the test already had don't count. A call that
  // fails raises Failures instead, and the result is false once the frames run out.
  bool HasResponse() {  // whether another call gets a response
    const int32_t before = Service->Responses;
    Service->Request();
    return App->FramesUntil([&] { return Service->Responses > before; });
  }
  bool UntilRead(const std::string& text) {
    return App->FramesUntil([&] { return CanRead(text); });
  }
  // Changes which version the server names, not what it can deliver: the bundles and texts have to
  // be published separately. The versions are serialized first and then wrapped as bytes in the
  // response, which is serialized in turn.
  void NameContent(const std::string& version) {
    Client::TResponseWrapper versions;
    versions.ThriftResponseData = Client::ThriftConvert::SerializeObject(Versions(version));
    const Engine::Bytes page = Client::ThriftConvert::SerializeObject(versions);
    Server.Content().Serve("/content/getGameContentVersionConfig", LoopbackServer::Page{{page.begin(), page.end()}});
  }
};

TEST_F(InPlayTest, ALoginThatExpiresDuringTenCallsIsRenewedOnce) {
  Play();
  // Lets the calls be under way together, so that several of them can be refused for the same
  // expired login.
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  const int32_t logins = Server.Count(Login);
  Server.EndLogins();
  Server.DelayResponses("/player/v1/changePlayerName", 500);  // this call is refused only after the new login
  bool isRenamed = false;
  AccountSystem::Instance().ChangePlayerName("ann", [&](bool isSuccess) { isRenamed = isSuccess; });
  for (int i = 0; i < 10; ++i) Service->Request();
  // The delay of 500 ms passes at the server in real time, so running frames quickly would not be
  // enough.
  WaitInRealTime([&] { return Service->Responses == 10 && isRenamed; });
  EXPECT_TRUE(isRenamed);
  EXPECT_EQ(Service->Responses, 10);
  // The late refusal belongs to the old login. It must lead to another sending with the new login,
  // not to a second login.
  EXPECT_EQ(Server.Count(Login), logins + 1);
  EXPECT_TRUE(IsHome());
  EXPECT_FALSE(Shows("ERROR"));
}

TEST_F(InPlayTest, ACallRefusedAfterEachNewLoginFails) {
  Play();
  const int32_t logins = Server.Count(Login);
  Server.Refuse(Path, TECustomErrorType::ERROR_AUTHENTICATION_UNAUTHORIZED, 1000);
  Service->Request();
  App->FramesUntil([&] { return Service->Failures == 1; });
  EXPECT_EQ(Service->Failures, 1);
  // The 30 seconds also give a login that comes after the failure the time to show up in the
  // count.
  Play(30);  // each login requests the player's data itself, which is refused, too
  EXPECT_EQ(Server.Count(Login), logins + 3);

  // A call that decides a battle is resent for a minute, but doesn't log in each time.
  Service->Request({.IsBattleCritical = true});
  EXPECT_TRUE(App->FramesUntil([&] { return Service->Failures == 2; }, 1000, 0.1f));
  // Three logins were made before this call, so at most 16 are left for it: 3 + 16 = 19, which is
  // still below 20.
  EXPECT_LT(Server.Count(Login), logins + 20);
}

TEST_F(InPlayTest, OtherErrorsDoNotPreventANewLoginOrCatalogue) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"login", [this] { Server.EndLogins(); }},
      {"catalogue", [this] { Server.Refuse(Path, TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH); }}};
  for (const auto& [name, end] : cases) {
    Play();
    const int32_t calls = Server.Count(Path);
    Server.Refuse(Path, TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION, 5);
    Service->Request();
    // Waits until the five refusals are used up, so that the call is about to be sent again when
    // the next trouble begins.
    App->FramesUntil([&] { return Server.Count(Path) == calls + 5; });
    // The next sending now meets an ended login or a refusal for the catalogue. The call must get
    // its response although it has already been refused five times for another reason.
    end();
    EXPECT_TRUE(App->FramesUntil([&] { return Service->Responses == 1; })) << name;
    // Released before the next Play starts the game again and replaces the services this one was
    // made with.
    Service.reset();
  }
}

TEST_F(InPlayTest, AMinutesOutageIsReportedAndThePlayerGetsHomeAgain) {
  Play();
  Server.InjectFault("/", Fault::Fails, 1000);
  Service->Request();
  EXPECT_TRUE(UntilRead("The connection was lost."));
  EXPECT_EQ(Service->Failures, 1);
  App->Frames(3000);
  Server.ClearFaults();
  // No frame has run since the server recovered, so this shows where the outage left the player.
  // GoHome then has to work with the recovered server.
  EXPECT_FALSE(IsHome());
  EXPECT_TRUE(GoHome());
}

TEST_F(InPlayTest, ARestartDistinguishesASilentServiceFromAnOutage) {
  Play();
  // Only this one path stays silent. The number is high enough to last through the restart as
  // well.
  Server.InjectFault(Path, Fault::Swallowed, 1'000'000);
  Service->Request();
  EXPECT_TRUE(UntilRead("The connection was lost.")) << Texts();
  PlayOn();
  Service->Request();
  // The same silence now gets another message: the restart has shown that the rest of the server
  // answers, so the connection can't be the reason.
  EXPECT_TRUE(UntilRead("Something isn't working right now. You can keep playing, and try again later.")) << Texts();
  // The restart made a new Service, so this is its first failure, not the second of the test.
  EXPECT_EQ(Service->Failures, 1);
  Tap("OK");
  Server.ClearFaults();
  // Now the whole server is silent, and the message must change back although the game was not
  // restarted in between.
  Server.InjectFault("/", Fault::Swallowed, 1'000'000);
  Service->Request();
  EXPECT_TRUE(UntilRead("The connection was lost.")) << Texts();
  EXPECT_EQ(Service->Failures, 2);
}

TEST_F(InPlayTest, AHangingCallDelaysOthersOnlyForSeconds) {
  if (!std::getenv("LONG_RUNS")) GTEST_SKIP();  // runs in real time
  Play();
  // The timeout is far longer than the test, so the hanging transfer can't end by itself and let
  // the other call through.
  EngineRequestExecutor::TransferTimeoutSeconds = 600;
  Server.InjectFault(Path, Fault::Silence);
  Service->Request();
  bool isRenamed = false;
  AccountSystem::Instance().ChangePlayerName("ann", [&](bool isSuccess) { isRenamed = isSuccess; });
  // 300 steps of a tenth of a second give the new name at most about 30 seconds of real time and
  // of game time.
  for (int32_t tenth = 0; tenth < 300 && !isRenamed; ++tenth) usleep(100'000), App->Frame(0.1f);
  EXPECT_TRUE(isRenamed);
}

TEST_F(InPlayTest, EachErrorThatEndsTheGameHasItsScreen) {
  const std::pair<TECustomErrorType, std::string> cases[] = {
      {TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE, "We're doing some maintenance. Back in a moment!"},
      {TECustomErrorType::ERROR_CLIENT_MUST_FORCE_UPDATE, "Please update the game."},
      {TECustomErrorType::ERROR_AUTHENTICATION_PLAYER_BANNED, "You can no longer play."}};
  for (const auto& [reason, text] : cases) {
    Play();
    Server.Refuse(Path, reason);
    Service->Request();
    EXPECT_TRUE(UntilRead(text)) << text;
    // The caller is told as well, and just once, although the game ends with a screen of its own.
    EXPECT_EQ(Service->Failures, 1);
    Service.reset();
  }
}

// One of the server's services has failed, and the game keeps sending its regular requests.
TEST_F(InPlayTest, RepeatedFailuresAreReportedOnceUntilASuccess) {
  Play();
  int32_t reportCount = 0;
  // Takes messages of either type, so one number covers the alliance services and the others.
  const auto listener = [&reportCount](const auto&) { ++reportCount; };
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(listener);
  Morvent::MessageRouter::AddListener<AllianceErrorNotificationMessage>(listener);
  // The error handlers of all these services report it.
  static constexpr auto refusal = TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE;
  const auto crates = PlayedGame::Service<BaseCrateInjectionService>();
  const auto letters = PlayedGame::Service<InboxServiceOnline>();
  const std::pair<const char*, std::function<void()>> requests[] = {
      {"/alliance/updateAllianceMetadata",
       [] { PlayedGame::Service<AllianceServiceOnline>()->UpdateAllianceMetadata("", {}, {}); }},
      {"/alliancewar/evaluate", [] { PlayedGame::Service<AllianceWarsServiceOnline>()->Evaluate("", {}, {}, {}); }},
      {"/crateinjection/getEvents", [&] { crates->RequestConfigs(); }},
      {"/crateinjection/getWaves", [&] { crates->RequestWaves(); }},
      {"/leaderboards/event/getLeaderboards",
       [] { Locator().Resolve<EventLeaderboardFacade>()->ForceUpdateLeaderboards(); }},
      {"/playermodel/listPlayerModelsByIds",
       [] { PlayedGame::Service<InventoryService>()->RefreshItemByUniqueId({"gold"}); }},
      {"/inbox/getPlayerInbox", [&] { letters->GetMessages({}, {}); }}};
  // The responses to the start's own calls have to be in first, or they could change what is
  // counted below.
  WaitForResponses();
  for (const auto& [path, sendRequest] : requests) {
    reportCount = 0;
    // The second round proves that a success allows a new report. With 3 refusals, 4 requests
    // raise the count from 0 to 1; with 1 refusal, 2 requests raise it from 1 to 2.
    for (const int32_t refusals : {3, 1}) {
      const int32_t before = reportCount;
      Server.Refuse(path, refusal, refusals);
      for (int32_t request = 0; request <= refusals; ++request) {  // the last one succeeds
        sendRequest();
        App->Frame();
        WaitForResponses();
        EXPECT_EQ(reportCount, before + 1) << path;
      }
    }
  }
  // Here two reasons alternate without a success between them. Four failures give two reports: a
  // reason that was already reported stays quiet even if another one came in between.
  reportCount = 0;
  for (int32_t round = 0; round < 2; ++round) {
    for (const auto reason : {refusal, TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION}) {  // each reported once
      Server.Refuse("/crateinjection/getWaves", reason);
      crates->RequestWaves();
      App->Frame();
      WaitForResponses();
    }
  }
  EXPECT_EQ(reportCount, 2);
  Server.Refuse("/inbox/getPlayerInbox", refusal, 2);
  // The numbers are running totals that go on from the 2 above. A request with a callback is
  // reported each time, although the same refusal came just before.
  for (const int32_t messages : {3, 4}) {  // as when the player opens the mail
    letters->GetMessages([](const auto&) {}, {});
    App->Frame();
    WaitForResponses();
    EXPECT_EQ(reportCount, messages);
  }
}

// No other code would request these before the next start or level.
TEST_F(InPlayTest, ImportantDataIsRetriedEachMinuteAndReportedOnce) {
  Play();
  int32_t reportCount = 0;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&reportCount](const auto&) { ++reportCount; });
  const struct {
    const char* Path;
    std::function<void()> SendRequest;
    // Compared with the number of reports below, where true counts as 1 and false as 0: the last
    // row must stay quiet.
    bool HasReported = true;
  } requests[] = {
      {"/energy/listGame", [] { PlayedGame::Service<GameItemService>()->ListGameEnergies(); }},
      {"/feature/list", [] { PlayedGame::Service<FeatureItemService>()->RequestGameFeatures(); }},
      {"/campaign/v2/listCoreCampaigns",
       [] { Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign}); }},
      {"/advancedTuneUps/getConfig", [] { PlayedGame::Service<TuneUpsService>()->RequestGetAdvancedTuneUpsConfig(); },
       false}};
  WaitForResponses();
  for (const auto& [path, sendRequest, isReported] : requests) {
    SCOPED_TRACE(path);
    reportCount = 0;
    const int32_t before = Server.Count(path);
    Server.Refuse(path, TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE, 2);
    // Follows the two refusals above, so the first sending and two retries are refused and the
    // third retry succeeds.
    Server.Refuse(path, TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION);  // usually asks the player to try again
    sendRequest();
    Play(50);
    // 50 seconds are less than the minute before the first retry, so the server has seen the first
    // sending alone.
    EXPECT_EQ(Server.Count(path), before + 1);
    Play(250);
    // After 300 seconds the retries at about 60, 120 and 180 seconds have been sent: 1 + 3 = 4.
    // The success of the last one ends them, or there would be more by now.
    EXPECT_EQ(Server.Count(path), before + 4);
    EXPECT_EQ(reportCount, isReported);
  }
}

TEST_F(InPlayTest, RetriesDoNotDelayOtherCalls) {
  Play();
  const std::string path = "/energy/listGame";
  const int32_t before = Server.Count(path);
  Server.InjectFault(path, Fault::Refused);
  PlayedGame::Service<GameItemService>()->ListGameEnergies();
  WaitForResponses();
  // Set after the first response has come, so that the delay holds back the retry and not the call
  // that causes it.
  Server.DelayResponses(path, 60'000);
  // The retry has to be at the server, waiting for its response, before the other call is sent;
  // otherwise the test would prove nothing.
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) == before + 2; }, 5000));
  EXPECT_TRUE(HasResponse());
  Server.DelayResponses(path, 0);
}

TEST_F(InPlayTest, RequestsDuringARetryAreMergedAndAnsweredOnce) {
  Play();
  const std::string path = "/energy/listGame";
  constexpr auto refusal = TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE;
  const auto sendRequest = [](Engine::Callback<void()> received = {}) {
    PlayedGame::Service<GameItemService>()->ListGameEnergies(std::move(received));
  };
  int32_t reportCount = 0, received = 0;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&reportCount](const auto&) { ++reportCount; });
  WaitForResponses();
  const int32_t before = Server.Count(path);
  // The three refusals are for the requests at 0, 30 and 80 seconds; the retry after them
  // succeeds.
  Server.Refuse(path, refusal, 3);
  sendRequest();
  Play(30);
  sendRequest();  // the minute starts again
  Play(50);
  // At 80 seconds a retry of the first request would have been sent at 60. The second request has
  // replaced it, and its own is due at 90.
  EXPECT_EQ(Server.Count(path), before + 2);
  EXPECT_EQ(reportCount, 1);
  sendRequest([&received] { ++received; });  // the tutorial also counts the responses
  Play(100);
  // The request at 80 seconds is refused and its retry at about 140 succeeds, which makes 4. The
  // callback is kept for that retry and runs once.
  EXPECT_EQ(Server.Count(path), before + 4);
  EXPECT_EQ(received, 1);
  Server.Refuse(path, refusal);
  sendRequest();
  WaitForResponses();
  sendRequest();  // gets a response
  Play(100);
  // The refused request and the successful one after it make 6. The success must cancel the
  // waiting retry, which would be the seventh within these 100 seconds.
  EXPECT_EQ(Server.Count(path), before + 6);
}

// ---- A new catalogue

TEST_F(InPlayTest, CallsRefusedForAnOldCatalogueAreSentAgain) {
  Play();
  Server.Refuse(Path, TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
  Service->Request();
  Service->Request();
  // Failures count here too, so that a failed call ends the wait and shows in the next check.
  App->FramesUntil([&] { return Service->Responses + Service->Failures == 2; });
  EXPECT_EQ(Service->Responses, 2);
  EXPECT_TRUE(IsHome());
}

TEST_F(InPlayTest, RefusalsReceivedAfterTheUpdateCauseNoSecondOne) {
  Play();
  Client::QuibPlatformFacade::Instance().SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  const int32_t updates = Server.Count("/model/getBackendModelVersion");
  Server.World()->Of<Samples::Catalogue>().Publish();
  Server.DelayResponses("/player/v1/changePlayerName",
                        500);  // during the update it also holds back the refusals after it
  bool isRenamed = false;
  // This call is refused for the old catalogue and starts the update; the new name and the five
  // calls after it are sent while that is going on.
  Service->Request();
  AccountSystem::Instance().ChangePlayerName("ann", [&](bool isSuccess) { isRenamed = isSuccess; });
  for (int i = 0; i < 5; ++i) Service->Request();
  WaitInRealTime([&] { return Service->Responses == 6 && isRenamed; });
  EXPECT_TRUE(isRenamed);
  EXPECT_EQ(Service->Responses, 6);
  EXPECT_EQ(Server.Count("/model/getBackendModelVersion"), updates + 1);
}

TEST_F(InPlayTest, AnUpdateFinishesEvenIfTheInventoryIsRefused) {
  Play();
  // The refusal of the first path starts the update, and that of the second meets the reload of
  // the inventory within it.
  for (const char* path : {Path, "/playermodel/listPlayerModels"}) {
    Server.Refuse(path, TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
  }
  EXPECT_TRUE(HasResponse());
}

TEST_F(InPlayTest, ALoginDoesNotWaitForTheCatalogueWhichNeedsIt) {
  Play();
  Server.EndLogins();
  // The new login is refused for the catalogue, while the calls that fetch a catalogue need a
  // login. If each waited for the other, no call would get a response again.
  Server.Refuse(Login, TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
  EXPECT_TRUE(HasResponse());
}

TEST_F(InPlayTest, ARefusedUpdateEnds) {
  Play();
  // The refusals apply to any path, so the calls of the update are refused too. The update has to
  // give up rather than start another one.
  Server.Refuse("/", TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH, 3);
  Service->Request();
  App->FramesUntil([&] { return Service->Failures == 1; });
  EXPECT_EQ(Service->Failures, 1);
  EXPECT_TRUE(UntilRead("The game needs to restart."));
}

TEST_F(InPlayTest, NewContentRestartsTheGameAfterABattleNotDuringIt) {
  Play();
  PublishBundles(Server.Content(), "2");
  Server.Content().PublishTexts("2", AllTexts());
  // The version is named last, when its bundles and texts can already be delivered.
  NameContent("2");

  auto& screens = Morvent::UIManager::Instance();
  screens.ChangeState("LOADING_01");  // before a battle
  Server.Refuse(Path, TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH);
  EXPECT_TRUE(HasResponse());
  App->Frames(100);
  EXPECT_FALSE(Shows("ERROR"));
  // Nothing else happens between the 100 frames without a message and the message, so leaving this
  // layer is what lets it appear.
  screens.DisableLayer(2);
  EXPECT_TRUE(UntilRead("The game needs to restart to show it."));
  EXPECT_TRUE(GoHome());
}

// The server announces the content before all of its machines have it.
TEST_F(InPlayTest, UnavailableContentIsRequestedRarely) {
  Play();
  // Names version 2 without publishing its bundles or texts, which follow further down.
  NameContent("2");
  Server.World()->Of<Samples::Catalogue>().Publish();
  Service->Request();
  EXPECT_TRUE(UntilRead("The game needs to restart."));
  const int32_t requestCount = Server.Count();
  constexpr int32_t seconds = 60;
  Play(seconds);
  // Counts calls to any path: fewer than 120 in 60 seconds, so less than two a second on average.
  EXPECT_LT(Server.Count() - requestCount, 2 * seconds);
  PublishBundles(Server.Content(), "2");
  Server.Content().PublishTexts("2", AllTexts());
  PlayOn();
  EXPECT_TRUE(HasResponse());
}

}  // namespace
}  // namespace Quib
