// The end of battles: the results on the end screens, and the button that always leads out.
#include "app/samples/server/Campaigns.h"
#include "engine/audio/Audio.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Sound/SoundMessages.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/BattleModes/End/VadovFastForwardViewModel.h"
#include "source/Features/BattleModes/End/VadovSettingsViewModel.h"
#include "source/Features/BattleModes/ScoreFacade.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/ISceneObject.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Dialogs/FailedStarts.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/app/samples/server/BattleModes/TappedEnds.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

enum class Outcome { Won, Lost, Surrendered };

struct EndsTest : TappedEnds, testing::WithParamInterface<PlayedMode> {
  const PlayedMode& Mode = GetParam();

  void SetUp() override {
    TappedEnds::SetUp();
    ModePlayer::Stage = Mode.Stage;
  }
  bool IsAtTheEnd() const { return Shows(Mode.EndScreen); }
  bool FightUntilTheEnd(Outcome outcome) {
    ModePlayer::Team = outcome == Outcome::Lost ? std::vector<std::string>{Mode.Loser} : std::vector<std::string>();
    UnseenBattle::Decide = {};
    if (outcome == Outcome::Surrendered) UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
    Mode.Prepare(*this);
    ModePlayer::Begin(Mode.Name);
    return App->FramesUntil([this] { return IsAtTheEnd(); }, 4000);
  }
};
INSTANTIATE_TEST_SUITE_P(Of, EndsTest, testing::ValuesIn(FoughtModes),
                         [](const auto& mode) { return mode.param.Name; });

TEST_P(EndsTest, TheEndScreenShowsTheResultAndWaitsForTheServer) {
  for (const bool isLate : {false, true}) {
    for (const Outcome outcome : {Outcome::Won, Outcome::Lost, Outcome::Surrendered}) {
      SCOPED_TRACE(Engine::Format("{0} {1}", int32_t(outcome), isLate));
      EngineRequestExecutor::TransferTimeoutSeconds = 60;
      Server.DelayResponses("/battle/finish", isLate ? 60'000 : 0);
      ASSERT_TRUE(FightUntilTheEnd(outcome));
      App->Frames(3);
      EXPECT_TRUE(CanRead(End()->IsVictory ? "VICTORY" : "DEFEAT")) << Texts();
      if (isLate) {
        App->Frames(200);  // longer than the animations before the button appears
        if (CanTap("Continue")) Tap("Continue");
        EXPECT_TRUE(IsAtTheEnd());
        Server.DelayResponses("/battle/finish", 0);
      }
      ASSERT_TRUE(WaitForResponses());
      Wait(5);
      const int32_t total = Locator().Resolve<ScoreFacade>()->GetTotalScorePoints();
      if (Mode.Name == "arena" || Mode.Name == "zaph") {
        EXPECT_TRUE(CanRead(StringUtils::ToUnitPresentationCommaOnly(total))) << Texts();
      }
      for (const auto& reward : End()->Rewards) {
        if (Mode.BringsItems) EXPECT_TRUE(CanRead(std::to_string(reward->Amount))) << Texts();
      }
      ASSERT_TRUE(TapOut());
    }
  }
}

TEST_P(EndsTest, ThePlayerGetsHomeWhateverHappensToTheResponse) {
  for (const Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
    SCOPED_TRACE(Engine::EnumName(fault));
    Server.InjectFault("/battle/finish", fault, 1000);
    ASSERT_TRUE(FightUntilTheEnd(Outcome::Won));
    ASSERT_TRUE(TapOut({"Continue", "Retry", "OK"}));
    Server.ClearFaults();
    EXPECT_EQ(Engine::Time::Scale(), 1);
  }
}

// The repeated request is refused as a duplicate.
TEST_P(EndsTest, ALostResponseToTheResultIsNotShownAsAFailure) {
  Server.InjectFault("/battle/finish", Samples::Fault::Broken);
  ASSERT_TRUE(FightUntilTheEnd(Outcome::Won));
  EXPECT_TRUE(App->FramesUntil([this] { return Server.Count("/battle/finish") == 2; }));
  ASSERT_TRUE(WaitForResponses());
  Wait();
  EXPECT_FALSE(Shows("ERROR")) << Texts();
  EXPECT_TRUE(TapOut());
}

// ---- On a stage

static bool _isStillLoading = false;
static const QuibSceneManager::ReadyCondition _loading(GameState::Pranking, [] { return !_isStillLoading; });

struct SeenEndsTest : PlayedModes {
  SeenEndsTest() { UnseenBattle::IsStageSeen = true; }
  ~SeenEndsTest() override { UnseenBattle::IsStageSeen = false; }

  bool Begin(const std::string& mode) {
    ModePlayer::Begin(mode);
    return App->FramesUntil([] { return CanTap("Auto"); }, 3000);
  }
  bool BeginLoading(const std::string& mode) {  // until the server has responded but the stage isn't loaded yet
    _isStillLoading = true;
    ModePlayer::Begin(mode);
    return App->FramesUntil([] { return Shows("VADOV") && Shows("LOADING_01"); }) && WaitForResponses();
  }
  bool EndLoading() {
    _isStillLoading = false;
    return App->FramesUntil([] { return !Shows("LOADING_01"); });
  }
};

TEST_F(SeenEndsTest, AnotherFeaturesFailureDoesNotEndTheBattle) {
  int32_t code = 0;
  const auto fail = [&code] {
    const FailedStarts::RestartsUseless known;
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{
        .Behaviour = EErrorBehaviour::CriticalError, .Service = EServiceErrorGroup::Gadgets, .Code = ++code});
    Wait();
    EXPECT_TRUE(CanRead("Something isn't working right now. You can keep playing, and try again later.")) << Texts();
  };
  const auto playOn = [] {
    Tap("OK");
    Wait(2);
    EXPECT_EQ(State(), GameState::Pranking);
  };
  ASSERT_TRUE(BeginLoading("campaign"));
  fail();
  ASSERT_TRUE(EndLoading());
  playOn();
  fail();
  playOn();
  Server.InjectFault("/battle/finish", Samples::Fault::Fails, 1000);
  Tap("Auto");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_CAMPAIGN"); }, 20'000));
  fail();
  playOn();
  Server.ClearFaults();
  ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; })) << Texts();
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
}

