// Battles that were interrupted because a response was lost or the game was closed.
#include "app/samples/server/Battles.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/account.h"
#include "sdk/core/CorePackage.h"
#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Features/BattleModes/RetryBattleService.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Home/HomeScreenAssetPreloader.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

// A mode whose battles can be resumed. Uses a campaign stage.
struct GoingOn : BaseRetryBattleStrategy {
  using BaseRetryBattleStrategy::BaseRetryBattleStrategy;
  static inline bool IsPossible = true;

  void ProcessData() override {
    StartStep(1);
    if (IsPossible) {
      Morvent::MessageRouter::RaiseMessage(ProcessDataStepFinishedMessage{1});
    } else {
      Morvent::MessageRouter::RaiseMessage(AbortRetryBattleMessage());
    }
  }
  void StartBattle() override {
    const Engine::Ref<BattleModeServiceOnline> service = ServiceLookup();
    service->BattleParameters = BattleParameters;
    const auto stage = service->GetStageById("stage_pier");
    stage->OnBattleFinished = [service, stage](const auto& battle, int32_t stars, bool, bool,
                                               RewardsListener reported) {
      service->RequestEndStage(stage->Act->Chapter->Campaign->CampaignId(), {.Instance = battle, .Stars = stars},
                               reported);
    };
    Engine::Ref<BattleFacade>(ServiceLookup())->StartBattle(BattleParameters, stage, Battle::EVadovGameMode::Campaign);
  }
};
static const BaseRetryBattleStrategy::Entry<GoingOn> _entry(Client::TEBattleType::PVP);

struct RetryBattleTest : PlayedModes {
  std::optional<Samples::OpenBattle> Open() { return Server.Player()->Of<Samples::Battles>().Open; }

  // Ends the game before the server knows the result of the battle, and starts it again.
  void BreakOff(bool goesOn = true) {
    const int32_t ends = Server.Count("/battle/finish");
    Server.InjectFault("/battle/finish", Samples::Fault::Silence);
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") > ends; }));
    App.reset();
    Server.ClearFaults();
    if (goesOn) Server.Player()->Of<Samples::Battles>().Open->ResumeData.emplace();
    Start();
  }
  bool HasQuestion(const std::string& response) {
    const bool isRequested = App->FramesUntil([&] { return CanRead(response); }, 3000);
    if (isRequested) Tap(response);
    return isRequested;
  }
};

TEST_F(RetryBattleTest, AStartWhoseResponseIsLostIsPaidOnce) {
  const int32_t energy = Has("campaign_energy"), gold = Has("gold");
  Server.InjectFault("/campaign/v2/startStageV3", Samples::Fault::Broken, 2);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Server.Count("/campaign/v2/startStageV3"), 3);
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_EQ(Has("gold"), gold + 300);
}

TEST_F(RetryBattleTest, AnInterruptedBattleCanBeResumedOnce) {
  const int32_t energy = Has("campaign_energy"), gold = Has("gold");
  BreakOff();
  ASSERT_TRUE(HasQuestion("Yes"));
  ASSERT_TRUE(UntilEnd());
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_TRUE(Leave());

  BreakOff();
  const int32_t ends = Server.Count("/battle/finish");
  Server.InjectFault("/battle/finish", Samples::Fault::Silence);
  ASSERT_TRUE(HasQuestion("Yes"));
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") > ends; }));
  App.reset();
  Server.ClearFaults();
  Start();
  ASSERT_TRUE(HasQuestion("Later"));
  EXPECT_TRUE(GoHome());
  EXPECT_FALSE(Open());
}

TEST_F(RetryBattleTest, ABattleThatCannotBeResumedMustBePaidAgain) {
  const int32_t energy = Has("campaign_energy");
  BreakOff(false);
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Has("campaign_energy"), energy - 8);
}

TEST_F(RetryBattleTest, AStartOnAnotherDeviceDoesNotEndTheBattle) {
  const int32_t gold = Has("gold");
  UnseenBattle::Begins.Add([](auto&) { The<RetryBattleService>()->Evaluate({}, {}); });  // as at each start
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Has("gold"), gold + 300);
}

// Also if no result was accepted in between.
TEST_F(RetryBattleTest, EachBattleWhoseResultIsLostCanBeResumed) {
  const auto loseEnd = [this] {
    Server.InjectFault("/battle/finish", Samples::Fault::Fails, 1000);
    ModePlayer::Begin("arena");
    const bool isReported = App->FramesUntil([] { return CanRead("The connection was lost."); }, 8000);
    Server.ClearFaults();
    if (isReported) Tap("OK");
    return isReported;
  };
  ASSERT_TRUE(loseEnd());
  ASSERT_TRUE(HasQuestion("No"));
  ASSERT_TRUE(GoHome());
  App->FramesUntil([] { return false; }, 11 * 60, 1);
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(loseEnd()) << Texts();
  ASSERT_TRUE(HasQuestion("Yes"));
  Server.InjectFault("/battle/finish", Samples::Fault::Fails, 2);  // soon after the last failure
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_FALSE(Open());
}

