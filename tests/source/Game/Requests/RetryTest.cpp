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
  void Answer(Page page) { Server.Serve("/player/v1/getPlayer", std::move(page)); }
  std::shared_ptr<GetPlayer> Ask(const std::string& name) {
    auto request = GameServerTest::Ask(name);
    request->ErrorCallback = [this, name](const ErrorResponse& error) {
      Heard.push_back(name + " " + std::to_string(error.Code) + (error.PlayerKnows ? " known" : ""));
    };
    return request;
  }
  void UntilHeardInAnyOrder(const std::set<std::string>& names) {
    Until([&] { return Heard.size() >= names.size(); });
    EXPECT_EQ(std::set(Heard.begin(), Heard.end()), names);
  }
  bool UntilShown(size_t count) {
    return Until([&] { return Popup->Shown.size() >= count; });
  }

 private:
  double _start = 0;
};

TEST_F(RetryTest, AnUnreachableServerShowsOnePopupForAllCallers) {
  Answer({"", 500});
  Ask("a");
  Ask("b");
  UntilHeardInAnyOrder({"a 408 known", "b 408 known"});
  EXPECT_EQ(SentAt, (std::vector<double>{0, 0, 1, 1, 2, 2}));
  ASSERT_EQ(Popup->Shown.size(), 1u);
  EXPECT_EQ(Popup->Shown[0].Behaviour, EErrorBehaviour::NetworkError);
  EXPECT_EQ(Popup->Shown[0].Message, "network_error_message");

  Popup->Close();
  Ask("c");
  Until([&] { return Heard.size() == 3; });
  EXPECT_EQ(Popup->Shown.size(), 2u);

  // After a restart there is no popup, whatever was shown before.
  UIManager::Instance().DisableLayer(7);
  Ask("d");
  Until([&] { return Heard.size() == 4; });
  EXPECT_EQ(Popup->Shown.size(), 3u);
}

TEST_F(RetryTest, ErrorsAreRetriedAsConfigured) {
  Answer({Refusal(TECustomErrorType::ERROR_MODEL_LIST_MODELS_VERSION_MISMATCH), 299});
  Ask("a");
  UntilHeard({"a 299 known"});
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4, 7, 10, 13})) << "waits end at three seconds";
  SentAt.clear();
  Answer({Refusal(TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED), 299});
  Ask("b");
  Until([&] { return Heard.size() == 2; });
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4}));
  Answer({Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
  Ask("c");
  UntilHeard({"a 299 known", "b 299 known", "c 299"});
}

TEST_F(RetryTest, VersionMismatchesAreRetriedAtLimitedIntervals) {
  Answer({Refusal(TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION), 299});
  Ask("a");
  EXPECT_TRUE(App.FramesUntil([&] { return SentAt.size() == 11; }, 100'000));
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 4, 7, 12, 20, 33, 54, 75, 96}));
}