TEST_F(SeenEndsTest, QuadrupleSpeedIsRememberedAndEndsWithTheBattle) {
  ASSERT_TRUE(Begin("campaign"));
  Tap("x1");
  Wait();
  Tap("x2");
  EXPECT_TRUE(CanRead("x4"));
  EXPECT_EQ(Engine::Time::Scale(), 4);
  Wait();
  Tap("Auto");
  const auto* corner = Engine::Scenes::FindAll<VadovFastForwardViewModel>().at(0);
  EXPECT_TRUE(corner->AutoBattle);
  Locator().Resolve<NewVadovFacade>()->RaiseForceDisableAutoBattle();  // as when the time is up
  EXPECT_FALSE(corner->AutoBattle);
  Wait();
  Tap("Auto");
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_CAMPAIGN"); }, 20'000));
  EXPECT_EQ(Engine::Time::Scale(), 1);
  ASSERT_TRUE(Leave());
  EXPECT_NE(events.Tracked.find(R"("battle_speed_end":4)"), std::string::npos) << events.Tracked;
  ASSERT_TRUE(Begin("campaign"));
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("x4"); }));  // the speed is remembered
  Reset();
  EXPECT_TRUE(GoHome());
  EXPECT_EQ(Engine::Time::Scale(), 1);
}

// The end screen plays a sound for each reward itself, so the popups' sounds must stay silent.
TEST_F(SeenEndsTest, ARewardPlaysItsSoundOnce) {
  const auto sounds = [](const char* word) {
    const auto sources = Engine::Scenes::FindAll<Engine::AudioSource>();
    const auto prize = std::ranges::find(sources, "Prize", [](const auto* source) { return source->Owner().Name; });
    Morvent::MessageRouter::RaiseMessage(GenericSoundMessage{word});
    return (*prize)->IsPlaying();
  };
  EXPECT_FALSE(sounds("prize_item_in"));
  EXPECT_TRUE(sounds("reward_in"));
}