TEST_F(RetryBattleTest, ALostResultLeadsBackToTheBattleDespiteOtherFailures) {
  Server.InjectFault("/battle/finish", Samples::Fault::Fails, 1000);
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("The connection was lost."); }, 8000));
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
      .Behaviour = EErrorBehaviour::AmendableError, .Service = EServiceErrorGroup::Inbox, .Code = 7});
  Engine::Device().Reachability = Engine::Reachability::None;
  Morvent::EventProxy::StartCoroutine(ShowNoInternetPopupCR());
  App->Frames(100);
  EXPECT_TRUE(CanRead("The connection was lost.")) << Texts();
  Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
  Server.ClearFaults();
  Tap("OK");
  ASSERT_TRUE(HasQuestion("Yes"));
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
}

TEST_F(RetryBattleTest, AWinSurvivesALongOutage) {
  const int32_t gold = Has("gold");
  const auto isAwayDuring = [this](const char* path, double withoutNetwork, double withoutServer, auto&& begin) {
    const int32_t calls = Server.Count(path);
    Server.InjectFault(path, Samples::Fault::Fails, 1000);
    begin();
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) > calls; }, 4000));
    Engine::Device().Reachability = Engine::Reachability::None;
    Play(withoutNetwork);
    Engine::Device().Reachability = Engine::Reachability::LocalNetwork;
    Server.InjectFault("/playermodel/listPlayerModels", Samples::Fault::Fails, 1000);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});  // the game also sends other requests
    Play(withoutServer);
    EXPECT_FALSE(CanRead("The connection was lost."));
    EXPECT_LE(Server.Count(path) - calls, 15);
    Server.ClearFaults();
    ASSERT_TRUE(UntilEnd()) << Texts();
  };
  isAwayDuring("/battle/finish", 0, 50, [] { ModePlayer::Begin("campaign"); });
  EXPECT_EQ(Has("gold"), gold + 300);
  ASSERT_TRUE(GoHome()) << Texts();
  isAwayDuring("/battle/finish", 100, 15, [] { ModePlayer::Begin("campaign"); });
  EXPECT_EQ(Has("gold"), gold + 600);
  ASSERT_TRUE(GoHome()) << Texts();
  BreakOff();
  isAwayDuring("/battle/retry/confirm", 100, 15, [this] { EXPECT_TRUE(HasQuestion("Yes")); });
  EXPECT_EQ(Has("gold"), gold + 900);
}

// Otherwise the player would have to wait at the end screen until the server can accept it.
TEST_F(RetryBattleTest, AWinThatNeedsAFailedLoginIsReportedAsLost) {
  for (const bool hasFailedBefore : {true, false}) {
    SCOPED_TRACE(hasFailedBefore);
    const int32_t calls = Server.Count("/battle/finish");
    const auto endLogins = [this] {
      Server.EndLogins();
      Server.InjectFault("/authentication/", Samples::Fault::Fails, 1000);
    };
    if (hasFailedBefore) {
      Server.InjectFault("/battle/finish", Samples::Fault::Fails);
    } else {
      UnseenBattle::Begins.Add([=](auto&) { endLogins(); });
    }
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") > calls; }));
    if (hasFailedBefore) endLogins();
    Play(50);
    EXPECT_FALSE(Shows("ERROR"));
    Play(30);
    EXPECT_TRUE(Shows("ERROR")) << Texts();
    Server.ClearFaults();
    EXPECT_TRUE(GoHome());
  }
}

TEST_F(RetryBattleTest, AWinIsReportedAsLostIfTheLoginReturnsNoToken) {
  UnseenBattle::Begins.Add([this](auto&) {
    Server.EndLogins();
    Server.AlterResponses([](Client::TBase& record) {
      if (auto* login = dynamic_cast<Client::TLoginV2Response*>(&record)) login->AccessToken = Client::TAccessToken();
    });
  });
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); })) << Texts();
  Server.AlterResponses({});
  EXPECT_TRUE(GoHome());
}

// The result was refused, and waits for a newer catalogue.
TEST_F(RetryBattleTest, AfterARestartDuringTheResultOutagesAreReported) {
  for (const int32_t refusals : {1, 3}) {
    const int32_t ends = Server.Count("/battle/finish");
    Server.Refuse("/battle/finish", Client::TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH, refusals);
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") == ends + refusals; }, 4000));
    Reset();
    ASSERT_TRUE(GoHome());
    Server.InjectFault("/", Samples::Fault::Fails, 1000);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    Play(20);
    EXPECT_TRUE(CanRead("The connection was lost.")) << Texts();
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());
  }
}

