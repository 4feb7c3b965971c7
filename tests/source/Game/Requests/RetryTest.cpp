// Failures that are handled before any feature is notified.
#include <random>

#include "engine/device/Device.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/battle_finish.h"
#include "protocol/endpoints/battle.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "source/Common/Localization/LocEmptyImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Requests/FailingCalls.h"
#include "source/Game/Requests/TransportErrorHandlers.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Services/CallListeners.h"
#include "tests/support/GameServer.h"

namespace Quib::Client {
namespace {

using Morvent::UIManager;

// Shows the popup of each error until the player closes it.
struct ErrorPopup : Engine::Object {
  ErrorPopup() {
    UIManager::Instance().RegisterState(7, "ERROR");
    UIManager::Instance().RegisterState(7, "LOADING_ERROR");
    UIManager::Instance().RegisterState(8, "NO_INTERNET_POPUP");
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(Engine::Bind<&ErrorPopup::Show>(this));
  }
  void Show(const ErrorNotificationMessage& message) {
    Shown.push_back(message);
    UIManager::Instance().ChangeState("ERROR");
  }
  void Close() {
    UIManager::Instance().DisableLayer(7);
    ErrorNotificationMessage message = Shown.back();
    message.OnCloseCallback();
    if (message.ErrorConfigData) message.ErrorConfigData->OnCloseOperationDone.Raise();
  }
  std::vector<ErrorNotificationMessage> Shown;
};

struct RetryTest : GameServerTest {
  std::optional<ErrorPopup> Popup;
  std::vector<double> SentAt;  // when each request was queued, in seconds since the first

  RetryTest() {
    TransportErrorHandlers::Register(Facade);
    auto texts = Engine::MakeOwned<LocEmptyImpl>(LanguageConfig::English);
    Glidan::ServiceFactory::Instance().RegisterSingleton<LocalizationService>(
        Engine::MakeOwned<LocalizationService>(std::move(texts)));
    Popup.emplace();
    Facade.OnRequestQueueUpdated.Add([this](auto, auto, auto action) {
      if (action != QuibServiceFacade::RequestQueueUpdateAction::RequestQueued) return;
      if (SentAt.empty()) _start = Engine::Time::Real();
      SentAt.push_back(std::round(Engine::Time::Real() - _start));
    });
  }
  void Respond(Page page) { Server.Serve("/player/v1/getPlayer", std::move(page)); }
  std::shared_ptr<GetPlayer> Request(const std::string& name) {
    auto request = GameServerTest::SendRequest(name);
    request->ErrorCallback = [this, name](const ErrorResponse& error) {
      Received.push_back(name + " " + std::to_string(error.Code) + (error.IsShownToPlayer ? " known" : ""));
    };
    return request;
  }
  void WaitForReceivedInAnyOrder(const std::set<std::string>& names) {
    Until([&] { return Received.size() >= names.size(); });
    EXPECT_EQ(std::set(Received.begin(), Received.end()), names);
  }
  bool UntilShown(size_t count) {
    return Until([&] { return Popup->Shown.size() >= count; });
  }

 private:
  double _start = 0;
};

TEST_F(RetryTest, AnUnreachableServerShowsOnePopupForAllCallers) {
  Respond({"", 500});
  Request("a");
  Request("b");
  WaitForReceivedInAnyOrder({"a 408 known", "b 408 known"});
  EXPECT_EQ(SentAt, (std::vector<double>{0, 0, 1, 1, 2, 2}));
  ASSERT_EQ(Popup->Shown.size(), 1u);
  EXPECT_EQ(Popup->Shown[0].Behaviour, EErrorBehaviour::NetworkError);
  EXPECT_EQ(Popup->Shown[0].Message, "network_error_message");

  Popup->Close();
  Request("c");
  Until([&] { return Received.size() == 3; });
  EXPECT_EQ(Popup->Shown.size(), 2u);

  // After a restart there is no popup, whatever was shown before.
  UIManager::Instance().DisableLayer(7);
  Request("d");
  Until([&] { return Received.size() == 4; });
  EXPECT_EQ(Popup->Shown.size(), 3u);
}

TEST_F(RetryTest, ErrorsAreRetriedAsConfigured) {
  Respond({Refusal(TECustomErrorType::ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH), 299});
  Request("a");
  WaitForReceived({"a 299 known"});
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4, 7, 10, 13})) << "waits end at three seconds";
  SentAt.clear();
  Respond({Refusal(TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED), 299});
  Request("b");
  Until([&] { return Received.size() == 2; });
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4}));
  Respond({Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
  Request("c");
  WaitForReceived({"a 299 known", "b 299 known", "c 299"});
}

TEST_F(RetryTest, VersionMismatchesAreRetriedAtLimitedIntervals) {
  Respond({Refusal(TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION), 299});
  Request("a");
  EXPECT_TRUE(App.FramesUntil([&] { return SentAt.size() == 11; }, 100'000));
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4, 7, 12, 20, 33, 54, 75, 96}));
}