// Otherwise the next failure, however much later, would count as if the service had never responded in between.
TEST_F(RetryTest, AnErrorResponseProvesThatTheServiceIsAvailable) {
  FailingCalls& failing = FailingCalls::Instance();
  Answer({Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
  const auto request = Ask("a");
  failing.Add(*request);
  UntilHeard({"a 299"});
  App.Frames(1000);
  failing.Add(*request);
  EXPECT_FALSE(failing.IsHopeless(*request));
}

static std::shared_ptr<BattleFinish> MakeEnd() {
  const auto end = MakeCall<BattleFinish>(std::make_shared<const TBattleResult>());
  end->Rules.DecidesBattle = true;
  return end;
}

// Even if it is rarely sent, because other calls before it are slow or fail.
TEST_F(RetryTest, ABattleResultIsNotRepeatedForever) {
  FailingCalls& failing = FailingCalls::Instance();
  const UndecidedBattle& battle = UndecidedBattle::Instance();
  Answer({""});
  const auto end = MakeEnd();
  for (end->SubmissionCounter = 1; end->SubmissionCounter <= 3; ++end->SubmissionCounter) {
    for (int32_t other = 0; other < 2; ++other) {
      App.Frames(50, 1);
      Ask("a");
      UntilHeard(Names(Heard.size() + 1, "a"));
    }
    failing.Add(*end);
  }
  EXPECT_TRUE(failing.IsHopeless(*end));
  EXPECT_FALSE(battle.HasItsMinute());
  const auto next = MakeEnd();
  next->SubmissionCounter = 3;
  failing.Add(*next);
  EXPECT_TRUE(!failing.IsHopeless(*next) && battle.HasItsMinute());
  App.Frames(100, 1);  // in a tunnel
  failing.Add(*Ask("a"));
  EXPECT_TRUE(battle.HasItsMinute());
}

// The database may have failed only after the battle had been counted.
TEST_F(RetryTest, ADuplicateBattleResultCountsAsAccepted) {
  Server.Serve("/battle/finish", [isFirst = std::make_shared<std::atomic<bool>>(true)](const auto&) -> Page {
    return {Refusal(isFirst->exchange(false) ? TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION
                                             : TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST),
            299};
  });
  const auto end = MakeEnd();
  std::optional<ErrorResponse> heard;
  end->ErrorCallback = [&heard](const ErrorResponse& error) { heard = error; };
  Facade.MakeRequest(end);
  ASSERT_TRUE(Until([&] { return heard.has_value(); }));
  EXPECT_TRUE(heard->IsRepeat);
}

TEST_F(RetryTest, ClosingThePopupContinuesWaitingRequests) {
  Answer({Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299});
  Ask("a");
  Ask("b");
  UntilShown(2);
  App.Frames(200);
  EXPECT_EQ(SentAt.size(), 2u);
  Answer({""});
  Popup->Close();
  UntilHeardInAnyOrder({"a", "b"});

  // The popup is replaced by that of another error.
  Answer({Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299});
  Ask("c");
  UntilShown(3);
  Popup->Show({});
  App.Frames(3);
  Answer({""});
  Popup->Close();
  Until([&] { return Heard.size() == 3; });
  EXPECT_EQ(Heard.back(), "c");
}

TEST_F(RetryTest, DuringLoadingUnreadableResponsesAreRetriedForTenSeconds) {
  Answer({"<html>"});
  Ask("a");
  Until([&] { return SentAt.size() == 3; });
  Engine::Device().Reachability = Engine::Reachability::None;
  Until([&] { return SentAt.size() == 4; });
  EXPECT_EQ(SentAt, (std::vector<double>{0, 1, 2, 17})) << "without a network each second, fifteen times at most";
  Answer({""});
  UntilHeard({"a"});
  Engine::Device().Reachability = Engine::Reachability::Carrier;
  EXPECT_TRUE(Popup->Shown.empty());

  Answer({"<html>"});
  SentAt.clear();
  Ask("b");
  UntilHeard({"a", "b 0 known"});
  EXPECT_EQ(SentAt.back(), 10);
  EXPECT_EQ(Popup->Shown.size(), 1u);
}

TEST_F(RetryTest, ALostNetworkIsShownAndRequestsContinueLater) {
  Engine::Device().Reachability = Engine::Reachability::None;
  Answer({"", 500});
  Ask("a");
  auto isTold = [] { return UIManager::Instance().OrderedStates()[8] == "NO_INTERNET_POPUP"; };
  EXPECT_TRUE(Until(isTold));
  UIManager::Instance().DisableLayer(8);  // the player closes it, and there is still no network
  EXPECT_TRUE(Until(isTold));
  EXPECT_EQ(SentAt.size(), 1u);
  Answer({""});
  Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
  UntilHeard({"a"});
}

TEST_F(RetryTest, RequestsWithAnOldCatalogueAreRepeatedAfterTheUpdate) {
  Facade.DataModelVersion = "12;7";
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  Server.Serve("/player/v1/getPlayer", [](const LoopbackServer::Request& request) -> Page {
    if (request.Headers.find("x-client-dmversion") == std::string::npos) return {""};
    return {Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299};
  });
  Ask("a");
  Ask("b");
  UntilHeardInAnyOrder({"a", "b"});
  EXPECT_EQ(Facade.RequestQueueMode(), ERequestQueueMode::Ordered);

  // If the server keeps requesting other versions, the client stops trying.
  Answer({Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299});
  Heard.clear();
  Ask("c");
  UntilHeard({"c 299"});
}

TEST_F(RetryTest, AStoppedRetryDoesNotBlockOtherRequests) {
  Answer({"<html>"});
  Ask("a");
  // The request waits for its next attempt, and so do all others.
  Until([&] { return Facade.CountPendingRequestByTag(0) == 0; });
  Answer({""});
  Ask("b");
  App.Frames(5);
  EXPECT_EQ(Heard, Names{});
  Morvent::EventProxy::StopAllCoroutines();
  UntilHeard({"b"});
}

// Whatever the server does, in each mode, and whenever the player closes popups, no caller waits forever.
TEST_F(RetryTest, EachCallbackIsCalledOnce) {
  const int32_t rounds = std::getenv("LONG_RUNS") ? 2000 : 30;
  for (int32_t round = 0; round < rounds; ++round) {
    std::mt19937 random{uint32_t(round)};
    auto draw = [&random](int32_t count) { return int32_t(random() % uint32_t(count)); };
    std::atomic<bool> isWell = false;
    Server.Serve("/player/v1/getPlayer", [&, lock = std::make_shared<std::mutex>()](const auto&) -> Page {
      std::lock_guard one(*lock);
      static std::mt19937 answers{7};
      static const Page pages[] = {{""},
                                   {"", 500},
                                   {"", 404},
                                   {"<html>"},
                                   {.Body = "cut", .Then = LoopbackServer::Mishap::Closes, .Sent = 1},
                                   {Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299},
                                   {Refusal(TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION), 299},
                                   {Refusal(TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED), 299},
                                   {Refusal(TECustomErrorType::ERROR_MISMATCH_CONFIG_VERSION), 299},
                                   {Refusal(TECustomErrorType::ERROR_INVALID_ITEM_ID), 299}};
      return isWell ? pages[0] : pages[answers() % std::size(pages)];
    });
    Heard.clear();
    const size_t callers = 1 + size_t(draw(8));
    size_t asked = 0;
    for (int32_t frame = 0; frame < 4000 && Heard.size() < callers; ++frame) {
      isWell = frame > 1500;
      if (draw(100) == 0) Engine::Device().Reachability = Engine::Reachability(draw(2));
      if (isWell) Engine::Device().Reachability = Engine::Reachability::Carrier;
      if (asked < callers && draw(10) == 0) Ask(std::to_string(asked++))->Rules.SendsOnce = draw(4) == 0;
      if (draw(200) == 0) Facade.SetRequestQueueMode(ERequestQueueMode(draw(3)));
      if (draw(100) == 0 && UIManager::Instance().OrderedStates()[7] == "ERROR") Popup->Close();
      App.FramesUntil([] { return false; }, 1);
    }
    App.Frames(20);
    std::set<std::string> names;
    for (const std::string& heard : Heard) names.insert(heard.substr(0, heard.find(' ')));
    ASSERT_EQ(names.size(), callers) << "round " << round;
    ASSERT_EQ(Heard.size(), callers) << "round " << round;
    ASSERT_EQ(Facade.CountPendingRequestByTag(0), 0) << "round " << round;
  }
}

}  // namespace
}  // namespace Quib::Client