TEST_F(RetryBattleTest, ABattleIsNotResumedBehindALoadingError) {
  BreakOff();
  Server.DelayResponses("/battle/retry/confirm", 30'000);
  ASSERT_TRUE(HasQuestion("Yes"));
  Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
      .Behaviour = EErrorBehaviour::CriticalError, .Service = EServiceErrorGroup::Inbox, .Code = 7});
  Server.DelayResponses("/battle/retry/confirm", 0);
  EXPECT_TRUE(WaitForResponses());
  App->Frames(100);
  EXPECT_TRUE(Shows("LOADING_ERROR") && State() == GameState::GameLoading);
}

// The start hasn't loaded the town, because it led directly to the battle.
TEST_F(RetryBattleTest, AfterAResumedBattleTheTownLoadsOnTheWayHome) {
  BreakOff();
  ASSERT_TRUE(HasQuestion("Yes"));
  ASSERT_TRUE(UntilEnd());
  const auto house = [] {
    return The<HomeScreenAssetPreloader>()->GetAssetForHomeScreenItem(EHomeScreenItemType::Alliance) != nullptr;
  };
  EXPECT_FALSE(house());
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  ASSERT_TRUE(App->FramesUntil(house));
  EXPECT_TRUE(Shows("LOADING_01"));  // the player doesn't see the houses appear
}

TEST_F(RetryBattleTest, ADeclinedBattleIsLost) {
  const int32_t gold = Has("gold");
  BreakOff();
  ASSERT_TRUE(HasQuestion("No"));
  EXPECT_TRUE(GoHome());
  EXPECT_FALSE(Open());
  EXPECT_EQ(Has("gold"), gold);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(End()->IsVictory);
}

TEST_F(RetryBattleTest, ABattleCanBeDeclinedWithoutAConnection) {
  BreakOff();
  Server.InjectFault("/battle/retry/confirm", Samples::Fault::Fails, 1000);
  ASSERT_TRUE(HasQuestion("No"));
  ASSERT_TRUE(HasQuestion("OK"));  // a restart may help
  ASSERT_TRUE(HasQuestion("No"));
  ASSERT_TRUE(GoHome());
  Play(120);
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(RetryBattleTest, ThePlayerGetsHomeWhateverFails) {
  BreakOff();
  GoingOn::IsPossible = false;
  ASSERT_TRUE(HasQuestion("Yes"));
  EXPECT_TRUE(GoHome());
  GoingOn::IsPossible = true;
  for (const char* path : {"/battle/retry/evaluate", "/battle/retry/confirm"}) {
    for (Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
      SCOPED_TRACE(path + (" " + Engine::EnumName(fault)));
      ASSERT_NO_FATAL_FAILURE(BreakOff());
      Server.InjectFault(path, fault, 100);
      const bool isReported = App->FramesUntil(
          [&] {
            if (CanRead("Yes")) Touch("Yes");
            return IsHome() || CanRead("OK");
          },
          5000);
      EXPECT_TRUE(isReported);
      Server.ClearFaults();
      Server.Player()->Of<Samples::Battles>().Open.reset();
      ASSERT_TRUE(GoHome());
      App->Frames(50);
      EXPECT_FALSE(Shows("LOADING_01"));
    }
  }
}

TEST_F(RetryBattleTest, ABattleUnknownToTheServerLeadsHome) {
  for (const char* button : {"Yes", "No"}) {
    SCOPED_TRACE(button);
    BreakOff();
    Server.Refuse("/battle/retry/confirm", Client::TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE);
    ASSERT_TRUE(HasQuestion(button));
    Play(3);
    EXPECT_EQ(CanRead("OK"), button == std::string("Yes")) << Texts();  // a player who declines needs no message
    EXPECT_TRUE(GoHome());
  }
}

TEST_F(RetryBattleTest, ABattleWithoutFightersLeadsHome) {
  BreakOff();
  Server.Player()->Of<Samples::Battles>().Open->Parameters.Attackers.clear();
  ASSERT_TRUE(HasQuestion("Yes"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  EXPECT_TRUE(GoHome());
}

TEST_F(RetryBattleTest, ALinkWaitsForTheEndOfTheBattle) {
  BreakOff();
  Kestrix::CorePackage::DeepLinkBroadcaster->NotifyDeeplink("fablorn://goals");
  ASSERT_TRUE(HasQuestion("Yes"));
  ASSERT_TRUE(UntilEnd());
  EXPECT_FALSE(Shows("DAILY_GOALS"));
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("DAILY_GOALS"); }));
}

}  // namespace
}  // namespace Quib