// Otherwise the next failure, however much later, would count as if the service had never responded in between.
TEST_F(RetryTest, AnErrorResponseProvesThatTheServiceIsAvailable) {
  FailingCalls& failing = FailingCalls::Instance();
  Respond({Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
  const auto request = Request("a");
  failing.Add(*request);
  WaitForReceived({"a 299"});
  App.Frames(1000);
  failing.Add(*request);
  EXPECT_FALSE(failing.IsRetryUseless(*request));
}

static std::shared_ptr<BattleFinish> MakeEnd() {
  const auto end = MakeCall<BattleFinish>(std::make_shared<const TBattleResult>());
  end->Rules.IsBattleCritical = true;
  return end;
}

// Even if it is rarely sent, because other calls before it are slow or fail.
TEST_F(RetryTest, ABattleResultIsNotRepeatedForever) {
  FailingCalls& failing = FailingCalls::Instance();
  const UndecidedBattle& battle = UndecidedBattle::Instance();
  Respond({""});
  const auto end = MakeEnd();
  for (end->SubmissionCounter = 1; end->SubmissionCounter <= 3; ++end->SubmissionCounter) {
    for (int32_t other = 0; other < 2; ++other) {
      App.Frames(50, 1);
      Request("a");
      WaitForReceived(Names(Received.size() + 1, "a"));
    }
    failing.Add(*end);
  }
  EXPECT_TRUE(failing.IsRetryUseless(*end));
  EXPECT_FALSE(battle.IsStillRetried());
  const auto next = MakeEnd();
  next->SubmissionCounter = 3;
  failing.Add(*next);
  EXPECT_TRUE(!failing.IsRetryUseless(*next) && battle.IsStillRetried());
  App.Frames(100, 1);  // in a tunnel
  failing.Add(*Request("a"));
  EXPECT_TRUE(battle.IsStillRetried());
}

// The database may have failed only after the battle had been counted.
TEST_F(RetryTest, ADuplicateBattleResultCountsAsAccepted) {
  Server.Serve("/battle/finish", [isFirst = std::make_shared<std::atomic<bool>>(true)](const auto&) -> Page {
    return {Refusal(isFirst->exchange(false) ? TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION
                                             : TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST),
            299};
  });
  const auto end = MakeEnd();
  std::optional<ErrorResponse> received;
  end->ErrorCallback = [&received](const ErrorResponse& error) { received = error; };
  Facade.MakeRequest(end);
  ASSERT_TRUE(Until([&] { return received.has_value(); }));
  EXPECT_TRUE(received->IsRetry);
}

TEST_F(RetryTest, ClosingThePopupContinuesWaitingRequests) {
  Respond({Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299});
  Request("a");
  Request("b");
  UntilShown(2);
  App.Frames(200);
  EXPECT_EQ(SentAt.size(), 2u);
  Respond({""});
  Popup->Close();
  WaitForReceivedInAnyOrder({"a", "b"});

  // The popup is replaced by that of another error.
  Respond({Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299});
  Request("c");
  UntilShown(3);
  Popup->Show({});
  App.Frames(3);
  Respond({""});
  Popup->Close();
  Until([&] { return Received.size() == 3; });
  EXPECT_EQ(Received.back(), "c");
}

TEST_F(RetryTest, DuringLoadingUnreadableResponsesAreRetriedForTenSeconds) {
  Respond({"<html>"});
  Request("a");
  Until([&] { return SentAt.size() == 3; });
  Engine::Device().Reachability = Engine::Reachability::None;
  Until([&] { return SentAt.size() == 4; });
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 17})) << "without a network each second, fifteen times at most";
  Respond({""});
  WaitForReceived({"a"});
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(Popup->Shown.empty());

  Respond({"<html>"});
  SentAt.clear();
  Request("b");
  WaitForReceived({"a", "b 0 known"});
  EXPECT_EQ(SentAt.back(), 10);
  EXPECT_EQ(Popup->Shown.size(), 1u);
}