TEST_F(SeenEndsTest, TheMenuSwitchesMusicOffAndAllowsSurrender) {
  ASSERT_TRUE(Begin("campaign"));
  PressBackKey();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Music"); }));
  Wait();
  const auto* menu = Engine::Scenes::FindAll<VadovSettingsViewModel>().at(0);
  Tap("MusicSwitch");
  EXPECT_FALSE(menu->IsMusicEnabled || Locator().Resolve<MobileFacade>()->EnableMusic());
  EXPECT_TRUE(menu->IsSfxEnabled);
  Wait();
  Tap("Surrender");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Fight on"); }));
  Wait();
  Tap("Fight on");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("VADOV"); }));
  Tap("Menu");
  Wait();
  Tap("Surrender");
  Wait();
  Tap("Surrender");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_CAMPAIGN"); }, 2000));
  EXPECT_TRUE(End()->IsSurrender);
  EXPECT_FALSE(Shows("SURRENDER_POPUP"));
  EXPECT_TRUE(CanRead("DEFEAT"));
  std::set<std::string> music;
  for (const auto* source : Engine::AudioSource::All()) {
    if (source->IsPlaying() && source->IsLooping) music.insert(source->Owner().Name);
  }
  EXPECT_EQ(music, std::set<std::string>{"EndMusic"});
  EXPECT_TRUE(Leave());
}

TEST_F(SeenEndsTest, TheMenuExplainsWhatSurrenderingCosts) {
  for (const auto& [mode, text] : {std::pair("campaign", "You'll lose the battle and win nothing."),
                                   {"arena", "It'll count as one of your battles, and you'll earn no points."},
                                   {"tower", "You'll lose the battle, and your heroes keep their wounds."}}) {
    SCOPED_TRACE(mode);
    ASSERT_TRUE(Begin(mode));
    Tap("Menu");
    Wait();
    Tap("Surrender");
    Wait();
    EXPECT_TRUE(CanRead(text)) << Texts();
    Tap("Surrender");
    ASSERT_TRUE(UntilEnd());
    ASSERT_TRUE(Leave());
  }
}

static std::string WhatCovers(Battle::EVadovTeam team) {
  const auto stage = PlayedGame::Locator().Resolve<NewVadovFacade>()->VadovView.As<QuibVadovView>();
  std::string covers;
  for (const auto& fighter : stage->Characters->AllCharacters()) {
    if (stage->Characters->GetCharacterTeam(fighter->Identifier()) != team) continue;
    const auto hits = Engine::EventSystem::HitsAt(fighter->GetScreenPosition({0, 1.5f, 0}));  // at face height
    if (!hits.empty() && hits[0]->Name != "Behind") covers += hits[0]->Name + " ";  // that object dims the whole stage
  }
  return covers;
}
TEST_F(SeenEndsTest, TheEndScreenDoesNotCoverTheWinners) {
  for (const PlayedMode& mode : FoughtModes) {
    for (const bool isWon : {true, false}) {
      SCOPED_TRACE(mode.Name + (isWon ? " won" : " lost"));
      ModePlayer::Stage = mode.Stage;
      mode.Prepare(*this);
      ASSERT_TRUE(Begin(mode.Name));
      if (isWon) {
        Tap("Auto");
      } else {
        Locator().Resolve<NewVadovFacade>()->VadovMaestro->SurrenderBattle();
      }
      ASSERT_TRUE(UntilEnd(20'000));
      Wait(3);
      EXPECT_EQ(WhatCovers(isWon ? Battle::EVadovTeam::Team1 : Battle::EVadovTeam::Team2), "") << Texts();
      ASSERT_TRUE(Leave() && GoHome());
    }
  }
}

// ---- Without a connection

enum class Phase { Loading, Fighting, Ending };

struct OutageTest : SeenEndsTest, testing::WithParamInterface<std::tuple<const char*, Phase>> {
  static constexpr const char* Message = "The connection was lost.";

  void LoseConnection(double seconds, bool comesBack) {
    Server.InjectFault("/", Samples::Fault::Fails, 1'000'000);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});  // the game also sends requests of its own
    Play(seconds);
    EXPECT_EQ(CanRead(Message), _isStillLoading) << Texts();
    if (comesBack) Server.ClearFaults();
  }
  // Fights to the end of the battle, of which the server may not learn yet.
  void FightWithoutConnection(double seconds, bool comesBack) {
    const auto [mode, phase] = GetParam();
    const int32_t ends = Server.Count("/battle/finish");
    const auto fight = [&] {
      Tap("Auto");
      ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") > ends; }, 20'000)) << Texts();
    };
    if (phase == Phase::Loading) {
      ASSERT_TRUE(BeginLoading(mode));
      Play(1);  // the fighters are also downloaded
      LoseConnection(seconds, comesBack);
      ASSERT_TRUE(EndLoading());
      Tap("OK");
      fight();
      return;
    }
    ASSERT_TRUE(Begin(mode));
    if (phase == Phase::Fighting) {
      LoseConnection(seconds, comesBack);
      fight();
    } else {
      Server.InjectFault("/battle/finish", Samples::Fault::Fails);
      fight();
      LoseConnection(seconds, comesBack);
    }
  }
};
INSTANTIATE_TEST_SUITE_P(In, OutageTest,
                         testing::Combine(testing::Values("campaign", "arena"),
                                          testing::Values(Phase::Loading, Phase::Fighting, Phase::Ending)));