TEST_F(RetryTest, ALostNetworkIsShownAndRequestsContinueLater) {
  Engine::Device().Reachability = Engine::Reachability::None;
  Respond({"", 500});
  Request("a");
  auto isReported = [] { return UIManager::Instance().OrderedStates()[8] == "NO_INTERNET_POPUP"; };
  EXPECT_TRUE(Until(isReported));
  UIManager::Instance().DisableLayer(8);  // the player closes it, and there is still no network
  EXPECT_TRUE(Until(isReported));
  EXPECT_EQ(SentAt.size(), 1u);
  Respond({""});
  Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
  WaitForReceived({"a"});
}

TEST_F(RetryTest, RequestsWithAnOldCatalogueAreRepeatedAfterTheUpdate) {
  Facade.DataModelVersion = "12;7";
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  Server.Serve("/player/v1/getPlayer", [](const LoopbackServer::Request& request) -> Page {
    if (request.Headers.find("x-client-dmversion") == std::string::npos) return {""};
    return {Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299};
  });
  Request("a");
  Request("b");
  WaitForReceivedInAnyOrder({"a", "b"});
  EXPECT_EQ(Facade.RequestQueueMode(), ERequestQueueMode::Ordered);

  // If the server keeps requesting other versions, the client stops trying.
  Respond({Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299});
  Received.clear();
  Request("c");
  WaitForReceived({"c 299"});
}

TEST_F(RetryTest, AStoppedRetryDoesNotBlockOtherRequests) {
  Respond({"<html>"});
  Request("a");
  // The request waits for its next attempt, and so do all others.
  Until([&] { return Facade.CountPendingRequestByTag(0) == 0; });
  Respond({""});
  Request("b");
  App.Frames(5);
  EXPECT_EQ(Received, Names{});
  Morvent::EventProxy::StopAllCoroutines();
  WaitForReceived({"b"});
}

// Whatever the server does, in each mode, and whenever the player closes popups, no caller waits forever.
TEST_F(RetryTest, EachCallbackIsCalledOnce) {
  const int32_t rounds = std::getenv("LONG_RUNS") ? 2000 : 30;
  for (int32_t round = 0; round < rounds; ++round) {
    std::mt19937 random{uint32_t(round)};
    auto draw = [&random](int32_t count) { return int32_t(random() % uint32_t(count)); };
    std::atomic<bool> isWell = false;
    Server.Serve("/player/v1/getPlayer", [&, lock = std::make_shared<std::mutex>()](const auto&) -> Page {
      std::lock_guard guard(*lock);
      static std::mt19937 responses{7};
      static const Page pages[] = {{""},
                                   {"", 500},
                                   {"", 404},
                                   {"<html>"},
                                   {.Body = "cut", .Then = LoopbackServer::Fault::Closes, .Sent = 1},
                                   {Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299},
                                   {Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299},
                                   {Refusal(TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED), 299},
                                   {Refusal(TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION), 299},
                                   {Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299}};
      return isWell ? pages[0] : pages[responses() % std::size(pages)];
    });
    Received.clear();
    const size_t callers = 1 + size_t(draw(8));
    size_t requestCount = 0;
    for (int32_t frame = 0; frame < 4000 && Received.size() < callers; ++frame) {
      isWell = frame > 1500;
      if (draw(100) == 0) Engine::Device().Reachability = Engine::Reachability(draw(2));
      if (isWell) Engine::Device().Reachability = Engine::Reachability::Carrier;
      if (requestCount < callers && draw(10) == 0)
        Request(std::to_string(requestCount++))->Rules.AfterLostResponse =
            draw(4) == 0 ? CallRules::Fail : CallRules::Resend;
      if (draw(200) == 0) Facade.SetRequestQueueMode(ERequestQueueMode(draw(3)));
      if (draw(100) == 0 && UIManager::Instance().OrderedStates()[7] == "ERROR") Popup->Close();
      App.FramesUntil([] { return false; }, 1);
    }
    App.Frames(20);
    std::set<std::string> names;
    for (const std::string& received : Received) names.insert(received.substr(0, received.find(' ')));
    ASSERT_EQ(names.size(), callers) << "round " << round;
    ASSERT_EQ(Received.size(), callers) << "round " << round;
    ASSERT_EQ(Facade.CountPendingRequestByTag(0), 0) << "round " << round;
  }
}

}  // namespace
}  // namespace Quib::Client