TEST_P(OutageTest, AWinCountsAndOnlyALastingOutageIsReported) {
  for (const double seconds : {3, 20}) {
    SCOPED_TRACE(seconds);
    const int32_t gold = Has("gold");
    ASSERT_NO_FATAL_FAILURE(FightWithoutConnection(seconds, true));
    ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; })) << Texts();
    EXPECT_TRUE(End()->IsVictory && !Shows("ERROR")) << Texts();
    if (std::get<0>(GetParam()) == std::string("campaign")) EXPECT_EQ(Has("gold"), gold + 300);
    ASSERT_TRUE(Leave());
    EXPECT_FALSE(UndecidedBattle::Instance().IsFighting());  // otherwise lost connections would no longer be reported
  }
  ASSERT_NO_FATAL_FAILURE(FightWithoutConnection(3, false));
  Play(50);
  EXPECT_FALSE(Shows("ERROR")) << Texts();
  Play(20);
  EXPECT_TRUE(CanRead(Message)) << Texts();
  Server.ClearFaults();
  EXPECT_TRUE(GoHome());
}

// ---- During maintenance, or while the server is overloaded

struct MaintenanceTest : SeenEndsTest, testing::WithParamInterface<const char*> {
  static constexpr const char* Message = "We're doing some maintenance. Back in a moment!";

  void BeginMaintenance() { Server.Refuse("/", Client::TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE, 1'000'000); }
  bool HasReported() {
    return App->FramesUntil([] { return CanRead(Message); }, 20'000);
  }
  bool IsWon() {
    return App->FramesUntil([] { return End() && !End()->WaitingFinishedRequest; }) && End()->IsVictory &&
           !Shows("ERROR");
  }
};
INSTANTIATE_TEST_SUITE_P(In, MaintenanceTest, testing::Values("campaign", "raid", "arena"));

TEST_P(MaintenanceTest, AWinCountsAfterMaintenanceWithAFullMinuteOfRetries) {
  const auto fightAndWait = [this] {
    ASSERT_TRUE(Begin(GetParam()));
    BeginMaintenance();
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    Play(3);
    EXPECT_FALSE(CanRead(Message));
    Tap("Auto");
    for (int32_t attempt = 0; attempt < 2; ++attempt) {
      ASSERT_TRUE(HasReported()) << Texts();
      Play(70);
      Sleep(Hour);
      Wait();
      Tap("Retry");
      Wait(2);
    }
    ASSERT_TRUE(HasReported()) << Texts();
    Play(200);
    Server.ClearFaults();
    Server.InjectFault("/", Samples::Fault::Fails, 1'000'000);  // the server is still starting
    Tap("Retry");
    Play(50);
    EXPECT_FALSE(Shows("ERROR") || CanRead(Message)) << Texts();
  };
  const int32_t gold = Has("gold");
  ASSERT_NO_FATAL_FAILURE(fightAndWait());
  Server.ClearFaults();
  ASSERT_TRUE(IsWon()) << Texts();
  if (GetParam() == std::string("campaign")) EXPECT_EQ(Has("gold"), gold + 300);
  ASSERT_TRUE(Leave());
  ASSERT_NO_FATAL_FAILURE(fightAndWait());
  Play(20);
  EXPECT_TRUE(CanRead("The connection was lost.")) << Texts();
  Server.ClearFaults();
  ASSERT_TRUE(GoHome());
  BeginMaintenance();
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(HasReported()) << Texts();
  Server.ClearFaults();
  Tap("Retry");
  EXPECT_TRUE(App->FramesUntil([] { return !IsHome(); }));  // now the game restarts
  EXPECT_TRUE(GoHome());
}

TEST_P(MaintenanceTest, AWinCountsOnceDespiteAnExpiredLoginAndALostResponse) {
  const auto maintenance = Client::TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE;
  const int32_t gold = Has("gold");
  ASSERT_TRUE(Begin(GetParam()));
  Server.EndLogins();
  Server.Refuse("/authentication/", maintenance, 1'000'000);
  for (int32_t time = 0; time < 5; ++time) {
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    Play(5);
    EXPECT_FALSE(Shows("ERROR") || CanRead(Message)) << Texts();
  }
  Tap("Auto");
  for (int32_t attempt = 0; attempt < 2; ++attempt) {
    ASSERT_TRUE(HasReported()) << Texts();
    Play(70);
    Tap("Retry");
    Wait(2);
  }
  ASSERT_TRUE(HasReported()) << Texts();
  Server.ClearFaults();
  Server.InjectFault("/authentication/", Samples::Fault::Fails, 5);
  Server.InjectFault("/battle/finish", Samples::Fault::Broken);
  Server.Refuse("/battle/finish", maintenance);
  Tap("Retry");
  Wait(2);
  ASSERT_TRUE(HasReported()) << Texts();
  Tap("Retry");
  ASSERT_TRUE(IsWon()) << Texts();
  if (GetParam() == std::string("campaign")) EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_TRUE(Leave());
}

// The downloads have stopped: from then on all battles would lack names, sounds and skills.
TEST_P(MaintenanceTest, ABattleThatStartsBehindTheMessageIsEnded) {
  ASSERT_TRUE(BeginLoading(GetParam()));
  BeginMaintenance();
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(HasReported()) << Texts();
  ASSERT_TRUE(EndLoading());
  Server.ClearFaults();
  Tap("Retry");
  EXPECT_TRUE(App->FramesUntil([] { return !Shows("VADOV"); }));
  EXPECT_TRUE(GoHome());
}

TEST_F(SeenEndsTest, ARefusedWinIsRetriedForAMinute) {
  for (const auto reason :
       {Client::TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED,
        Client::TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION, Client::TECustomErrorType::ERROR_INVALID_ACCESS_TOKEN,
        Client::TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH}) {
    SCOPED_TRACE(Engine::EnumName(reason));
    const auto fight = [&] {
      Server.Refuse("/battle/finish", reason, 1'000'000);
      ASSERT_TRUE(Begin("campaign"));
      Tap("Auto");
      ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_CAMPAIGN"); }, 20'000));
      Play(50);
      EXPECT_TRUE(End()->WaitingFinishedRequest && !Shows("ERROR")) << Texts();
    };
    const int32_t gold = Has("gold");
    ASSERT_NO_FATAL_FAILURE(fight());
    Server.ClearFaults();
    ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; }));
    EXPECT_GE(Has("gold"), gold + 300);
    ASSERT_TRUE(Leave());
    ASSERT_NO_FATAL_FAILURE(fight());
    Play(20);
    EXPECT_TRUE(CanRead("The connection was lost.")) << Texts();
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());
  }
}

TEST_F(SeenEndsTest, AWinIsRetriedForAMinuteIfTheNewLoginIsRefused) {
  const int32_t gold = Has("gold");
  ASSERT_TRUE(Begin("campaign"));
  Server.EndLogins();
  Server.Refuse("/authentication/", Client::TECustomErrorType::ERROR_EXPONENTIAL_BACKOFF_REQUESTED, 1'000'000);
  Tap("Auto");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_CAMPAIGN"); }, 20'000));
  Play(50);
  EXPECT_TRUE(End()->WaitingFinishedRequest && !Shows("ERROR")) << Texts();
  Server.ClearFaults();
  ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; }));
  EXPECT_EQ(Has("gold"), gold + 300);
}

// At home an outage restarts the game, which then loads the new wins. During a battle the game doesn't restart.
TEST_F(SeenEndsTest, NewDailyWinsArriveEvenAfterAnOutageDuringABattle) {
  const auto pass = [this](int64_t time) {
    Server.AdvanceTime(time);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});  // the game learns the time from any response
  };
  const auto campaigns = Locator().Resolve<CampaignBattleModeFacade>();
  const auto hasWins = [campaigns] {
    return campaigns->GetStageById("stage_peaks_1")->RemainingCompletionsInPeriod > 0;
  };
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  campaigns->UpdateCampaignsInfo({});
  ASSERT_TRUE(Begin("campaign") && !hasWins());
  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfoList", Samples::Fault::Fails, 1000);
  pass(Day);
  Play(20);
  EXPECT_FALSE(Shows("ERROR") || hasWins()) << Texts();
  Server.ClearFaults();
  pass(Minute);
  EXPECT_TRUE(App->FramesUntil(hasWins));
}

}  // namespace
}  // namespace Quib
